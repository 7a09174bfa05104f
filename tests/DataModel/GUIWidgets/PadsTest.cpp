// Pads and joysticks: several parameters under one mouse.
#include "WidgetTesting.h"

#include "Korvo/DataModel/GUIWidgets/CGUIImageParamJoystick.h"
#include "Korvo/DataModel/GUIWidgets/CGUIXYZoomSelector.h"
#include "Korvo/DataModel/GUIWidgets/CParamScratchPad.h"

using namespace Korvo::DataModel::GUIWidgets;
using Korvo::Graphics::CColor;

namespace {

// Another parameter whose events go into the same log: "x:begin x:0.5 x:end".
class CLoggedParam : public TestParam {
public:
    CLoggedParam(CEventLog& log, const std::string& name, float min, float max, float value)
        : TestParam(min, max, value) {
        log.WatchAs(GetBeginCaptureEventProvider(), [name] { return name + ":begin"; });
        log.WatchAs(GetValueChangedEventProvider(), [this, name] {
            char text[32];
            std::snprintf(text, sizeof(text), ":%.4g", double(GetValue()));
            return name + text;
        });
        log.WatchAs(GetEndCaptureEventProvider(), [name] { return name + ":end"; });
    }
};

class PadsTest : public WidgetTest {
protected:
    CLoggedParam x{log, "x", 0, 1, 0.5f}, y{log, "y", 0, 1, 0.5f}, z{log, "z", 0, 1, 0.5f};
};

} // namespace

TEST_F(PadsTest, ScratchPadMovesAllOfThem) {
    CParamScratchPad pad(&x, &y, &z);
    pad.SetSize({100, 100});
    auto host = Show(pad, {50, 50});
    const auto hold = [](int key, const std::function<void()>& action) {
        Desktop::PressKey(key);
        Settle();
        action();
        Desktop::ReleaseKey(key);
        Settle();
    };
    const struct {
        const char* name;
        std::function<void()> action;
        const char* heard;
    } cases[] = {
        {"a drag",
         [&] {
             Drag({100, 100}, {110, 110});
         },
         "x:begin y:begin x:0.75 y:0.25 x:end y:end"},
        {"Shift in the middle of a drag",
         [&] {
             Press({100, 100});
             MoveTo({110, 100});
             hold(VK_SHIFT, [&] { MoveTo({120, 100}); });
             Release();
         },
         "x:begin y:begin x:0.75 x:0.775 x:end y:end"},
        {"the mouse is taken away",
         [&] {
             Press({100, 100});
             SetCapture(frame);
             Settle();
             MoveTo({110, 100});
             Release();
             ReleaseCapture();
         },
         "x:begin y:begin x:end y:end"},
        {"the wheel", [&] { TurnWheel(2); }, "z:begin z:0.55 z:end"},
        {"the right button",
         [&] {
             x.SetValue(0.1f);
             z.SetValue(0.1f);
             log.Take();
             Click({100, 100}, Desktop::Button::Right);
         },
         "x:begin x:0.5 y:begin z:begin z:0.5 x:end y:end z:end"},
        {"Alt and a click",
         [&] {
             y.SetValue(0.1f);
             log.Take();
             hold(VK_MENU, [&] { Click({100, 100}); });
         },
         "x:begin x:end y:begin y:0.5 y:end z:begin z:end"},
        {"arrows", [&] { PressKey(VK_LEFT); }, "x:begin x:0.475 x:end"},
        {"pages", [&] { PressKey(VK_NEXT); }, "y:begin y:0.375 y:end"},
        {"the focus goes while a key is held",
         [&] {
             hold(VK_UP, [&] {
                 SetFocus(frame);
                 Settle();
             });
         },
         "y:begin y:0.525 y:end"},
        {"plus behind Shift", [&] { hold(VK_SHIFT, [] { Type("+"); }); }, "z:begin z:0.525 z:end"},
        {"the default", [&] { Type("d"); }, "x:begin x:end y:begin y:end z:begin z:end"},
    };
    for (const auto& test : cases) {
        MoveTo({100, 100});
        pad.SetFocus(true);
        for (TestParam* param : {&x, &y, &z})
            param->SetValue(0.5f);
        log.Take();
        Clock::Step(1000); // no double clicks
        test.action();
        EXPECT_EQ(log.Take(), test.heard) << test.name;
    }

    pad.SetFocus(true);
    Type("e");
    Type("0.75\r");
    Settle();
    EXPECT_EQ(z.GetValue(), 0.75f);
    EXPECT_FALSE(z.IsCaptured());
    Clock::Step(1000);
    Press({100, 100});
    log.Take();
    host = nullptr;
    EXPECT_EQ(log.Take(), "x:end y:end") << "closed while it is held";
    Release();
}

