#include "Korvo/SkinEngine/Builder/ImageAttributes.h"

#include "Korvo/Graphics/Drawers/CImageCatalog.h"
#include "Korvo/GUI/CResourcesManager.h"

namespace Korvo::SkinEngine {

using IAttributes = SSkinElement::IAttributes;

namespace {

CSkinFiles::TParts ToParts(TNameParts names) {
    CSkinFiles::TParts parts;
    for (const char* name : names)
        if (*name) Core::Append(parts, name);
    return parts;
}

} // namespace

SLoadedImage LoadImageAttribute(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                                TNameParts names) {
    const CSkinFiles::TParts parts = ToParts(names);
    CSkinParser& parser = handler.GetParser();
    SLoadedImage loaded;
    const std::unique_ptr<char[]> path(parser.FindFilePathAttributeByParts(parts, attributes));
    if (!path) return loaded;
    const std::unique_ptr<char[]> mask(parser.FindFilePathAttribute(attributes, parts, ToParts({"_mask"}))),
        hitMask(parser.FindFilePathAttribute(attributes, parts, ToParts({"_mouse", "_mask"})));
    Graphics::CGraphicResourcesManager& images = handler.GetResources().GetGraphicResources();
    loaded.image = images.GetComposedImage(path.get(), mask.get(), loaded.hasAlpha);
    // Pictures of single states are optional.
    const char* file = parts.GetSize() == 1 ? attributes.GetValue(parts[0]) : nullptr;
    if (!loaded.image && file && *file) handler.Log(1, "'" + std::string(file) + "': could not load image.");
    if (hitMask)
        loaded.hitMask = images.GetMaskBitmap(hitMask.get());
    else if (loaded.hasAlpha)
        loaded.hitMask = images.GetAlphaBitmap(path.get());
    return loaded;
}

void ReadStateImages(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                     Graphics::CImageCatalog& catalog, const char* name, const char* suffix) {
    int state = 0;
    for (const char* stateSuffix : {"_disabled", "", "_focus", "_hover", "_pushed"})
        if (state < catalog.GetCount())
            SetImageFromAttribute(handler, attributes, {name, suffix, stateSuffix}, catalog, state++);
}

} // namespace Korvo::SkinEngine
