#include "Korvo/Graphics/CFontDescription.h"

namespace Korvo::Graphics {

CFontDescription::CFontDescription(const IFontDescription& other) { Assign(other); }

CFontDescription& CFontDescription::operator=(const CFontDescription& other) {
    Assign(other);
    return *this;
}

void CFontDescription::Assign(const IFontDescription& other) {
    if (Equals(other)) return;
    faceName_ = other.GetFaceName();
    width_ = other.GetWidth();
    height_ = other.GetHeight();
    quality_ = other.GetQuality();
    weight_ = other.GetWeight();
    isItalic_ = other.IsItalic();
    isUnderline_ = other.IsUnderline();
    isStrikeOut_ = other.IsStrikeOut();
    angle_ = other.GetAngle();
    changed_.Notify();
}

bool CFontDescription::Equals(const IFontDescription& other) const {
    return faceName_ == other.GetFaceName() && width_ == other.GetWidth() && height_ == other.GetHeight() &&
           quality_ == other.GetQuality() && weight_ == other.GetWeight() && isItalic_ == other.IsItalic() &&
           isUnderline_ == other.IsUnderline() && isStrikeOut_ == other.IsStrikeOut() &&
           angle_ == other.GetAngle();
}

void CFontDescription::SetFaceName(const char* name) {
    if (faceName_ == name) return;
    faceName_ = name;
    changed_.Notify();
}

} // namespace Korvo::Graphics
