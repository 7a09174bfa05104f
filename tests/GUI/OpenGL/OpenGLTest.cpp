#include "../TestWidgets.h"

#include "Korvo/GUI/OpenGL/C3DObjectBase.h"
#include "Korvo/GUI/OpenGL/CGUI3DObjectViewer.h"

#include <drawing/opengldriver.h>

#include <cmath>

using namespace Korvo::Core;
using namespace Korvo::GUI;
using namespace Korvo::GUI::OpenGL;

namespace {

constexpr float Pi = 3.14159265f;

// Counts the notifications of an event.
class CCounter : public virtual INotify {
public:
    explicit CCounter(IEventProvider& events) : events_(events) { events_.AddListener(*this); }
    ~CCounter() override { events_.RemoveListener(this); }
    void Notify() const override { ++count_; }
    int Take() const { return std::exchange(count_, 0); }

private:
    IEventProvider& events_;
    mutable int count_ = 0;
};

class CNamedObject : public C3DObjectBase {
protected:
    void DrawObject() override { glVertex3f(0, 0, 0); }
};

} // namespace

TEST(ViewRotationTest, AnglesComeBackFromTheMatrix) {
    const C3DVector cases[] = {{0.3f, -0.4f, 1.2f}, {0, 0, 0},          {-3, 1.5f, 3},
                               {0.7f, Pi / 2, 0},   {0.7f, -Pi / 2, 0}, {-2, Pi / 2, 0}};
    for (const C3DVector& angles : cases) {
        const C3DVector result = GetRotationAngles(MakeRotationMatrix(angles));
        for (int i = 0; i < 3; ++i)
            EXPECT_NEAR(result[i], angles[i], 1e-3f) << angles[0] << " " << angles[1] << " " << angles[2];
    }
    // Looking straight along the axis, rounding may exceed what a sine can be.
    C3DMatrix matrix = MakeRotationMatrix({0.7f, -Pi / 2, 0});
    matrix[8] = 1.0000001f;
    EXPECT_NEAR(GetRotationAngles(matrix)[0], 0.7f, 1e-3f);
    EXPECT_NEAR(GetRotationAngles(matrix)[1], -Pi / 2, 1e-3f);
}

class OpenGLWidgetTest : public GUITest {
protected:
    void Put(COpenGLWidget& view) {
        view.SetPosition({50, 50});
        view.SetSize({400, 300});
        view.SetDefaultPositionZ(-6);
        view.ResetViewpoint();
        ASSERT_TRUE(view.CreateChild(GetFrame()));
        Settle();
    }
};

TEST_F(OpenGLWidgetTest, ShowsThroughWhatLiesAboveIt) {
    COpenGLWidget view;
    Put(view);
    CPlainWidget glass(Blue, true); // but for its frame
    glass.Put(GetFrame(), {345, 150, 60, 100});
    glass.BringToFront();
    Settle();
    SavePicture("glass");
    EXPECT_EQ(GetColour({350, 200}), 0xFF0000u); // the cube's front
    EXPECT_EQ(GetColour({370, 200}), 0x0000C8u);
}

