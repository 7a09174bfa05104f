// What all groups share: margins, alignment of the content as a whole, and their own size.
#pragma once

#include "Korvo/Core/TCommand.h"
#include "Korvo/Layout/CLayoutCell.h"
#include "Korvo/Layout/IGroupLayoutCell.h"

namespace Korvo::Layout {

class CBaseGroupLayoutCell : public CLayoutCell, public virtual IGroupLayoutCell {
public:
    CBaseGroupLayoutCell(int hMargin, int vMargin) : margins_(hMargin, vMargin) {}

    virtual void SetFit(bool fit); // both ways

    void Measure() override;

    void SetFitWidth(bool fit) override { Set(fitWidth_, fit); }
    void SetFitHeight(bool fit) override { Set(fitHeight_, fit); }
    void SetFixedSize(const Core::C2DPoint& size) override { Set(fixedSize_, size); }

    void SetInternalAlign(Core::Align::EHAlign horizontal, Core::Align::EVAlign vertical) override;
    void SetInternalHAlign(Core::Align::EHAlign align) override { Set(internalHAlign_, align); }
    Core::Align::EHAlign GetInternalHAlign() const override { return internalHAlign_; }
    void SetInternalVAlign(Core::Align::EVAlign align) override { Set(internalVAlign_, align); }
    Core::Align::EVAlign GetInternalVAlign() const override { return internalVAlign_; }

    void SetHMargin(int margin) override { Set(margins_.x, margin); }
    int GetHMargin() const override { return margins_.x; }
    void SetVMargin(int margin) override { Set(margins_.y, margin); }
    int GetVMargin() const override { return margins_.y; }

protected:
    // Where the children lie: the place and size of the group, unless a widget's frame takes some of it.
    struct CArea {
        Core::C2DPoint corner;
        Core::C2DPoint size;
    };

    // Finds `contentSize_`. When it measures, the children find their own sizes first, and those that take a
    // part of the group's room count as 0.
    virtual void CalculateContentSize(bool measureChildren) = 0;

    template <class T>
    void Set(T& stored, const T& value) {
        if (stored == value) return;
        stored = value;
        UpdateLayout();
    }

    // What the group needs around its content: the frame of a native widget.
    virtual Core::C2DPoint GetFrame() const { return {}; }

    Core::C2DPoint GetInnerRoom(const Core::C2DPoint& size) const; // inside the margins
    // Where the internal alignments put the content in the group's area.
    Core::C2DPoint GetContentCorner(const CArea& area) const;

    // Listens to the options of all children.
    Core::TCommand<CBaseGroupLayoutCell> updateCommand_{this, &CBaseGroupLayoutCell::UpdateLayout};

    Core::C2DPoint margins_;
    Core::C2DPoint fixedSize_;
    Core::C2DPoint contentSize_; // what the children need, with margins
    bool fitWidth_ = true;
    bool fitHeight_ = true;

private:
    Core::Align::EHAlign internalHAlign_ = Core::Align::HAlignLeft;
    Core::Align::EVAlign internalVAlign_ = Core::Align::VAlignTop;
};

} // namespace Korvo::Layout
