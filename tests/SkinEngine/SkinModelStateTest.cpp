/*
 * Checks that values saved from one model come back in another, or in the same one, loaded from
 * the same content. Tests change objects by identifier through ModelFixture, then save and restore
 * through Serialize and DeSerialize, or through GetState and SetState. Restoring has to respect
 * dependencies: items need their collection's count, values need their range, and links must not
 * spoil what was restored. The last tests feed in damaged states, which must either be refused or
 * leave usable values.
 */
#include <gtest/gtest.h>

#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/Serialization/CXmlDataObject.h"
#include "Korvo/Serialization/ItemStreams.h"
#include "Korvo/SkinEngine/Model/CSkinModelState.h"
#include "ModelFixture.h"

#include <cmath>
#include <random>

using namespace Korvo;
using namespace Korvo::SkinEngine;

namespace {

// In an item $item_id$ stands for the item's name, such as bands[2]. The inner collection names
// its items by $tap$ instead, so that both names can be told apart, as in bands[2].taps[1].time.
constexpr char Content[] =
    "<PARAM id='gain' max='10' default='1' persistent='true'/><PARAM id='other' max='9' persistent='true'/>"
    "<STRING id='title' value='none' persistent='true'/><CURVE id='shape' y_default='3' persistent='true'/>"
    "<COLLECTION id='bands' count='1' persistent='true'>"
    "  <PARAM id='$item_id$.gain' max='10' default='1' persistent='true'/>"
    "  <COLLECTION id='$item_id$.taps' item_name='tap' persistent='true'>"
    "    <PARAM id='$tap$.time' max='10' persistent='true'/>"
    "  </COLLECTION>"
    "  <PARAM id='$item_id$.copy' max='10' persistent='true'/><PARAM id='$item_id$.moved' max='10' "
    "persistent='true'/>"
    "  <PARAM_LINK from='$item_id$.gain' to='$item_id$.copy'/>"
    "  <PARAM_LINK from='$item_id$.gain' to='$item_id$.moved' mode='diff'/>"
    "</COLLECTION>";

// A saved state as a test writes it: "version" and one list.
struct CDamagedState : Serialization::ISerialize {
    struct CList : Serialization::ISerialize {
        bool Serialize(Serialization::IWriteDataStream& stream) const override {
            // The count that the list claims, which needn't match the number of items that follow.
            stream.WriteInt("paramCount", count);
            for (int i = 0; i < written; ++i)
                stream.WriteObject(Serialization::MakeItemKey("param", i),
                                   Serialization::TSerializableNamedValue<float>("gain", value));
            return true;
        }
        int count = 0, written = 0;
        float value = 0;
    } params;
    struct CEmpty : Serialization::ISerialize {
        // The other three lists are there but hold nothing, so a row's outcome depends on the
        // version and the parameters alone.
        explicit CEmpty(const char* countKey) : key(countKey) {}
        bool Serialize(Serialization::IWriteDataStream& stream) const override {
            return stream.WriteInt(key, 0);
        }
        const char* key;
    };
    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        // Version 0 leaves the key out altogether.
        if (version) stream.WriteInt("version", version);
        stream.WriteObject("paramStates", params);
        stream.WriteObject("curveStates", CEmpty("curveCount"));
        stream.WriteObject("surfaceStates", CEmpty("surfaceCount"));
        return stream.WriteObject("stringStates", CEmpty("stringCount"));
    }
    int version = 1;
};

} // namespace

TEST(SkinModelState, ComesBackInAFreshLoad) {
    Serialization::CMemDataObject saved;
    {
        // This model is gone before the next one is built, so only the saved data can carry values
        // over.
        ModelFixture test;
        ASSERT_TRUE(test.Load(Content)) << test.GetMessages();
        test.Set("gain", 4);
        test.SetText("title", "mix");
        FindCurveById("shape", test.model.GetObjects())->SetValue(Math::CConstantFunction(7));
        FindCollectionById("bands", test.model.GetObjects())->SetCount(3);
        FindCollectionById("bands[2].taps", test.model.GetObjects())->SetCount(2);
        test.Set("bands[2].taps[1].time", 6);
        // Set before copy and moved, because its links act on both: a later change would overwrite
        // the 8 and shift the 2.
        test.Set("bands[2].gain", 5);
        test.Set("bands[2].copy", 8);
        // The link passes on differences, so if it acted while gain goes from 1 back to 5, moved
        // would end 4 too high.
        test.Set("bands[2].moved", 2);
        EXPECT_TRUE(test.model.Serialize(saved));
    }
    ModelFixture test;
    ASSERT_TRUE(test.Load(Content));
    for (int i = 0; i < 2; ++i) { // the second time over its own values
        ASSERT_TRUE(test.model.DeSerialize(saved));
        EXPECT_EQ(test.Get("gain"), 4);
        EXPECT_EQ(test.Text("title"), "mix");
        EXPECT_EQ(test.Curve("shape").GetValue().Evaluate(0), 7);
        ASSERT_TRUE(test.Has("bands[2].taps[1].time")) << "a collection inside an item of another one";
        EXPECT_EQ(test.Get("bands[2].taps[1].time"), 6);
        EXPECT_EQ(test.Get("bands[2].copy"), 5) << "links follow their sources again";
        EXPECT_EQ(test.Get("bands[2].moved"), 2) << "a link of differences doesn't move what is restored";
        EXPECT_TRUE(test.model.IsEnabled());
    }
}

