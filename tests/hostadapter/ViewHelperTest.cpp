// The editor's way into the host's window.
#include "hostadapter/CRTASPluginViewHelper.h"
#include "platform/hostkit/hostengine.h"
#include "tests/Audio/Plugin/PlainEditor.h"

#include <gtest/gtest.h>

#include <windows.h>

using namespace KorvoExt::RTASPlugin;

namespace {

constexpr uint32_t Reference = 77;

class TestEffect : public CEffectProcess {
public:
    // The reference is what the host must hear when the editor's size changes; the view is where
    // the new size is kept.
    TestEffect() {
        reference_ = Reference;
        view_ = std::make_unique<CRTASPluginView>();
    }
};

struct TestHost {
    TestHost() {
        // The functions capture nothing, so that they convert to plain pointers. They find their
        // TestHost through the first argument, which is the pointer given here.
        const SHostEngine engine = {
            this, [](void* host) { return static_cast<TestHost*>(host)->editorWindow; },
            [](void* host, void*, SHostPoint* origin) { *origin = static_cast<TestHost*>(host)->origin; },
            [](void* host, uint32_t effect) { static_cast<TestHost*>(host)->resized.push_back(effect); }};
        SetHostEngine(&engine);
    }
    // The engine goes first, so that nothing calls into a host that is being destroyed.
    ~TestHost() {
        SetHostEngine(nullptr);
        DestroyWindow(window);
    }
    const HWND window = CreateWindowExA(0, "STATIC", "Host", WS_POPUP | WS_VISIBLE, 100, 200, 800, 600,
                                        nullptr, nullptr, nullptr, nullptr);
    // Null at first although the window exists: the test decides when the host shows it.
    HWND editorWindow = nullptr; // what the host shows editors in right now
    SHostPoint origin = {};
    std::vector<uint32_t> resized;
};

TEST(ViewHelperTest, EditorTakesItsPlaceInTheHost) {
    // Declared before the editor and the helper and therefore destroyed after them, while their
    // calls to the host still have a target.
    TestHost host;
    TestEffect effect;
    Korvo::Audio::Plugin::PlainEditor editor;
    CRTASPluginViewHelper helper(editor, effect);
    // Relative to the host's window, which stands at 100, 200 on the screen and has no frame.
    const auto getPosition = [&] {
        RECT rect = {};
        GetWindowRect(editor.GetWindowHandle(), &rect);
        return std::make_pair(rect.left - 100, rect.top - 200);
    };

    // The host asks for the size before it has a window.
    int width = 0, height = 0;
    editor.GetSize(width, height);
    // Asked twice, as the answer must not depend on an earlier call. The ones in the rectangle
    // show that zeros are really written.
    for (int i = 0; i < 2; ++i) {
        SHostRect rect = {1, 1, 1, 1};
        helper.GetViewRect(rect);
        EXPECT_EQ(rect.top, 0);
        EXPECT_EQ(rect.left, 0);
        EXPECT_EQ(rect.bottom, height);
        EXPECT_EQ(rect.right, width);
    }
    const HWND window = editor.GetWindowHandle();
    editor.SetRect(0, 0, 300, 200);
    EXPECT_TRUE(host.resized.empty()); // nobody sees it yet

    int port = 0;
    host.editorWindow = host.window;
    // The first number is the vertical one: -30 and -20 put the editor 20 to the right and 30
    // down. With a positive number, as in the next step, it is expected at 0, 0 in both
    // directions.
    host.origin = {-30, -20};
    helper.SetViewPort(&port);
    EXPECT_EQ(editor.GetWindowHandle(), window); // moved, not made anew
    EXPECT_EQ(getPosition(), std::make_pair(20, 30));
    host.origin = {-30, 1};
    helper.SetViewPort(&port);
    EXPECT_EQ(getPosition(), std::make_pair(0, 0));

    editor.SetRect(0, 0, 500, 400);
    // One entry, so the host hears of a new size once, and under the effect's reference.
    EXPECT_EQ(host.resized, std::vector<uint32_t>{Reference});
    EXPECT_EQ(effect.GetCurrentView()->GetRect().bottom, 400);
    EXPECT_EQ(effect.GetCurrentView()->GetRect().right, 500);

    // Without a host window the editor's own is closed, and a later SetRect reaches nobody: the
    // count stays at 1.
    host.editorWindow = nullptr;
    helper.SetViewPort(&port);
    EXPECT_FALSE(editor.GetWindowHandle());
    editor.SetRect(0, 0, 300, 200);
    EXPECT_EQ(host.resized.size(), 1u);
}

} // namespace
