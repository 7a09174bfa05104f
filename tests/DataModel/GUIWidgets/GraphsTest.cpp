// Curves and their scales: what is drawn where.
#include "BandGraphs.h"
#include "Sheet.h"
#include "WidgetTesting.h"

#include "Korvo/DataModel/GUIWidgets/Graphs/Grids.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/Rulers.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"
#include "Korvo/Math/TFunction.h"

#include <cmath>
#include <limits>

using namespace Korvo::DataModel::Controls;
using namespace Korvo::DataModel::GUIWidgets;
using namespace Korvo::DataModel::Objects;
using namespace Korvo::Graphics;
using Korvo::Core::C2DPoint;

namespace {

// Pure colours, which the sheets name by the letters r, g and b.
constexpr CColor RED(255, 0, 0), GREEN(0, 255, 0), BLUE(0, 0, 255);

CParamInfo MakeAxis(float max, float defaultValue) {
    return CParamInfo("", EParamType::Float, 0, max, defaultValue, "", "");
}

// The line y = slope * x, which counts how often it is asked. Clones share the counter by
// reference, so the count is complete whichever copy a graph asks, and the counter must outlive
// them all.
class CCountedLine : public Korvo::Math::TFunction<Korvo::Math::FunctionsLibrary::Identity> {
public:
    CCountedLine(float slope, int& evaluations) : slope_(slope), evaluations_(evaluations) {}
    float Evaluate(float x) const override {
        ++evaluations_;
        return slope_ * x;
    }
    IFunction* Clone() const override { return new CCountedLine(*this); }

private:
    const float slope_;
    int& evaluations_;
};

} // namespace

TEST(Grid, DrawsTheStepsOfItsAxes) {
    // Each expected text lists the lines found, as a pixel and the letter of its colour: red for
    // the origin, green for steps, blue for subdivisions. With 5 steps on 101 pixels the lines are
    // 25 apart, and one subdivision between them falls at 12.5, which is drawn at 12.
    const struct {
        int xSteps, ySteps, subdivisions;
        float origin, zoom;
        const char *columns, *rows;
    } cases[] = {
        {5, 1, 0, 0, 1, "0r 25g 50g 75g 100g", ""},
        {5, 1, 1, 0, 1, "0r 12b 25g 37b 50g 62b 75g 87b 100g", ""},
        {1, 3, 0, 0.5f, 1, "0r", "0g 50r 100g"},
        {1, 3, 1, 0.5f, 1, "0r", "0g 25b 50r 75b 100g"},
        // From lines beyond both edges, subdivisions reach in.
        {5, 1, 1, 0, 2, "0b 25g 50b 75g 100b", ""},
        {5, 1, 1, 1, 2, "1b 25g 50b 75g 100b", ""},
    };
    for (const auto& c : cases) {
        // The origin is the default value of the axis. Both axes take the same one: at 0.5 with
        // three steps, the middle row, 50, is the red one.
        const CParamInfo x = MakeAxis(1, c.origin), y = x;
        CGUIGrid grid(x, y);
        grid.GetXConfig().SetStepsCount(c.xSteps);
        grid.GetXConfig().SetZoom(c.zoom);
        // At zoom 2 half of the axis fills the picture, so steps of 0.25 lie 50 pixels apart, here
        // at 25 and 75. The blue lines at 0 and 100 are halfway to steps outside the view.
        grid.GetXConfig().SetOffset(c.zoom == 2 ? 0.25f : 0);
        grid.GetYConfig().SetStepsCount(c.ySteps);
        CGridGraphics& graphics = grid.GetGraphics();
        graphics.SetOriginColor(RED);
        graphics.SetColor(GREEN);
        graphics.SetSubdivisionColor(BLUE);
        graphics.SetXSubdivisionsCount(c.subdivisions);
        graphics.SetYSubdivisionsCount(c.subdivisions);
        graphics.SetSize({101, 101});
        EXPECT_EQ(CSheet(graphics).GetColumns(3), c.columns);
        // The columns must be read before this; the rows come from a second sheet without those
        // lines.
        graphics.HideXLines();
        EXPECT_EQ(CSheet(graphics).GetRows(3), c.rows);
    }
}

