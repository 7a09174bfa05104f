#include "Korvo/GUI/CWidgetLayoutCell.h"

#include "Korvo/GUI/ILightWidget.h"

namespace Korvo::GUI {

Core::C2DPoint CWidgetLayoutCell::GetFrame() const {
    const Core::C2DPoint size = widget_.GetSize();
    const Core::C2DPoint clientSize = widget_.GetClientSize();
    return {size.x - clientSize.x, size.y - clientSize.y};
}

bool CWidgetLayoutCell::IsWidgetToBeShown() const {
    for (const ILightWidget* around = container_; around; around = around->GetParent())
        if (!around->IsShown()) return false;
    return CBaseWidgetLayoutCell::IsWidgetToBeShown();
}

// In the client area of its parent window. The light container's place there is added here, and when the
// window is created.
Core::C2DPoint CWidgetLayoutCell::GetWidgetPosition() const {
    Core::C2DPoint position = GetPosition();
    if (container_ && widget_.IsCreated()) position += container_->GetOriginInWindow();
    return position;
}

} // namespace Korvo::GUI
