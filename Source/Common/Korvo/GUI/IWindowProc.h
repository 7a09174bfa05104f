// What a widget or window does with a message by default: its previous window procedure, or the system's.
#pragma once

namespace Korvo::GUI {

class INativeEvent;

class IWindowProc {
public:
    virtual void WindowProc(INativeEvent& event) = 0; // leaves the answer in the event
    virtual ~IWindowProc() = default;
};

} // namespace Korvo::GUI
