// What the parts of the window manager ask of each other. None of these may be called while holding the
// desktop's lock.
#pragma once

#include "windowstate.h"

#include <optional>

namespace Windowing {

// Tell WM_WINDOWPOSCHANGED that the client area stayed as it was; beside the documented flags.
constexpr UINT SWP_NOCLIENTSIZE = 0x0800;
constexpr UINT SWP_NOCLIENTMOVE = 0x1000;

// --- Messages between threads ---

// The queue of the calling thread. It ends with the thread, and so do the thread's windows.
ThreadQueue& GetOwnQueue();

// Hands the message to the window's procedure; only on the window's thread.
LRESULT CallProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

// Runs `call` on the window's thread and waits for it: at once if that is the calling thread, else when it
// takes messages. 0 if the window is dead or dies first.
LRESULT RunOnThreadOf(HWND window, const std::function<LRESULT()>& call);
// The same without waiting for other threads.
void PostToThreadOf(HWND window, const std::function<LRESULT()>& call);
// A message that needs no answer: sent on the calling thread, posted to others, so that no thread hangs
// because another one lost the focus.
void Notify(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

// --- Input ---

// The character that a key message stands for, or 0. Real keyboards say it themselves, in the bits of lParam
// that hold the scan code elsewhere; without it the keys are those of a plain English keyboard.
char GetCharacter(WPARAM key, LPARAM lParam);

// Turns the next waiting input that fits the filter into a message. Activation, cursor and key states follow
// only when it is taken.
std::optional<MSG> NextInput(ThreadQueue& queue, HWND filter, UINT first, UINT last, bool take);
// The press that was just taken closed a menu or a list: whatever lies beneath doesn't get its release.
void IgnoreReleases();
// Tells the thread under the pointer that windows came, went or moved there.
void RefreshPointer(DesktopState& desktop);
// Whatever lies under the pointer hears of a move, although it rests.
void RepeatMove(DesktopState& desktop);
// The pointer has rested long enough for WM_MOUSEHOVER.
std::optional<MSG> NextHover(DesktopState& desktop, ThreadQueue& queue);

// --- Focus and activation ---

// Sends WM_ACTIVATE to the old and the new window. False when that ended the window, or it can't be active.
bool Activate(HWND topLevel, int how);
// The window is about to go: moves activation, focus and capture out of it.
void LeaveWindow(HWND window);
void SetCaptureWindow(HWND window);
// The window, one inside it or a menu that one of them has opened.
bool HoldsCapture(DesktopState& desktop, const Window& window);

// --- Places and painting ---

// Keeps a size of the whole window within what the window answers to WM_GETMINMAXINFO.
void LimitSize(HWND window, int& width, int& height);
// Where HWND_TOP puts a top-level window: above all but the topmost ones.
void PlaceOnTop(DesktopState& desktop, Window& window);
// Gives a top-level window's picture the size of the window; what was drawn stays.
void ResizePicture(Window& window);

// Tells the contexts that live as long as their windows where these are now.
void MoveOwnContexts(DesktopState& desktop);

// In client coordinates. Children under the region are invalidated too, unless the window keeps out of them
// and `allChildren` is false.
void Invalidate(Window& window, const Region& region, bool erase, bool allChildren);
// The whole window with its frame and children.
void InvalidateWhole(Window& window);
void ForgetInvalid(Window& window);

// The next window of the thread that has something to paint, inside `ancestor`; none if there is none.
Window* FindInvalidWindow(Window& ancestor, const ThreadQueue& queue);

} // namespace Windowing