TEST_F(OpenGLWidgetTest, ShowsASceneThatTheMouseTurns) {
    {
        COpenGLWidget first; // with what stays for all others
        Put(first);
    }
    const size_t handles = Desktop::CountHandles();
    for (const int samples : {4, 0}) {
        OpenGLDriver::LimitSamples(samples);
        COpenGLWidget view;
        EXPECT_STREQ(view.GetVersion(), "");
        Put(view);
        EXPECT_STRNE(view.GetVersion(), "");
        EXPECT_EQ(GetColour({55, 55}), 0u);
        EXPECT_EQ(GetColour({350, 200}), 0xFF0000u); // the cube's front
        SavePicture(samples ? "view" : "viewplain");

        // To the right, along the front of the ball: the left sides come into view.
        const CCounter turned(view.GetRotationYEvents()), moved(view.GetPositionXEvents());
        const CCounter begun(view.GetGesture().GetBeginCaptureEventProvider());
        const CCounter ended(view.GetGesture().GetEndCaptureEventProvider());
        Drag({250, 200}, {300, 200});
        SavePicture("viewturned");
        EXPECT_GT(std::abs(view.GetRotationY()), 10);
        EXPECT_NEAR(view.GetRotationX(), 0, 0.5f);
        EXPECT_EQ(turned.Take(), 1);
        EXPECT_EQ(begun.Take(), 1);
        EXPECT_EQ(ended.Take(), 1);
        Drag({250, 200}, {250, 200});
        EXPECT_EQ(turned.Take(), 0);

        // Both buttons: the scene stays under the mouse. The right one starts from the default view.
        Press({250, 200});
        Press({250, 200}, Desktop::Button::Right);
        EXPECT_EQ(view.GetRotationY(), 0);
        EXPECT_TRUE(view.GetGesture().IsCaptured());
        moved.Take();
        MoveTo({300, 200});
        EXPECT_EQ(moved.Take(), 1);
        EXPECT_GT(view.GetPositionX(), 0.5f);
        Release(Desktop::Button::Right);
        Release();
        EXPECT_FALSE(view.GetGesture().IsCaptured());
        EXPECT_EQ(GetColour({400, 200}), 0xFF0000u);

        Click({250, 200}, Desktop::Button::Right);
        EXPECT_EQ(view.GetPositionX(), 0);
        TurnWheel(-1);
        EXPECT_NEAR(view.GetPositionZ(), -5.7f, 1e-3f);
        TurnWheel(100);
        EXPECT_EQ(view.GetPositionZ(), -10);
        view.SetRotationX(90);
        EXPECT_NEAR(view.GetRotationX(), 90, 1e-3f);
    }
    OpenGLDriver::LimitSamples(4);
    Settle();
    EXPECT_EQ(Desktop::CountHandles(), handles);
}

TEST_F(OpenGLWidgetTest, AViewerRepaintsWhenAVisibleObjectChanges) {
    auto ownedRoot = std::make_unique<C3DCompositeObject>();
    C3DCompositeObject& root = *ownedRoot;
    auto ownedGroup = std::make_unique<C3DCompositeObject>();
    C3DCompositeObject& group = *ownedGroup;
    auto ownedLeaf = std::make_unique<CNamedObject>();
    CNamedObject& leaf = *ownedLeaf;
    group.AddChild(std::move(ownedLeaf));
    root.AddChild(std::move(ownedGroup));
    CGUI3DObjectViewer viewer(std::move(ownedRoot));
    Put(viewer);

    const CCounter changes(root.GetChangedEvents());
    group.SetPosition(0, 2, 0);
    group.SetPosition(0, 2, 0); // tells it every time
    leaf.SetPosition(1, 0, 0);
    EXPECT_EQ(changes.Take(), 3);
    OpenGLDriver::LogCalls(true);
    Settle();
    const std::vector<std::string> calls = OpenGLDriver::TakeCallLog();
    OpenGLDriver::LogCalls(false);
    const auto at = [&calls](const std::string& call) {
        return std::find(calls.begin(), calls.end(), call) - calls.begin();
    };
    EXPECT_LT(at("glTranslatef 0 2 0"), at("glTranslatef 1 0 0"));
    EXPECT_LT(at("glTranslatef 1 0 0"), at("glVertex3f 0 0 0"));
    EXPECT_LT(at("glVertex3f 0 0 0"), static_cast<ptrdiff_t>(calls.size()));

    leaf.SetVisible(false);
    EXPECT_EQ(changes.Take(), 1);
    leaf.SetOpacity(0.5f);
    EXPECT_EQ(changes.Take(), 0);
    group.SetVisible(false);
    EXPECT_EQ(changes.Take(), 1);
    leaf.SetVisible(true);
    EXPECT_EQ(changes.Take(), 0);
}
