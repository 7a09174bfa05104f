// The viewer without a display, and what it makes of a display's events.
#include "platform/viewer/Viewer.h"
#include "desktop.h"
#include "platform/viewer/ViewerAttendance.h"
#include "platform/viewer/ViewerClipboard.h"
#include "platform/viewer/ViewerInput.h"
#include "platform/viewer/ViewerWindow.h"

#include <windows.h>

#include <gtest/gtest.h>

#include <cstdlib>
#include <cstring>
#include <memory>

TEST(Viewer, SaysThatThereIsNoDisplay) {
    unsetenv("DISPLAY");
    // What other programs are to use, some of it to show everything to nobody: message boxes would wait for
    // ever.
    for (const char* driver : {"dummy", "offscreen", "wayland,x11"}) {
        setenv("SDL_VIDEODRIVER", driver, 1);
        const Viewer viewer("Title");
        EXPECT_FALSE(viewer.IsOpen());
        EXPECT_EQ(IDOK, MessageBoxA(nullptr, "Text", "Caption", MB_OK));
    }
    unsetenv("SDL_VIDEODRIVER");
}

// The program was about to open its settings, and waits for them in a loop of its own.
TEST(Viewer, ClosesWhatOpensWhenThePersonHasLeft) {
    ViewerAttendance person;
    EXPECT_TRUE(Desktop::IsAttended());
    person.End();
    EXPECT_FALSE(Desktop::IsAttended());
    const HWND settings = CreateWindowExA(0, "Static", "Settings", WS_POPUP | WS_VISIBLE | WS_SYSMENU, 0, 0,
                                          100, 50, nullptr, nullptr, nullptr, nullptr);
    while (IsWindow(settings)) {
        WaitMessage();
        Desktop::ProcessMessages();
    }
}

TEST(Viewer, PassesOnSignsAndPlaces) {
    const HWND field = CreateWindowExA(0, "Edit", "", WS_POPUP | WS_VISIBLE, 100, 100, 200, 30, nullptr,
                                       nullptr, nullptr, nullptr);
    SetFocus(field);
    Desktop::ProcessMessages();
    ASSERT_EQ(0, SDL_InitSubSystem(SDL_INIT_EVENTS));
    // Nobody has moved the mouse yet: the wheel's event brings the place.
    SDL_Event wheel = {};
    wheel.type = SDL_MOUSEWHEEL;
    wheel.wheel.y = 1;
    wheel.wheel.mouseX = 30;
    wheel.wheel.mouseY = 20;
    ViewerInput::PassOn(wheel, {100, 100}, 2);
    POINT place = {};
    GetCursorPos(&place);
    EXPECT_EQ(115, place.x);
    EXPECT_EQ(110, place.y);
    Desktop::ProcessMessages();
    Desktop::LogMessages(true);
    const SDL_Keysym pressed[] = {{SDL_SCANCODE_RIGHTBRACKET, SDLK_PLUS, 0, 0}, // of a German keyboard
                                  {SDL_SCANCODE_KP_4, SDLK_KP_4, 0, 0},
                                  {SDL_SCANCODE_KP_4, SDLK_KP_4, KMOD_NUM, 0},
                                  {SDL_SCANCODE_KP_PERIOD, SDLK_KP_PERIOD, 0, 0}};
    for (const SDL_Keysym& key : pressed) {
        SDL_Event event = {};
        event.type = SDL_KEYDOWN;
        event.key.keysym = key;
        ViewerInput::PassOn(event, {0, 0}, 2);
        event.type = SDL_KEYUP;
        event.key.keysym.mod ^= KMOD_SHIFT; // pressed or let go meanwhile
        ViewerInput::PassOn(event, {0, 0}, 2);
    }
    SDL_Event move = {};
    move.type = SDL_MOUSEMOTION;
    move.motion.x = -9; // of a window that lies at the right of the field's corner
    move.motion.y = 230;
    ViewerInput::PassOn(move, {125, 0}, 2);
    Desktop::ProcessMessages();
    std::vector<WPARAM> keys;
    for (const MSG& message : Desktop::TakeMessageLog()) {
        if (message.message == WM_KEYDOWN || message.message == WM_KEYUP) {
            keys.push_back(message.wParam);
        } else if (message.message == WM_MOUSEMOVE) {
            EXPECT_EQ(MAKELPARAM(20, 15), message.lParam);
        }
    }
    EXPECT_EQ((std::vector<WPARAM>{0xBB, 0xBB, VK_LEFT, VK_LEFT, 0x64, 0x64, VK_DELETE, VK_DELETE}), keys);
    Desktop::LogMessages(false);
    // A value of -3, as it is typed and as other programs write it. Of other texts only what is known stays.
    SDL_Event typed = {};
    typed.type = SDL_TEXTINPUT;
    for (const char* character : {"\u2212", "\u2603", "3"}) {
        std::strcpy(typed.text.text, character);
        ViewerInput::PassOn(typed, {0, 0}, 2);
    }
    Desktop::ProcessMessages();
    char text[8] = {};
    GetWindowTextA(field, text, sizeof text);
    EXPECT_STREQ("-3", text);
    EXPECT_EQ("\u22123 dB", ViewerInput::GetDesktopText("\u22123 dB"));
    EXPECT_EQ("a?b", ViewerInput::GetDesktopText("a\u2603b"));
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
    DestroyWindow(field);
}

