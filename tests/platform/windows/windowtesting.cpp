/*
 * Gives each TestClass a window class of its own and turns logged messages into readable text. All
 * those window classes share one static Procedure, which uses the class name to find the owning
 * object in `classes` and offers it the message before the default processing. Record works apart
 * from that path: it lets Desktop log while the action runs, and afterwards describes the entries
 * through DESCRIPTIONS and windowNames.
 */
#include "windowtesting.h"

#include <map>

namespace {

std::map<std::string, const TestClass*> classes;
// Entries stay after their windows are gone, because Record describes messages only once the
// action is over and a WM_NCDESTROY still needs its name. A reused handle gets its new name at
// WM_NCCREATE.
std::map<HWND, std::string> windowNames;

// What follows the name: nothing, the number in wParam, or the two signed halves of lParam.
enum class Shown { Nothing, Number, Point, Window };

struct Description {
    const char* name;
    Shown shown = Shown::Nothing;
};

// Also serves as a filter: a message without an entry never appears in a record. Those that carry
// pointers, such as WM_WINDOWPOSCHANGED, show just their name, since the data may be gone when
// they are described.
const std::map<UINT, Description> DESCRIPTIONS = {
    {WM_CREATE, {"CREATE"}},
    {WM_DESTROY, {"DESTROY"}},
    {WM_MOVE, {"MOVE", Shown::Point}},
    {WM_SIZE, {"SIZE", Shown::Point}},
    {WM_ACTIVATE, {"ACTIVATE", Shown::Number}},
    {WM_SETFOCUS, {"SETFOCUS", Shown::Window}},
    {WM_KILLFOCUS, {"KILLFOCUS", Shown::Window}},
    {WM_ENABLE, {"ENABLE", Shown::Number}},
    {WM_PAINT, {"PAINT"}},
    {WM_CLOSE, {"CLOSE"}},
    {WM_ERASEBKGND, {"ERASEBKGND"}},
    {WM_SHOWWINDOW, {"SHOWWINDOW", Shown::Number}},
    {WM_CANCELMODE, {"CANCELMODE"}},
    {WM_MOUSEACTIVATE, {"MOUSEACTIVATE"}},
    {WM_GETMINMAXINFO, {"GETMINMAXINFO"}},
    {WM_WINDOWPOSCHANGING, {"CHANGING"}},
    {WM_WINDOWPOSCHANGED, {"CHANGED"}},
    {WM_NCCREATE, {"NCCREATE"}},
    {WM_NCDESTROY, {"NCDESTROY"}},
    {WM_NCCALCSIZE, {"NCCALCSIZE"}},
    {WM_NCPAINT, {"NCPAINT"}},
    {WM_NCACTIVATE, {"NCACTIVATE", Shown::Number}},
    {WM_KEYDOWN, {"KEYDOWN", Shown::Number}},
    {WM_KEYUP, {"KEYUP", Shown::Number}},
    {WM_CHAR, {"CHAR", Shown::Number}},
    {WM_SYSKEYDOWN, {"SYSKEYDOWN", Shown::Number}},
    {WM_SYSCOMMAND, {"SYSCOMMAND"}},
    {WM_TIMER, {"TIMER", Shown::Number}},
    {WM_MENUCOMMAND, {"MENUCOMMAND", Shown::Number}},
    {WM_MOUSEMOVE, {"MOUSEMOVE", Shown::Point}},
    {WM_LBUTTONDOWN, {"LBUTTONDOWN", Shown::Number}},
    {WM_LBUTTONUP, {"LBUTTONUP", Shown::Number}},
    {WM_LBUTTONDBLCLK, {"LBUTTONDBLCLK", Shown::Number}},
    {WM_RBUTTONDOWN, {"RBUTTONDOWN", Shown::Number}},
    {WM_RBUTTONUP, {"RBUTTONUP", Shown::Number}},
    {WM_MOUSEWHEEL, {"MOUSEWHEEL"}},
    {WM_MOUSEHOVER, {"MOUSEHOVER"}},
    {WM_MOUSELEAVE, {"MOUSELEAVE"}},
    {WM_CAPTURECHANGED, {"CAPTURECHANGED"}},
    {WM_PRINT, {"PRINT"}},
    {WM_PRINTCLIENT, {"PRINTCLIENT"}},
    {WM_APP, {"APP", Shown::Number}},
};

// Windows that didn't come through a TestClass, such as standard controls, have no name here, so
// theirs reads ":PAINT".
std::string GetName(HWND window) {
    const auto known = windowNames.find(window);
    return known == windowNames.end() ? "" : known->second;
}

std::string Describe(const MSG& message, const Description& description) {
    std::string text = GetName(message.hwnd) + ":" + description.name;
    switch (description.shown) {
    // For mouse buttons wParam holds the key flags: a left press with Shift held gives
    // "a:LBUTTONDOWN(5)", 1 for the button plus 4 for Shift.
    case Shown::Number:
        return text + "(" + std::to_string(message.wParam) + ")";
    // The casts to SHORT keep negative coordinates: an lParam of 0xFFFB000A reads "(10,-5)", not
    // "(10,65531)".
    case Shown::Point:
        return text + "(" + std::to_string(static_cast<SHORT>(LOWORD(message.lParam))) + "," +
               std::to_string(static_cast<SHORT>(HIWORD(message.lParam))) + ")";
    // The other window of a focus change: "a:SETFOCUS(b)" means that a took the focus from b. The
    // brackets are empty if there was none, or if it has no known name.
    case Shown::Window:
        return text + "(" + GetName(reinterpret_cast<HWND>(message.wParam)) + ")";
    default:
        return text;
    }
}

} // namespace

