// A font that shares its system font with all others of the same description.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/Graphics/CFontManager.h"
#include "Korvo/Graphics/IFont.h"

namespace Korvo::Graphics {

class CSharedFont : public CFontDescription, public virtual IFont {
public:
    // The manager must outlive the font.
    explicit CSharedFont(CFontManager& manager) : CSharedFont(CFontDescription(), manager) {}
    CSharedFont(const IFontDescription& description, CFontManager& manager)
        : CFontDescription(description), manager_(manager) {}
    CSharedFont(const CSharedFont& other) : CSharedFont(other, other.manager_) {}
    ~CSharedFont() override { Release(); }
    CSharedFont& operator=(const CSharedFont& other); // the description

    CSharedFont* Clone() const override { return new CSharedFont(*this); }
    HFONT GetHandle() const override; // never to be deleted

private:
    void SetOutdated() { isOutdated_ = true; }
    void Release() const;

    CFontManager& manager_;
    mutable HFONT font_ = nullptr;
    mutable CFontDescription acquired_; // what the font was acquired with, whatever changed since
    mutable bool isOutdated_ = true;
    Core::TReaction<CSharedFont> followChanges_{GetChangedEvents(), this, &CSharedFont::SetOutdated};
};

// The system's font for user interfaces, with which every text starts. It stays for the whole process.
const IFont& GetDefaultGUIFont();

} // namespace Korvo::Graphics
