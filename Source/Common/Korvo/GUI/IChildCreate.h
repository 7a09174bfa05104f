// Creates the window of a widget, or of a top-level window, in something that exists already.
#pragma once

#include "Korvo/GUI/IWidget.h"

namespace Korvo::GUI {

class ILightWidget;
class IWindow;

class IChildCreate {
public:
    virtual bool CreateInWindow(IWindow& window) = 0; // and becomes its content
    virtual bool CreateChild(IWidget& parent) = 0;
    virtual bool CreateInLightWidget(ILightWidget& parent) = 0; // false while nobody hosts that one
    virtual ~IChildCreate() = default;
};

class ICreatableWidget : public virtual IWidget, public virtual IChildCreate {};

} // namespace Korvo::GUI
