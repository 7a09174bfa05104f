// Hosts save on threads of their own.
#include "EditorFixture.h"

#include <thread>

namespace Korvo::Audio::Plugin {

class EditorThreadsTest : public EditorTest {};

TEST_F(EditorThreadsTest, EveryStateIsWholeWhileTheEditorOpensAndCloses) {
    Show();
    Drag(Own, {60, -5});
    const std::string expected = plugin->Save();
    std::atomic<bool> isOver = false, hasEnded = false;
    std::atomic<int> saved = 0, wrong = 0;
    std::thread host([&] {
        while (!isOver) {
            wrong += plugin->Save() != expected;
            ++saved;
        }
        hasEnded = true;
    });
    for (int i = 0; i < 1000; ++i) {
        editor().Close();
        EXPECT_TRUE(editor().Open(frame));
        Settle();
    }
    isOver = true;
    while (!hasEnded) // it may be waiting for this thread
        Settle();
    host.join();
    EXPECT_GT(saved, 100);
    EXPECT_EQ(wrong, 0);
}

// The plug-in's models follow the sound on a thread of their own, and tell the editor of it.
TEST_F(EditorThreadsTest, ModelsChangeWhileTheEditorOpensAndCloses) {
    library.Write("model.model",
                  "<MODEL id='own'><PARAM id='gain' min='-60' max='12' exposed='true' persistent='true'/>"
                  "<PARAM_LINK from='dsp.input1' to='gain'/></MODEL>");
    library.Write("default.xml", "<SKIN width='100' height='50'><PARAM id='shown' min='-60' max='12'/>"
                                 "<PARAM_LINK from='own.gain' to='shown'/></SKIN>");
    plugin = std::make_unique<TestInstance>(library, nullptr, std::make_unique<CAudioPluginSkinGUI>());
    ASSERT_TRUE(plugin->core.GetModel().GetModel());
    std::atomic<bool> isOver = false;
    std::thread audio([&] {
        for (int i = 0; !isOver; ++i)
            plugin->inputs.GetAt(1)->SetValue(static_cast<float>(i % 12));
    });
    for (int i = 0; i < 200; ++i) {
        EXPECT_TRUE(editor().Open(frame));
        Wait(50);
        editor().Close();
    }
    isOver = true;
    audio.join();
}

} // namespace Korvo::Audio::Plugin
