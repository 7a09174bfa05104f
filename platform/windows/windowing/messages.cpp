// Messages: sending, posting and taking them, and what one thread asks of another.
#include "windowmanager.h"

#include <algorithm>
#include <chrono>

using namespace Windowing;

namespace {

// TakeMessage puts this in for the upper limit when both limits are 0, so that 0, 0 lets all
// numbers through and not just message 0.
constexpr UINT LAST_MESSAGE = 0xFFFFFFFFu;

// To be called with the desktop locked: the waiting thread tests isDone under the same lock and
// then finds the result already in place. Calls from PostToThreadOf have no caller to wake.
void Finish(ThreadCall& call, LRESULT result) {
    call.result = result;
    call.isDone = true;
    if (call.caller) {
        call.caller->Wake();
    }
}

// Answers the caller even when the thread is ended in the middle of the call.
class CallInProgress {
public:
    explicit CallInProgress(std::shared_ptr<ThreadCall> call) : call_(std::move(call)) {}
    // Runs after a normal call as well as during unwinding; in the latter case result_ is still 0,
    // and that is what the caller gets.
    ~CallInProgress() {
        const DesktopLock desktop;
        Finish(*call_, result_);
    }
    void Run() { result_ = call_->run(); }

private:
    const std::shared_ptr<ThreadCall> call_;
    LRESULT result_ = 0;
};

// Runs the calls oldest first, including those that arrive meanwhile. The lock covers only the
// taking out, because a call may enter a window procedure, which can run for long and lock the
// desktop itself.
void RunWaitingCalls(ThreadQueue& queue) {
    for (;;) {
        std::shared_ptr<ThreadCall> call;
        {
            const DesktopLock desktop;
            if (queue.calls.empty()) {
                return;
            }
            call = std::move(queue.calls.front());
            // Gone from the queue before it runs, so that a procedure which takes messages or
            // sends some, and so comes back here, can't start the same call twice.
            queue.calls.pop_front();
        }
        CallInProgress(std::move(call)).Run();
    }
}

// The desktop must be locked, and the window must exist and have a thread, since neither is
// checked here. Queue and caller share the call, so it outlives whichever lets go of it first.
std::shared_ptr<ThreadCall> QueueCall(DesktopState& desktop, HWND window, std::function<LRESULT()> run,
                                      ThreadQueue* caller) {
    ThreadQueue& queue = *desktop.Find(window)->thread;
    auto call = std::make_shared<ThreadCall>(ThreadCall{window, std::move(run), caller});
    queue.calls.push_back(call);
    queue.Wake();
    return call;
}

// Both limits are inclusive. No filter fits every window, but a filter whose window is gone fits
// none.
bool Fits(DesktopState& desktop, const MSG& message, HWND filter, UINT first, UINT last) {
    if (message.message < first || message.message > last) {
        return false;
    }
    const Window* ancestor = filter ? desktop.Find(filter) : nullptr;
    return !filter || (ancestor && IsInside(desktop.Find(message.hwnd), *ancestor));
}

MSG MakeMessage(DesktopState& desktop, HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    return {window, message, wParam, lParam, static_cast<DWORD>(desktop.Now()), desktop.pointer};
}

// Takes the oldest message that fits, or with `take` false only copies it and leaves it queued.
// Messages held for the next round are passed over.
bool TakePosted(ThreadQueue& queue, MSG& message, HWND filter, UINT first, UINT last, bool take) {
    const DesktopLock desktop;
    const auto found = std::find_if(queue.posted.begin(), queue.posted.end(), [&](const auto& posted) {
        return !posted.isForNextRound && Fits(*desktop, posted, filter, first, last);
    });
    if (found != queue.posted.end()) {
        message = *found;
        if (take) {
            queue.posted.erase(found);
        }
        return true;
    }
    // Quitting waits until nothing at all is posted, so even a message that the filter refuses or
    // that is held for the next round delays it. WM_QUIT itself comes whatever the filter says.
    if (queue.isQuitting && queue.posted.empty()) {
        message = MakeMessage(*desktop, nullptr, WM_QUIT, queue.exitCode, 0);
        // A mere look keeps the flag, so WM_QUIT is found again; taking it clears the flag, and
        // one PostQuitMessage gives one WM_QUIT.
        queue.isQuitting = !take;
        return true;
    }
    return false;
}

// WM_PAINT is never queued but made from the invalid region, and it comes again until that region
// is empty. That is why there is no `take` here.
bool TakePaint(ThreadQueue& queue, MSG& message, HWND filter, UINT first, UINT last) {
    while (first <= WM_PAINT && last >= WM_PAINT) {
        HWND frame = nullptr;
        {
            const DesktopLock desktop;
            Window* ancestor = filter ? desktop->Find(filter) : &desktop->root;
            Window* window = ancestor ? FindInvalidWindow(*ancestor, queue) : nullptr;
            if (!window) {
                return false;
            }
            if (!window->invalid.IsEmpty()) {
                message = MakeMessage(*desktop, window->handle, WM_PAINT, 0, 0);
                return true;
            }
            // Cleared before the frame is painted, else the next turn of the loop would find the
            // same window again.
            window->isFrameInvalid = false;
            frame = window->handle;
        }
        // The lock is released by now, and FindInvalidWindow gave a window of this very thread, so
        // its procedure may be called directly. The 1 asks for the whole frame.
        CallProcedure(frame, WM_NCPAINT, 1, 0);
    }
    return false;
}

bool TakeTimer(ThreadQueue& queue, MSG& message, HWND filter, UINT first, UINT last, bool take) {
    const DesktopLock desktop;
    const uint64_t now = desktop->Now();
    // Within a round only timers count that were due when it began. Those that come due while it
    // runs wait, so that short timers can't keep a round from ending.
    const uint64_t latest = queue.roundStart.value_or(now);
    Timer* earliest = nullptr;
    for (Timer& timer : desktop->timers) {
        const Window* window = desktop->Find(timer.window);
        if (window->thread == &queue && timer.due <= latest && (!earliest || timer.due < earliest->due) &&
            Fits(*desktop, {timer.window, WM_TIMER, 0, 0, 0, {0, 0}}, filter, first, last)) {
            earliest = &timer;
        }
    }
    if (!earliest) {
        return false;
    }
    // The timer's procedure travels in lParam, where DispatchMessageA looks for it.
    message = MakeMessage(*desktop, earliest->window, WM_TIMER, earliest->id,
                          reinterpret_cast<LPARAM>(earliest->procedure));
    // Due at 100 with a period of 30 and taken at 175, the timer moves on by 30 * (75 / 30 + 1) =
    // 90 to 190; the beats at 130 and 160 are dropped.
    if (take) {
        // Beats that nobody took are lost, but the others keep the rhythm.
        earliest->due += earliest->period * ((now - earliest->due) / earliest->period + 1);
    }
    return true;
}

// The order is the priority: calls of other threads, posted messages, input, painting, hovering
// and last the timers. Calls are run here but never returned as messages.
bool TakeMessage(MSG& message, HWND filter, UINT first, UINT last, bool take) {
    ThreadQueue& queue = GetOwnQueue();
    if (first == 0 && last == 0) {
        last = LAST_MESSAGE;
    }
    RunWaitingCalls(queue);
    if (TakePosted(queue, message, filter, first, last, take)) {
        return true;
    }
    if (const auto input = NextInput(queue, filter, first, last, take)) {
        message = *input;
        return true;
    }
    // Turning input into a message may have posted others.
    if (TakePosted(queue, message, filter, first, last, take) ||
        TakePaint(queue, message, filter, first, last)) {
        return true;
    }
    {
        // A hover goes through the posted messages, so that the filter and `take` apply to it as
        // well; one that doesn't fit stays there for a later look.
        const DesktopLock desktop;
        if (const auto hover = NextHover(*desktop, queue)) {
            queue.posted.push_back({*hover});
        }
    }
    return TakePosted(queue, message, filter, first, last, take) ||
           TakeTimer(queue, message, filter, first, last, take);
}

// Timers are left out, as WaitMessage asks GetNextDue for them. The desktop must be locked.
bool HasWork(DesktopState& desktop, const ThreadQueue& queue) {
    return !queue.calls.empty() || !queue.posted.empty() || !queue.input.empty() || queue.isQuitting ||
           FindInvalidWindow(desktop.root, queue);
}

// When the next timer of the thread is due.
uint64_t GetNextDue(DesktopState& desktop, const ThreadQueue& queue) {
    // Stays at this value when the thread has no timer, which tells WaitForChange to wait without
    // a limit.
    uint64_t due = UINT64_MAX;
    for (const Timer& timer : desktop.timers) {
        if (desktop.Find(timer.window)->thread == &queue) {
            due = std::min(due, timer.due);
        }
    }
    const Window* tracking = desktop.Find(desktop.tracking.window);
    // Hovering isn't among the timers, so without this the thread would sleep past the moment it
    // is due.
    if (tracking && tracking->thread == &queue && desktop.tracking.wantsHover) {
        due = std::min(due, desktop.tracking.hoverDue);
    }
    return due;
}

// Waits for anything after `seen`, or for the next timer.
void WaitForChange(ThreadQueue& queue, unsigned seen, DesktopLock& desktop) {
    // Waiting releases the lock, and the loop catches wakings without a change. Only the wait
    // without a limit goes round again.
    while (queue.changes == seen) {
        const uint64_t now = desktop->Now();
        const uint64_t due = GetNextDue(*desktop, queue);
        if (due == UINT64_MAX) {
            queue.wake.wait(desktop.GetLock());
        } else {
            // A timer that is due but not asked for mustn't keep the thread busy.
            const auto rest = std::chrono::milliseconds(due > now ? due - now : 1);
            // With 500 due at 480 this waits up to 20 ms, with 470 due just 1 ms. It returns after
            // one wait for whatever reason, so callers must look again.
            queue.wake.wait_for(desktop.GetLock(), rest);
            return;
        }
    }
}

bool IsOnOwnThread(HWND handle) {
    const ThreadQueue& queue = GetOwnQueue();
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    return window && window->thread == &queue;
}

} // namespace

