#include "Korvo/SkinEngine/Builder/ImageAttributes.h"

#include "Korvo/Graphics/Drawers/CImageCatalog.h"
#include "Korvo/GUI/CResourcesManager.h"

#include <nativefile.h>

namespace Korvo::SkinEngine {

using IAttributes = SSkinElement::IAttributes;

namespace {

CSkinFiles::TParts ToParts(TNameParts names) {
    CSkinFiles::TParts parts;
    for (const char* name : names)
        if (*name) Core::Append(parts, name);
    return parts;
}

// Takes a path that was found, or null. There are thousands of ways to write one, and each picture is to be
// read once.
std::string ToPlainPath(char* found) {
    const std::unique_ptr<char[]> path(found);
    return path ? NativeFile::GetPlainPath(path.get()) : "";
}

} // namespace

SLoadedImage LoadImageAttribute(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                                TNameParts names) {
    const CSkinFiles::TParts parts = ToParts(names);
    CSkinParser& parser = handler.GetParser();
    SLoadedImage loaded;
    const std::string path = ToPlainPath(parser.FindFilePathAttributeByParts(parts, attributes));
    if (path.empty()) return loaded;
    const std::string mask = ToPlainPath(parser.FindFilePathAttribute(attributes, parts, ToParts({"_mask"}))),
                      hitMask = ToPlainPath(
                          parser.FindFilePathAttribute(attributes, parts, ToParts({"_mouse", "_mask"})));
    Graphics::CGraphicResourcesManager& images = handler.GetResources().GetGraphicResources();
    loaded.image = images.GetComposedImage(path.c_str(), mask.c_str(), loaded.hasAlpha);
    // Pictures of single states are optional.
    const char* file = parts.GetSize() == 1 ? attributes.GetValue(parts[0]) : nullptr;
    if (!loaded.image && file && *file) handler.Log(1, "'" + std::string(file) + "': could not load image.");
    if (!hitMask.empty())
        loaded.hitMask = images.GetMaskBitmap(hitMask.c_str());
    else if (loaded.hasAlpha)
        loaded.hitMask = images.GetAlphaBitmap(path.c_str());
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
