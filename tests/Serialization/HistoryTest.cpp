/*
 * Drives the undo history over a TestState: the tests change the state, take snapshots, and check
 * what undo and redo put back into it. Two counting listeners tell when undo and redo become
 * possible or impossible. The last test goes one level down, to the store that compares each value
 * with the one in its predecessor and shares what is equal.
 */
#include "Korvo/Serialization/CIncrementalHistoryManager.h"
#include "TestState.h"

#include <gtest/gtest.h>

#include <fstream>
#include <limits>

using namespace Korvo;
using namespace Korvo::Serialization;

namespace {

struct SCounter : Core::INotify {
    void Notify() const override { ++count; }
    // Starts again from 0, so each check sees just the notifications since the one before.
    int Take() const { return std::exchange(count, 0); }
    mutable int count = 0;
};

class History : public testing::Test {
protected:
    History() {
        history.GetUndoStateEventProvider().AddListener(undo);
        history.GetRedoStateEventProvider().AddListener(redo);
    }
    void Record(int count) {
        state.count = count;
        history.TakeSnapshot();
    }

    SCounter undo, redo; // told once more when the history goes
    // Members go in reverse order, so the history is destroyed first, while the listeners and the
    // state that it points to are still there.
    TestState state = MakeTestState();
    CIncrementalHistoryManager history{&state};
};

} // namespace

TEST_F(History, GoesBackAndForth) {
    history.TakeSnapshot();
    history.TakeSnapshot();
    EXPECT_FALSE(history.CanUndo()) << "nothing changed";
    Record(1);
    // Listeners hear of a change in what is possible, not of each step: the first step makes undo
    // possible, the second changes nothing.
    EXPECT_EQ(undo.Take(), 1);
    Record(2);
    EXPECT_EQ(undo.Take(), 0);

    history.Undo();
    EXPECT_EQ(state.count, 1);
    EXPECT_EQ(redo.Take(), 1);
    EXPECT_EQ(undo.Take(), 0);
    history.Undo();
    EXPECT_TRUE(state == MakeTestState());
    EXPECT_EQ(undo.Take(), 1);
    EXPECT_FALSE(history.CanUndo());
    history.Redo();
    EXPECT_EQ(state.count, 1);

    Record(5); // gives up the step to 2
    EXPECT_FALSE(history.CanRedo());
    EXPECT_EQ(redo.Take(), 1);
    history.Undo();
    EXPECT_EQ(state.count, 1);
    history.Clear();
    EXPECT_FALSE(history.CanUndo() || history.CanRedo());
}

TEST_F(History, ForgetsTheOldestStepsAndKeepsTheRest) {
    history.SetMaxCount(128);
    for (int i = 0; i < 200; ++i)
        Record(i);
    int steps = 0;
    for (; history.CanUndo(); ++steps)
        history.Undo();
    // The snapshots of 0 to 199 are cut down to the newest 128, which are 72 to 199. Between 128
    // snapshots there are 127 steps, and the last undo ends at 72.
    EXPECT_EQ(steps, 127);
    EXPECT_EQ(state.count, 72);
    EXPECT_EQ(state.inner->text, "inside") << "shared by all steps, also with the one that is gone";
    history.UpdateCurrentSnapshot(); // written anew, without the one before it
}

TEST_F(History, StoresOnlyWhatChanged) {
    const auto getMemory = [] {
        long pages = 0, resident = 0;
        std::ifstream("/proc/self/statm") >> pages >> resident;
        // The second number in statm is the resident memory, counted in pages, here taken as 4096
        // bytes each.
        return resident * 4096;
    };
    state.data.assign(8 << 20, 'x');
    state.inner->data.assign(8 << 20, 'y');
    // The first snapshot holds both blocks of 8 MB and is taken before measuring. Full copies in
    // the 128 steps would add 2 GB, far above the limit of 64 MB.
    history.TakeSnapshot();
    const long before = getMemory();
    for (int i = 0; i < 128; ++i)
        Record(i);
    EXPECT_LT(getMemory() - before, 64 << 20);
}

TEST_F(History, ReplacesTheCurrentStep) {
    Record(1);
    Record(2);
    state.count = 3;
    // Overwrites the step of 2. Without this the redo below would bring back 2.
    history.UpdateCurrentSnapshot();
    history.Undo();
    history.Redo();
    EXPECT_EQ(state.count, 3);
    EXPECT_FALSE(history.CanRedo());
}

TEST(IncrementalMemDataObject, SharesWhatIsEqual) {
    TestState state = MakeTestState();
    state.data.clear(); // an empty block is equal to itself too
    CIncrementalMemDataObject first;
    EXPECT_TRUE(first.WriteObject("state", state));
    CIncrementalMemDataObject same(&first);
    EXPECT_TRUE(same.WriteObject("state", state));
    EXPECT_TRUE(same.IsUnchanged());
    // One flag in the nested object is enough to make the whole differ from its predecessor.
    state.inner->on = true;
    CIncrementalMemDataObject changed(&first);
    changed.WriteObject("state", state);
    EXPECT_FALSE(changed.IsUnchanged());
    // What was shared has to outlive the object that it was first written to.
    first.Clear();
    TestState read = MakeTestState();
    EXPECT_TRUE(changed.ReadObject("state", read));
    EXPECT_TRUE(read == state);

    state.gain = std::numeric_limits<float>::quiet_NaN(); // never equal to itself
    CIncrementalMemDataObject nan, again(&nan);
    nan.WriteFloat("gain", state.gain);
    again.WriteFloat("gain", state.gain);
    EXPECT_FALSE(again.IsUnchanged());
}
