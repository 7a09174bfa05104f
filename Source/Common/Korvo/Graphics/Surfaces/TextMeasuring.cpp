#include "Korvo/Graphics/Surfaces/TextMeasuring.h"

#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

namespace Korvo::Graphics {

Core::C2DPoint MeasureText(const char* text, const CTextFormat& format, int widthLimit, const IFont* font) {
    CDIBBitmap bitmap(32, {2, 2});
    const std::unique_ptr<IDrawSurface> surface = bitmap.CreateDrawSurface();
    if (!surface) return {};
    if (font) surface->SetFont(*font);
    return surface->GetTextExtentInRect(text, format, widthLimit);
}

} // namespace Korvo::Graphics
