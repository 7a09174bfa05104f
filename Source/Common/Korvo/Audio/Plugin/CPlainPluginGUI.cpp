#include "Korvo/Audio/Plugin/CPlainPluginGUI.h"

namespace Korvo::Audio::Plugin {

void CPlainPluginGUI::SetConnections(IPluginGUIConnections* connections) {
    Close();
    const auto* product = connections ? connections->GetProductInfo() : nullptr;
    title_ = product ? product->GetName() : "";
}

bool CPlainPluginGUI::Open(HWND parent) {
    if (!parent) return false;
    if (IsWindow(window_)) return SetParent(window_, parent);
    window_ = CreateWindowExA(0, "Edit", title_, WS_CHILD | ES_READONLY, 0, 0, width_, height_, parent,
                              nullptr, nullptr, nullptr);
    return window_;
}

// The window may have gone with its parent.
void CPlainPluginGUI::Close() {
    if (IsWindow(window_)) DestroyWindow(window_);
    window_ = nullptr;
}

void CPlainPluginGUI::Show(bool visible) {
    if (window_) ShowWindow(window_, visible ? SW_SHOW : SW_HIDE);
}

void CPlainPluginGUI::SetRect(int left, int top, int right, int bottom) {
    const bool isResized = right - left != width_ || bottom - top != height_;
    width_ = right - left;
    height_ = bottom - top;
    if (window_) MoveWindow(window_, left, top, width_, height_, true);
    if (isResized) sizeChanged_.Notify();
}

void CPlainPluginGUI::Invalidate() {
    if (window_) InvalidateRect(window_, nullptr, true);
}

void CPlainPluginGUI::GetSize(int& width, int& height) const {
    width = width_;
    height = height_;
}

} // namespace Korvo::Audio::Plugin
