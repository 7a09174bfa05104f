// Frames, colours for values, curves over curves, and plots in space.
#include "Sheet.h"
#include "WidgetTesting.h"

#include "Korvo/DataModel/GUIWidgets/CGUIImageGroupBox.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CGUICurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/ColorWidgets.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CXYCurvesViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/PlotObjects.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureSurface.h"
#include "Korvo/Graphics/Surfaces/CDDBOffscreen.h"
#include "Korvo/GUI/OpenGL/CGUI3DObjectViewer.h"

#include <drawing/opengldriver.h>

#include <limits>

using namespace Korvo::DataModel::GUIWidgets;
using namespace Korvo::DataModel::Objects;
using namespace Korvo::Graphics;
using Korvo::Core::C2DPoint;

namespace {

// Every axis in these tests copies this description, so positions and values run from 0 to 1 and
// the expected pixels below can be worked out by hand.
const CParamInfo Unit("", EParamType::Float, 0, 1, 0, "", "");
constexpr CColor BLACK, RED(255, 0, 0), GREEN(0, 255, 0), BLUE(0, 0, 255), WHITE(255, 255, 255);
// Far beyond a sensible size or count, yet it fits an int with either sign, and so does its
// double.
constexpr int Billion = 1'000'000'000;

class PlotsTest : public WidgetTest {
protected:
    // The curve, the surface and all their axes get the same range before a widget is made over
    // them. The fixture is built anew for each test, so changes to these objects don't reach the
    // next one.
    PlotsTest() {
        curve.GetInfo().GetXInfo()->CopyFrom(Unit);
        curve.GetInfo().GetYInfo()->CopyFrom(Unit);
        surface.GetInfo().GetXInfo()->CopyFrom(Unit);
        surface.GetInfo().GetYInfo()->CopyFrom(Unit);
        surface.GetInfo().GetZInfo()->CopyFrom(Unit);
    }

    CCaptureCurve curve;     // y = x
    CCaptureSurface surface; // the average of x and y
};

// Returns the OpenGL calls of a single Draw as text, such as "glVertex3f 0 0 0", in the order they
// were made. Logging is on only around the drawing, so other drawing doesn't get into the list.
std::vector<std::string> GetCalls(Korvo::GUI::OpenGL::I3DObject& object) {
    OpenGLDriver::LogCalls(true);
    object.Draw();
    std::vector<std::string> calls = OpenGLDriver::TakeCallLog();
    OpenGLDriver::LogCalls(false);
    return calls;
}

// Compares just the beginning of each call, so "glVertex3f" counts that call whatever its
// arguments are. Each match adds true, which is 1.
size_t Count(const std::vector<std::string>& calls, const std::string& start) {
    size_t count = 0;
    for (const std::string& call : calls)
        count += call.compare(0, start.size(), start) == 0;
    return count;
}

} // namespace

