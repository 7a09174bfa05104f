// The viewer without a display, and what it makes of a display's events.
#include "platform/viewer/Viewer.h"
#include "desktop.h"
#include "platform/viewer/ViewerInput.h"

#include <windows.h>

#include <gtest/gtest.h>

#include <cstdlib>

TEST(Viewer, SaysThatThereIsNoDisplay) {
    // Drivers that show everything to nobody: message boxes would wait for ever.
    for (const char* driver : {"dummy", "offscreen"}) {
        setenv("SDL_VIDEODRIVER", driver, 1);
        const Viewer viewer("Title", nullptr);
        EXPECT_FALSE(viewer.IsOpen());
        EXPECT_EQ(IDOK, MessageBoxA(nullptr, "Text", "Caption", MB_OK));
    }
    unsetenv("SDL_VIDEODRIVER");
}

TEST(Viewer, PassesOnSignsAndPlaces) {
    const HWND field = CreateWindowExA(0, "Edit", "", WS_POPUP | WS_VISIBLE, 100, 100, 200, 30, nullptr,
                                       nullptr, nullptr, nullptr);
    SetFocus(field);
    Desktop::ProcessMessages();
    ASSERT_EQ(0, SDL_InitSubSystem(SDL_INIT_EVENTS));
    Desktop::LogMessages(true);
    for (const Uint32 type : {SDL_KEYDOWN, SDL_KEYUP}) {
        SDL_Event event = {};
        event.type = type;
        event.key.keysym = {SDL_SCANCODE_RIGHTBRACKET, SDLK_PLUS, 0, 0}; // of a German keyboard
        ViewerInput::PassOn(event, 2);
    }
    SDL_Event move = {};
    move.type = SDL_MOUSEMOTION;
    move.motion.x = 241;
    move.motion.y = 230;
    ViewerInput::PassOn(move, 2);
    Desktop::ProcessMessages();
    std::vector<WPARAM> keys;
    for (const MSG& message : Desktop::TakeMessageLog()) {
        if (message.message == WM_KEYDOWN || message.message == WM_KEYUP) {
            keys.push_back(message.wParam);
        } else if (message.message == WM_MOUSEMOVE) {
            EXPECT_EQ(MAKELPARAM(20, 15), message.lParam);
        }
    }
    EXPECT_EQ((std::vector<WPARAM>{0xBB, 0xBB}), keys);
    EXPECT_EQ("a?b", ViewerInput::GetDesktopText("a\xE2\x98\x83"
                                                 "b"));
    Desktop::LogMessages(false);
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
    DestroyWindow(field);
}
