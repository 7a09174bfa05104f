// Windows for tests, and a record of the messages that they get.
#pragma once

#include "desktop.h"

#include <windows.h>

#include <functional>
#include <string>
#include <vector>

// A window class of its own for as long as it lives; its windows end with it. `handle` sees each message
// first: when it returns true, its result is the answer; everything else gets the default processing.
class TestClass {
public:
    using Handler =
        std::function<bool(HWND window, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result)>;

    explicit TestClass(UINT style = 0, Handler handle = nullptr);
    ~TestClass();

    // `name` is the window's text, by which Record calls it.
    HWND Create(const char* name, DWORD style, const RECT& place, HWND parent = nullptr,
                DWORD extendedStyle = 0);

    Handler handle;

private:
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    std::string name_;
    std::vector<HWND> windows_;
};

constexpr DWORD CHILD = WS_CHILD | WS_VISIBLE;
constexpr DWORD POPUP = WS_POPUP | WS_VISIBLE;

// Which messages came during the action, in their order and with what matters of their parameters:
// "a:SIZE(30,20) a:MOVE(1,2)". Questions about the pointer are left out (WM_NCHITTEST, WM_SETCURSOR).
std::string Record(const std::function<void()>& action);
// Only those in `wanted`, which holds their names with a space before and after each: " SIZE MOVE ".
std::string Record(const std::string& wanted, const std::function<void()>& action);

// Takes what waits, so that the next record starts from rest.
void Settle();
