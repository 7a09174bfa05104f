// A picture to draw into. The bits of a device-independent bitmap lie in memory with the bottom row first; a
// pixel of 32 bits holds alpha in its top byte, then premultiplied red, green and blue.
#pragma once

#include "Korvo/Graphics/IImage.h"
#include "Korvo/Graphics/IRGBPixelAccess.h"

namespace Korvo::Graphics {

class IDrawSurface;

class IBitmap {
public:
    virtual HBITMAP GetHandle() const = 0;
    virtual Core::C2DPoint GetSize() const = 0;
    virtual int GetBitsPerPixel() const = 0;
    virtual const void* GetBits() const = 0; // null when they are out of reach
    virtual void* GetBits() = 0;
    // A surface that draws into the bitmap; null when its bits are out of reach. `compatible` is the surface
    // that the result will be copied to, if there is one. The bitmap must outlive the surface.
    virtual std::unique_ptr<const IDrawSurface>
    CreateDrawSurface(const IDrawSurface* compatible = nullptr) const = 0;
    virtual std::unique_ptr<IDrawSurface> CreateDrawSurface(const IDrawSurface* compatible = nullptr) = 0;
    virtual void Clear() = 0;                                                  // all bits 0
    virtual std::unique_ptr<ISharedImage> CreateImage() const = 0;             // over the same pixels
    virtual std::unique_ptr<const IRGBPixelAccess> GetPixelAccess() const = 0; // null without bits
    virtual std::unique_ptr<IRGBPixelAccess> GetPixelAccess() = 0;
    virtual ~IBitmap() = default;
};

class ISharedBitmap : public virtual IBitmap {
public:
    // Another bitmap over the same pixels, which live as long as the last of them.
    virtual std::unique_ptr<ISharedBitmap> CreateSharedCopy() const = 0;
    virtual int GetShareCount() const = 0;
};

} // namespace Korvo::Graphics
