#include "Korvo/GUI/Widgets/CTooltipBase.h"

#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/Graphics/FontMapping.h"
#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/ILightWidget.h"

#include <commctrl.h>

#include <algorithm>
#include <limits>

namespace Korvo::GUI::Widgets {

using Graphics::CColor;

namespace {

// The system takes 16 bits with a sign.
int LimitTime(int milliseconds) {
    return std::clamp<int>(milliseconds, -1, std::numeric_limits<int16_t>::max());
}

} // namespace

CTooltipBase::CTooltipBase(Core::TIConstValue<const char*>& text, bool isBalloon)
    : CWidgetEventsTarget(&eventsHandler_),
      text_(text),
      isBalloon_(isBalloon),
      textColor_(CColor::FromColorRef(GetSysColor(COLOR_INFOTEXT))),
      background_(CColor::FromColorRef(GetSysColor(COLOR_INFOBK))) {
    text_.GetValueChangedEventProvider().AddListener(updateText_);
    Show(false); // the system shows it
}

CTooltipBase::~CTooltipBase() {
    Destroy();
    text_.GetValueChangedEventProvider().RemoveListener(&updateText_);
}

// Its window.

bool CTooltipBase::CreateNativeWindow(IWidget* tool) {
    if (!tool || !CreateTip(*tool)) return false;
    FollowTool(*tool);
    return true;
}

// The tip is told only of the mouse on this part of the window.
bool CTooltipBase::CreateInLightWidget(ILightWidget& tool) {
    Destroy();
    IWidget* const host = tool.GetHostWidget();
    if (!host || !CreateTip(*host)) return false;
    FollowTool(tool);
    return true;
}

bool CTooltipBase::CreateTip(IWidget& area) {
    InitCommonControls();
    const DWORD style = TTS_ALWAYSTIP | TTS_NOPREFIX | (isBalloon_ ? TTS_BALLOON : 0);
    if (!CreateControlWindow(0, TOOLTIPS_CLASSA, nullptr, style, &area)) return false;
    area_ = area.GetHandle();
    SendText(TTM_ADDTOOLA);
    constexpr int widest = 4096; // with any limit, texts may have several lines
    Send(TTM_SETMAXTIPWIDTH, 0, widest);
    ApplyOptions();
    return true;
}

void CTooltipBase::OnDestroy(const IEvent& event) {
    LeaveTool();
    CWidgetEventsTarget::OnDestroy(event);
}

const Graphics::IFont& CTooltipBase::GetSystemFont() {
    static const std::unique_ptr<Graphics::IFont> font = [] {
        InitCommonControls();
        const HWND tip = CreateWindowExA(0, TOOLTIPS_CLASSA, nullptr, WS_POPUP, 0, 0, 0, 0, nullptr, nullptr,
                                         nullptr, nullptr);
        Graphics::CSharedFont result(Graphics::GetDefaultGUIFont(), Graphics::CFontManager::GetInstance());
        if (const auto own = reinterpret_cast<HFONT>(SendMessageA(tip, WM_GETFONT, 0, 0)))
            Graphics::ReadFontDescription(own, result);
        DestroyWindow(tip);
        return std::unique_ptr<Graphics::IFont>(result.Clone());
    }();
    return *font;
}

// Its tool.

void CTooltipBase::FollowTool(IWidgetBase& tool) {
    tool_ = &tool;
    tool.GetEvents().AddListener(onToolEvent_);
    tool.GetMouseOverChangedEvents().AddListener(onMouseOverChanged_);
    tool.SetMouseSensitive(true);
}

void CTooltipBase::LeaveTool() {
    if (!tool_) return;
    tool_->GetEvents().RemoveListener(&onToolEvent_);
    tool_->GetMouseOverChangedEvents().RemoveListener(&onMouseOverChanged_);
    tool_ = nullptr;
}

void CTooltipBase::OnToolEvent(const IEvent& event) {
    const UINT message = event.GetNativeEvent().GetMessageNumber();
    const bool isPress = message == WM_LBUTTONDOWN || message == WM_RBUTTONDOWN || message == WM_MBUTTONDOWN;
    const bool isRelease = message == WM_LBUTTONUP || message == WM_RBUTTONUP || message == WM_MBUTTONUP;
    if (isPress || isRelease) Send(TTM_ACTIVATE, isRelease || showsOnClick_, 0);
    if (message == WM_MOUSEMOVE || (isPress && showsOnClick_)) {
        const MSG move = {area_, WM_MOUSEMOVE, 0, 0, 0, {0, 0}};
        Send(TTM_RELAYEVENT, 0, reinterpret_cast<LPARAM>(&move));
    }
}

// Also when the mouse goes to another part of the same window.
void CTooltipBase::OnMouseOverChanged() {
    if (tool_->IsMouseOver()) return;
    Send(TTM_ACTIVATE, FALSE, 0);
    Send(TTM_ACTIVATE, TRUE, 0);
}

// What it shows.

void CTooltipBase::Send(UINT message, WPARAM wParam, LPARAM lParam) const {
    if (window_) SendMessageA(window_, message, wParam, lParam);
}

void CTooltipBase::SendText(UINT message) const {
    TOOLINFOA tool = {};
    tool.cbSize = sizeof(tool);
    tool.uFlags = TTF_IDISHWND | TTF_TRANSPARENT;
    tool.hwnd = area_;
    tool.uId = reinterpret_cast<UINT_PTR>(area_);
    tool.lpszText = const_cast<char*>(text_.GetValue()); // only read
    Send(message, 0, reinterpret_cast<LPARAM>(&tool));
}

void CTooltipBase::UpdateText() { SendText(TTM_UPDATETIPTEXTA); }

void CTooltipBase::ApplyOptions() const {
    const auto setTime = [this](WPARAM kind, int time) {
        Send(TTM_SETDELAYTIME, kind, MAKELPARAM(static_cast<WORD>(time), 0));
    };
    setTime(TTDT_INITIAL, delay_);
    setTime(TTDT_RESHOW, delay_);
    setTime(TTDT_AUTOPOP, showTime_);
    Send(TTM_SETTIPTEXTCOLOR, textColor_.GetColorRef(), 0);
    Send(TTM_SETTIPBKCOLOR, background_.GetColorRef(), 0);
    if (font_) Send(WM_SETFONT, reinterpret_cast<WPARAM>(font_->GetHandle()), FALSE);
}

void CTooltipBase::SetDelay(int milliseconds) {
    delay_ = LimitTime(milliseconds);
    ApplyOptions();
}

void CTooltipBase::SetShowTime(int milliseconds) {
    showTime_ = LimitTime(milliseconds);
    ApplyOptions();
}

void CTooltipBase::SetTextColor(const CColor& color) {
    textColor_ = color;
    ApplyOptions();
}

void CTooltipBase::SetBackgroundColor(const CColor& color) {
    background_ = color;
    ApplyOptions();
}

void CTooltipBase::SetFont(const Graphics::IFont& font) {
    std::unique_ptr<Graphics::IFont> previous(font.Clone());
    previous.swap(font_);
    ApplyOptions(); // before the window's font goes
}

} // namespace Korvo::GUI::Widgets
