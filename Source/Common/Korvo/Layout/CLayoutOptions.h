// A child's options as values: centred, wherever its turn comes, in its own size. Copies have no listeners.
//
//     CLayoutOptions options;
//     options.SetFlex(1);
//     row.AddCell(&knob, options, false);
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Layout/ILayoutOptions.h"

#include <optional>

namespace Korvo::Layout {

// The setters of the interface all go through `Set`. Whether a position is set and whether the
// cell is a mark can't be asked through ILayoutOptions, only of this class.
class CLayoutOptions : public virtual ILayoutOptions {
public:
    void SetVAlign(Core::Align::EVAlign align) override { Set(vAlign_, align); }
    void SetHAlign(Core::Align::EHAlign align) override { Set(hAlign_, align); }
    // Wrapped by hand because `Set` deduces one type from both arguments. A first position of 0
    // counts as a change, since an empty optional differs from one that holds 0.
    void SetHPosition(int position) override { Set(hPosition_, std::optional<int>(position)); }
    void SetVPosition(int position) override { Set(vPosition_, std::optional<int>(position)); }
    void SetRelativeWidth(float width) override { Set(relativeWidth_, width); }
    void SetRelativeHeight(float height) override { Set(relativeHeight_, height); }
    void SetFlex(float flex) override { Set(flex_, flex); }

    Core::Align::EVAlign GetVAlign() const override { return vAlign_; }
    Core::Align::EHAlign GetHAlign() const override { return hAlign_; }
    // 0 can also mean that no position was set; IsHPositionSet tells the two apart.
    int GetHPosition() const override { return hPosition_.value_or(0); }
    int GetVPosition() const override { return vPosition_.value_or(0); }
    bool IsHPositionSet() const { return hPosition_.has_value(); }
    bool IsVPositionSet() const { return vPosition_.has_value(); }
    float GetRelativeWidth() const override { return relativeWidth_; }
    float GetRelativeHeight() const override { return relativeHeight_; }
    float GetFlex() const override { return flex_; }
    // For a hidden cell that only marks a place: a table gives it no column.
    void SetMark() { isMark_ = true; }
    // SetMark notifies nobody, and AddCell answers only an ILayoutOptions, so the mark has to be
    // set before the options are given to a group.
    bool IsMark() const { return isMark_; }
    Core::IEventProvider& GetChangedEvents() override { return changed_; }

private:
    template <class T>
    void Set(T& stored, T value) {
        if (stored == value) return;
        stored = value;
        // Comes after the assignment, because a listener may read the options during the call.
        changed_.Notify();
    }

    Core::Align::EHAlign hAlign_ = Core::Align::HAlignCenter;
    Core::Align::EVAlign vAlign_ = Core::Align::VAlignCenter;
    std::optional<int> hPosition_;
    std::optional<int> vPosition_;
    // 0 is a real share and makes the child 0 wide; only a negative number leaves it its own
    // width.
    float relativeWidth_ = -1;
    float relativeHeight_ = -1;
    float flex_ = 0;
    bool isMark_ = false;
    Core::CEventProvider changed_;
};

} // namespace Korvo::Layout
