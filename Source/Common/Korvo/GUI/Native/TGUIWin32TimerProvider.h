// The timers of a widget or top-level window (TOwner): they run on its thread while its window exists, and
// start again with each new window. The address of the command tells them apart.
#pragma once

#include "Korvo/System/ITimerProvider.h"

#include <windows.h>

#include <unordered_map>

namespace Korvo::GUI {

template <class TOwner>
class TGUIWin32TimerProvider : public virtual System::ITimerProvider {
public:
    explicit TGUIWin32TimerProvider(const TOwner& owner) : owner_(owner) {}

    void AddTimer(int milliseconds, Core::ICommand* command) override {
        if (!command) return;
        if (const HWND window = owner_.GetHandle()) Start(window, command, milliseconds);
        periods_[command] = milliseconds;
    }

    void RemoveTimer(Core::ICommand*& command, bool deleteCommand) override {
        if (const HWND window = owner_.GetHandle()) KillTimer(window, GetId(command));
        periods_.erase(command);
        if (!deleteCommand) return;
        delete command;
        command = nullptr;
    }

    // When the owner got a window.
    void RestartTimers() {
        for (const auto& [command, milliseconds] : periods_)
            Start(owner_.GetHandle(), command, milliseconds);
    }

    // For the wParam of a timer message. False when it isn't one of these timers, or not any more.
    bool ExecuteTimer(WPARAM id) {
        const auto command = reinterpret_cast<Core::ICommand*>(id);
        if (!periods_.count(command)) return false;
        command->Execute();
        return true;
    }

private:
    static UINT_PTR GetId(Core::ICommand* command) { return reinterpret_cast<UINT_PTR>(command); }
    static void Start(HWND window, Core::ICommand* command, int milliseconds) {
        SetTimer(window, GetId(command), static_cast<UINT>(milliseconds), nullptr);
    }

    const TOwner& owner_;
    std::unordered_map<Core::ICommand*, int> periods_;
};

} // namespace Korvo::GUI
