// The plainest of editors, for what is tested around one: a field with the plug-in's name.
#pragma once

#include "Korvo/Audio/Plugin/IPluginGUI.h"
#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/CEventProvider.h"

namespace Korvo::Audio::Plugin {

// Shows one Win32 edit control, created as a child of the given parent window, behind the editor
// interface. SetConnections picks the text, Open creates the window from it with the size kept so
// far, and Close destroys it. The size is stored apart from the window, so SetRect and GetSize
// also work while nothing is open. A new size is announced to listeners, while the state and
// opacity events are offered but not raised here.
class PlainEditor : public virtual IPluginGUI {
public:
    ~PlainEditor() override { PlainEditor::Close(); }

    void SetConnections(IPluginGUIConnections* connections) override {
        // The text is only read when the window is created, so an open window has to go before the
        // title changes.
        Close();
        const auto* product = connections ? connections->GetProductInfo() : nullptr;
        title_ = product ? product->GetName() : "";
    }
    bool Open(HWND parent) override {
        if (!parent) return false;
        // A live window is moved to the new parent instead of being created twice. SetParent
        // returns the previous parent, or null on failure.
        if (IsWindow(window_)) return SetParent(window_, parent);
        // Without WS_VISIBLE the control stays hidden until Show(true).
        window_ = CreateWindowExA(0, "Edit", title_, WS_CHILD, 0, 0, width_, height_, parent, nullptr,
                                  nullptr, nullptr);
        return window_;
    }
    void Close() override {
        if (IsWindow(window_)) DestroyWindow(window_); // it may have gone with its parent
        window_ = nullptr;
    }
    void Show(bool visible) override {
        if (window_) ShowWindow(window_, visible ? SW_SHOW : SW_HIDE);
    }
    void SetRect(int left, int top, int right, int bottom) override {
        // Compared before the members are overwritten: at the initial 400 by 24, the rectangle 10,
        // 10, 410, 34 moves the window but notifies nobody.
        const bool isResized = right - left != width_ || bottom - top != height_;
        width_ = right - left;
        height_ = bottom - top;
        if (window_) MoveWindow(window_, left, top, width_, height_, true);
        if (isResized) sizeChanged_.Notify();
    }
    void Invalidate() override {
        if (window_) InvalidateRect(window_, nullptr, true);
    }
    void GetSize(int& width, int& height) const override {
        width = width_;
        height = height_;
    }
    const char* GetText() const override { return ""; }
    HWND GetWindowHandle() const override { return window_; }
    Core::IEventProvider& GetSizeChangedEvents() override { return sizeChanged_; }
    Core::IEventProvider& GetStateChangedEvents() override { return stateChanged_; }
    float GetWindowOpacity() const override { return 1.0f; }
    Core::IEventProvider& GetWindowOpacityEvents() override { return opacityChanged_; }

    // It has no state of its own.
    bool Serialize(Serialization::IWriteDataStream&) const override { return true; }
    bool DeSerialize(const Serialization::IReadDataStream&) override { return true; }

private:
    Core::CCharString title_;
    HWND window_ = nullptr;
    int width_ = 400, height_ = 24;
    Core::CEventProvider sizeChanged_, stateChanged_, opacityChanged_;
};

} // namespace Korvo::Audio::Plugin
