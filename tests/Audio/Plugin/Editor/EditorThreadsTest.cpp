// Hosts save on threads of their own.
#include "EditorFixture.h"

#include <thread>

namespace Korvo::Audio::Plugin {

class EditorThreadsTest : public EditorTest {};

TEST_F(EditorThreadsTest, EveryStateIsWholeWhileTheEditorOpensAndCloses) {
    Show();
    Drag(Own, {60, -5});
    const std::string expected = plugin->Save();
    std::atomic<bool> isOver = false;
    std::atomic<int> saved = 0, wrong = 0;
    std::thread host([&] {
        while (!isOver) {
            wrong += plugin->Save() != expected;
            ++saved;
        }
    });
    for (int i = 0; i < 1000; ++i) {
        editor().Close();
        EXPECT_TRUE(editor().Open(frame));
        Settle();
    }
    isOver = true;
    Later([&] { host.join(); });
    while (host.joinable())
        Settle();
    EXPECT_GT(saved, 100);
    EXPECT_EQ(wrong, 0);
}

} // namespace Korvo::Audio::Plugin