// Corners, edges and centre get a colour each, so a pixel tells which part covers it. With
// 10-pixel parts in a 100 by 60 box the corners take columns 0-9 and 90-99 and rows 0-9 and 50-59,
// the edges lie between them, and the centre is left with columns 10-89 and rows 10-49.
TEST_F(PlotsTest, GroupBoxFramesItsSpace) {
    CGUIImageGroupBox box;
    CImageGroupBoxGraphics& graphics = box.GetGraphics();
    const auto corner = MakeStrip(10, 10, {RED}), edge = MakeStrip(10, 10, {GREEN}),
               centre = MakeStrip(10, 10, {BLUE});
    graphics.SetPartImage(CImageGroupBoxGraphics::Centre, *centre, nullptr);
    graphics.SetSize({100, 60});
    EXPECT_TRUE(graphics.IsTransparent());
    EXPECT_EQ(CSheet(graphics).GetColour(0, 0), 0x0000FFu);
    // Relies on the numbering of the parts: corners come before Top, edges from Top up to Centre.
    for (int part = 0; part < CImageGroupBoxGraphics::Centre; ++part)
        graphics.SetPartImage(part, part < CImageGroupBoxGraphics::Top ? *corner : *edge, nullptr);
    EXPECT_EQ(CSheet(graphics).GetColour(5, 5), 0x0000FFu); // the old places
    // The size is the same as before, but the call is needed: new images leave the layout alone
    // until the size is set again. Until then the centre still covers (5, 5).
    graphics.SetSize({100, 60});
    EXPECT_FALSE(graphics.IsTransparent());
    const CSheet sheet(graphics);
    for (const int x : {0, 9, 90, 99})
        for (const int y : {0, 9, 50, 59})
            EXPECT_EQ(sheet.GetColour(x, y), 0xFF0000u);
    // One point on each edge, right beside a corner: top, bottom, left and right. An edge that is
    // one pixel short or long shows here.
    for (const C2DPoint& point : {C2DPoint(10, 9), C2DPoint(89, 50), C2DPoint(9, 49), C2DPoint(90, 10)})
        EXPECT_EQ(sheet.GetColour(point.x, point.y), 0x00FF00u);
    EXPECT_EQ(sheet.GetColour(10, 10), 0x0000FFu);
    EXPECT_EQ(sheet.GetColour(89, 49), 0x0000FFu);
    // Width and height are exclusive, so in a width of 100 column 99 is the last that can be hit.
    EXPECT_TRUE(graphics.HitTest({99, 59}));
    EXPECT_FALSE(graphics.HitTest({100, 59}));
    // Two 10-pixel corners need 20 pixels each way, so here the middle parts would get a negative
    // length. No pixels are checked, only that layout and drawing come to an end.
    for (const C2DPoint& size : {C2DPoint(15, 5), C2DPoint(0, Billion), C2DPoint(-Billion, 1)}) {
        graphics.SetSize(size); // smaller than its corners
        graphics.Draw(*CDIBBitmap(32, {20, 20}).CreateDrawSurface(), nullptr);
    }
}

// The same curve gives both coordinates, so the points lie on the diagonal from bottom left to top
// right. At 101 by 51 pixels column c stands for c/100, and row 0 is the top.
TEST_F(PlotsTest, XYGraphDrawsOneCurveOverTheOther) {
    CXYCurvesViewer graph(curve, curve);
    CXYCurvesGraphics& graphics = graph.GetGraphics();
    graphics.SetColor(GREEN);
    graphics.SetSize({101, 51});
    // Three positions are 0, 0.5 and 1, which puts dots in columns 0, 50 and 100. The middle one
    // is at row 25, and column 70 stays empty until the dots are joined.
    graphics.SetPositionsCount(3);
    EXPECT_EQ(CSheet(graphics).GetRows(50), "25g");
    EXPECT_EQ(CSheet(graphics).GetRows(70), ""); // dots
    graphics.SetGraphStyle(CXYCurvesGraphics::StyleCurve);
    // Column 70 is 0.7 on both axes, and the line crosses it at row (1 - 0.7) * 50 = 15. Reversing
    // the vertical axis below turns this into 0.7 * 50 = 35.
    EXPECT_EQ(CSheet(graphics).GetRows(70), "15g");
    graph.GetYViewer().GetYConfig().SetReverse(true);
    EXPECT_EQ(CSheet(graphics).GetRows(70), "35g");
    // The values of the X curve run along the graph's width, so it is their Y axis that stretches
    // the graph sideways. Twice the width leaves 101 more pixels to scroll, while the height has
    // none.
    graph.GetXViewer().GetYConfig().SetZoom(2);
    EXPECT_EQ(graphics.GetXExtraPixels(), 101);
    EXPECT_EQ(graphics.GetYExtraPixels(), 0);
    // A line needs two positions, so lower counts, negative ones included, draw nothing. A billion
    // must still give a line, and in bearable time.
    for (const int count : {-Billion, 0, 1, Billion}) {
        graphics.SetPositionsCount(count);
        EXPECT_EQ(CSheet(graphics).GetRows(70).empty(), count < 2);
    }
}

