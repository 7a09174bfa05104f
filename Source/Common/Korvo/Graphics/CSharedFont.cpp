#include "Korvo/Graphics/CSharedFont.h"

#include "Korvo/Graphics/FontMapping.h"

namespace Korvo::Graphics {

namespace {

CFontDescription GetSystemDescription() {
    CFontDescription description;
    ReadFontDescription(static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)), description);
    return description;
}

// In the cache from its first use on. Several threads may be at that, so nothing of it changes afterwards.
class CDefaultFont : public CSharedFont {
public:
    CDefaultFont() : CSharedFont(GetSystemDescription(), CFontManager::GetInstance()) {
        CSharedFont::GetHandle();
    }
};

} // namespace

CSharedFont& CSharedFont::operator=(const CSharedFont& other) {
    Assign(other);
    return *this;
}

HFONT CSharedFont::GetHandle() const {
    if (isOutdated_) {
        Release();
        font_ = manager_.AcquireFont(*this);
        acquired_.Assign(*this);
        isOutdated_ = false;
    }
    return font_;
}

void CSharedFont::Release() const {
    if (font_) manager_.ReleaseFont(acquired_);
    font_ = nullptr;
}

const IFont& GetDefaultGUIFont() {
    static const CDefaultFont font;
    return font;
}

} // namespace Korvo::Graphics