// Runs on the current thread without checking that it is the window's, which is up to the caller.
// The procedure is copied under the lock and called without it, as it may destroy the window or
// wait for another thread.
LRESULT Windowing::CallProcedure(HWND handle, UINT message, WPARAM wParam, LPARAM lParam) {
    WNDPROC procedure = nullptr;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        if (!window || !window->procedure) {
            return 0;
        }
        procedure = window->procedure;
        if (desktop->isLogging) {
            desktop->log.push_back(MakeMessage(*desktop, handle, message, wParam, lParam));
        }
    }
    return procedure(handle, message, wParam, lParam);
}

// Runs the call on the window's thread and waits for its result, or gives 0 when the window is
// gone or has no thread.
LRESULT Windowing::RunOnThreadOf(HWND handle, const std::function<LRESULT()>& call) {
    ThreadQueue& queue = GetOwnQueue();
    std::shared_ptr<ThreadCall> waiting;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        if (!window || !window->thread) {
            return 0;
        }
        if (window->thread != &queue) {
            waiting = QueueCall(*desktop, handle, call, &queue);
        }
    }
    if (!waiting) {
        return call();
    }
    // While it waits, the thread goes on answering calls made to it. Otherwise two threads that
    // send to each other would wait forever.
    for (;;) {
        RunWaitingCalls(queue);
        DesktopLock desktop;
        queue.wake.wait(desktop.GetLock(), [&] { return waiting->isDone || !queue.calls.empty(); });
        if (waiting->isDone) {
            return waiting->result;
        }
    }
}

