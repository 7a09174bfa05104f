// The monitor panel of fixtures/monitor.model at work: an example of everything that a model file can hold.
#include "Korvo/Serialization/CMemDataObject.h"

#include <gtest/gtest.h>

#include "ModelFixture.h"

#include "platform/windows/desktop.h"

using namespace Korvo;

namespace {

std::string GetExample() { return NativeFile::GetWindowsPath(TEST_FIXTURES "/monitor.model"); }

} // namespace

TEST(ModelExample, Works) {
    ModelFixture monitor;
    ASSERT_TRUE(monitor.LoadFile(GetExample())) << monitor.GetMessages();
    // The warning is expected twice because the file is read in two passes.
    EXPECT_EQ(monitor.GetMessages(),
              "1 SCRIPT: current engine does not supports scripts. (monitor.model, line 7)\n"
              "1 SCRIPT: current engine does not supports scripts. (monitor.model, line 7)\n");
    EXPECT_STREQ(monitor.model.GetName(), "monitor");

    // One movement of the volume reaches everything.
    monitor.Set("volume", 10);
    // 10 dB is a factor of 10^(10/20), about 3.1623.
    EXPECT_NEAR(monitor.Get("volume.gain"), 3.1623f, 1e-3f);
    EXPECT_EQ(monitor.Get("remote"), 10);
    EXPECT_EQ(monitor.Get("needle"), 0.875f);
    EXPECT_EQ(monitor.Text("display"), "10.0 dB");
    monitor.SetText("note", "loud");
    EXPECT_EQ(monitor.Text("headline"), "loud: 10.0 dB");
    // The link also works backwards: moving remote takes volume with it.
    monitor.Set("remote", 0);
    EXPECT_EQ(monitor.Get("volume"), 0);
    monitor.timers.Advance(200);
    EXPECT_EQ(monitor.Get("slow"), 0);
    // The fade runs on the timers: after 50 ms volume is somewhere near 6, and after 150 ms it has
    // reached 12.
    monitor.Set("fade", 12);
    monitor.timers.Advance(50);
    EXPECT_NEAR(monitor.Get("volume"), 6, 2) << "half way";
    monitor.timers.Advance(100);
    EXPECT_EQ(monitor.Get("volume"), 12);

    EXPECT_EQ(monitor.Curve("shown").GetValue().Evaluate(100), 6);
    EXPECT_EQ(monitor.Curve("total").GetValue().Evaluate(100), 0);
    EXPECT_EQ(monitor.Get("level_here"), 6);
    EXPECT_EQ(monitor.Get("field_here"), 12);
    EXPECT_EQ(monitor.Curve("trace").GetValue().Evaluate(0), 12);
    EXPECT_EQ(monitor.Surface("waterfall").GetValue().Evaluate(0, 100), 6);

    // Bands come and go.
    monitor.Set("bands[1].level", 5);
    EXPECT_EQ(monitor.Get("meters[1].peak"), 5);
    EXPECT_EQ(monitor.Get("loudest"), 5);
    // Fewer bands remove the objects of the dropped items, and those of the meters that follow
    // them.
    monitor.Set("bands.count", 1);
    EXPECT_FALSE(monitor.Has("bands[1].level"));
    EXPECT_FALSE(monitor.Has("meters[1].peak"));
    monitor.Set("bands[0].level", -7);
    // The 5 left together with band 1. The maximum now covers the remaining band alone, so it may
    // be negative.
    EXPECT_EQ(monitor.Get("loudest"), -7);
    monitor.Set("bands.count", 4);
    EXPECT_EQ(monitor.Get("meters[3].peak"), 0);

    SkinEngine::FindActionById("help1", monitor.model.GetObjects())->Execute();
    EXPECT_EQ(Desktop::TakeOpenedDocuments(), std::vector<std::string>{"http://localhost/help"});
}

TEST(ModelExample, KeepsItsState) {
    // The state is declared outside the block, so it outlives the first model, which is gone
    // before the second one is loaded.
    Serialization::CMemDataObject state;
    {
        ModelFixture monitor;
        ASSERT_TRUE(monitor.LoadFile(GetExample()));
        monitor.Set("volume", 10);
        monitor.Set("source", 2);
        monitor.SetText("note", "loud");
        monitor.Set("bands.count", 5);
        // bands[4] exists only once the count has been raised. Restoring therefore has to bring
        // back the count before this level can have a place, and the meter at the end shows that
        // it did.
        monitor.Set("bands[4].level", 7);
        EXPECT_TRUE(monitor.model.Serialize(state));
    }
    ModelFixture monitor;
    ASSERT_TRUE(monitor.LoadFile(GetExample()));
    EXPECT_TRUE(monitor.model.DeSerialize(state));
    EXPECT_EQ(monitor.Get("volume"), 10);
    // The test never set remote or headline itself; both must agree with the restored volume and
    // note.
    EXPECT_EQ(monitor.Get("remote"), 10);
    EXPECT_EQ(monitor.Get("source"), 2);
    EXPECT_EQ(monitor.Text("headline"), "loud: 10.0 dB");
    EXPECT_EQ(monitor.Get("bands.count"), 5);
    EXPECT_EQ(monitor.Get("meters[4].peak"), 7);
}