TEST_F(PlotsTest, ColoursFollowValues) {
    // The middle is what 0.5 must look like. Between grey tones, and between white and a colour,
    // each channel goes straight: 255 * 0.5 is cut to 127, or 0x7F. From red to blue the hue goes
    // from 0 to 240 degrees, so halfway is 120, green.
    const struct {
        CColor low, high;
        uint32_t middle;
    } cases[] = {
        {BLACK, WHITE, 0x7F7F7F},
        {RED, BLUE, 0x00FF00}, // along the wheel
        {WHITE, RED, 0xFF7F7F},
    };
    for (const auto& c : cases) {
        CGUIColorScaleViewer scale(Unit);
        scale.GetGraphics().SetLowColor(c.low);
        scale.GetGraphics().SetHighColor(c.high);
        scale.GetGraphics().SetSize({101, 11});
        EXPECT_EQ(CSheet(scale.GetGraphics()).GetColour(50, 5), c.middle);
        scale.GetGraphics().SetVertical();
        scale.GetGraphics().SetSize({11, 101});
        const CSheet upright(scale.GetGraphics());
        // Packs the channels as 0xRRGGBB, the form that GetColour returns. Upright, the high
        // colour is at the top and the low one in the last row, 100.
        EXPECT_EQ(upright.GetColour(5, 0), c.high.red << 16u | c.high.green << 8u | c.high.blue);
        EXPECT_EQ(upright.GetColour(5, 100), c.low.red << 16u | c.low.green << 8u | c.low.blue);

        CGUISurfaceColorMap map(surface);
        map.GetGraphics().SetLowColor(c.low);
        map.GetGraphics().SetHighColor(c.high);
        map.GetGraphics().SetSize({101, 101});
        const CSheet sheet(map.GetGraphics());
        // The surface is the average of x and y: 1 at the top right, 0 at the bottom left, and (0
        // + 1) / 2 = 0.5 at the top left. The map must therefore show the same three colours as
        // the scale.
        EXPECT_EQ(sheet.GetColour(100, 0), upright.GetColour(5, 0));
        EXPECT_EQ(sheet.GetColour(0, 100), upright.GetColour(5, 100));
        EXPECT_EQ(sheet.GetColour(0, 0), c.middle);
    }
}

TEST_F(PlotsTest, ColourMapsAreSharpOrSmooth) {
    CGUISurfaceColorMap map(surface);
    // Two steps leave samples at 0 and 1 only, so without smoothing each quarter of the map has
    // one colour. Along the top y is 1: the left half is (0 + 1) / 2 = 0.5, grey, and the right
    // half is 1, white. Columns 49 and 51 lie on either side of the border.
    map.GetViewer().GetXConfig().SetStepsCount(2);
    map.GetViewer().GetYConfig().SetStepsCount(2);
    map.GetGraphics().SetSize({100, 100});
    map.GetGraphics().SetAntiAlias(false);
    const CSheet sharp(map.GetGraphics());
    EXPECT_EQ(sharp.GetColour(51, 0), 0xFFFFFFu);
    EXPECT_EQ(sharp.GetColour(49, 0), 0x7F7F7Fu);
}

// Nothing is compared here: the test passes when every Draw returns. Each of the 20 pairs of size
// and rate gets new widgets, so no setting carries over, while the 50 by 50 target is shared and
// stays far smaller than the largest size.
TEST_F(PlotsTest, ColoursSurviveAbsurdSettings) {
    const auto screen = std::make_unique<CDIBBitmap>(32, C2DPoint(50, 50));
    const auto target = screen->CreateDrawSurface();
    for (const C2DPoint& size : {C2DPoint(0, 5), C2DPoint(1, 1), C2DPoint(40, 1), C2DPoint(Billion, 2)}) {
        for (const float rate : {0.0f, -1.0f, 1e-9f, 1e30f, std::numeric_limits<float>::quiet_NaN()}) {
            CGUISurfaceColorMap map(surface);
            CGUIColorScaleViewer scale(Unit);
            // Just 1e30 asks for a billion steps. NaN fails both this comparison and the one for
            // smoothing, so it runs with -1 steps and sharp pixels.
            map.GetViewer().GetXConfig().SetStepsCount(rate > 1 ? Billion : -1);
            scale.GetViewer().SetStepsCount(rate > 1 ? Billion : -1);
            map.GetGraphics().SetSampleRate(rate);
            map.GetGraphics().SetAntiAlias(rate < 0);
            for (I2DGraphics* graphics : {static_cast<I2DGraphics*>(&map.GetGraphics()),
                                          static_cast<I2DGraphics*>(&scale.GetGraphics())}) {
                graphics->SetSize(size);
                graphics->Draw(*target, nullptr);
            }
        }
    }
}

