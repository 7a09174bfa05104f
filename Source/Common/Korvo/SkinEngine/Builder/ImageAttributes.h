// Pictures that attributes name. An attribute's name is made of parts, such as "image" and "_hover": where
// the skin has no such attribute, "a_hover.png" is taken beside the "a.png" of the shorter name, or "a.png"
// itself.
#pragma once

#include "Korvo/Graphics/IBitmap.h"
#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"

#include <initializer_list>

namespace Korvo::Graphics {
class CImageCatalog;
}

namespace Korvo::SkinEngine {

using TNameParts = std::initializer_list<const char*>;

struct SLoadedImage {
    std::unique_ptr<Graphics::ISharedImage> image;    // null when there is no such file
    std::unique_ptr<Graphics::ISharedBitmap> hitMask; // where the mouse meets it; null: everywhere
    bool hasAlpha = false;
};
SLoadedImage LoadImageAttribute(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                                TNameParts parts);

// Puts an image where `target.SetAlphaImage(place..., image, mask)` or SetImage take it. False when there is
// no such file: then nothing changes there.
template <class TTarget, class... TPlace>
bool SetImageFromAttribute(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                           TNameParts parts, TTarget& target, TPlace... place) {
    const SLoadedImage loaded = LoadImageAttribute(handler, attributes, parts);
    if (!loaded.image) return false;
    if (loaded.hasAlpha)
        target.SetAlphaImage(place..., *loaded.image, loaded.hitMask.get());
    else
        target.SetImage(place..., *loaded.image, loaded.hitMask.get());
    return true;
}

// One image for each state of a widget, as far as the catalog has places: 0 disabled, 1 normal, 2 focused,
// 3 with the mouse over it, 4 pushed. `parts` is one name or two: "image", "_selected".
void ReadStateImages(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                     Graphics::CImageCatalog& catalog, const char* name = "image", const char* suffix = "");

} // namespace Korvo::SkinEngine
