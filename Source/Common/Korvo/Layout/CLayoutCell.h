// What all cells share: place, size, parent, and the way a change travels. It climbs only as far as sizes
// change: the first cell that stays as large as it was places its content again where it lies.
#pragma once

#include "Korvo/Core/CDirty.h"
#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Layout/ILayoutCell.h"

namespace Korvo::Layout {

class CLayoutCell : public virtual ILayoutCell {
public:
    static constexpr int MaxLength = 8192; // of a side

    CLayoutCell() { dirty_.SetDirty(); }
    ~CLayoutCell() override; // leaves its group
    CLayoutCell(const CLayoutCell&) = delete;
    CLayoutCell& operator=(const CLayoutCell&) = delete;

    Core::C2DPoint GetSize() const override { return size_; }
    Core::IEventProvider& GetSizeChangedEvents() override { return sizeChanged_; }
    // Doesn't lay out: whoever gives a size from outside places the cell afterwards.
    void SetSize(const Core::C2DPoint& size) override;

    void Relayout() override { Layout(position_); }
    void Layout(const Core::C2DPoint& position) override;

    bool HasParent() const override { return parent_; }
    void SetParent(IGroupLayoutCell* parent) override { parent_ = parent; }
    void RemoveFromParent() override;

    void SetDisplay(bool display) override;
    bool GetDisplay() const override { return display_; }
    bool IsDisplayed() const override;

    void EnableLayout(bool enable) override;
    bool IsLayoutEnabled() const override { return isLayoutEnabled_; }
    void UpdateLayout() override;

protected:
    const Core::C2DPoint& GetPosition() const { return position_; }
    void SetPosition(const Core::C2DPoint& position) { position_ = position; } // for `Place`

    Core::CDirty dirty_; // the size has to be measured

private:
    Core::C2DPoint position_;
    Core::C2DPoint size_;
    IGroupLayoutCell* parent_ = nullptr;
    Core::CEventProvider sizeChanged_;
    bool isLayoutEnabled_ = false;
    bool display_ = true;
    bool hasDisplayChanged_ = false; // until the next update
};

} // namespace Korvo::Layout
