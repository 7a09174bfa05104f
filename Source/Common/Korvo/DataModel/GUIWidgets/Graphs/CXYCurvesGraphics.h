// Draws one curve over another: each point takes its column from the value of the first and its row from the
// value of the second, at the same place of both.
#pragma once

#include "Korvo/DataModel/Controls/ICurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CPlotGraphics.h"
#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

namespace Korvo::DataModel::GUIWidgets {

class CXYCurvesGraphics : public CPlotGraphics {
public:
    enum EGraphStyle : int { StyleDots = 0, StyleCurve = 1 };

    CXYCurvesGraphics(Controls::ICurveViewer& x, Controls::ICurveViewer& y); // which outlive the graphics

    void SetColor(const Graphics::CColor& color) { Set(color_, color); }
    void SetPenStyle(int style) { Set(penStyle_, style); } // as surfaces number them
    void SetGraphStyle(EGraphStyle style) { Set(graphStyle_, style); }
    EGraphStyle GetGraphStyle() const { return graphStyle_; }
    void SetAntiAlias(bool antiAlias) { Set(isAntiAliased_, antiAlias); }
    bool IsAntiAlias() const { return isAntiAliased_; }
    void SetPositionsCount(int count) { Set(positionsCount_, count); } // points from start to end
    int GetPositionsCount() const { return positionsCount_; }

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;

private:
    template <class TPoint>
    TPoint ToPoint(float x, float y) const;
    template <class TPoint>
    void DrawPoints(Graphics::IDrawSurface& surface) const;
    void DrawGraph(Graphics::IDrawSurface& surface) const;

    Controls::ICurveViewer& x_;
    Controls::ICurveViewer& y_;
    Graphics::CColor color_;
    int penStyle_ = 0;
    EGraphStyle graphStyle_ = StyleDots;
    bool isAntiAliased_ = false;
    int positionsCount_ = 1024;
    Graphics::CDIBBitmap offscreen_{32, {}}; // for surfaces whose pixels are out of reach
};

} // namespace Korvo::DataModel::GUIWidgets