// Doesn't wait for another thread, but on the window's own thread the call has run by the time
// this returns. The result is dropped either way.
void Windowing::PostToThreadOf(HWND handle, const std::function<LRESULT()>& call) {
    {
        const ThreadQueue& queue = GetOwnQueue();
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        if (!window || !window->thread) {
            return;
        }
        if (window->thread != &queue) {
            QueueCall(*desktop, handle, call, nullptr);
            return;
        }
    }
    call();
}

void Windowing::Notify(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    // Captured by value, because another thread may run this after Notify has returned.
    PostToThreadOf(window, [=] { return CallProcedure(window, message, wParam, lParam); });
}

LRESULT SendMessageA(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    return IsOnOwnThread(window)
               ? CallProcedure(window, message, wParam, lParam)
               : RunOnThreadOf(window, [=] { return CallProcedure(window, message, wParam, lParam); });
}

BOOL PostMessageA(HWND handle, UINT message, WPARAM wParam, LPARAM lParam) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window || !window->thread) {
        return FALSE;
    }
    ThreadQueue& queue = *window->thread;
    // What another thread posts during a round is held back, so that it can't prolong the round;
    // the thread's own messages still belong to it.
    const bool isForNextRound = queue.roundStart && queue.thread != std::this_thread::get_id();
    queue.posted.push_back({MakeMessage(*desktop, handle, message, wParam, lParam), isForNextRound});
    queue.Wake();
    return TRUE;
}