TEST(Viewer, SharesTheClipboard) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_EQ(0, SDL_InitSubSystem(SDL_INIT_VIDEO));
    ViewerClipboard clipboard;
    SDL_SetClipboardText("\xC3\xBC");
    clipboard.TakeOver();
    EXPECT_EQ("\xFC", Desktop::GetClipboard());
    // The name of a file, with a letter that other texts can't have.
    const char* const name = "\xD0\x96.xml";
    Desktop::SetClipboard(name);
    clipboard.TakeOver();
    EXPECT_EQ(name, Desktop::GetClipboard());
    const std::unique_ptr<char, void (*)(void*)> shared(SDL_GetClipboardText(), SDL_free);
    EXPECT_STREQ(name, shared.get());
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    unsetenv("SDL_VIDEODRIVER");
}

// The window is minimised by a key in the middle of a drag.
TEST(Viewer, ReleasesButtonsThatTheDisplayTookAway) {
    const HWND window = CreateWindowExA(0, "Edit", "", WS_POPUP | WS_VISIBLE, 0, 0, 200, 30, nullptr, nullptr,
                                        nullptr, nullptr);
    Desktop::MoveMouse(10, 10);
    Desktop::PressButton(Desktop::Button::Left);
    ViewerInput::HeldButtons buttons;
    const struct {
        Uint32 known, held;
        bool isHere;
        int pictures;
        bool isDown;
    } steps[] = {
        {SDL_BUTTON_LMASK, SDL_BUTTON_LMASK, true, 100, true},
        {SDL_BUTTON_LMASK, 0, true, 3, true}, // the release is on its way
        {SDL_BUTTON_LMASK, SDL_BUTTON_LMASK, true, 1, true},
        {SDL_BUTTON_LMASK, 0, false, 10, false},
        {SDL_BUTTON_LMASK, SDL_BUTTON_LMASK, false, 10, false}, // in another program
        {SDL_BUTTON_LMASK, 0, true, 10, false},
        {SDL_BUTTON_LMASK, SDL_BUTTON_LMASK, true, 1, true}, // the next press, of which there is no event
        {0, 0, true, 10, true},                              // but one of its release
    };
    for (const auto& step : steps) {
        bool isHolding = false;
        for (int i = 0; i < step.pictures; ++i) {
            isHolding = buttons.Update(step.known, step.held, step.isHere);
        }
        Desktop::ProcessMessages();
        EXPECT_EQ(step.isDown && step.known, isHolding) << &step - steps;
        EXPECT_EQ(step.isDown, GetKeyState(VK_LBUTTON) < 0) << &step - steps;
    }
    Desktop::ReleaseButton(Desktop::Button::Left);
    Desktop::ProcessMessages();
    DestroyWindow(window);
}

