// A picture to show. Images of 32 bits have premultiplied colours and are blended by their own alpha.
#pragma once

#include "Korvo/Core/C2DPoint.h"

#include <windows.h>

#include <memory>

namespace Korvo::Graphics {

class IImage {
public:
    virtual HBITMAP GetHandle() const = 0; // null when loading or creation failed
    virtual Core::C2DPoint GetSize() const = 0;
    virtual int GetBitsPerPixel() const = 0;
    virtual ~IImage() = default;
};

class ISharedImage : public virtual IImage {
public:
    // Another image over the same pixels, which live as long as the last of them.
    virtual std::unique_ptr<ISharedImage> CreateSharedCopy() const = 0;
    virtual int GetShareCount() const = 0;
};

} // namespace Korvo::Graphics
