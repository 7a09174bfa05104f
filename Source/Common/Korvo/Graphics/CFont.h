// A font with a system font of its own.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/Graphics/CFontDescription.h"
#include "Korvo/Graphics/IFont.h"

namespace Korvo::Graphics {

class CFont : public CFontDescription, public virtual IFont {
public:
    explicit CFont(const IFontDescription& description) : CFontDescription(description) {}
    CFont(const CFont& other) : CFont(static_cast<const IFontDescription&>(other)) {}
    explicit CFont(HFONT font) { Attach(font); } // takes it over and describes it
    ~CFont() override;
    CFont& operator=(const CFont& other); // the description

    void Attach(HFONT font); // takes it over; null gives the default description
    HFONT Detach();          // gives the font to the caller

    CFont* Clone() const override { return new CFont(*this); }
    HFONT GetHandle() const override;

private:
    void SetOutdated() { isOutdated_ = true; }

    mutable HFONT font_ = nullptr;
    mutable bool isOutdated_ = true;
    Core::TReaction<CFont> followChanges_{GetChangedEvents(), this, &CFont::SetOutdated};
};

} // namespace Korvo::Graphics
