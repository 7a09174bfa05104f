// The track of sliders and meters: an image that covers another one from one end, as far as the value goes.
// Both are as large as the track, and there is one of each for every state.
#pragma once

#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"
#include "Korvo/Graphics/Drawers/CImageCatalog.h"

namespace Korvo::DataModel::GUIWidgets {

class CMultiBitmapLinearDrawer : public Graphics::C2DGraphicsBase {
public:
    Graphics::CImageCatalog& GetNormalImages() { return normal_; }
    Graphics::CImageCatalog& GetSelectedImages() { return selected_; } // of the covered part

    void SetFraction(float fraction) { Set(fraction_, fraction); } // that is covered, 0 to 1
    float GetFraction() const { return fraction_; }
    void SetStateIndex(int index) { Set(stateIndex_, index); }
    int GetStateIndex() const { return stateIndex_; }
    void SetSwapped(bool swapped) { Set(isSwapped_, swapped); } // the two looks change places
    bool IsSwapped() const { return isSwapped_; }
    // It fills from the left, else from the bottom.
    void SetHorizontal(bool horizontal) { Set(isHorizontal_, horizontal); }
    bool IsHorizontal() const { return isHorizontal_; }
    // Pixels at the ends that the fill jumps over: the one where it begins, and the other one.
    void SetMarginBefore(int margin) { Set(marginBefore_, margin); }
    int GetMarginBefore() const { return marginBefore_; }
    void SetMarginAfter(int margin) { Set(marginAfter_, margin); }
    int GetMarginAfter() const { return marginAfter_; }

    Core::C2DPoint GetMaxImageSize() const;
    void FitToImages() { SetSize(GetMaxImageSize()); }

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override;

private:
    template <class T>
    void Set(T& setting, T value) {
        if (value == setting) return;
        setting = value;
        Invalidate();
    }
    const Graphics::CImageCatalog& GetCatalog(bool covered) const {
        return covered != isSwapped_ ? selected_ : normal_;
    }

    Graphics::CDynamicImageCatalog normal_, selected_;
    float fraction_ = 0;
    int stateIndex_ = 0;
    bool isSwapped_ = false;
    bool isHorizontal_ = false;
    int marginBefore_ = 0;
    int marginAfter_ = 0;
};

} // namespace Korvo::DataModel::GUIWidgets