TEST_F(PlotsTest, SurfacesStandInSpace) {
    C3DColorSurface plot(surface);
    // Each cell between neighbouring steps is drawn with four vertices of its own, so 127 by 127
    // cells make 64516.
    EXPECT_EQ(Count(GetCalls(plot), "glVertex3f"), 4u * 127 * 127);
    plot.GetViewer().GetXConfig().SetStepsCount(3);
    plot.GetViewer().GetYConfig().SetStepsCount(2);
    plot.SetLowColor(RED);
    plot.SetHighColor(BLUE);
    plot.SetOpacity(0.5f);
    const std::vector<std::string> calls = GetCalls(plot);
    const auto first = std::find(calls.begin(), calls.end(), "glColor4f 1 0 0 0.5");
    // Leaves the test if the first colour wasn't found, when the distance is 0, or if too few
    // calls follow it. Otherwise first + 6 below would run past the end.
    ASSERT_GT(calls.end() - first, 6);
    // Height and colour both follow the value. At (0.5, 0) it is 0.25, a quarter of the way from
    // hue 0 to 240, so 60 degrees: yellow. At (0.5, 1) it is 0.75, so 180 degrees: cyan. The
    // fourth number is the opacity.
    const std::vector<std::string> expected = {"glColor4f 1 0 0 0.5", "glVertex3f 0 0 0",
                                               "glColor4f 1 1 0 0.5", "glVertex3f 0.5 0 0.25",
                                               "glColor4f 0 1 1 0.5", "glVertex3f 0.5 1 0.75"};
    EXPECT_EQ(std::vector<std::string>(first, first + 6), expected);
    // Three steps by two make 2 * 1 cells with 4 vertices each. A single step on one axis makes no
    // cell, and then not even glBegin may be called.
    EXPECT_EQ(Count(calls, "glVertex3f"), 8u);
    plot.GetViewer().GetXConfig().SetStepsCount(1);
    EXPECT_EQ(Count(GetCalls(plot), "glBegin"), 0u);
}

TEST_F(PlotsTest, CurvesAndGridsStandInSpace) {
    C3DXYZCurves curves(curve, curve);
    log.Watch(curves.GetChangedEvents(), "changed");
    for (const int count : {1, 2, 3}) {
        curves.SetPositionsCount(count);
        // Each stretch between two positions adds six vertices, so counts of 1, 2 and 3 give 0, 6
        // and 12.
        EXPECT_EQ(Count(GetCalls(curves), "glVertex3f"), 6u * (count - 1));
    }
    EXPECT_EQ(log.Take(), "changed changed changed");
    curves.SetVisible(false);
    // What is hidden looks the same in any colour, so this must not ask for another redraw.
    curves.SetColor(RED);
    EXPECT_EQ(log.Take(), "changed"); // that it went

    C3DGrid grid(Unit, Unit, Unit);
    EXPECT_EQ(Count(GetCalls(grid), "glVertex3f"), 3u * 11 * 4);
    grid.GetXConfig().SetStepsCount(Billion);
    grid.GetYConfig().SetZoom(1e30f);
    // Steps and zoom are limited before lines are made from them. Otherwise a billion steps would
    // fill the log and the memory.
    EXPECT_LT(GetCalls(grid).size(), 20000u);
    grid.GetZConfig().SetStepsCount(1);
    EXPECT_EQ(Count(GetCalls(grid), "glVertex3f"), 0u);
}

