// Whatever comes between a person and a widget that is held: the host hears every value inside a touch, and a
// release for each touch.
#include "WidgetTesting.h"

#include "Korvo/DataModel/GUIWidgets/CGUIImageParamJoystick.h"
#include "Korvo/DataModel/GUIWidgets/CGUIImageParamKnob.h"
#include "Korvo/DataModel/GUIWidgets/CGUIParamTextControl.h"
#include "Korvo/DataModel/GUIWidgets/CGUIXYZoomSelector.h"
#include "Korvo/DataModel/GUIWidgets/CParamScratchPad.h"
#include "Korvo/DataModel/GUIWidgets/CSkinLinearParamSlider.h"
#include "Korvo/DataModel/GUIWidgets/ParamButtons.h"
#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"

using namespace Korvo::DataModel::GUIWidgets;

namespace {

// Hears of a parameter what the host does.
class CHostParam : public TestParam {
public:
    // The listeners hold this object's address, so it must not be moved or copied. Each tells Hear
    // whether its event was due, judged by the state before the event, and what the state is after
    // it.
    CHostParam() : TestParam(0, 10, 5) {
        events_.WatchAs(GetBeginCaptureEventProvider(), [this] { return Hear("begin", !isTouched_, true); });
        events_.WatchAs(GetValueChangedEventProvider(), [this] { return Hear("value", isTouched_, true); });
        events_.WatchAs(GetEndCaptureEventProvider(), [this] { return Hear("end", isTouched_, false); });
    }
    // Empty for whole gestures.
    std::string TakeFault() {
        // Reads and clears the text, but isRight_ stays false for good once an event came out of
        // turn. "begin value end" gives an empty string; a lone "value" gives "value" back. "still
        // touched" stands for a fault with nothing new heard, as when a touch seen by an earlier
        // call has not ended since.
        const std::string heard = events_.Take();
        return isRight_ && !isTouched_ ? "" : heard.empty() ? "still touched" : heard;
    }

private:
    // Runs inside the event, when the log asks for its text. A value outside a touch also sets
    // isTouched_, but the fault has been noted by then.
    const char* Hear(const char* event, bool isRight, bool isTouched) {
        isRight_ = isRight_ && isRight;
        isTouched_ = isTouched;
        return event;
    }

    bool isTouched_ = false;
    bool isRight_ = true;
    CEventLog events_;
};

class InterruptedGesturesTest : public WidgetTest {
protected:
    using CWidgetPointer = std::unique_ptr<Korvo::GUI::CLightWidget>;

    // Widgets with one parameter use x; the others are for the pad, the joystick and the zoom
    // selector.
    struct CParams {
        CHostParam x, y, z, other;
    };
    // Makes a new widget on each call, so no round inherits the state of another.
    struct CKind {
        const char* name;
        std::function<CWidgetPointer(CParams&)> make; // 40 by 40 pixels
    };

    template <class TWidget>
    static CWidgetPointer Size(std::unique_ptr<TWidget> widget) {
        widget->SetSize({40, 40});
        return widget;
    }

