#include "Korvo/GUI/Widgets/CTextEditBoxBase.h"

#include "Korvo/GUI/CCursor.h"

#include <commctrl.h>

#include <cstring>

namespace Korvo::GUI::Widgets {

using Core::CLifeMark;
using Graphics::CColor;

CTextEditBoxBase::CTextEditBoxBase(DataModel::TICaptureValue<const char*>& text)
    : text_(text),
      textColor_(CColor::FromColorRef(GetSysColor(COLOR_WINDOWTEXT))),
      editBackground_(CColor::FromColorRef(GetSysColor(COLOR_WINDOW))),
      background_(editBackground_) {
    CWidget::SetSize({75, 23});
    CWidget::SetCursor(CCursor::FromSystemCursor(CursorIBeam).get());
}

CTextEditBoxBase::~CTextEditBoxBase() {
    followText_.Leave();
    if (!isEditing_) return;
    // No message tells it that the focus goes.
    if (!IsWritten()) text_.SetValue(ReadWindowText().c_str());
    text_.EndCapture();
}

bool CTextEditBoxBase::CreateNativeWindow(IWidget* parent) {
    InitCommonControls();
    const DWORD style = WS_CHILD | WS_VISIBLE | WS_TABSTOP | ES_AUTOHSCROLL;
    if (!CreateControlWindow(hasEdges_ ? WS_EX_CLIENTEDGE : 0, "Edit", nullptr, style, parent)) return false;
    if (!IsShown()) ShowWindow(window_, SW_HIDE);
    const HGDIOBJ font = font_ ? font_->GetHandle() : GetStockObject(DEFAULT_GUI_FONT);
    SendMessageA(window_, WM_SETFONT, reinterpret_cast<WPARAM>(font), FALSE);
    ShowValue();
    return true;
}

std::string CTextEditBoxBase::ReadWindowText() const {
    if (!window_) return "";
    std::string text(static_cast<size_t>(SendMessageA(window_, WM_GETTEXTLENGTH, 0, 0)) + 1, '\0');
    SendMessageA(window_, WM_GETTEXT, text.size(), reinterpret_cast<LPARAM>(text.data()));
    text.resize(std::strlen(text.c_str()));
    return text;
}

void CTextEditBoxBase::SetWindowText(const char* text) {
    if (window_) SendMessageA(window_, WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text));
}

void CTextEditBoxBase::SelectAll() {
    if (window_) SendMessageA(window_, EM_SETSEL, 0, static_cast<LPARAM>(std::strlen(text_.GetValue())));
}

void CTextEditBoxBase::SetColor(CColor& stored, const CColor& color) {
    if (color == stored) return;
    stored = color;
    InvalidateAll();
}

void CTextEditBoxBase::SetTextColor(const CColor& color) { SetColor(textColor_, color); }

void CTextEditBoxBase::SetEditBackgroundColor(const CColor& color) { SetColor(editBackground_, color); }

void CTextEditBoxBase::SetBackgroundColor(const CColor& color) {
    if (color != background_) brush_ = nullptr;
    SetColor(background_, color);
}

void CTextEditBoxBase::SetFont(const Graphics::IFont& font) {
    // In use until the window has the new one.
    const std::unique_ptr<Graphics::IFont> previous = std::move(font_);
    font_.reset(font.Clone());
    if (window_) SendMessageA(window_, WM_SETFONT, reinterpret_cast<WPARAM>(font_->GetHandle()), FALSE);
}

void CTextEditBoxBase::InvalidateAll() {
    CWidget::InvalidateAll();
    if (!isEditing_) ShowValue();
}

void CTextEditBoxBase::ShowValue() {
    if (isShowingValue_ || !window_) return;
    isShowingValue_ = true;
    if (ReadWindowText() != text_.GetValue()) {
        SetWindowText(text_.GetValue());
        if (isEditing_) SelectAll(); // what is typed next takes its place: a 9 before "3.0" would make 93
    }
    isShowingValue_ = false;
    hasTyped_ = false;
}

void CTextEditBoxBase::WriteText() {
    const CLifeMark::CWatch watch(life_);
    text_.SetValue(ReadWindowText().c_str());
    if (watch.IsAlive()) ShowValue();
}

void CTextEditBoxBase::HandleReturn() {
    const CLifeMark::CWatch watch(life_);
    WriteText();
    if (watch.IsAlive()) text_.EndCapture();
    if (watch.IsAlive()) text_.BeginCapture();
    if (watch.IsAlive()) returned_.Notify();
}

LRESULT CTextEditBoxBase::HandleColorRequest(const INativeEvent& event) {
    if (reinterpret_cast<HWND>(event.GetLParam()) != window_) return 0;
    if (const auto dc = reinterpret_cast<HDC>(event.GetWParam())) {
        ::SetTextColor(dc, textColor_.GetColorRef());
        SetBkColor(dc, editBackground_.GetColorRef());
    }
    if (!brush_) brush_.reset(CreateSolidBrush(background_.GetColorRef()));
    return reinterpret_cast<LRESULT>(brush_.get());
}

void CTextEditBoxBase::HandleMessage(INativeEvent& event) {
    const CLifeMark::CWatch watch(life_);
    switch (event.GetMessageNumber()) {
    case WM_SETFOCUS:
        isEditing_ = true;
        text_.BeginCapture();
        if (watch.IsAlive()) CWidget::HandleMessage(event);
        return event.SetResult(0);
    case WM_KILLFOCUS:
        if (IsWritten())
            ShowValue();
        else
            WriteText();
        if (!watch.IsAlive()) return;
        isEditing_ = false;
        if (event.GetWParam()) isTyping_.reset(); // else the person has left the program, and will go on
        text_.EndCapture();
        break;
    case WM_GETDLGCODE:
        CWidget::HandleMessage(event);
        // Widgets ask before they take the keyboard.
        if (isEditing_ && !KeepsKeyboard()) event.SetResult(event.GetResult() & ~DLGC_HASSETSEL);
        return;
    case WM_LBUTTONDOWN:
        isTyping_ = true;
        break;
    case WM_KEYDOWN:
        if (event.GetWParam() == VK_ESCAPE) ShowValue(); // what was typed is given up
        break;
    case WM_CHAR:
        isTyping_ = event.GetWParam() != '\r' && event.GetWParam() != VK_ESCAPE;
        event.SetResult(0);
        if (event.GetWParam() == '\r') return HandleReturn();
        if (event.GetWParam() == '\t') return;
        break;
    case ReflectedMessage + WM_COMMAND:
        // Not what the box itself put there.
        if (HIWORD(event.GetWParam()) != EN_UPDATE || isShowingValue_) break;
        hasTyped_ = isEditing_; // else a program has set it
        if (changesOnType_) text_.SetValue(ReadWindowText().c_str());
        break;
    case ReflectedMessage + WM_CTLCOLOREDIT:
    case ReflectedMessage + WM_CTLCOLORSTATIC:
        return event.SetResult(HandleColorRequest(event));
    default:
        break;
    }
    if (watch.IsAlive()) CWidget::HandleMessage(event);
}

} // namespace Korvo::GUI::Widgets
