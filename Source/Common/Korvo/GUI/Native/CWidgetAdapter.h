// Makes a widget of any window that the toolkit didn't create: the host's, a control of somebody else. Made
// when first asked for; goes with its window, or lets go of it when the library is unloaded.
#pragma once

#include "Korvo/GUI/Native/CWidgetBase.h"

namespace Korvo::GUI {

class IObjectAdapter {
public:
    virtual void Release() = 0; // lets go of the window, which lives on as it was
    virtual ~IObjectAdapter() = default;
};

class CWidgetAdapter : public CWidgetBase, public virtual IObjectAdapter {
public:
    // The one way from a window to its widget: the toolkit's own, or an adapter. Null for no window.
    static IWidget* FromHandle(HWND window);
    static void ReleaseAll();

    void Release() override;
    System::IThreadInvoker& GetThreadInvoker() override { return invoker_; }

protected:
    void ProcessMessage(INativeEvent& event) override;

private:
    class CRegistry;

    explicit CWidgetAdapter(HWND window);
    ~CWidgetAdapter() override;

    CWin32ThreadInvoker invoker_;
    bool windowDestroyed_ = false;
    int dispatchDepth_ = 0; // deletes itself when the window is gone and no message runs any more
};

} // namespace Korvo::GUI
