// Draws a light widget with all that lies in it: first its own graphics, then its shown children from the
// lowest up, each cut to its rectangle. A widget that is buffered, or partly opaque, is drawn by way of a
// bitmap.
#pragma once

#include "Korvo/Graphics/IBitmap.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::GUI {

class CLightWidget::CRecursiveGraphics : public virtual Graphics::I2DGraphics {
public:
    explicit CRecursiveGraphics(CLightWidget& widget) : widget_(widget) {}

    void SetBuffered(bool buffered);
    bool IsBuffered() const { return isBuffered_; }
    void SetOutdated() { isOutdated_ = true; } // something in the widget changed
    void NotifyRedraw(const Core::C2DRectangle& rectangle) { redraw_.Notify(rectangle); }

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    Core::C2DPoint GetSize() const override { return widget_.GetSize(); }
    Core::IEventProvider& GetSizeChangedEvents() override {
        return widget_.GetGraphics().GetSizeChangedEvents();
    }
    void SetSize(const Core::C2DPoint& size) override { widget_.SetSize(size); }
    Core::TIArgEventProvider<const Core::C2DRectangle&>& GetRedrawEvents() override { return redraw_; }
    bool IsTransparent() const override { return widget_.GetConstGraphics().IsTransparent(); }

private:
    void DrawTree(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion& region);
    void UpdateBitmap(const Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion& region);

    CLightWidget& widget_;
    Core::TArgEventProvider<const Core::C2DRectangle&> redraw_;
    bool isBuffered_ = false;
    std::unique_ptr<Graphics::IBitmap> bitmap_;
    bool isOutdated_ = true; // the bitmap doesn't show the whole widget as it is now
};

} // namespace Korvo::GUI
