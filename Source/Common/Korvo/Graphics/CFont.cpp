#include "Korvo/Graphics/CFont.h"

#include "Korvo/Graphics/FontMapping.h"

namespace Korvo::Graphics {

CFont::~CFont() {
    if (font_) DeleteObject(font_);
}

CFont& CFont::operator=(const CFont& other) {
    Assign(other);
    return *this;
}

void CFont::Attach(HFONT font) {
    if (font_) DeleteObject(font_);
    font_ = font;
    if (font) {
        ReadFontDescription(font, *this);
    } else {
        Assign(CFontDescription());
    }
    isOutdated_ = false; // reading it was no change of the font
}

HFONT CFont::Detach() {
    const HFONT font = GetHandle();
    font_ = nullptr;
    return font;
}

HFONT CFont::GetHandle() const {
    if (isOutdated_) {
        if (font_) DeleteObject(font_);
        font_ = CreateSystemFont(*this);
        isOutdated_ = false;
    }
    return font_;
}

} // namespace Korvo::Graphics
