// A track that fills with a parameter, and a thumb on it: what sliders and linear meters show. There are
// images for each of `Count` states; TState is the widget's state that selects them.
//
// The middle lines of track and thumb coincide, and the thumb's own centre runs from one end of the track to
// the other, between the margins. Where the thumb reaches beyond the track, the graphics is that much larger.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/Controls/IParamControl.h"
#include "Korvo/DataModel/GUIWidgets/CMultiBitmapLinearDrawer.h"
#include "Korvo/Graphics/Drawers/CMultiImageDrawer.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/ISimple2DRegion.h"

#include <algorithm>
#include <memory>
#include <utility>

namespace Korvo::DataModel::GUIWidgets {

template <class TState, int Count>
class TGUISkinParamLinearMeterGraphics : public Graphics::C2DGraphicsBase {
public:
    // Both outlive the graphics.
    TGUISkinParamLinearMeterGraphics(Controls::IParamViewer& viewer, Core::TIConstValue<TState>& state)
        : viewer_(viewer), state_(state) {
        track_.GetNormalImages().SetCount(Count);
        track_.GetSelectedImages().SetCount(Count);
        thumb_.GetCatalog().SetCount(Count);
    }

    CMultiBitmapLinearDrawer& GetTrack() { return track_; }
    Graphics::CMultiImageDrawer& GetThumb() { return thumb_; }

    // Points of the images; -1 is the middle.
    void SetBackgroundCenter(const Core::C2DPoint& center) { backgroundCenter_ = center; }
    void SetThumbCenter(const Core::C2DPoint& center) { thumbCenter_ = center; }
    Core::C2DPoint GetBackgroundCenter() const { return ResolveCenter(backgroundCenter_, track_.GetSize()); }
    Core::C2DPoint GetThumbCenter() const { return ResolveCenter(thumbCenter_, thumb_.GetMaxImageSize()); }

    Core::C2DPoint GetTravelSize() const; // what track and thumb need together
    void FitToImages() {
        track_.FitToImages();
        thumb_.UpdateSize();
        SetSize(GetTravelSize());
    }

    Core::C2DPoint GetTrackOrigin() const;
    Core::C2DPoint GetThumbPosition() const; // its corner
    bool IsOnThumb(const Core::C2DPoint& point) const;

    void UpdateState();
    void UpdateValue();

    void SetSize(const Core::C2DPoint& size) override;
    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override;

protected:
    virtual int MapState(TState state) const = 0; // to the number of an image

private:
    // Along the track from where the value is 0, and across it.
    struct COverhang {
        int before, after;
    };
    COverhang GetOverhang() const; // of the thumb, beyond the ends
    void InvalidateWayFrom(const Core::C2DPoint& previousThumb);

    static Core::C2DPoint ResolveCenter(const Core::C2DPoint& center, const Core::C2DPoint& size) {
        return {center.x == -1 ? (size.x - 1) / 2 : center.x, center.y == -1 ? (size.y - 1) / 2 : center.y};
    }
    static Core::C2DPoint Subtract(const Core::C2DPoint& a, const Core::C2DPoint& b) {
        return {a.x - b.x, a.y - b.y};
    }

