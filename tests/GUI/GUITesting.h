// A window to put widgets into, and a person who uses them.
//
//     class KnobTest : public GUITest {};
//     TEST_F(KnobTest, TurnsWithTheMouse) {
//         CLightWidgetAdapter adapter(knob, false);
//         adapter.CreateChild(GetFrame());
//         Drag({10, 10}, {10, 0});
//         SavePicture("knob");
//
// Points count from the corner of the window's client area. The clock stands still unless a test steps it.
#pragma once

#include "Korvo/GUI/Native/CWidgetAdapter.h"

#include <clock.h>
#include <desktop.h>

#include <gtest/gtest.h>
#include <png.h>

#include <cstdlib>
#include <string>

inline void WritePicture(const Picture& picture, const std::string& path) {
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.width);
    image.height = static_cast<png_uint_32>(picture.height);
    image.format = PNG_FORMAT_BGRA;
    std::vector<uint32_t> pixels = picture.pixels;
    for (uint32_t& pixel : pixels)
        pixel |= 0xFF000000;
    png_image_write_to_file(&image, path.c_str(), 0, pixels.data(), 0, nullptr);
}

class GUITest : public testing::Test {
protected:
    static constexpr int Width = 600, Height = 400;

    GUITest() {
        Clock::Freeze();
        WNDCLASSA description = {};
        description.lpfnWndProc = DefWindowProcA;
        description.lpszClassName = "GUITest";
        description.hbrBackground = GetSysColorBrush(COLOR_BTNFACE);
        RegisterClassA(&description); // refused from the second test on
        frame = CreateWindowExA(0, "GUITest", "frame", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, 100, 100,
                                Width, Height, nullptr, nullptr, nullptr, nullptr);
        SetFocus(frame);
        Settle();
    }
    ~GUITest() override {
        DestroyWindow(frame);
        Desktop::MoveMouse(-1, -1);
        Settle();
        Clock::Resume();
    }

    Korvo::GUI::IWidget& GetFrame() const { return *Korvo::GUI::CWidgetAdapter::FromHandle(frame); }

    // Takes what waits: posted calls, input and paints.
    static void Settle() { Desktop::ProcessMessages(); }
    static void Wait(int milliseconds) {
        Clock::Step(milliseconds);
        Settle();
    }

    // All of them are done when they return.
    void MoveTo(POINT point) const {
        ClientToScreen(frame, &point);
        Desktop::MoveMouse(point.x, point.y);
        Settle();
    }
    void Press(POINT point, Desktop::Button button = Desktop::Button::Left) const {
        MoveTo(point);
        Desktop::PressButton(button);
        Settle();
    }
    static void Release(Desktop::Button button = Desktop::Button::Left) {
        Desktop::ReleaseButton(button);
        Settle();
    }
    // Long enough after the previous one not to be its second half.
    void Click(POINT point, Desktop::Button button = Desktop::Button::Left) const {
        Clock::Step(1000);
        Press(point, button);
        Release(button);
    }
    void Drag(POINT from, POINT to) const {
        Clock::Step(1000);
        Press(from);
        MoveTo(to);
        Release();
    }
    static void TurnWheel(int notches) {
        Desktop::TurnWheel(notches * WHEEL_DELTA);
        Settle();
    }
    static void PressKey(int key) {
        Desktop::PressKey(key);
        Desktop::ReleaseKey(key);
        Settle();
    }
    static void Type(const char* text) {
        Desktop::Type(text);
        Settle();
    }

    // 0xRRGGBB, of what is on the screen.
    uint32_t GetColour(POINT point) const {
        ClientToScreen(frame, &point);
        const Picture screen = Desktop::GetScreen();
        return screen.pixels.at(static_cast<size_t>(point.y) * screen.width + point.x) & 0xFFFFFF;
    }
    // For a person to look at: written as a PNG file into the folder that TESSEL_PICTURES names, if it does.
    void SavePicture(const std::string& name) const {
        if (const char* folder = std::getenv("TESSEL_PICTURES"))
            WritePicture(Desktop::GetClientPicture(frame), std::string(folder) + "/" + name + ".png");
    }

    HWND frame;
};