// Only sets a flag, from which TakePosted makes WM_QUIT once the posted messages are used up. A
// second call before that replaces the exit code.
void PostQuitMessage(int exitCode) {
    ThreadQueue& queue = GetOwnQueue();
    const DesktopLock desktop;
    queue.isQuitting = true;
    queue.exitCode = exitCode;
}

BOOL PeekMessageA(MSG* message, HWND window, UINT first, UINT last, UINT remove) {
    const bool take = (remove & PM_REMOVE) != 0;
    const bool isFound = message && TakeMessage(*message, window, first, last, take);
    ThreadQueue& queue = GetOwnQueue();
    const DesktopLock desktop;
    if (!isFound) {
        // Finding nothing ends the round, even if messages wait that the filter refused.
        queue.EndRound();
    } else if (take) {
        queue.messageTime = message->time;
        // The first message taken starts the round, and later ones keep its start, by which
        // TakeTimer judges what is due.
        queue.roundStart = queue.roundStart.value_or(desktop->Now());
    }
    return isFound;
}

LONG GetMessageTime() { return static_cast<LONG>(GetOwnQueue().messageTime); }

BOOL WaitMessage() {
    ThreadQueue& queue = GetOwnQueue();
    {
        DesktopLock desktop;
        if (!HasWork(*desktop, queue) && GetNextDue(*desktop, queue) > desktop->Now()) {
            // The count is read under the same lock as the check above, so a message posted in
            // between can't be missed.
            WaitForChange(queue, queue.changes, desktop);
        }
    }
    // The caller looks again afterwards: what such a call does may be just what it waits for.
    RunWaitingCalls(queue);
    return TRUE;
}

BOOL TranslateMessage(const MSG* message) {
    if (message->message != WM_KEYDOWN && message->message != WM_SYSKEYDOWN) {
        return FALSE;
    }
    const char character = GetCharacter(message->wParam, message->lParam);
    if (character == 0) {
        return FALSE;
    }
    // The cast keeps characters above 127 positive: -28 as a char becomes 228 and not a huge
    // wParam. The character is posted, so it arrives after the key message in hand.
    PostMessageA(message->hwnd, message->message == WM_KEYDOWN ? WM_CHAR : WM_SYSCHAR,
                 static_cast<BYTE>(character), message->lParam);
    return TRUE;
}

LRESULT DispatchMessageA(const MSG* message) {
    // A timer with a procedure bypasses the window's, and gets the time of the message as its last
    // argument.
    if (message->message == WM_TIMER && message->lParam) {
        const auto procedure = reinterpret_cast<TIMERPROC>(message->lParam);
        procedure(message->hwnd, WM_TIMER, message->wParam, message->time);
        return 0;
    }
    return SendMessageA(message->hwnd, message->message, message->wParam, message->lParam);
}

LRESULT CallWindowProcA(WNDPROC procedure, HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    return procedure ? procedure(window, message, wParam, lParam) : 0;
}