// Smooth curves are blended with what is there, also where the pixels are out of reach.
TEST_F(PlotsTest, CurvesLieOverTheBackgroundOfEverySurface) {
    CGUICurveViewer graph(curve);
    CXYCurvesViewer xyGraph(curve, curve);
    graph.GetGraphics().SetAntiAlias(true);
    xyGraph.GetGraphics().SetAntiAlias(true);
    xyGraph.GetGraphics().SetGraphStyle(CXYCurvesGraphics::StyleCurve);
    // The casts give both graphics their common base type, which the list needs to have a single
    // element type.
    for (I2DGraphics* graphics : {static_cast<I2DGraphics*>(&graph.GetGraphics()),
                                  static_cast<I2DGraphics*>(&xyGraph.GetGraphics())}) {
        graphics->SetSize({101, 101});
        CDDBOffscreen screen({101, 101}, nullptr);
        const auto target = screen.CreateDrawSurface();
        target->SetBackgroundColor(GREEN);
        target->FillRectangle({0, 0, 101, 101});
        graphics->Draw(*target, nullptr);
        // Untouched green is 0x00FF00 and two thirds of it 0x00AA00, so a smaller number means
        // that the curve darkened the pixel. It passes (50, 50) as y = x on 101 pixels; (50, 70)
        // is off it and must keep the background exactly.
        EXPECT_LT(GetPixel(target->GetDC(), 50, 50), GREEN.GetColorRef() / 3 * 2);
        EXPECT_EQ(GetPixel(target->GetDC(), 50, 70), GREEN.GetColorRef());
    }
}

TEST_F(PlotsTest, ShowASurfaceFromAboveAndInSpace) {
    CGUISurfaceColorMap map(surface);
    CGUIColorScaleViewer scale(Unit);
    map.GetGraphics().SetLowColor(BLUE);
    map.GetGraphics().SetHighColor(RED);
    map.SetSize({150, 150});
    scale.GetGraphics().SetLowColor(BLUE);
    scale.GetGraphics().SetHighColor(RED);
    scale.SetSize({150, 15});
    // The hosts must be kept in variables: a widget is shown only as long as its host lives, and
    // the picture is taken later.
    const auto mapHost = Show(map, {20, 50});
    const auto scaleHost = Show(scale, {20, 220});

    auto root = std::make_unique<Korvo::GUI::OpenGL::C3DCompositeObject>();
    auto plot = std::make_unique<C3DColorSurface>(surface);
    plot->SetLowColor(BLUE);
    plot->SetHighColor(RED);
    root->AddChild(std::make_unique<C3DGrid>(Unit, Unit, Unit));
    // The colours are set before this, as the pointer is empty once the root owns the plot. The
    // root then goes to the viewer in the same way.
    root->AddChild(std::move(plot));
    root->AddChild(std::make_unique<C3DXYZCurves>(curve, curve));
    Korvo::GUI::OpenGL::CGUI3DObjectViewer view(std::move(root));
    view.SetPosition({200, 50});
    view.SetSize({380, 300});
    view.SetDefaultPositionZ(-3);
    view.SetDefaultPositionX(-0.5f);
    view.SetDefaultPositionY(-0.3f);
    view.SetDefaultRotationX(-1);
    view.SetDefaultRotationZ(0.4f);
    view.ResetViewpoint();
    ASSERT_TRUE(view.CreateChild(GetFrame()));
    Settle();
    SavePicture("surfaces");
    // The map covers columns 20-169 and rows 50-199 of the window. Its bottom left corner has the
    // lowest value, blue, and its top right corner the highest, red.
    EXPECT_EQ(GetColour({20, 199}), 0x0000FFu);
    EXPECT_EQ(GetColour({169, 50}), 0xFF0000u);
}
