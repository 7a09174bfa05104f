// "Static": text beside other controls.
#pragma once

#include "control.h"

// Keeps no state of its own; text and style are read at each painting.
class Label : public Control {
public:
    explicit Label(HWND window) : Control(window) {}

protected:
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam) override;
    void Draw(HDC dc) override;
};
