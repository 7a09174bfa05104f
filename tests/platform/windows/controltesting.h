// A frame with controls that a person uses, and a record of what they tell the frame.
#pragma once

#include "windowtesting.h"

#include <gtest/gtest.h>

#include <map>

// The clock stands still unless a test steps it.
class ControlTest : public testing::Test {
protected:
    ControlTest();
    ~ControlTest() override;

    // `name` stands for the control in the record.
    HWND Add(const char* name, const char* className, const char* text, DWORD style, const RECT& place,
             DWORD extendedStyle = 0);

    // What was told since the last call: "name:CLICKED name:CHANGE".
    std::string TakeNotes();

    // All of them are done when they return. Points are the control's own.
    void Click(HWND control, int x, int y);
    void MoveTo(HWND control, int x, int y);
    void Drag(HWND control, POINT from, POINT to);
    void Press(const std::vector<int>& keys); // one after the other, and a held Shift before its key
    void Type(const char* text);

    static LRESULT Ask(HWND control, UINT message, WPARAM wParam = 0, LPARAM lParam = 0) {
        return SendMessageA(control, message, wParam, lParam);
    }
    static std::string GetText(HWND control);
    // Of a pixel on the screen, at a point of the control.
    static COLORREF GetColour(HWND control, int x, int y);
    static COLORREF GetColour(const Picture& picture, int x, int y);

    TestClass tested;
    HWND frame;
    // Sees each message of the frame first; as TestClass::handle.
    TestClass::Handler onMessage;
    // Runs inside each notification, after it was noted.
    std::function<void(HWND control, int code)> onNotify;

private:
    void TearDown() override;
    bool HandleFrame(HWND window, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result);

    std::map<HWND, std::string> names_;
    std::string notes_;
};