TEST(Ruler, WritesTheValuesOfItsAxis) {
    // Three steps on 201 pixels stand at 0, 100 and 200. A margin of 20 at both ends leaves 160
    // pixels, so they move to 20, 100 and 180. Vertical rulers count from the bottom, so the
    // smallest value has the largest y. The default value differs from case to case, and the
    // labels must not depend on it.
    const struct {
        bool isVertical, isCentred;
        int margin;
        float defaultValue;
        C2DPoint corners[3]; // less the part of the label's size that they are moved by
    } cases[] = {
        {false, false, 0, 0, {{0, 0}, {100, 0}, {200, 0}}},
        {false, true, 20, 10, {{20, 0}, {100, 0}, {180, 0}}},
        {true, false, 0, 0, {{200, 201}, {200, 101}, {200, 1}}},
        {true, true, 20, 5, {{200, 181}, {200, 101}, {200, 21}}},
    };
    for (const auto& c : cases) {
        const CParamInfo axis("", EParamType::Float, 0, 10, c.defaultValue, "dB", "");
        CGUIRuler ruler(axis);
        ruler.GetViewer().SetStepsCount(3);
        CGUIRulerGraphics& graphics = ruler.GetGraphics();
        graphics.SetOrientation(c.isVertical);
        graphics.SetCentreLabels(c.isCentred);
        graphics.SetMargin(c.margin);
        graphics.SetTextColor(GREEN);
        graphics.SetSize({201, 201});
        // The expected picture is put together from single labels and compared with the ruler's
        // pixel by pixel, so fonts may differ between machines.
        CSheet expected({201, 201});
        for (int i = 0; i < 3; ++i) {
            const char* texts[] = {"0.00 dB", "5.00 dB", "10.00 dB"};
            Korvo::Core::TValue<const char*> text(texts[i]);
            CTextDrawer label(text);
            label.SetTransparentBackground(true);
            label.SetTextColor(GREEN);
            C2DPoint corner = c.corners[i];
            // Vertical labels end at x = 200: one 40 pixels wide starts at 160. Centring takes off
            // half the size along the ruler only, so a height of 12 moves the label up from 181 to
            // 175.
            if (c.isVertical) corner.x -= label.GetSize().x;
            if (c.isCentred)
                (c.isVertical ? corner.y : corner.x) -=
                    (c.isVertical ? label.GetSize().y : label.GetSize().x) / 2;
            expected.Draw(label, corner);
        }
        EXPECT_TRUE(CSheet(graphics) == expected) << c.isVertical << c.isCentred;
    }
}

class GraphsTest : public WidgetTest {};

TEST_F(GraphsTest, ShowTheBandsOfAMixer) {
    CBandGraphs graphs({580, 300});
    // The host is kept until the end of the test, and is declared after the graphs so that it goes
    // before the page it shows.
    const auto host = Show(graphs.GetPage(), {10, 50});
    SavePicture("bands");
    // The first band begins at its gain of +3 dB, and the sum with it.
    const auto getRow = [](float gain) { return 50 + int((18 - gain) / 36 * 299); };
    // For +3 dB the row is (18 - 3) / 36 * 299 = 124.6, cut to 124, plus 50 for the top of the
    // page: 174. Column 20 is 10 pixels into the page. Five rows higher there must be no line,
    // only the dark background.
    EXPECT_GT(GetColour({20, getRow(3)}) >> 16, 0x50u); // shared with the row below
    EXPECT_LT(GetColour({20, getRow(3) - 5}) >> 16, 0x40u);
}

