// The lines of a scale under a graph: one at the default value of each axis, main lines at equal steps to
// both sides of it, and finer ones between these. Vertical lines belong to the x axis.
#pragma once

#include "Korvo/DataModel/Controls/ICurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CPlotGraphics.h"
#include "Korvo/Graphics/CColor.h"

namespace Korvo::Graphics {
class IDrawSurface;
}

namespace Korvo::DataModel::GUIWidgets {

class CGridGraphics : public CPlotGraphics {
public:
    CGridGraphics(Controls::IParamViewerConfig& x, Controls::IParamViewerConfig& y);
    explicit CGridGraphics(Controls::ICurveViewer& viewer)
        : CGridGraphics(viewer.GetXConfig(), viewer.GetYConfig()) {}

    // Pen styles are those of drawing surfaces.
    void SetColor(const Graphics::CColor& color) { Set(mainPen_.color, color); }
    void SetPenStyle(int style) { Set(mainPen_.style, style); }
    void SetOriginColor(const Graphics::CColor& color) { Set(originPen_.color, color); }
    void SetOriginPenStyle(int style) { Set(originPen_.style, style); }
    void SetSubdivisionColor(const Graphics::CColor& color) { Set(subdivisionPen_.color, color); }
    void SetSubdivisionPenStyle(int style) { Set(subdivisionPen_.style, style); }
    // Finer lines between two main ones.
    void SetXSubdivisionsCount(int count) { Set(x_.subdivisions, count); }
    void SetYSubdivisionsCount(int count) { Set(y_.subdivisions, count); }
    void HideXLines() { Set(x_.isShown, false); }
    void HideYLines() { Set(y_.isShown, false); }

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;

private:
    struct CPen {
        Graphics::CColor color;
        int style = 0;
    };
    struct CAxis {
        Controls::IParamViewerConfig& config;
        bool isX;
        bool isShown = true;
        int subdivisions = 0;
    };

    int GetLength(const CAxis& axis) const { return axis.isX ? GetSize().x : GetSize().y; }
    double GetStepsCount(const CAxis& axis) const;
    double GetPixel(const CAxis& axis, double position) const; // a whole number

    static void SelectPen(Graphics::IDrawSurface& surface, const CPen& pen);
    void DrawLineAt(Graphics::IDrawSurface& surface, const CAxis& axis, double pixel) const;
    void DrawOrigin(Graphics::IDrawSurface& surface, const CAxis& axis) const;
    void DrawSteps(Graphics::IDrawSurface& surface, const CAxis& axis) const;

    CAxis x_, y_;
    CPen mainPen_, originPen_, subdivisionPen_;
};

} // namespace Korvo::DataModel::GUIWidgets
