/*
 * Gives a shared system bitmap its drawing surfaces, images and pixel accessors. Size, depth and
 * bits are asked of the system at each call, so they follow the handle when it is replaced.
 * Surfaces and accessors work on the bitmap of the moment they were made, whereas an image takes a
 * share of its own.
 */
#include "Korvo/Graphics/Surfaces/CBitmap.h"

#include "Korvo/Graphics/Surfaces/CSharedImage.h"
#include "Korvo/Graphics/Surfaces/CSysBitmapPixelAccess.h"
#include "Korvo/Graphics/Surfaces/DIBSections.h"
#include "Korvo/Graphics/Surfaces/DrawSurfaces.h"
#include "Korvo/Graphics/Surfaces/TDIBPixelAccess.h"

#include <cstring>

namespace Korvo::Graphics {

void CBitmap::SetHandle(HBITMAP bitmap) { bitmap_ = CBitmapReference(bitmap); }

void CBitmap::Resize(const Core::C2DPoint& size) {
    // The same size keeps the bitmap together with its content.
    if (size == GetSize()) return;
    SetHandle(CreateDIBSectionBitmap(size, GetBitsPerPixel()));
}

std::unique_ptr<const IDrawSurface> CBitmap::CreateDrawSurface(const IDrawSurface* compatible) const {
    return CreateMemoryDrawSurface(GetHandle(), compatible);
}

std::unique_ptr<IDrawSurface> CBitmap::CreateDrawSurface(const IDrawSurface* compatible) {
    return CreateMemoryDrawSurface(GetHandle(), compatible);
}

void CBitmap::Clear() {
    const BITMAP description = bitmap_.GetDescription();
    if (!description.bmBits || description.bmBitsPixel < 8) return;
    // The bytes of a row include its padding: 3 pixels of 24 bits take 12 bytes in a DIB section,
    // not 9.
    std::memset(description.bmBits, 0,
                static_cast<size_t>(description.bmWidthBytes) * static_cast<size_t>(description.bmHeight));
}

std::unique_ptr<ISharedImage> CBitmap::CreateImage() const { return std::make_unique<CSharedImage>(bitmap_); }

std::unique_ptr<const IRGBPixelAccess> CBitmap::GetPixelAccess() const {
    return const_cast<CBitmap*>(this)->GetPixelAccess();
}

std::unique_ptr<IRGBPixelAccess> CBitmap::GetPixelAccess() {
    const BITMAP description = bitmap_.GetDescription();
    if (!description.bmBits) return nullptr;
    // The depth picks an iterator that works on the memory directly; other depths, such as 1 or 4
    // bits, go through the slower system calls.
    switch (description.bmBitsPixel) {
    case 8:
        return std::make_unique<TDIBPixelAccess<CDIB8MonoIterator>>(description);
    case 16:
        return std::make_unique<TDIBPixelAccess<CDIB16BGRIterator>>(description);
    case 24:
        return std::make_unique<TDIBPixelAccess<CDIB24BGRIterator>>(description);
    case 32:
        return std::make_unique<TDIBPixelAccess<CDIB32BGRIterator>>(description);
    default:
        return std::make_unique<CSysBitmapPixelAccess>(*this);
    }
}

} // namespace Korvo::Graphics
