// The graph of a mixer with seven bands, as editors show it: a grid with its scales, the spectrum, the
// response of each band and their sum.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Graphs/CGUICurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/Grids.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/Rulers.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"

#include <array>
#include <cmath>

// Holds the curves and a page of widgets that show them, each widget bound to one curve. The
// constructor does all the work: it describes a curve's axes, adds the widget, then sets what is
// particular to it. All curves share the same axis ranges and all widgets the size of the page, so
// that they lie exactly over one another.
class CBandGraphs {
public:
    explicit CBandGraphs(const Korvo::Core::C2DPoint& size) {
        using namespace Korvo::DataModel::GUIWidgets;
        // Comes first, since Add gives each widget the size that the page has at that moment.
        page_.SetSize(size);
        Describe(spectrum_, -18);
        CGUICurveViewer& spectrum = Add<CGUICurveViewer>(spectrum_);
        spectrum.GetGraphics().SetGraphStyle(CCurveGraphics::StyleBars);
        spectrum.GetGraphics().SetColor({44, 54, 68});

        Describe(sum_, 0);
        CGUICurveGridViewer& grid = Add<CGUICurveGridViewer>(sum_);
        // Counts include both ends: 4 steps on the logarithmic axis are 20, 200, 2000 and 20000
        // Hz, and 7 steps from -18 to 18 dB lie 6 dB apart. The scales below take the same counts,
        // so their labels meet the grid's lines.
        grid.GetViewer().GetXConfig().SetStepsCount(4);
        grid.GetViewer().GetYConfig().SetStepsCount(7);
        grid.GetGraphics().SetColor({40, 44, 52});
        grid.GetGraphics().SetSubdivisionColor({30, 33, 40});
        grid.GetGraphics().SetOriginColor({70, 75, 85});
        grid.GetGraphics().SetXSubdivisionsCount(4);
        // A ruler is as large as the page and is moved until just its labels show. The X labels
        // are at its top, so 16 rows stay visible at the bottom. The Y labels end at its right
        // edge, which 40 - size.x puts at column 40: for a width of 580, the ruler starts at -540.
        ShowScale(Add<CGUIXCurveRuler>(sum_), 4, {0, size.y - 16}, "%.0f");
        ShowScale(Add<CGUIYCurveRuler>(sum_), 7, {40 - size.x, 0}, "%+.0f dB");

        // One colour for each band: a change in the size of bands_ needs one here, and in the
        // edges and gains of CResponse.
        const Korvo::Graphics::CColor colours[] = {{232, 112, 96},  {235, 150, 70}, {228, 188, 76},
                                                   {124, 184, 100}, {70, 175, 155}, {80, 140, 215},
                                                   {160, 120, 210}};
        for (size_t i = 0; i < bands_.size(); ++i) {
            bands_[i].SetValue(CResponse(static_cast<int>(i), static_cast<int>(i)));
            Describe(bands_[i], 0);
            Add<CGUICurveViewer>(bands_[i]).GetGraphics().SetColor(colours[i]);
        }
        // Worked out from all seven bands by the function itself, not read from bands_.
        sum_.SetValue(CResponse(0, 6));
        Add<CGUICurveViewer>(sum_).GetGraphics().SetColor({255, 255, 255});
        spectrum_.SetValue(CSpectrum());
    }

