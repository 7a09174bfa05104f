#include "Korvo/Graphics/FontMapping.h"

#include "Korvo/Core/TruncateToInt.h"

#include <cstring>

namespace Korvo::Graphics {

namespace {

int GetQuality(BYTE systemQuality) {
    switch (systemQuality) {
    case NONANTIALIASED_QUALITY:
        return FontQualityNotAntiAliased;
    case ANTIALIASED_QUALITY:
        return FontQualityAntiAliased;
    case CLEARTYPE_QUALITY:
        return FontQualityClearType;
    default:
        return FontQualityDefault;
    }
}

BYTE GetSystemQuality(int quality) {
    switch (quality) {
    case FontQualityNotAntiAliased:
        return NONANTIALIASED_QUALITY;
    case FontQualityAntiAliased:
        return ANTIALIASED_QUALITY;
    case FontQualityClearType:
        return CLEARTYPE_QUALITY;
    default:
        return DEFAULT_QUALITY;
    }
}

} // namespace

void ReadFontDescription(HFONT font, IFontDescription& description) {
    LOGFONTA system = {};
    if (!GetObjectA(font, sizeof(system), &system)) return;
    description.SetFaceName(system.lfFaceName);
    description.SetWidth(system.lfWidth);
    description.SetHeight(system.lfHeight);
    description.SetQuality(GetQuality(system.lfQuality));
    description.SetWeight(system.lfWeight);
    description.SetItalic(system.lfItalic == 1);
    description.SetUnderline(system.lfUnderline == 1);
    description.SetStrikeOut(system.lfStrikeOut == 1);
    description.SetAngle(static_cast<float>(system.lfEscapement) * 0.1f);
}

HFONT CreateSystemFont(const IFontDescription& description) {
    constexpr BYTE StringPrecision = 1, StrokePrecision = 2;
    LOGFONTA system = {};
    system.lfOutPrecision = StringPrecision;
    system.lfClipPrecision = StrokePrecision;
    std::strncpy(system.lfFaceName, description.GetFaceName(), LF_FACESIZE - 1);
    system.lfWidth = description.GetWidth();
    system.lfHeight = description.GetHeight();
    system.lfQuality = GetSystemQuality(description.GetQuality());
    system.lfWeight = description.GetWeight();
    system.lfItalic = description.IsItalic();
    system.lfUnderline = description.IsUnderline();
    system.lfStrikeOut = description.IsStrikeOut();
    system.lfEscapement = system.lfOrientation = Core::TruncateToInt(description.GetAngle() * 10 + 0.5);
    return CreateFontIndirectA(&system);
}

} // namespace Korvo::Graphics
