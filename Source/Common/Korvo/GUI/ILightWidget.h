// A widget without a window of its own. Light widgets form a tree that one native widget hosts, so that an
// editor full of knobs has few windows. Children lie on their parent, the last one on top.
//
// A light parent is the widget's place for coordinates; the root lies at (0, 0) of its host.
#pragma once

#include "Korvo/Containers/IIterator.h"
#include "Korvo/Core/IValue.h"
#include "Korvo/GUI/IWidgetBase.h"

#include <memory>

namespace Korvo::GUI {

class IInputManager;
class IKeyboardTarget;
class IMouseTarget;
class IWidget;

class ILightWidget : public virtual IWidgetBase {
public:
    virtual IWidget* GetHostWidget() const = 0; // of the whole tree; null when nobody hosts it
    virtual IInputManager* GetInputManager() const = 0;

    // Either side may be called, once: SetParent adds the widget to the parent and AddChild sets its parent.
    virtual void SetParent(ILightWidget* parent, bool owned) = 0;
    virtual void SetHost(IWidget* host, IInputManager* manager) = 0; // makes it a root; null: nobody hosts it
    virtual ILightWidget* GetParent() const = 0;
    virtual void AddChild(ILightWidget& child, bool owned) = 0; // on top
    virtual bool RemoveChild(ILightWidget& child) = 0; // never deletes it; returns whether it was owned
    virtual void RemoveAllChildren() = 0;              // deletes the owned ones
    virtual std::unique_ptr<Containers::I2WaysIterator<ILightWidget>>
    CreateChildIterator() = 0;                          // lowest first
    virtual void PlaceAbove(ILightWidget& sibling) = 0; // directly; both have the same parent

    virtual const Graphics::I2DGraphics& GetConstGraphics() const = 0;
    virtual Graphics::I2DGraphics& GetGraphics() = 0;          // what the widget itself shows
    virtual Graphics::I2DGraphics& GetRecursiveGraphics() = 0; // with its children

    // Where the host hands in what is meant for this widget, in its own coordinates.
    virtual IKeyboardTarget& GetLightKeyboardTarget() = 0;
    virtual IMouseTarget& GetLightMouseTarget() = 0;

    virtual Core::TIConstValue<EWidgetState>& GetWidgetState() = 0;

    // Draws once into a bitmap that is kept until something in the widget changes.
    virtual void SetBuffered(bool buffered) = 0;
    virtual bool IsBuffered() const = 0;
};

} // namespace Korvo::GUI