    static std::vector<CKind> GetKinds() {
        // Shared, because the functions below are copied into std::function and outlive this call,
        // and each of them needs the picture.
        const auto picture = std::shared_ptr(MakeStrip(40, 40, {{255, 0, 0}, {0, 255, 0}}));
        // The order counts: the size is taken from the images, so these and their count come
        // first.
        const auto withStrips = [picture](auto widget) {
            SetImages(widget->GetGraphics().GetCatalog(), *picture);
            widget->GetGraphics().SetImagesCount(2);
            widget->GetControl().SetStepsCount(-1);
            widget->GetGraphics().FitToImages();
            return widget;
        };
        return {
            {"knob", [=](CParams& p) { return withStrips(std::make_unique<CGUIImageParamKnob>(&p.x)); }},
            {"slider",
             [=](CParams& p) {
                 auto slider = std::make_unique<CSkinLinearParamSlider>(&p.x);
                 SetImages(slider->GetGraphics().GetTrack().GetNormalImages(),
                           *MakeStrip(40, 40, {{255, 0, 0}}));
                 SetImages(slider->GetGraphics().GetTrack().GetSelectedImages(),
                           *MakeStrip(40, 40, {{0, 255, 0}}));
                 slider->GetGraphics().FitToImages();
                 return slider;
             }},
            {"text", [](CParams& p) { return Size(std::make_unique<CGUIParamTextControl>(&p.x, false)); }},
            {"button",
             [=](CParams& p) {
                 auto button = withStrips(std::make_unique<CGUIImageParamButton>(&p.x));
                 // Replaces the -1 that withStrips has set.
                 button->GetControl().SetStepsCount(2);
                 return button;
             }},
            {"switch",
             [](CParams& p) { return Size(std::make_unique<CGUIInvisibleParamToggleSwitch>(&p.x)); }},
            {"pad", [](CParams& p) { return Size(std::make_unique<CParamScratchPad>(&p.x, &p.y, &p.z)); }},
            {"joystick",
             [=](CParams& p) {
                 auto joystick = std::make_unique<CGUIImageParamJoystick>(&p.x, &p.y, &p.z);
                 SetImages(joystick->GetGraphics().GetCatalog(), *picture);
                 return Size(std::move(joystick));
             }},
            {"zoom selector", [](CParams& p) {
                 return Size(
                     std::make_unique<CGUIXYZoomSelector>(nullptr, nullptr, &p.x, &p.y, &p.z, &p.other));
             }}};
    }

    // Members go in reverse order: first the host with its window, then the widget, then the page.
    // The widget belongs to the scene and not to the page, so that a test can delete it at any
    // moment.
    struct CScene {
        // Listeners to a parameter may repaint at any time.
        void Repaint() {
            // Events may arrive before the scene is shown or after its window was destroyed.
            if (!host || !host->IsCreated()) return;
            host->InvalidateAll();
            // Paints at once, inside the event, instead of when the message queue is next empty.
            // So the widget has to draw itself in the middle of its own gesture.
            UpdateWindow(host->GetHandle());
        }

        Korvo::GUI::LightWidgets::CGraphicsLightWidget page{
            std::make_unique<Korvo::Graphics::CColorDrawer>(Korvo::Graphics::CColor(), false)};
        CWidgetPointer widget;
        std::unique_ptr<Korvo::GUI::CLightWidgetAdapter> host;
    };
    // The widget covers the pixels from 100 to 139 both ways: {120, 120} is in its middle and
    // {200, 200} outside.
    void Open(CScene& scene, CWidgetPointer widget) {
        scene.widget = std::move(widget);
        scene.page.SetSize({40, 40});
        scene.page.AddChild(*scene.widget, false);
        scene.host = Show(scene.page, {100, 100});
    }

    struct CInterruption {
        const char* name;
        std::function<void(CScene&)> interrupt;
    };

    // The first, "nothing", shows that a plain gesture is whole. The others put input in between,
    // take the mouse or the focus away, or disable, hide or destroy the widget or its window. Some
    // leave no widget or no window behind, so what follows in the test must not need them.
    std::vector<CInterruption> GetInterruptions() const {
        return {{"nothing", [](CScene&) {}},
                {"Shift",
                 [this](CScene&) {
                     Desktop::PressKey(VK_SHIFT);
                     MoveTo({125, 110});
                     Desktop::ReleaseKey(VK_SHIFT);
                 }},
                {"the other button",
                 [this](CScene&) {
                     Press({125, 110}, Desktop::Button::Right);
                     MoveTo({126, 112});
                     Release(Desktop::Button::Right);
                 }},
                {"the wheel", [](CScene&) { TurnWheel(1); }},
                {"another key", [](CScene&) { PressKey(VK_LEFT); }},
                {"a character", [](CScene&) { Type("+"); }},
                {"the default by key", [](CScene&) { Type("d"); }},
                {"somebody else takes the mouse", [this](CScene&) { SetCapture(frame); }},
                {"the focus goes", [this](CScene&) { SetFocus(frame); }},
                {"the widget is disabled", [](CScene& scene) { scene.widget->Enable(false); }},
                {"the widget is hidden", [](CScene& scene) { scene.widget->Show(false); }},
                {"the window is disabled", [](CScene& scene) { scene.host->Enable(false); }},
                {"the window is hidden", [](CScene& scene) { scene.host->Show(false); }},
                {"the window goes", [](CScene& scene) { scene.host->Destroy(); }},
                {"the widget goes", [](CScene& scene) { scene.widget = nullptr; }}};
    }
};

} // namespace

