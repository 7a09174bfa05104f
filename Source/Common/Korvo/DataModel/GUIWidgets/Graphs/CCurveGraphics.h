// Draws a curve, as a line or as bars from its default value, smooth or not. The widget's pixels are the
// positions 0 to 1 of both axes; what lies beyond is cut off.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Controls/ICurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CPlotGraphics.h"
#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace Korvo::DataModel::GUIWidgets {

class CCurveGraphics : public CPlotGraphics {
public:
    enum EGraphStyle : int { StyleCurve = 0, StyleBars = 1 };

    explicit CCurveGraphics(Controls::ICurveViewer& viewer); // which outlives the graphics

    void SetColor(const Graphics::CColor& color) { Set(color_, color); }
    void SetPenStyle(int style) { Set(penStyle_, style); } // as surfaces number them
    void SetGraphStyle(int style) { Set(graphStyle_, style); }
    void SetAntiAlias(bool antiAlias) { Set(isAntiAliased_, antiAlias); }
    bool IsAntiAlias() const { return isAntiAliased_; }
    void SetSampleRate(float samplesPerPixel) { Set(sampleRate_, samplesPerPixel); }

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override;

private:
    // Along the curve's axis.
    struct CSamples {
        float step; // pixels between two of them
        int count;
        bool areOnPixels; // taken where the nearest pixel lies
        float GetPixel(int index) const;
        bool operator==(const CSamples& other) const {
            return step == other.step && count == other.count && areOnPixels == other.areOnPixels;
        }
    };
    std::optional<CSamples> GetSamples() const;
    CSamples GetBars(float step) const;
    // The first sample that an area needs, and the one after the last.
    std::pair<int, int> GetRange(const CSamples& samples, const Core::C2DRectangle& area) const;
    int GetLength() const;                // of the curve's axis
    float GetPosition(float pixel) const; // on that axis, from 0 to 1
    float GetValueAt(float pixel) const;

    template <class TPoint>
    TPoint ToPoint(float pixel, float value) const;
    template <class TPoint>
    void DrawCurve(Graphics::IDrawSurface& surface, const CSamples& samples,
                   const Core::C2DRectangle& area) const;
    template <class TPoint>
    void DrawBars(Graphics::IDrawSurface& surface, const CSamples& samples,
                  const Core::C2DRectangle& area) const;
    void DrawGraph(Graphics::IDrawSurface& surface, const CSamples& samples,
                   const Core::C2DRectangle& area) const;
    const std::vector<float>& GetValues(const CSamples& samples) const;
    void ForgetValues();

    class CCurvePoints;

    Controls::ICurveViewer& viewer_;
    Graphics::CColor color_;
    int penStyle_ = 0;
    int graphStyle_ = StyleCurve;
    float sampleRate_ = 1;
    bool isAntiAliased_ = false;
    // What lies beneath or above is repainted far more often than a curve changes.
    mutable std::vector<float> values_;
    mutable CSamples valuesSamples_ = {};
    mutable int valuesLength_ = 0;                 // of the axis that they were taken for
    mutable std::shared_ptr<CCurvePoints> points_; // where they were taken, shared with the next graph
    Core::TReaction<CCurveGraphics> forgetValues_{viewer_.GetChangedEventProvider(), this,
                                                  &CCurveGraphics::ForgetValues};
    std::unique_ptr<Graphics::CDIBBitmap> offscreen_; // for surfaces whose pixels are out of reach
};

} // namespace Korvo::DataModel::GUIWidgets