// Whatever moves over a graph repaints parts of it: the rest of the curve isn't needed for them.
TEST(CurveGraph, DrawsInAPartWhatBelongsThere) {
    CCaptureCurve curve; // y = x
    curve.GetInfo().GetXInfo()->SetMax(1);
    curve.GetInfo().GetYInfo()->SetMax(1);
    CGUICurveViewer graph(curve);
    CCurveGraphics& graphics = graph.GetGraphics();
    graphics.SetSize({200, 150});
    graphics.SetColor(RED);
    for (const bool isVertical : {false, true}) {
        graph.GetViewer().SetDisplayFlag(isVertical);
        for (const int style : {CCurveGraphics::StyleCurve, CCurveGraphics::StyleBars}) {
            for (const float rate : {0.3f, 1.0f}) {
                graphics.SetGraphStyle(style);
                graphics.SetSampleRate(rate);
                // Flips on each pass, so smooth and plain lines both occur; the plain ones are
                // dashed. Dashes show whether a part starts the pattern afresh instead of where
                // the whole line would have it.
                graphics.SetAntiAlias(!graphics.IsAntiAlias());
                graphics.SetPenStyle(graphics.IsAntiAlias() ? 0 : 1); // dashes, which go on along the line
                // A strip at the left edge, one in the middle, and a few pixels of the last
                // column, where samples from outside the part matter most.
                for (const Korvo::Core::C2DRectangle& part :
                     {Korvo::Core::C2DRectangle(0, 0, 10, 150), {90, 0, 17, 150}, {199, 0, 1, 9}}) {
                    CDIBBitmap whole(32, {200, 150}), partly(32, {200, 150});
                    for (CDIBBitmap* bitmap : {&whole, &partly}) {
                        // All pixels are compared, also those outside the part, so both bitmaps
                        // must start out equal.
                        bitmap->Clear();
                        const CSimple2DRegion region(part);
                        const auto surface = bitmap->CreateDrawSurface();
                        // Both drawings are clipped alike. The only difference is that one is told
                        // which part is needed and may leave out the rest.
                        surface->IntersectClipRect(part);
                        graphics.Draw(*surface, bitmap == &whole ? nullptr : &region);
                    }
                    EXPECT_EQ(std::memcmp(whole.GetBits(), partly.GetBits(), 4 * 200 * 150), 0)
                        << isVertical << style << rate << " at " << part.x;
                }
            }
        }
    }
}

// Skins thicken a line by a second graph of its curve.
TEST(CurveGraph, TakesWhatTheOneBelowHasAskedTheCurve) {
    // A graph of a given curve at a fixed size and colour, so that two of them differ in nothing
    // but the zoom.
    struct SGraph {
        explicit SGraph(CCaptureCurve& curve, float zoom = 1) : widget(curve) {
            widget.GetViewer().GetXConfig().SetZoom(zoom);
            widget.GetGraphics().SetSize({200, 150});
            widget.GetGraphics().SetColor(RED);
        }
        CSheet Draw() { return CSheet(widget.GetGraphics()); }
        CGUICurveViewer widget;
    };
    struct SCurve : CCaptureCurve {
        SCurve() {
            GetInfo().GetXInfo()->SetMax(1);
            GetInfo().GetYInfo()->SetMax(1);
        }
    };
    int evaluations = 0;
    // Draws with a curve of its own, where there is no other graph to take anything from. These
    // sheets are the measure for the graphs that share a curve.
    const auto drawAlone = [&evaluations](float slope, float zoom) {
        SCurve curve;
        curve.SetValue(CCountedLine(slope, evaluations));
        return SGraph(curve, zoom).Draw();
    };
    const CSheet steep = drawAlone(1, 1), flat = drawAlone(0.5f, 1), zoomedFlat = drawAlone(0.5f, 2);

    SCurve curve;
    SGraph below(curve), above(curve), zoomed(curve, 2);
    // The second round changes the curve, so samples kept from the steep line would show up as a
    // wrong picture.
    for (const CSheet* expected : {&steep, &flat}) {
        curve.SetValue(CCountedLine(expected == &steep ? 1 : 0.5f, evaluations));
        // Set back after the new value is in place, to count the two drawings and nothing before
        // them.
        evaluations = 0;
        EXPECT_TRUE(below.Draw() == *expected);
        EXPECT_TRUE(above.Draw() == *expected);
        // One evaluation for each of the 200 columns, for both graphs together; without sharing
        // there would be 400.
        EXPECT_EQ(evaluations, 200);
    }
    // The curve is still the flat one, but another zoom asks at other places, so the samples of
    // the graphs below don't fit here.
    EXPECT_TRUE(zoomed.Draw() == zoomedFlat);
}