TEST(SkinModelState, ItemsComeBackWhateverSetsTheirCount) {
    // The collection isn't persistent itself, so its count comes back only as a parameter's value:
    // bands.count directly, or n through a link. The gains can be restored only after that, once
    // their items exist.
    const std::string bands =
        "<COLLECTION id='bands'><PARAM id='$item_id$.gain' max='10' persistent='true'/></COLLECTION>";
    const struct {
        std::string content;
        const char* count;
    } cases[] = {
        {bands + "<PERSISTENT_OBJECTS object_ids='bands.count'/>", "bands.count"},
        {bands + "<PARAM id='n' max='9' persistent='true'/><PARAM_LINK from='n' to='bands.count'/>", "n"},
    };
    for (const auto& c : cases) {
        // The count is set in the first model only; the fresh one has to get it from the saved
        // data.
        ModelFixture test, fresh;
        ASSERT_TRUE(test.Load(c.content)) << test.GetMessages();
        ASSERT_TRUE(fresh.Load(c.content));
        test.Set(c.count, 9);
        for (int i = 0; i < 9; ++i)
            test.Set(("bands[" + std::to_string(i) + "].gain").c_str(), i + 1);
        Serialization::CMemDataObject saved;
        EXPECT_TRUE(test.model.Serialize(saved));
        EXPECT_TRUE(fresh.model.DeSerialize(saved));
        for (int i = 0; i < 9; ++i)
            EXPECT_EQ(fresh.Get(("bands[" + std::to_string(i) + "].gain").c_str()), i + 1) << c.count;
    }
}

TEST(SkinModelState, ValuesComeBackWithTheirRange) {
    const std::string param = "<PARAM id='gain' max='10' persistent='true'/>",
                      range = "<PERSISTENT_OBJECTS object_ids='gain.min;gain.max'/>";
    // Both orders of declaration, so that restoring simply in the order of the file can't pass.
    for (const std::string& content : {param + range, range + param}) {
        ModelFixture test, fresh;
        ASSERT_TRUE(test.Load(content));
        ASSERT_TRUE(fresh.Load(content));
        // The maximum goes up first: 20 and 35 both lie above the loaded maximum of 10. For the
        // same reason the restored value would be cut to 10 if it came before its range.
        test.Set("gain.max", 40);
        test.Set("gain.min", 20);
        test.Set("gain", 35);
        Serialization::CMemDataObject saved;
        EXPECT_TRUE(test.model.Serialize(saved));
        EXPECT_TRUE(fresh.model.DeSerialize(saved));
        EXPECT_EQ(fresh.Get("gain"), 35) << content;
    }
}

// Their limits follow other values, one of them that of the other.
TEST(SkinModelState, ValuesComeBackWhenTheirLimitsFollow) {
    // A chain declared back to front: a is limited by b, and b by range. Restored in the order of
    // the file, a would come first and be cut, since b couldn't yet be above 10.
    const char content[] =
        "<PARAM id='a' max='10' persistent='true'/><PARAM id='b' max='10' persistent='true'/>"
        "<PARAM id='range' max='100' default='10' persistent='true'/>"
        "<PARAM_LINK from='range' to='b.max'/><PARAM_LINK from='b' to='a.max'/>";
    ModelFixture test;
    EXPECT_TRUE(test.Load(content)) << test.GetMessages();
    // From the outer limit inwards: 80 makes room for 70, and 70 for 60.
    test.Set("range", 80);
    test.Set("b", 70);
    test.Set("a", 60);
    CSkinModel::CState state;
    test.model.GetState(state);
    // Replaces the objects that the state was taken from, so the state has to stand on its own.
    EXPECT_TRUE(test.Load(content));
    test.model.SetState(state);
    EXPECT_EQ(test.Get("range"), 80);
    EXPECT_EQ(test.Get("b"), 70);
    EXPECT_EQ(test.Get("a"), 60);
}

TEST(SkinModelState, WhatIsNotSavedGetsItsDefault) {
    ModelFixture test;
    ASSERT_TRUE(test.Load(Content));
    CSkinModel::CState state;
    test.model.GetState(state);
    // An empty state still restores: persistent values that it lacks go back to their defaults
    // rather than staying as they are.
    state.Clear();
    test.Set("gain", 4);
    test.SetText("title", "mix");
    FindCollectionById("bands", test.model.GetObjects())->SetCount(3);
    test.model.SetState(state);
    EXPECT_EQ(test.Get("gain"), 1);
    // Content gives the title a value but no default, so the expected text is taken from the
    // string's own information.
    EXPECT_EQ(test.Text("title"), test.String("title").GetInfo().GetDefault());
    EXPECT_EQ(FindCollectionById("bands", test.model.GetObjects())->GetCount(), 3) << "counts stay";
}

