// A top-level window: a frame or dialog around one content widget, whose size it follows.
#pragma once

#include "Korvo/GUI/IChildCreate.h"
#include "Korvo/GUI/IWindowProc.h"

namespace Korvo::GUI {

class CDefaultButtonManager;

class IWindow : public virtual IObject, public virtual ISystemObject, public virtual IWindowProc {
public:
    virtual HWND GetHandle() const = 0;
    virtual void MakeTopMost() = 0;
    virtual void SetTitle(const char* title) = 0;
    virtual const char* GetTitle() const = 0;
    virtual IWidget* GetContent() const = 0; // without one, the widget over the window itself
    virtual void SetContent(IWidget* content, bool owned) = 0;
    virtual CDefaultButtonManager& GetDefaultButtonManager() = 0;
    virtual void SetCloseOnEscape(bool close) = 0;
};

class ICreatableWindow : public virtual IWindow, public virtual IChildCreate {
public:
    virtual bool Create(HWND owner) = 0; // null: no owner
};

} // namespace Korvo::GUI
