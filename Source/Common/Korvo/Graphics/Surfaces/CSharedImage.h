// An image whose pixels others can share.
#pragma once

#include "Korvo/Graphics/Surfaces/CImage.h"

namespace Korvo::Graphics {

class CSharedImage : public CImage, public virtual ISharedImage {
public:
    using CImage::CImage;

    std::unique_ptr<ISharedImage> CreateSharedCopy() const override {
        return std::make_unique<CSharedImage>(bitmap_);
    }
    int GetShareCount() const override { return bitmap_.GetShareCount(); }
};

} // namespace Korvo::Graphics
