// Events that the toolkit itself makes while it hands input on.
#pragma once

#include "Korvo/GUI/IEvent.h"

namespace Korvo::GUI::Private {

// Only carries a message: focus changes, the end of a window, the mouse leaving.
class CEvent : public virtual IEvent {
public:
    explicit CEvent(INativeEvent& native) : native_(native) {}
    INativeEvent& GetNativeEvent() const override { return native_; }

private:
    INativeEvent& native_;
};

// For what no message caused.
class CDummyEvent : public virtual IEvent, public virtual INativeEvent {
public:
    INativeEvent& GetNativeEvent() const override { return const_cast<CDummyEvent&>(*this); }
    UINT GetMessageNumber() const override { return 0; }
    WPARAM GetWParam() const override { return 0; }
    LPARAM GetLParam() const override { return 0; }
    HWND GetWindowHandle() const override { return nullptr; }
    LRESULT GetResult() const override { return 0; }
    void SetResult(LRESULT) override {}
};

// A mouse event in the coordinates of a light widget: `offset` is added to the position.
class CTranslatedMouseEvent : public virtual IMouseEvent {
public:
    CTranslatedMouseEvent(const IMouseEvent& source, const Core::C2DPoint& offset)
        : source_(source), offset_(offset) {}
    Core::C2DPoint GetPosition() const override {
        Core::C2DPoint position = source_.GetPosition();
        position += offset_;
        return position;
    }
    bool IsKeyDown(int modifier) const override { return source_.IsKeyDown(modifier); }
    bool IsButtonDown(int button) const override { return source_.IsButtonDown(button); }
    bool IsAnyButtonDown() const override { return source_.IsAnyButtonDown(); }
    INativeEvent& GetNativeEvent() const override { return source_.GetNativeEvent(); }

private:
    const IMouseEvent& source_;
    const Core::C2DPoint offset_;
};

} // namespace Korvo::GUI::Private