TEST_F(InterruptedGesturesTest, TouchesAreWholeWhateverHappens) {
    // Each way is cut into its two halves, and the interruption comes between them. isKey marks
    // those whose release is sent to the window with the focus.
    const struct {
        const char* name;
        std::function<void()> hold, release;
        bool isKey = false;
    } ways[] = {
        {"dragged",
         [this] {
             // Moves before the interruption too, so that it meets a drag that has already changed
             // the value.
             Press({120, 120}), MoveTo({122, 115});
         },
         [] { Release(); }},
        {"by the right button",
         [this] {
             Press({120, 120}, Desktop::Button::Right);
         },
         [] { Release(Desktop::Button::Right); }},
        {"by an arrow", [] { Desktop::PressKey(VK_UP); }, [] { Desktop::ReleaseKey(VK_UP); }, true},
        {"by Return", [] { Desktop::PressKey(VK_RETURN); }, [] { Desktop::ReleaseKey(VK_RETURN); }, true},
    };
    for (const CKind& kind : GetKinds()) {
        for (const auto& way : ways) {
            for (const CInterruption& interruption : GetInterruptions()) {
                // Declared before the scene, so the parameters outlive the widgets that listen to
                // them.
                CParams params;
                CScene scene;
                Open(scene, kind.make(params));
                const Korvo::Core::TCommand<CScene> repaint(&scene, &CScene::Repaint);
                for (CHostParam* param : {&params.x, &params.y, &params.z, &params.other}) {
                    // The commands hold a pointer to the scene and are removed below, before
                    // either of them is destroyed.
                    param->GetValueChangedEventProvider().AddListener(repaint);
                    param->GetEndCaptureEventProvider().AddListener(repaint);
                }
                // Time passes between rounds, as all of them press at the same place.
                Clock::Step(1000);
                MoveTo({120, 120});
                // The keys go to the widget that has the focus, so this precedes the hold.
                scene.widget->SetFocus(true);
                way.hold();
                Settle();
                interruption.interrupt(scene);
                Settle();
                // Its release goes elsewhere.
                if (way.isKey && interruption.name == std::string("the focus goes")) {
                    // The window that now has the focus gets the key's release, so the widget
                    // can't wait for it: the touch must be over already, before way.release.
                    EXPECT_EQ(params.x.TakeFault(), "") << kind.name << " held " << way.name;
                }
                // Moves over the widget and away while the button or key is still down. A widget
                // that has lost its hold must not set values now.
                MoveTo({130, 105});
                MoveTo({200, 200});
                way.release();
                Settle();
                // One interruption leaves the mouse with the frame; after this the pointer reaches
                // the widget again. The moves that follow find a widget that still believes it is
                // held.
                ReleaseCapture();
                MoveTo({130, 120});
                MoveTo({200, 200});
                for (CHostParam* param : {&params.x, &params.y, &params.z, &params.other}) {
                    param->GetValueChangedEventProvider().RemoveListener(&repaint);
                    param->GetEndCaptureEventProvider().RemoveListener(&repaint);
                    // Asked of all four, since a widget may touch more than x. An unused parameter
                    // has heard nothing and gives an empty string as well.
                    EXPECT_EQ(param->TakeFault(), "")
                        << kind.name << " held " << way.name << ", then " << interruption.name;
                }
                if (kind.name == std::string("switch")) {
                    // The switch must not be left at 10, the top of the range, by any
                    // interruption.
                    EXPECT_LT(params.x.GetValue(), 10) << way.name << ", then " << interruption.name;
                }
                SetFocus(frame);
            }
        }
    }
}