// A click on a value that a tooltip covers: the tooltip closes before the button comes up. The events are
// SDL's.
TEST(Viewer, KeepsThePlaceOfAButtonWhoseWindowCloses) {
    const HWND editor = CreateWindowExA(0, "Edit", "", WS_POPUP | WS_VISIBLE, 100, 50, 400, 300, nullptr,
                                        nullptr, nullptr, nullptr);
    constexpr Uint32 EDITOR = 1, TOOLTIP = 2, NONE = 0;
    const struct {
        Uint32 type, window;
        SDL_Point place;
        POINT expected; // on the desktop
        bool isDown;
    } steps[] = {
        {SDL_MOUSEMOTION, EDITOR, {60, 200}, {160, 250}, false},
        {SDL_MOUSEMOTION, TOOLTIP, {5, 9}, {160, 259}, false},
        {SDL_MOUSEBUTTONDOWN, TOOLTIP, {5, 9}, {160, 259}, true},
        {SDL_MOUSEBUTTONUP, NONE, {5, 9}, {160, 259}, false},
        {SDL_MOUSEMOTION, EDITOR, {5, 9}, {160, 259}, false},
        {SDL_MOUSEBUTTONDOWN, EDITOR, {5, 9}, {160, 259}, true}, // the second one of a double click
        {SDL_MOUSEMOTION, EDITOR, {61, 209}, {161, 259}, true},  // the mouse has moved
        {SDL_MOUSEBUTTONUP, EDITOR, {61, 209}, {161, 259}, false},
        {SDL_MOUSEMOTION, EDITOR, {5, 9}, {105, 59}, false},
    };
    ViewerInput::LastPlace lastPlace;
    for (const auto& step : steps) {
        SDL_Event event = {};
        event.type = step.type;
        event.window.windowID = step.window;
        if (step.type == SDL_MOUSEMOTION) {
            event.motion.x = step.place.x;
            event.motion.y = step.place.y;
        } else {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = step.place.x;
            event.button.y = step.place.y;
        }
        const POINT corner = step.window == TOOLTIP ? POINT{155, 250} : POINT{100, 50};
        if (!lastPlace.PassOn(event, 1)) {
            ViewerInput::PassOn(event, corner, 1);
            lastPlace.Remember(event, corner);
        }
        Desktop::ProcessMessages();
        POINT place = {};
        GetCursorPos(&place);
        EXPECT_EQ(step.expected.x, place.x) << &step - steps;
        EXPECT_EQ(step.expected.y, place.y) << &step - steps;
        EXPECT_EQ(step.isDown, GetKeyState(VK_LBUTTON) < 0) << &step - steps;
    }
    DestroyWindow(editor);
}

TEST(Viewer, ShowsWindowsWhereTheyLieAndAsLargeAsTheyAre) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_EQ(0, SDL_InitSubSystem(SDL_INIT_VIDEO));
    const auto create = [](DWORD extendedStyle, const RECT& place) {
        return CreateWindowExA(extendedStyle, "Edit", "", WS_POPUP | WS_VISIBLE, place.left, place.top,
                               place.right - place.left, place.bottom - place.top, nullptr, nullptr, nullptr,
                               nullptr);
    };
    const HWND program = create(0, {0, 0, 100, 50}), menu = create(WS_EX_TOPMOST, {90, 30, 120, 70});
    Desktop::ProcessMessages();
    std::vector<Desktop::Layer> layers = Desktop::GetLayers();
    ASSERT_EQ(2u, layers.size());
    const ViewerPlace place = {2, {1000, 500}};
    ViewerWindow below(layers[1], "Title", place, nullptr), above(layers[0], "Title", place, &below);
    EXPECT_TRUE(below.IsProgram());
    EXPECT_FALSE(above.IsProgram());
    EXPECT_EQ(1000, below.GetDisplayPlace().x);
    EXPECT_EQ(500, below.GetDisplayPlace().y);
    EXPECT_EQ(1180, above.GetDisplayPlace().x);
    EXPECT_EQ(560, above.GetDisplayPlace().y);

    MoveWindow(menu, 80, 30, 40, 40, TRUE);
    Desktop::ProcessMessages();
    layers = Desktop::GetLayers();
    above.Update(layers[0], place);
    EXPECT_EQ(1160, above.GetDisplayPlace().x);
    const SDL_Surface& shown = *SDL_GetWindowSurface(SDL_GetWindowFromID(above.GetId()));
    EXPECT_EQ(80, shown.w);
    const auto last =
        reinterpret_cast<const uint32_t*>(static_cast<const char*>(shown.pixels) + 79 * shown.pitch);
    EXPECT_EQ(layers[0].picture->pixels.back() & 0xFFFFFF, last[79] & 0xFFFFFF);

    // A window that has grown keeps its picture until there is one of the new size.
    layers[0].place.right += 50;
    above.Update(layers[0], place);
    int width = 0;
    SDL_GetWindowSize(SDL_GetWindowFromID(above.GetId()), &width, nullptr);
    EXPECT_EQ(80, width);

    // The program's window has been moved. A drag that begins on a tooltip above it goes on in it.
    MoveWindow(program, 10, 20, 100, 50, TRUE);
    Desktop::ProcessMessages();
    layers = Desktop::GetLayers();
    below.Update(layers[1], place);
    SDL_Event move = {};
    move.type = SDL_MOUSEMOTION;
    for (const Uint32 held : {0, SDL_BUTTON_LMASK}) {
        move.motion.state = held;
        move.motion.x += 30;
        below.PassOn(move, place);
        POINT pointer = {};
        GetCursorPos(&pointer);
        EXPECT_EQ(10 + move.motion.x / 2, pointer.x);
        EXPECT_EQ(20, pointer.y);
    }

    // The display's own way to close a window, Alt+F4 for example, closes that one only.
    SDL_Event close = {};
    close.type = SDL_WINDOWEVENT;
    close.window.event = SDL_WINDOWEVENT_CLOSE;
    above.PassOn(close, place);
    Desktop::ProcessMessages();
    EXPECT_FALSE(IsWindow(menu));
    EXPECT_TRUE(IsWindow(program));
    DestroyWindow(program);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    unsetenv("SDL_VIDEODRIVER");
}

