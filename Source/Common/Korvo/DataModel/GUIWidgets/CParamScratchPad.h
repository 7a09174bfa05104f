// An invisible pad that edits two or three parameters at once, over whatever a skin shows there.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CScratchPadKeyboardControl.h"
#include "Korvo/DataModel/GUIWidgets/Input/CScratchPadMouseControl.h"
#include "Korvo/Graphics/Drawers/C2DEmptyGraphics.h"

namespace Korvo::DataModel::GUIWidgets {

class CParamScratchPad : public GUI::CLightWidget {
public:
    CParamScratchPad(Objects::ICaptureParam* x, Objects::ICaptureParam* y, Objects::ICaptureParam* z)
        : axes_(x, y, z) {
        SetAutoFocus(true);
    }

    CPadAxes& GetAxes() { return axes_; }
    Graphics::C2DEmptyGraphics& GetGraphics() override { return graphics_; }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return keyboard_; }

private:
    CPadAxes axes_;
    Graphics::C2DEmptyGraphics graphics_;
    CScratchPadMouseControl mouse_{*this, axes_, nullptr};
    CScratchPadKeyboardControl keyboard_{*this, axes_};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