// Parameters outlive the widgets of a closed editor. The sanitizers see who still listens.
TEST_F(InterruptedGesturesTest, WidgetsThatHaveGoneHearNothing) {
    for (const CKind& kind : GetKinds()) {
        SCOPED_TRACE(kind.name);
        CParams params;
        // Made and deleted at once, without a window, so what is tested is whether the widget
        // takes its listeners back.
        kind.make(params).reset();
        for (CHostParam* param : {&params.x, &params.y, &params.z, &params.other}) {
            // The info fires as well as the value. It comes first because 15 is beyond the old
            // maximum of 10.
            param->GetInfo().SetMax(20);
            param->BeginCapture();
            param->SetValue(15);
            param->EndCapture();
            EXPECT_EQ(param->TakeFault(), "");
        }
    }
}

// The parameter's listeners may do anything: a restored state closes the editor.
TEST_F(InterruptedGesturesTest, WidgetsMayEndInTheirParametersEvents) {
    // Not every deed fires each event in each kind of widget. Where the event doesn't come, the
    // widget lives on until the scene ends, and the round checks no more than that.
    const std::pair<const char*, std::function<void()>> deeds[] = {
        {"a drag",
         [this] {
             Drag({120, 120}, {125, 110});
         }},
        {"the right button",
         [this] {
             Click({120, 120}, Desktop::Button::Right);
         }},
        {"the wheel", [] { TurnWheel(1); }},
        {"an arrow", [] { PressKey(VK_UP); }},
        {"the default by key", [] { Type("d"); }},
        {"a typed value",
         [] {
             Type("e");
             Type("7");
             PressKey(VK_RETURN);
         }},
        {"a double click, and Escape",
         [this] {
             Click({120, 120});
             Press({120, 120});
             Release();
             PressKey(VK_ESCAPE);
         }},
    };
    for (const CKind& kind : GetKinds()) {
        for (const auto& [name, act] : deeds) {
            // 0 ends the widget in the begin of a touch, 1 in a change of value, 2 in the end.
            for (const int event : {0, 1, 2}) {
                SCOPED_TRACE(std::string(kind.name) + ", " + name + ", " + std::to_string(event));
                CParams params;
                CScene scene;
                Open(scene, kind.make(params));
                struct CEnd {
                    // Deletes the widget while its own code is still on the stack, waiting for the
                    // parameter to return. Later events may call this again, when there is nothing
                    // left to delete.
                    void Run() { scene.widget = nullptr; }
                    CScene& scene;
                } end{scene};
                const Korvo::Core::TCommand<CEnd> command(&end, &CEnd::Run);
                // Adding and removing go through the same choice of event, so what was added is
                // what is removed.
                const auto forEach = [&](const auto& apply) {
                    for (CHostParam* param : {&params.x, &params.y, &params.z, &params.other})
                        apply(event == 0   ? param->GetBeginCaptureEventProvider()
                              : event == 1 ? param->GetValueChangedEventProvider()
                                           : param->GetEndCaptureEventProvider());
                };
                forEach([&](Korvo::Core::IEventProvider& events) { events.AddListener(command); });
                Clock::Step(1000);
                MoveTo({120, 120});
                scene.widget->SetFocus(true);
                act();
                Settle();
                // Taken back while the scene still exists: the parameters outlive the command,
                // which points to it.
                forEach([&](Korvo::Core::IEventProvider& events) { events.RemoveListener(&command); });
                MoveTo({200, 200});
                SetFocus(frame);
            }
        }
    }
}
