// The values of an axis, written at equal steps to both sides of its default value.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Controls/CParamTextViewer.h"
#include "Korvo/DataModel/Controls/IParamViewerConfig.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/Graphics/Drawers/CTextDrawer.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUIRulerGraphics : public Graphics::C2DGraphicsBase {
public:
    enum EOrientation : int { Horizontal = 0, Vertical = 1 };

    explicit CGUIRulerGraphics(Controls::IParamViewerConfig& config); // which outlives the graphics

    void SetOrientation(int orientation) { Set(orientation_, orientation); }
    void SetMargin(int pixels) { Set(margin_, pixels); } // at both ends of the axis
    void SetCentreLabels(bool centre) { Set(areLabelsCentred_, centre); }
    void SetTextColor(const Graphics::CColor& color);
    void SetFont(const Graphics::IFont& font); // keeps a copy
    void UpdateLabelSize();                    // makes the ruler as high as its texts
    // Formats the labels; without settings of its own they are the parameter's texts.
    Controls::CParamTextViewer& GetTextViewer() { return text_; }

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return true; }

private:
    template <class T>
    void Set(T& setting, const T& value) {
        if (setting == value) return;
        setting = value;
        Invalidate();
    }
    void DrawLabel(Graphics::IDrawSurface& surface, double position);

    Controls::IParamViewerConfig& config_;
    int orientation_ = Horizontal;
    int margin_ = 0;
    bool areLabelsCentred_ = true;
    Objects::CCaptureParam label_; // takes the value of one label after the other
    Controls::CParamTextViewer text_{&label_};
    Graphics::CTextDrawer drawer_{text_};
    Core::TReaction<C2DGraphicsBase> repaint_{config_.GetChangedEventProvider(), this,
                                              &C2DGraphicsBase::Invalidate};
};

} // namespace Korvo::DataModel::GUIWidgets
