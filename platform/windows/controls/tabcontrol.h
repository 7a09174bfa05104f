// "SysTabControl32": a row of tabs above a page. The pages are windows that the program puts there.
#pragma once

#include "control.h"

#include "commctrl.h"

#include <vector>

class TabControl : public Control {
public:
    explicit TabControl(HWND window) : Control(window) {}

protected:
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam) override;
    void Draw(HDC dc) override;

private:
    int GetCount() const { return static_cast<int>(tabs_.size()); }
    int GetRowHeight() const;
    RECT GetPlace(int index) const;
    int FindTab(POINT point) const;

    LRESULT Insert(int index, const TCITEMA& item);
    LRESULT SetSelected(int index);
    // What a person does: the parent hears of it and may refuse.
    void Choose(int index);
    LRESULT NotifyTabs(int code);
    bool OnKey(int key);
    void OnMove(POINT point);

    void RedrawRow();
    void DrawTab(HDC dc, int index) const;

    std::vector<std::string> tabs_; // their texts
    int selected_ = -1;
    int hot_ = -1; // under the pointer
};
