// A row of tabs, each with a page that is shown while its tab is selected. A page's window is created when it
// is first shown. Pages aren't owned; they place themselves.
//
//     tabs.CreateChild(window);
//     tabs.AddTab("General", generalPage);
#pragma once

#include "Korvo/GUI/Native/CWidget.h"

#include <vector>

namespace Korvo::GUI::Widgets {

class CTabWidget : public CWidget {
public:
    CTabWidget();
    ~CTabWidget() override;

    void AddTab(const char* title, ICreatableWidget& page); // once there is a window, which keeps the titles
    void RemoveAllTabs();                                   // leaves the pages as they are

    void SelectTab(int index); // before there is a window: the one to begin with
    int GetSelection();        // -1 for none
    void ShowSelectedPage();

protected:
    bool CreateNativeWindow(IWidget* parent) override;
    void HandleMessage(INativeEvent& event) override;

private:
    void HidePage(int index);

    std::vector<ICreatableWidget*> pages_; // one for each tab
    int selection_ = -1;                   // read anew from the window where there is one
};

} // namespace Korvo::GUI::Widgets