// Skins give any number for sizes, counts and zooms.
TEST(Graphs, SurviveAbsurdSettings) {
    // There is nothing to compare: the test passes when each drawing comes back, in reasonable
    // time and without a crash. The surface stays at 100 by 100 whatever size the graphics are
    // given.
    CCaptureCurve curve;
    curve.GetInfo().GetXInfo()->SetMax(1);
    curve.GetInfo().GetYInfo()->SetMax(1);
    CDIBBitmap screen(32, {100, 100});
    const auto surface = screen.CreateDrawSurface();
    constexpr int Billion = 1'000'000'000;
    constexpr float NaN = std::numeric_limits<float>::quiet_NaN();
    const CParamInfo axis = MakeAxis(1, 0);
    // The largest, 2 * Billion, still fits into an int, but adding two such sizes would not.
    for (const C2DPoint& size : {C2DPoint(0, 0), C2DPoint(1, 1), C2DPoint(1, 100), C2DPoint(100, 1),
                                 C2DPoint(-Billion, Billion), C2DPoint(2 * Billion, 2 * Billion)}) {
        for (const int count : {-1, 0, 1, 2, Billion}) {
            for (const float zoom : {1.0f, 3.0f, 1e9f, 1e30f, NaN}) {
                CGUICurveViewer graph(curve);
                CGUICurveGridViewer grid(curve);
                CGUIXCurveRuler xRuler(curve);
                CGUIYCurveRuler yRuler(curve);
                // Grid, rulers and graph all go through here. The size is set after steps, zoom
                // and offset, and the drawing comes last, when all the odd numbers are in place
                // together.
                const auto draw = [&](CCurveViewer& viewer, I2DGraphics& graphics) {
                    for (IParamViewerConfig* config : {&viewer.GetXConfig(), &viewer.GetYConfig()}) {
                        config->SetStepsCount(count);
                        config->SetZoom(zoom);
                        // Zoom 3 gets a sensible offset; elsewhere the offset is as absurd as the
                        // zoom, NaN included.
                        config->SetOffset(zoom == 3 ? 0.5f : zoom);
                    }
                    graphics.SetSize(size);
                    graphics.Draw(*surface, nullptr);
                };
                grid.GetGraphics().SetXSubdivisionsCount(count);
                grid.GetGraphics().SetYSubdivisionsCount(count);
                draw(grid.GetViewer(), grid.GetGraphics());
                xRuler.GetGraphics().SetMargin(count);
                // The opposite sign, so that large negative margins are tried too.
                yRuler.GetGraphics().SetMargin(-count);
                draw(xRuler.GetViewer(), xRuler.GetGraphics());
                draw(yRuler.GetViewer(), yRuler.GetGraphics());
                // The rates go through zero and below it as well, and with a zoom of NaN through
                // NaN.
                for (const float rate : {zoom, 0.0f, -zoom}) {
                    for (const int style : {CCurveGraphics::StyleCurve, CCurveGraphics::StyleBars}) {
                        graph.GetGraphics().SetSampleRate(rate);
                        graph.GetGraphics().SetGraphStyle(style);
                        graph.GetGraphics().SetAntiAlias(count < 2);
                        draw(graph.GetViewer(), graph.GetGraphics());
                        // Asked right after the drawing, with the same settings still in force.
                        graph.GetGraphics().HitTest({0, 0});
                    }
                }
            }
        }
    }
}
