// Pictures made from the transparency of others.
#pragma once

#include "Korvo/Graphics/IBitmap.h"

namespace Korvo::Graphics {

// Where the image shows, as white on black in 1 bit: for hit tests.
std::unique_ptr<ISharedBitmap> CreateAlphaMaskBitmap(const IImage& image);

// The colours of `base`, as opaque as `mask` is bright. What the mask doesn't reach is transparent.
std::unique_ptr<ISharedImage> CreateMaskedImage(const IImage& base, const IImage& mask);

} // namespace Korvo::Graphics
