#include "Korvo/Graphics/CSharedFont.h"

#include "Korvo/Graphics/FontMapping.h"

namespace Korvo::Graphics {

namespace {

CFontDescription GetSystemDescription() {
    CFontDescription description;
    ReadFontDescription(static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)), description);
    return description;
}

} // namespace

CSharedFont::CSharedFont(const IFontDescription& description, CFontManager& manager)
    : CFontDescription(description), manager_(manager) {
    GetChangedEvents().AddListener(changeListener_);
}

CSharedFont::~CSharedFont() {
    GetChangedEvents().RemoveListener(&changeListener_);
    Release();
}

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
    static const CSharedFont font(GetSystemDescription(), CFontManager::GetInstance());
    font.GetHandle(); // is in the cache from the first call on
    return font;
}

} // namespace Korvo::Graphics
