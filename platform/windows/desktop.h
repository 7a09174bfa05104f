// The desktop from outside: for tests, for the viewer that shows it to a person, and for the host program,
// which looks at the editor and does what a person would do. Plug-ins never call this. Any thread may.
#pragma once

#include "windowdc.h"
#include "winuser.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

#define DESKTOP_API __attribute__((visibility("default")))

namespace Desktop {

// --- What there is to see ---

// The whole screen. Windows of other threads look as they did when their thread last took messages; each look
// asks those threads for a new picture.
DESKTOP_API Picture GetScreen();
// The windows on it, from the top down, for somebody who looks all the time: it costs next to nothing while
// nothing changes.
struct Layer {
    HWND window;
    std::shared_ptr<const Picture> picture; // the same one as long as the window looks the same
    RECT place;
    BYTE alpha;
    std::optional<uint32_t> invisible; // a colour that lets show what lies beneath
    std::string title;
};
DESKTOP_API std::vector<Layer> GetLayers();
// A window with its frame and its children, whatever covers it. Also for hidden windows.
DESKTOP_API Picture GetWindowPicture(HWND window);
// The client area alone.
DESKTOP_API Picture GetClientPicture(HWND window);
DESKTOP_API void SetScreenSize(int width, int height);

// The shape of the pointer: one of the system's (the IDC_ number) or a picture; neither when it is hidden.
struct Pointer {
    int systemCursor = 0;
    Picture picture; // with alpha, not premultiplied
    POINT hotSpot = {0, 0};
};
DESKTOP_API Pointer GetPointer();

// --- What a person does ---

// All input waits until the window's thread takes messages; only then is it known which window it meets. So a
// whole series can be given at once. Moves without anything between them become one. Double clicks, hovering
// and timers follow the clock of clock.h.
DESKTOP_API void MoveMouse(int x, int y);
enum class Button { Left, Right, Middle };
DESKTOP_API void PressButton(Button button);
DESKTOP_API void ReleaseButton(Button button);
DESKTOP_API void Click(int x, int y, Button button = Button::Left);
// WHEEL_DELTA is one notch, away from the person.
DESKTOP_API void TurnWheel(int delta);
// A window that nobody can see, minimised for one, isn't painted until it is seen again.
DESKTOP_API void SetOutOfSight(HWND window, bool isOutOfSight);
// Whether the person is with the desktop or has turned to something else. Then menus and lists close and no
// window is active; the last one gets the keyboard again afterwards. At the start the person is there.
DESKTOP_API void SetForeground(bool isForeground);
// Puts a top-level window there when its thread takes messages.
DESKTOP_API void PlaceWindow(HWND window, int x, int y);
// Virtual keys. `character` is what the key gives on the person's keyboard; 0 takes an English one.
DESKTOP_API void PressKey(int key, char character = 0);
DESKTOP_API void ReleaseKey(int key);
// Presses and releases a key for each character.
DESKTOP_API void Type(const char* text);
// What was cut or copied in an edit box, and what is pasted there.
DESKTOP_API std::string GetClipboard();
DESKTOP_API void SetClipboard(const std::string& text);

// Takes and dispatches the messages of the calling thread until none waits.
DESKTOP_API void ProcessMessages();

// --- Menus, message boxes and file dialogs ---

// While nobody attends, none of them ever waits: each takes the answer that was queued for its kind, else the
// input that waits already, and is dismissed when that is used up. An attended one waits for its answer, and
// documents are really opened. Unattended at the start. A dismissed message box answers with its last button:
// Cancel or No, or OK when there is no other.
DESKTOP_API void SetAttended(bool attended);
DESKTOP_API bool IsAttended();

// The texts of the items from the menu to its sub-menus; none dismisses the menu, and so does an item that is
// missing or greyed.
DESKTOP_API void AnswerMenu(std::vector<std::string> path);
// IDOK and the like.
DESKTOP_API void AnswerMessageBox(int button);
// A Windows path; the empty one dismisses the dialog.
DESKTOP_API void AnswerFileDialog(std::string path);

struct DialogRecord {
    enum class Kind { Menu, MessageBox, OpenFile, SaveFile };
    Kind kind;
    HWND owner;
    std::string caption; // of file dialogs: the title
    std::string text;    // of menus: the items, one a line; of file dialogs: the initial path
    UINT type;           // of message boxes
    std::string answer;  // the item, the number of the button, or the path; empty when dismissed
};
// Those that were answered since the last call.
DESKTOP_API std::vector<DialogRecord> TakeDialogRecords();

// What ShellExecuteA was asked to open since the last call.
DESKTOP_API std::vector<std::string> TakeOpenedDocuments();

// --- What goes on ---

// While on, every message that a window procedure gets is kept, in the order of the calls.
DESKTOP_API void LogMessages(bool on);
DESKTOP_API std::vector<MSG> TakeMessageLog();

// Windows, menus, cursors and the objects of drawing: back to where it was when nothing leaked.
DESKTOP_API size_t CountHandles();

} // namespace Desktop