    // The page is a member, so whatever shows it must go before this object.
    Korvo::GUI::ILightWidget& GetPage() { return page_; }

private:
    // The curves here are not stored: writing and reading do nothing and report success.
    struct CFunction : Korvo::Math::IFunction {
        const char* GetTypeId() const override { return "{}"; }
        bool Serialize(Korvo::Serialization::IWriteDataStream&) const override { return true; }
        bool DeSerialize(const Korvo::Serialization::IReadDataStream&) override { return true; }
    };
    // What some neighbouring bands let through, in dB.
    struct CResponse : CFunction {
        // Both ends are included and must lie in 0 to 6, since Evaluate reads the edge after the
        // last band.
        CResponse(int firstBand, int lastBand) : first(firstBand), last(lastBand) {}
        // Adds amplitudes, not decibels: each gain becomes 10^(gain / 20), is cut by a fourth
        // power below and above its band, and the sum is turned back into dB. At an edge the ratio
        // is 1, which halves the band. The edges 0 and 1e9 leave the outer bands open. The
        // frequency must be above 0, as it divides.
        float Evaluate(float frequency) const override {
            static constexpr float edges[] = {0, 90, 250, 700, 2400, 5000, 9000, 1e9f};
            static constexpr float gains[] = {3, -3, 0, 6, 2, -5, 1};
            float sum = 0;
            for (int band = first; band <= last; ++band) {
                const float low = edges[band] / frequency, high = frequency / edges[band + 1];
                sum += std::pow(10.0f, gains[band] / 20) / (1 + low * low * low * low) /
                       (1 + high * high * high * high);
            }
            return 20 * std::log10(sum);
        }
        IFunction* Clone() const override { return new CResponse(*this); }
        int first, last;
    };
    struct CSpectrum : CFunction {
        // A hill with its top at 60 Hz and a ripple of at most 2 dB either way. Five octaves up,
        // at 1920 Hz, it has fallen to 2 - 25 * 0.7 = -15.5 before the ripple.
        float Evaluate(float frequency) const override {
            const float octave = std::log2(frequency / 60);
            return 2 - octave * octave * 0.7f + 2 * std::sin(octave * 40) * std::cos(octave * 13);
        }
        IFunction* Clone() const override { return new CSpectrum(*this); }
    };

    // Only the default of the Y axis differs between curves: the bottom of the range for the
    // spectrum, 0 dB for the others.
    static void Describe(Korvo::DataModel::Objects::CCaptureCurve& curve, float base) {
        using namespace Korvo::DataModel::Objects;
        curve.GetInfo().GetXInfo()->CopyFrom(
            CParamInfo("Frequency", EParamType::Float, 20, 20000, 20, "Hz", ""));
        curve.GetInfo().GetYInfo()->CopyFrom(CParamInfo("Gain", EParamType::Float, -18, 18, base, "dB", ""));
    }

    template <class TWidget>
    TWidget& Add(Korvo::DataModel::Objects::CCaptureCurve& curve) {
        auto widget = std::make_unique<TWidget>(curve);
        TWidget& added = *widget;
        added.GetViewer().GetXConfig().SetLogarithmic(true);
        added.SetSize(page_.GetSize());
        // Decided at compile time, so the graphics of grids and rulers need no such setting.
        if constexpr (std::is_same_v<TWidget, Korvo::DataModel::GUIWidgets::CGUICurveViewer>)
            added.GetGraphics().SetAntiAlias(true);
        // The page owns the widget from here on, and the reference returned is good for as long as
        // the page keeps it.
        page_.AddChild(*widget.release(), true);
        return added;
    }

    template <class TRuler>
    static void ShowScale(TRuler& ruler, int steps, const Korvo::Core::C2DPoint& position,
                          const char* format) {
        // Serves rulers of either direction, so both axes get the count.
        ruler.GetViewer().GetXConfig().SetStepsCount(steps);
        ruler.GetViewer().GetYConfig().SetStepsCount(steps);
        ruler.GetGraphics().SetTextColor({120, 125, 135});
        // Without the unit of the axis: a format that wants one brings its own, as "%+.0f dB"
        // does, which writes 6 as "+6 dB".
        ruler.GetGraphics().GetTextViewer().GetFormatter().SetTextTemplate("{value}");
        ruler.GetGraphics().GetTextViewer().GetFormatter().SetNumberFormat(format);
        ruler.SetPosition(position);
    }

    Korvo::DataModel::Objects::CCaptureCurve spectrum_, sum_;
    std::array<Korvo::DataModel::Objects::CCaptureCurve, 7> bands_;
    // Declared after the curves, so that the page and its widgets are destroyed before what they
    // are bound to.
    Korvo::GUI::LightWidgets::CGraphicsLightWidget page_{
        std::make_unique<Korvo::Graphics::CColorDrawer>(Korvo::Graphics::CColor(17, 18, 23), false)};
};