TestClass::TestClass(UINT style, Handler handle) : handle(std::move(handle)) {
    static int count = 0;
    // The counter never goes back, so a name isn't used twice in a run and objects that live at
    // the same time can't collide.
    name_ = "test class " + std::to_string(++count);
    WNDCLASSA description = {};
    description.style = style;
    description.lpfnWndProc = Procedure;
    description.lpszClassName = name_.c_str();
    RegisterClassA(&description);
    // The map keeps this address, so the object must not be copied or moved to another place while
    // its windows exist.
    classes[name_] = this;
}

TestClass::~TestClass() {
    // Windows go first: their last messages still pass through Procedure, which needs the entry in
    // `classes`, and a class can't be unregistered while it has windows. For a window already
    // destroyed, by its parent or by a test, the call just fails.
    for (const HWND window : windows_) {
        DestroyWindow(window);
    }
    UnregisterClassA(name_.c_str(), nullptr);
    classes.erase(name_);
}

HWND TestClass::Create(const char* name, DWORD style, const RECT& place, HWND parent, DWORD extendedStyle) {
    const HWND window = CreateWindowExA(extendedStyle, name_.c_str(), name, style, place.left, place.top,
                                        place.right - place.left, place.bottom - place.top, parent, nullptr,
                                        nullptr, nullptr);
    windows_.push_back(window);
    return window;
}

LRESULT TestClass::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_NCCREATE) {
        // Stored before the handler runs, so the name is known from here on. It is built from a C
        // string, so Create must not be given a null name.
        windowNames[window] = reinterpret_cast<const CREATESTRUCTA*>(lParam)->lpszName;
    }
    char name[64] = "";
    GetClassNameA(window, name, sizeof(name));
    LRESULT result = 0;
    // Looked up afresh for each message, so a `handle` assigned after Create takes effect with the
    // next one. at() throws if the class isn't registered in `classes`.
    const TestClass& own = *classes.at(name);
    return own.handle && own.handle(window, message, wParam, lParam, result)
               ? result
               : DefWindowProcA(window, message, wParam, lParam);
}

std::string Record(const std::string& wanted, const std::function<void()>& action) {
    Desktop::LogMessages(true);
    action();
    std::string record;
    for (const MSG& message : Desktop::TakeMessageLog()) {
        const auto known = DESCRIPTIONS.find(message.message);
        if (known != DESCRIPTIONS.end() &&
            (wanted.empty() ||
             wanted.find(" " + std::string(known->second.name) + " ") != std::string::npos)) {
            record += (record.empty() ? "" : " ") + Describe(message, known->second);
        }
    }
    Desktop::LogMessages(false);
    return record;
}

std::string Record(const std::function<void()>& action) { return Record("", action); }

void Settle() { Desktop::ProcessMessages(); }
