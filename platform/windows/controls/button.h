// "Button": push buttons and check boxes, which may look like push buttons too.
#pragma once

#include "control.h"

class Button : public Control {
public:
    explicit Button(HWND window) : Control(window) {}

protected:
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam) override;
    void Draw(HDC dc) override;

private:
    enum class Press { None, Mouse, Key };

    bool IsCheckBox() const { return (GetStyle() & BS_TYPEMASK) == BS_AUTOCHECKBOX; }

    void BeginPress(Press press);
    void EndPress(bool isClick);
    void SetPushed(bool isPushed);
    void Change(bool& state, bool value);
    void OnMouseMove(LPARAM point);

    void DrawFace(HDC dc) const;
    void DrawBox(HDC dc) const;

    int check_ = BST_UNCHECKED;
    Press press_ = Press::None;
    bool isPushed_ = false;
    bool isHot_ = false; // under the pointer
};