TEST_F(PadsTest, JoystickStaysUnderTheMouse) {
    CGUIImageParamJoystick joystick(&x, &y, &z);
    SetImages(joystick.GetGraphics().GetCatalog(), *MakeStrip(20, 20, {CColor(0, 255, 0)}));
    joystick.GetGraphics().GetCatalog().SetImage(PushableWidget::Pushed,
                                                 *MakeStrip(20, 20, {CColor(255, 0, 0)}), nullptr);
    joystick.GetGraphics().SetMargins({10, 10});
    joystick.SetSize({100, 100});
    const auto host = Show(joystick, {100, 100});
    const auto isThumbAt = [&](POINT corner, uint32_t colour) {
        return GetColour(corner) == colour && GetColour({corner.x + 19, corner.y + 19}) == colour &&
               GetColour({corner.x - 1, corner.y}) != colour &&
               GetColour({corner.x, corner.y + 20}) != colour;
    };
    EXPECT_TRUE(isThumbAt({140, 140}, 0x00FF00));
    Drag({110, 110}, {150, 150});
    EXPECT_EQ(log.Take(), "") << "beside the thumb";
    Clock::Step(1000);
    Press({145, 145});
    MoveTo({185, 145});
    EXPECT_TRUE(isThumbAt({180, 140}, 0xFF0000));
    SavePicture("joystick");
    Release();
    EXPECT_EQ(log.Take(), "x:begin y:begin x:1 x:end y:end");
    y.SetValue(1); // the host's automation
    Settle();
    EXPECT_TRUE(isThumbAt({180, 100}, 0x00FF00));
    joystick.GetAxes().isZTyped = false;
    log.Take();
    Click({190, 110});
    Press({190, 110});
    Release();
    EXPECT_EQ(log.Take().find("z"), std::string::npos);
}

TEST_F(PadsTest, CoordinatesFollowTheMouse) {
    CGUIParamMouseCoordinates pad(&x, &y);
    pad.SetSize({101, 101});
    const auto host = Show(pad, {100, 100});
    for (const auto& [point, heard] : std::vector<std::pair<POINT, const char*>>{
             {{150, 100}, "y:1"}, {{100, 200}, "x:0 y:0"}, {{201, 150}, ""}, {{200, 175}, "x:1 y:0.25"}}) {
        MoveTo(point);
        EXPECT_EQ(log.Take(), heard) << point.x << " " << point.y;
    }
}

TEST_F(PadsTest, ZoomsIntoARectangle) {
    CLoggedParam xZoom(log, "zx", 1, 10, 1), yZoom(log, "zy", 1, 10, 1);
    CLoggedParam xOffset(log, "ox", 0, 1, 0), yOffset(log, "oy", 0, 1, 0);
    CGUIXYZoomSelector selector(nullptr, nullptr, &xZoom, &yZoom, &xOffset, &yOffset);
    selector.SetSize({201, 101});
    const auto host = Show(selector, {100, 100});
    const auto followZoom = [&] { // as a skin links them
        selector.GetXAxis().GetPosition().SetZoom(xZoom.GetValue());
        selector.GetXAxis().GetPosition().SetOffset(xOffset.GetValue());
        selector.GetYAxis().GetPosition().SetZoom(yZoom.GetValue());
        selector.GetYAxis().GetPosition().SetOffset(yOffset.GetValue());
    };
    // What the pixel in the middle of the display shows.
    const auto getMiddle = [](const TestParam& zoom, const TestParam& offset) {
        return (0.5f + (zoom.GetValue() - 1) * offset.GetValue()) / zoom.GetValue();
    };

    Press({130, 130});
    EXPECT_EQ(log.Take(), "zx:begin ox:begin zy:begin oy:begin");
    MoveTo({179, 179});
    EXPECT_EQ(GetColour({150, 130}), 0xFFFFFFu);
    EXPECT_EQ(GetColour({179, 150}), 0xFFFFFFu);
    SavePicture("selection");
    Release();
    EXPECT_NE(GetColour({150, 130}), 0xFFFFFFu);
    EXPECT_NEAR(xZoom.GetValue(), 201 / 50.0f, 1e-4f);
    EXPECT_NEAR(yZoom.GetValue(), 101 / 50.0f, 1e-4f);
    EXPECT_NEAR(getMiddle(xZoom, xOffset), 55 / 200.0f, 1e-4f);
    EXPECT_NEAR(getMiddle(yZoom, yOffset), 1 - 55 / 100.0f, 1e-4f);
    for (const TestParam* param : {&xZoom, &yZoom, &xOffset, &yOffset})
        EXPECT_FALSE(param->IsCaptured());

    // A click brings a point to the middle: here one of the right half, at a quarter of the display's width.
    followZoom();
    const float zoom = xZoom.GetValue(), middle = getMiddle(xZoom, xOffset);
    Click({250, 150});
    EXPECT_EQ(xZoom.GetValue(), zoom);
    EXPECT_NEAR(getMiddle(xZoom, xOffset), middle + 0.25f / zoom, 0.01f);

    followZoom();
    log.Take();
    Press({130, 130});
    MoveTo({179, 179});
    SetCapture(frame);
    Settle();
    Release();
    ReleaseCapture();
    EXPECT_EQ(log.Take(), "zx:begin ox:begin zy:begin oy:begin zx:end ox:end zy:end oy:end") << "interrupted";
    Click({150, 150}, Desktop::Button::Right);
    EXPECT_EQ(xZoom.GetValue(), 1);
    EXPECT_EQ(yZoom.GetValue(), 1);
    followZoom();
    log.Take();
    Click({150, 150});
    EXPECT_EQ(log.Take(), "zx:begin ox:begin zy:begin oy:begin zx:end ox:end zy:end oy:end")
        << "nothing zoomed";
}
