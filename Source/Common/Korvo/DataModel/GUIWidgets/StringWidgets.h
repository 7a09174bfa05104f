// Texts of the model: one to be read, and one that opens a field to type into.
#pragma once

#include "Korvo/DataModel/Controls/CStringControl.h"
#include "Korvo/DataModel/Controls/CStringViewer.h"
#include "Korvo/DataModel/GUIWidgets/Native/FineEditDialogs.h"
#include "Korvo/Graphics/Drawers/CTextDrawer.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUIStringViewer : public GUI::CLightWidget {
public:
    explicit CGUIStringViewer(Objects::IConstCaptureString* string) : viewer_(string) {
        drawer_.SetTransparentBackground(true);
    }

    Controls::CStringViewer& GetStringViewer() { return viewer_; }
    Graphics::CTextDrawer& GetGraphics() override { return drawer_; }

private:
    Controls::CStringViewer viewer_;
    Graphics::CTextDrawer drawer_{viewer_};
    CGraphicsConnection connection_{*this};
};

// A click opens the field; the right button brings the default text back.
class CGUIStringEditableViewer : public GUI::CLightWidget {
public:
    explicit CGUIStringEditableViewer(Objects::ICaptureString* string) : control_(string) {
        drawer_.SetTransparentBackground(true);
    }

    Controls::CStringControl& GetStringControl() { return control_; }
    Graphics::CTextDrawer& GetGraphics() override { return drawer_; }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }

private:
    class CMouseEvents : public GUI::CMouseTarget {
    public:
        explicit CMouseEvents(CGUIStringEditableViewer& owner)
            : CMouseTarget(&owner.GetMouseTarget()), owner_(owner) {}
        void OnLeftClick(const GUI::IMouseEvent& event) override;
        void OnRightButtonDown(const GUI::IMouseEvent& event) override;

    private:
        CGUIStringEditableViewer& owner_;
        std::unique_ptr<CGUISysStringFineEditDialog> dialog_; // the last one it opened
        Core::CLifeMark life_;
    };

    Controls::CStringControl control_;
    Graphics::CTextDrawer drawer_{control_};
    CMouseEvents mouse_{*this};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
