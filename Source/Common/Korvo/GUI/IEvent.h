// One window message, as widgets see it. Events live on the stack of whoever dispatches the message: nobody
// keeps one after returning.
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Core/C2DRectangle.h"

#include <windows.h>

namespace Korvo::GUI {

// The raw message, and what its window procedure will answer.
class INativeEvent {
public:
    virtual UINT GetMessageNumber() const = 0;
    virtual WPARAM GetWParam() const = 0;
    virtual LPARAM GetLParam() const = 0;
    virtual HWND GetWindowHandle() const = 0;
    virtual LRESULT GetResult() const = 0;
    virtual void SetResult(LRESULT result) = 0;
    virtual ~INativeEvent() = default;
};

class IEvent {
public:
    virtual INativeEvent& GetNativeEvent() const = 0;
    virtual ~IEvent() = default;
};

class IPositionEvent : public virtual IEvent {
public:
    virtual Core::C2DPoint GetPosition() const = 0;
};

enum EModifierKey : int { ModifierAlt = 0, ModifierShift = 1, ModifierControl = 2 };
enum EMouseButton : int {
    MouseButtonLeft = 0,
    MouseButtonRight = 1,
    MouseButtonMiddle = 2,
    MouseButtonExtra = 3
};

class IMouseEvent : public virtual IPositionEvent {
public:
    virtual bool IsKeyDown(int modifier) const = 0;  // EModifierKey; false for others
    virtual bool IsButtonDown(int button) const = 0; // EMouseButton; false for others
    virtual bool IsAnyButtonDown() const = 0;
};

class IMouseWheelEvent : public virtual IEvent {
public:
    virtual int GetWheelSteps() const = 0; // whole notches, positive away from the person
    virtual bool IsKeyDown(int modifier) const = 0;
};

enum EKey : int {
    KeyNone = 0, // characters have no key
    KeyReturn = 1,
    KeySpace = 2,
    KeyTab = 3,
    KeyEscape = 4,
    KeyShift = 5,
    KeyAlt = 6,
    KeyUp = 7,
    KeyDown = 8,
    KeyLeft = 9,
    KeyRight = 10,
    KeyPageUp = 11,
    KeyPageDown = 12,
    KeyDelete = 13,
    KeyBackspace = 14,
    KeyOther = 15
};

// A key that goes down or up, or a character.
class IKeyEvent : public virtual IEvent {
public:
    static constexpr char NoChar = '\xFF';

    virtual int GetKey() const = 0;   // EKey
    virtual char GetChar() const = 0; // NoChar for keys
    virtual bool IsKeyDown(int modifier) const = 0;
    virtual int GetRepeatCount() const = 0;
};

class IHotKeyEvent : public virtual IEvent {
public:
    virtual int GetHotKey() const = 0; // virtual key
    virtual int GetHotKeyModifiers() const = 0;
};

class ISizeEvent : public virtual IEvent {
public:
    virtual Core::C2DPoint GetSize() const = 0;
};

class IEnableEvent : public virtual IEvent {
public:
    virtual bool IsEnabled() const = 0;
};

class IWindowCreateEvent : public virtual IEvent {
public:
    virtual Core::C2DRectangle GetRect() const = 0;
};

} // namespace Korvo::GUI
