// An offscreen over a system bitmap that it is given.
#pragma once

#include "Korvo/Graphics/IOffscreen.h"
#include "Korvo/Graphics/Surfaces/CBitmapReference.h"

namespace Korvo::Graphics {

class COffscreen : public virtual IOffscreen {
public:
    virtual void SetHandle(HBITMAP bitmap) { bitmap_ = CBitmapReference(bitmap); } // takes it over

    HBITMAP GetHandle() const override { return bitmap_.GetHandle(); }
    Core::C2DPoint GetSize() const override { return bitmap_.GetSize(); }
    std::unique_ptr<const IDrawSurface>
    CreateDrawSurface(const IDrawSurface* compatible = nullptr) const override;
    std::unique_ptr<IDrawSurface> CreateDrawSurface(const IDrawSurface* compatible = nullptr) override;

private:
    CBitmapReference bitmap_;
};

} // namespace Korvo::Graphics
