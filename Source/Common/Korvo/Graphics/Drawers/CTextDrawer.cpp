#include "Korvo/Graphics/Drawers/CTextDrawer.h"

#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/TextMeasuring.h"

using Korvo::Core::C2DPoint;

namespace Korvo::Graphics {

CTextDrawer::CTextDrawer(Core::TIConstValue<const char*>& text)
    : text_(text), font_(GetDefaultGUIFont().Clone()) {
    UpdateSize();
}

template <class T>
void CTextDrawer::Set(T& setting, const T& value) {
    if (setting == value) return;
    setting = value;
    Invalidate();
}

void CTextDrawer::SetTextColor(const CColor& color) { Set(textColor_, color); }
void CTextDrawer::SetBackgroundColor(const CColor& color) { Set(backgroundColor_, color); }
void CTextDrawer::SetTransparentBackground(bool transparent) { Set(isBackgroundTransparent_, transparent); }

void CTextDrawer::SetTextFormat(const CTextFormat& format) {
    format_ = format;
    Update();
}

void CTextDrawer::SetFont(const IFont& font) {
    font_.reset(font.Clone());
    Update();
}

void CTextDrawer::SetAutoSize(bool width, bool height) {
    if (width == isAutoWidth_ && height == isAutoHeight_) return;
    isAutoWidth_ = width;
    isAutoHeight_ = height;
    UpdateSize();
}

C2DPoint CTextDrawer::GetTextSize(int widthLimit) const {
    return MeasureText(text_.GetValue(), format_, widthLimit, font_.get());
}

void CTextDrawer::UpdateSize() {
    if (!isAutoWidth_ && !isAutoHeight_) return;
    const C2DPoint size = GetSize();
    const C2DPoint textSize = GetTextSize(isAutoWidth_ ? 0 : size.x);
    SetSize({isAutoWidth_ ? textSize.x : size.x, isAutoHeight_ ? textSize.y : size.y});
}

void CTextDrawer::Draw(IDrawSurface& surface, const ISimple2DRegion*) {
    const CSavedDrawState saved(surface);
    surface.SetColor(textColor_);
    surface.SetTransparentTextBackground(isBackgroundTransparent_);
    surface.SetFont(*font_);
    if (!isBackgroundTransparent_) {
        surface.SetBackgroundColor(backgroundColor_);
        surface.FillRectangle({{}, GetSize()});
    }
    surface.DrawTextInRect(text_.GetValue(), {{}, GetSize()}, format_);
}

void CTextDrawer::Update() {
    Invalidate();
    UpdateSize();
}

} // namespace Korvo::Graphics