TEST(SkinModelState, OldAndDamagedStates) {
    const float nan = std::numeric_limits<float>::quiet_NaN(), infinity = HUGE_VALF;
    // The last field is gain after the attempt, starting from 2. A refused state leaves the 2, a
    // good one gives 4, a value that isn't finite gives the default 1, and 99 is cut to the
    // maximum 10. A count of 2000000000 with three items written is refused, as is a negative one.
    const struct {
        int version, count, written;
        float value;
        bool isRead;
        float gain;
    } cases[] = {
        {0, 1, 1, 4, true, 4},                                   // before there were versions
        {1, 1, 1, 4, true, 4},           {2, 1, 1, 4, false, 2}, // without its counts
        {1, 2000000000, 3, 4, false, 2}, {1, -1, 0, 4, false, 2}, {1, 1, 1, nan, true, 1},
        {1, 1, 1, infinity, true, 1},    {1, 1, 1, 99, true, 10},
    };
    for (const auto& c : cases) {
        ModelFixture test;
        ASSERT_TRUE(test.Load(Content));
        // Differs from the default, the maximum and the saved value, so an untouched gain can be
        // recognized.
        test.Set("gain", 2);
        CDamagedState state;
        state.version = c.version;
        state.params.count = c.count;
        state.params.written = c.written;
        state.params.value = c.value;
        Serialization::CMemDataObject saved;
        // DeSerialize looks for the state under this key; the rows that expect 4 depend on it.
        saved.WriteObject("state", state);
        EXPECT_EQ(test.model.DeSerialize(saved), c.isRead) << c.version << " " << c.count;
        EXPECT_EQ(test.Get("gain"), c.gain) << c.version << " " << c.count << " " << c.value;
    }
}

// The states that hosts give back may come from anywhere.
TEST(SkinModelState, NoDamageReachesTheModel) {
    ModelFixture test;
    ASSERT_TRUE(test.LoadFile(NativeFile::GetWindowsPath(TEST_FIXTURES "/monitor.model")));
    std::string good;
    {
        Serialization::CXmlDataObject document("document");
        ASSERT_TRUE(test.model.Serialize(document));
        char* text = nullptr;
        ASSERT_TRUE(document.SaveToString(text));
        // SaveToString hands over an array that the caller must free, which the temporary pointer
        // does once the text is copied.
        good = std::unique_ptr<char[]>(text).get();
    }
    const char* const hostile[] = {"nan", "-inf",   "1e999",       "2000000000", "-1", "",
                                   "x",   "volume", "bands.count", "bands",      "{}", "0"};
    // A fixed seed gives the same damage in every run, so a failure can be repeated.
    std::mt19937 random(1);
    // The position of the 3 that ends the first such value after the identifier bands.count. If
    // either search finds nothing, the result is npos and the check below stops the test.
    const std::size_t count = good.find("3</", good.find("bands.count</"));
    ASSERT_NE(count, std::string::npos) << good;
    int read = 0;
    for (int i = 0; i < 300; ++i) {
        std::string damaged = good;
        // The first round changes only the count: with these digits put before it, a 3 becomes
        // 2000000003, which still fits a 32-bit int.
        if (i == 0) damaged.insert(count, "200000000");
        for (int change = 0; change < 3 && i > 0; ++change) {
            // The text between two tags.
            const std::size_t start = damaged.find('>', random() % damaged.size());
            // If no tag ends after the random position, start is npos, this search gives npos too,
            // and the change is skipped.
            const std::size_t end = damaged.find('<', start);
            if (end != std::string::npos)
                damaged.replace(start + 1, end - start - 1, hostile[random() % std::size(hostile)]);
        }
        Serialization::CXmlDataObject document("document");
        if (!document.LoadFromBuffer(damaged.data(), static_cast<int>(damaged.size()))) continue;
        // One model takes all the states in turn, so each lands on whatever the earlier ones left.
        read += test.model.DeSerialize(document);
        ForEachObject(test.model.GetObjects(), [&](const char* id, Runtime::IDynamicObject&) {
            test.model.GetObjects().SetMessageLog(nullptr);
            // Those that can only be read show what formulas and curves yield, which may be infinite.
            const auto* param = FindParamById(id, test.model.GetObjects());
            EXPECT_TRUE(!param || std::isfinite(param->GetValue())) << id << "\n" << damaged;
        });
        // Work that the model has queued runs before the next state arrives, so trouble in it
        // shows up here too.
        test.invoker.RunQueue();
    }
    // Without this the test would also pass if every damaged state were turned away.
    EXPECT_GT(read, 10) << "some of it got through";
}
