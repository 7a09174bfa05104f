// A bitmap over a system bitmap, which it owns together with all that share it.
#pragma once

#include "Korvo/Graphics/IBitmap.h"
#include "Korvo/Graphics/Surfaces/CBitmapReference.h"

namespace Korvo::Graphics {

class CBitmap : public virtual IBitmap {
public:
    explicit CBitmap(HBITMAP bitmap = nullptr) : bitmap_(bitmap) {} // takes it over
    explicit CBitmap(const CBitmapReference& bitmap) : bitmap_(bitmap) {}

    // Whoever shares the old bitmap keeps it.
    virtual void SetHandle(HBITMAP bitmap);
    // A new bitmap of the same depth, all 0, unless the size is what it was. A size below 1 leaves none.
    void Resize(const Core::C2DPoint& size);

    HBITMAP GetHandle() const override { return bitmap_.GetHandle(); }
    Core::C2DPoint GetSize() const override { return bitmap_.GetSize(); }
    int GetBitsPerPixel() const override { return bitmap_.GetDescription().bmBitsPixel; }
    const void* GetBits() const override { return bitmap_.GetDescription().bmBits; }
    void* GetBits() override { return bitmap_.GetDescription().bmBits; }
    std::unique_ptr<const IDrawSurface>
    CreateDrawSurface(const IDrawSurface* compatible = nullptr) const override;
    std::unique_ptr<IDrawSurface> CreateDrawSurface(const IDrawSurface* compatible = nullptr) override;
    void Clear() override;
    std::unique_ptr<ISharedImage> CreateImage() const override;
    std::unique_ptr<const IRGBPixelAccess> GetPixelAccess() const override;
    std::unique_ptr<IRGBPixelAccess> GetPixelAccess() override;

protected:
    CBitmapReference bitmap_;
};

} // namespace Korvo::Graphics
