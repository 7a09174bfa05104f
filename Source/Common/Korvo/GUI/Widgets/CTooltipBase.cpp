#include "Korvo/GUI/Widgets/CTooltipBase.h"

#include "Korvo/Graphics/CSharedFont.h"

#include <algorithm>
#include <string>

namespace Korvo::GUI::Widgets {

using Graphics::CColor;

namespace {

constexpr int LongestTime = 32767; // the system takes 16 bits

int LimitTime(int milliseconds) { return std::clamp(milliseconds, -1, LongestTime); }

} // namespace

CTooltipBase::CTooltipBase(Core::TIConstValue<const char*>& text, bool isBalloon)
    : text_(text),
      isBalloon_(isBalloon),
      font_(Graphics::GetDefaultGUIFont().Clone()),
      textColor_(CColor::FromColorRef(GetSysColor(COLOR_INFOTEXT))),
      background_(CColor::FromColorRef(GetSysColor(COLOR_INFOBK))) {
    shown_ = false; // the system shows the window
}

CTooltipBase::~CTooltipBase() {
    ForgetTool();
    Destroy(); // while it has its font
}

// The tool.

bool CTooltipBase::CreateNativeWindow(IWidget* tool) {
    Destroy();
    ForgetTool();
    if (!tool || !tool->IsCreated()) return false;
    nativeTool_ = &dynamic_cast<CWidgetRoot&>(*tool);
    forgetTool_.Follow(nativeTool_->GetDeletionEvents());
    Follow(*tool);
    return true;
}

bool CTooltipBase::CreateInLightWidget(ILightWidget& tool) {
    Destroy();
    ForgetTool();
    if (!tool.GetHostWidget()) return false;
    lightTool_ = &tool;
    // The mouse may go on to another widget in the same window.
    followMouse_.Follow(tool.GetMouseOverChangedEvents());
    Follow(tool);
    return true;
}

void CTooltipBase::Follow(IWidgetBase& tool) {
    followTool_.Follow(tool.GetEvents());
    tool.SetMouseSensitive(true);
}

void CTooltipBase::ForgetTool() {
    forgetTool_.Leave();
    followMouse_.Leave();
    followTool_.Leave();
    nativeTool_ = nullptr;
    lightTool_ = nullptr;
}

void CTooltipBase::OnToolEvent(const IEvent& event) {
    switch (event.GetNativeEvent().GetMessageNumber()) {
    case WM_MOUSEMOVE:
        // A light widget that holds the mouse also hears of moves outside.
        if (lightTool_ && !lightTool_->IsMouseOver()) break;
        if (OpenWindow()) RelayMove();
        break;
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
    case WM_MBUTTONDOWN:
        Send(TTM_ACTIVATE, showsOnClick_);
        if (showsOnClick_ && OpenWindow()) RelayMove();
        break;
    case WM_LBUTTONUP:
    case WM_RBUTTONUP:
    case WM_MBUTTONUP:
        Send(TTM_ACTIVATE, TRUE);
        break;
    case WM_MOUSELEAVE:
        Hide();
        break;
    default:
        break;
    }
}

void CTooltipBase::OnMouseOverChanged() {
    if (!lightTool_->IsMouseOver()) Hide();
}

// The window.

bool CTooltipBase::OpenWindow() {
    IWidget* const host = GetHost();
    if (!host || !host->IsCreated()) return false;
    // It belongs to the top-level window, which the tool may have left.
    if (window_ && toolWindow_ == host->GetHandle() &&
        GetWindow(window_, GW_OWNER) == host->GetTopLevelHandle())
        return true;
    InitCommonControls();
    const DWORD style = TTS_ALWAYSTIP | TTS_NOPREFIX | (isBalloon_ ? TTS_BALLOON : 0);
    if (!CreateControlWindow(0, TOOLTIPS_CLASSA, nullptr, style, host)) return false;
    toolWindow_ = host->GetHandle();
    SendText(TTM_ADDTOOLA);
    Send(TTM_SETMAXTIPWIDTH, 0, 4096); // with a width, the text keeps its lines
    ApplyLook();
    return true;
}

LRESULT CTooltipBase::Send(UINT message, WPARAM wParam, LPARAM lParam) const {
    return window_ ? SendMessageA(window_, message, wParam, lParam) : 0;
}

void CTooltipBase::SendText(UINT message) const {
    if (!window_) return;
    std::string text = text_.GetValue();
    TOOLINFOA tool = {};
    tool.cbSize = sizeof(tool);
    tool.uFlags = TTF_IDISHWND | TTF_TRANSPARENT;
    tool.hwnd = toolWindow_;
    tool.uId = reinterpret_cast<UINT_PTR>(toolWindow_);
    tool.lpszText = text.data();
    Send(message, 0, reinterpret_cast<LPARAM>(&tool));
}

void CTooltipBase::RelayMove() const {
    const MSG move = {toolWindow_, WM_MOUSEMOVE, 0, 0, 0, {0, 0}};
    Send(TTM_RELAYEVENT, 0, reinterpret_cast<LPARAM>(&move));
}

void CTooltipBase::Hide() const {
    Send(TTM_ACTIVATE, FALSE);
    Send(TTM_ACTIVATE, TRUE);
}

// The look.

void CTooltipBase::ApplyLook() const {
    Send(WM_SETFONT, reinterpret_cast<WPARAM>(font_->GetHandle()));
    Send(TTM_SETTIPTEXTCOLOR, textColor_.GetColorRef());
    Send(TTM_SETTIPBKCOLOR, background_.GetColorRef());
    Send(TTM_SETDELAYTIME, TTDT_INITIAL, MAKELPARAM(delay_, 0));
    Send(TTM_SETDELAYTIME, TTDT_RESHOW, MAKELPARAM(delay_, 0));
    Send(TTM_SETDELAYTIME, TTDT_AUTOPOP, MAKELPARAM(showTime_, 0));
}

void CTooltipBase::SetFont(const Graphics::IFont& font) {
    // In use until the window has the new one.
    const std::unique_ptr<Graphics::IFont> previous = std::move(font_);
    font_.reset(font.Clone());
    ApplyLook();
}

void CTooltipBase::SetTextColor(const CColor& color) {
    textColor_ = color;
    ApplyLook();
}

void CTooltipBase::SetBackgroundColor(const CColor& color) {
    background_ = color;
    ApplyLook();
}

void CTooltipBase::SetDelay(int milliseconds) {
    delay_ = LimitTime(milliseconds);
    ApplyLook();
}

void CTooltipBase::SetShowTime(int milliseconds) {
    showTime_ = LimitTime(milliseconds);
    ApplyLook();
}

} // namespace Korvo::GUI::Widgets