    Core::C2DPoint backgroundCenter_{-1, -1}, thumbCenter_{-1, -1};
    CMultiBitmapLinearDrawer track_;
    Graphics::CMultiImageDrawer thumb_;
    Controls::IParamViewer& viewer_;
    Core::TIConstValue<TState>& state_;
    using CThis = TGUISkinParamLinearMeterGraphics;
    Core::TReaction<CThis> followValue_{viewer_.GetPositionChangedEventProvider(), this, &CThis::UpdateValue};
    Core::TReaction<CThis> followReverse_{viewer_.GetReverseChangedEventProvider(), this,
                                          &CThis::UpdateValue};
    Core::TReaction<CThis> followState_{state_.GetValueChangedEventProvider(), this, &CThis::UpdateState};
};

template <class TState, int Count>
typename TGUISkinParamLinearMeterGraphics<TState, Count>::COverhang
TGUISkinParamLinearMeterGraphics<TState, Count>::GetOverhang() const {
    const Core::C2DPoint thumb = thumb_.GetMaxImageSize();
    const Core::C2DPoint center = GetThumbCenter();
    const int before = track_.GetMarginBefore(), after = track_.GetMarginAfter();
    if (track_.IsHorizontal()) {
        if (thumb.x <= 0) return {0, 0};
        return {std::max(0, center.x - before), std::max(0, thumb.x - center.x - 1 - after)};
    }
    if (thumb.y <= 0) return {0, 0};
    return {std::max(0, thumb.y - center.y - 1 - before), std::max(0, center.y - after)};
}

template <class TState, int Count>
Core::C2DPoint TGUISkinParamLinearMeterGraphics<TState, Count>::GetTravelSize() const {
    const Core::C2DPoint track = track_.GetSize(), thumb = thumb_.GetMaxImageSize();
    const Core::C2DPoint trackCenter = GetBackgroundCenter(), thumbCenter = GetThumbCenter();
    const COverhang overhang = GetOverhang();
    if (track_.IsHorizontal()) {
        return {track.x + overhang.before + overhang.after,
                std::max(track.y - trackCenter.y, thumb.y - thumbCenter.y) +
                    std::max(thumbCenter.y, trackCenter.y)};
    }
    return {std::max(track.x - trackCenter.x, thumb.x - thumbCenter.x) +
                std::max(thumbCenter.x, trackCenter.x),
            track.y + overhang.before + overhang.after};
}

template <class TState, int Count>
Core::C2DPoint TGUISkinParamLinearMeterGraphics<TState, Count>::GetTrackOrigin() const {
    const Core::C2DPoint trackCenter = GetBackgroundCenter(), thumbCenter = GetThumbCenter();
    if (track_.IsHorizontal()) {
        return {std::max(0, thumbCenter.x - track_.GetMarginBefore()),
                std::max(thumbCenter.y, trackCenter.y) - trackCenter.y};
    }
    return {std::max(thumbCenter.x, trackCenter.x) - trackCenter.x,
            std::max(0, thumbCenter.y - track_.GetMarginAfter())};
}

template <class TState, int Count>
Core::C2DPoint TGUISkinParamLinearMeterGraphics<TState, Count>::GetThumbPosition() const {
    const Core::C2DPoint origin = GetTrackOrigin(), size = track_.GetSize();
    const Core::C2DPoint trackCenter = GetBackgroundCenter(), thumbCenter = GetThumbCenter();
    const int before = track_.GetMarginBefore(), after = track_.GetMarginAfter();
    const auto getTravel = [&](int length, float fraction) {
        return Core::TruncateToInt(static_cast<float>(length - before - after - 1) * fraction + 0.5f);
    };
    if (track_.IsHorizontal()) {
        return {origin.x + before + getTravel(size.x, track_.GetFraction()) - thumbCenter.x,
                std::max(thumbCenter.y, trackCenter.y) - thumbCenter.y};
    }
    return {std::max(thumbCenter.x, trackCenter.x) - thumbCenter.x,
            origin.y + after + getTravel(size.y, 1 - track_.GetFraction()) - thumbCenter.y};
}

template <class TState, int Count>
bool TGUISkinParamLinearMeterGraphics<TState, Count>::IsOnThumb(const Core::C2DPoint& point) const {
    return thumb_.HitTest(Subtract(point, GetThumbPosition()));
}

template <class TState, int Count>
void TGUISkinParamLinearMeterGraphics<TState, Count>::UpdateState() {
    const int index = MapState(state_.GetValue());
    if (index == track_.GetStateIndex() && index == thumb_.GetIndex()) return;
    track_.SetStateIndex(index);
    thumb_.SetIndex(index);
    Invalidate();
}

template <class TState, int Count>
void TGUISkinParamLinearMeterGraphics<TState, Count>::UpdateValue() {
    const float fraction = viewer_.GetValue(), previous = track_.GetFraction();
    const bool isSwapped = viewer_.IsReverse() != track_.IsSwapped();
    if (fraction == previous && !isSwapped) return;
    const Core::C2DPoint thumb = GetThumbPosition();
    track_.SetFraction(fraction);
    track_.SetSwapped(viewer_.IsReverse());
    const auto fillsMargin = [](float value) { return value <= 0 || value >= 1; };
    // Without a thumb it is one of many meters: whole ones in a row make a simple region.
    const bool hasThumb = thumb_.GetMaxImageSize().x > 0;
    if (!hasThumb || isSwapped || fillsMargin(fraction) || fillsMargin(previous))
        Invalidate();
    else
        InvalidateWayFrom(thumb);
}

// All between the two places of the thumb, across the whole graphics. The fill ends at the thumb's centre,
// rounded in another way.
template <class TState, int Count>
void TGUISkinParamLinearMeterGraphics<TState, Count>::InvalidateWayFrom(const Core::C2DPoint& previousThumb) {
    const Core::C2DPoint thumb = GetThumbPosition(), size = thumb_.GetMaxImageSize();
    const Core::C2DPoint center = GetThumbCenter();
    const auto getWay = [](int previous, int now, int length, int middle) {
        const int from = std::min(previous, now) + std::min(0, middle - 1);
        const int to = std::max(previous, now) + std::max(length, middle + 2);
        return std::pair(from, to - from);
    };
    if (track_.IsHorizontal()) {
        const auto [x, width] = getWay(previousThumb.x, thumb.x, size.x, center.x);
        InvalidatePart({x, 0, width, GetSize().y});
    } else {
        const auto [y, height] = getWay(previousThumb.y, thumb.y, size.y, center.y);
        InvalidatePart({0, y, GetSize().x, height});
    }
}

template <class TState, int Count>
void TGUISkinParamLinearMeterGraphics<TState, Count>::SetSize(const Core::C2DPoint& size) {
    C2DGraphicsBase::SetSize(size);
    const COverhang overhang = GetOverhang();
    const int beyond = overhang.before + overhang.after;
    const Core::C2DPoint track = track_.GetSize();
    track_.SetSize(track_.IsHorizontal() ? Core::C2DPoint(std::max(0, size.x - beyond), track.y)
                                         : Core::C2DPoint(track.x, std::max(0, size.y - beyond)));
}

template <class TState, int Count>
void TGUISkinParamLinearMeterGraphics<TState, Count>::Draw(Graphics::IDrawSurface& surface,
                                                           const Graphics::ISimple2DRegion* region) {
    Core::C2DPoint origin = GetTrackOrigin();
    const std::unique_ptr<Graphics::ISimple2DRegion> trackRegion(region ? region->Clone() : nullptr);
    if (trackRegion) trackRegion->Offset({-origin.x, -origin.y});
    surface.OffsetOrigin(origin);
    track_.Draw(surface, trackRegion.get());
    surface.OffsetOrigin({-origin.x, -origin.y});

    const Core::C2DPoint thumb = GetThumbPosition();
    surface.OffsetOrigin(thumb);
    thumb_.Draw(surface, nullptr);
    surface.OffsetOrigin({-thumb.x, -thumb.y});
}

template <class TState, int Count>
bool TGUISkinParamLinearMeterGraphics<TState, Count>::HitTest(const Core::C2DPoint& point) const {
    return track_.HitTest(Subtract(point, GetTrackOrigin())) || IsOnThumb(point);
}

template <class TState, int Count>
bool TGUISkinParamLinearMeterGraphics<TState, Count>::IsTransparent() const {
    const Core::C2DPoint needed = GetTravelSize(), size = GetSize(), track = track_.GetSize();
    return track_.IsTransparent() || std::max(needed.x, size.x) > track.x ||
           std::max(needed.y, size.y) > track.y;
}

} // namespace Korvo::DataModel::GUIWidgets