TEST(Viewer, FitsTheEditorToTheDisplay) {
    const struct {
        int usual;
        SDL_Point screen, editor;
        double zoom;
    } displays[] = {
        {1, {1920, 1080}, {1040, 637}, 1},     {2, {2560, 1600}, {1040, 637}, 2},
        {2, {1800, 1200}, {1040, 637}, 1.625}, // small and dense
        {1, {1366, 768}, {1500, 900}, 0.75},   // a large skin
        {1, {1366, 768}, {3000, 2000}, 0.75},  // one that nobody could read
    };
    for (const auto& display : displays) {
        EXPECT_EQ(display.zoom, ViewerPlace::FitZoom(display.usual, display.screen, display.editor));
    }
}

// A file is looked for from the settings, which the editor waits for.
TEST(Viewer, KnowsWhichDialogAnswersForAWindow) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_EQ(0, SDL_InitSubSystem(SDL_INIT_VIDEO));
    const auto create = [](DWORD extendedStyle, const char* title, HWND owner) {
        return CreateWindowExA(extendedStyle, "Static", title, WS_POPUP | WS_VISIBLE, 0, 0, 100, 50, owner,
                               nullptr, nullptr, nullptr);
    };
    const HWND editor = create(0, "window of the host", nullptr);
    const HWND settings = create(0, "R\xE9glages", editor), files = create(0, "Open", settings);
    create(WS_EX_TOPMOST, "", settings); // a list that is open in them
    Desktop::ProcessMessages();
    const std::vector<Desktop::Layer> layers = Desktop::GetLayers();
    ASSERT_EQ(4u, layers.size());
    const ViewerPlace place;
    const ViewerWindow shownEditor(layers[3], "Title", place, nullptr);
    const ViewerWindow shownSettings(layers[2], "Title", place, &shownEditor);
    const ViewerWindow shownFiles(layers[1], "Title", place, &shownSettings);
    const ViewerWindow shownList(layers[0], "Title", place, &shownSettings);
    const auto getTitle = [](const ViewerWindow& window) {
        return std::string(SDL_GetWindowTitle(SDL_GetWindowFromID(window.GetId())));
    };
    EXPECT_EQ("Title", getTitle(shownEditor));
    EXPECT_EQ("R\xC3\xA9glages", getTitle(shownSettings));
    EXPECT_EQ("Open", getTitle(shownFiles));

    // Nobody waits yet.
    EXPECT_FALSE(shownFiles.AnswersFor(shownSettings, true));
    EXPECT_TRUE(shownFiles.AnswersFor(shownSettings, false));
    EnableWindow(editor, FALSE);
    EnableWindow(settings, FALSE);
    EXPECT_TRUE(shownSettings.AnswersFor(shownEditor, true));
    EXPECT_TRUE(shownFiles.AnswersFor(shownSettings, true));
    EXPECT_FALSE(shownFiles.AnswersFor(shownEditor, true));
    EXPECT_FALSE(shownList.AnswersFor(shownSettings, true));
    DestroyWindow(files);
    EXPECT_FALSE(shownFiles.AnswersFor(shownSettings, true)); // though the display hasn't taken it away yet
    DestroyWindow(editor);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    unsetenv("SDL_VIDEODRIVER");
}
