// A bitmap whose pixels others can share.
#pragma once

#include "Korvo/Graphics/Surfaces/CBitmap.h"

namespace Korvo::Graphics {

class CSharedBitmap : public CBitmap, public virtual ISharedBitmap {
public:
    using CBitmap::CBitmap;

    std::unique_ptr<ISharedBitmap> CreateSharedCopy() const override {
        return std::make_unique<CSharedBitmap>(bitmap_);
    }
    int GetShareCount() const override { return bitmap_.GetShareCount(); }
};

} // namespace Korvo::Graphics
