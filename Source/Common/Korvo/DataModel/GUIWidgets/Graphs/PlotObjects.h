// What 3-D views show of the model: a coloured surface, two curves as a line in space, and the grid of three
// parameters. Coordinates are positions: 0 to 1 across what an axis shows, more when it is zoomed.
#pragma once

#include "Korvo/DataModel/Controls/CCurveViewer.h"
#include "Korvo/DataModel/Controls/CSurfaceViewer.h"
#include "Korvo/Graphics/CColorGradient.h"
#include "Korvo/GUI/OpenGL/C3DObjectBase.h"

#include <vector>

namespace Korvo::DataModel::GUIWidgets {

class C3DPlotObject : public GUI::OpenGL::C3DObjectBase {
protected:
    // For events of the derived object's members, which go before this base.
    void RepaintOn(Core::IEventProvider& event) { event.AddListener(repaint_); }

    template <class T>
    void Set(T& setting, const T& value) {
        if (setting == value) return;
        setting = value;
        NotifyVisible();
    }

private:
    Core::TCommand<C3DPlotObject> repaint_{this, &C3DPlotObject::NotifyVisible};
};

enum class E3DDrawStyle : int { Points = 0, Wireframe = 1, Solid = 2 };

class C3DColorSurface : public C3DPlotObject {
public:
    explicit C3DColorSurface(Objects::IConstCaptureSurface& surface);

    Controls::CSurfaceViewer& GetViewer() { return viewer_; }
    void SetLowColor(const Graphics::CColor& color);
    void SetHighColor(const Graphics::CColor& color);
    E3DDrawStyle GetDrawStyle() const { return drawStyle_; }
    void SetDrawStyle(E3DDrawStyle style) { Set(drawStyle_, style); }

protected:
    void DrawObject() override;

private:
    struct CVertex {
        float height;
        Graphics::CRGBFloats color;
    };
    CVertex GetVertexAt(double x, double y) const;
    void DrawVertex(double x, double y, const CVertex& vertex) const;

    Controls::CSurfaceViewer viewer_;
    Graphics::CColor lowColor_, highColor_{255, 255, 255};
    Graphics::CColorGradient gradient_;
    E3DDrawStyle drawStyle_ = E3DDrawStyle::Solid;
    std::vector<CVertex> column_, nextColumn_; // kept between repaints
};

// The first curve gives x, the second y, and the place on both z. A half-transparent band hangs from the line
// to the default values.
class C3DXYZCurves : public C3DPlotObject {
public:
    C3DXYZCurves(Objects::IConstCaptureCurve& x, Objects::IConstCaptureCurve& y);

    Controls::CCurveViewer& GetXViewer() { return x_; }
    Controls::CCurveViewer& GetYViewer() { return y_; }
    void SetColor(const Graphics::CColor& color) { Set(color_, color); }
    int GetPositionsCount() const { return positionsCount_; }
    void SetPositionsCount(int count) { Set(positionsCount_, count); }

protected:
    void DrawObject() override;

private:
    Controls::CCurveViewer x_, y_;
    Graphics::CColor color_;
    int positionsCount_ = 1024;
};

// Three planes through the point of the default values.
class C3DGrid : public C3DPlotObject {
public:
    C3DGrid(const Objects::IConstParamInfo& x, const Objects::IConstParamInfo& y,
            const Objects::IConstParamInfo& z);

    Controls::CParamViewerConfig& GetXConfig() { return x_; }
    Controls::CParamViewerConfig& GetYConfig() { return y_; }
    Controls::CParamViewerConfig& GetZConfig() { return z_; }

protected:
    void DrawObject() override;

private:
    Controls::CParamViewerConfig x_, y_, z_;
};

} // namespace Korvo::DataModel::GUIWidgets
