/*
 * Checks how collections make, connect and take away their items when counts change. The first
 * tests drive bare collections whose item factory writes its calls into a string, so that the
 * exact order of making, cutting and removing can be compared. The later ones load markup through
 * a ModelFixture, change counts by a parameter, a link or SetCount, and look for objects by ids
 * such as "bands[2].gain". Several of them have links, timers or other models hold an object at
 * the moment its item goes. The last two deal with requests that are far too large or have no end.
 */
#include <gtest/gtest.h>

#include "Korvo/SkinEngine/Collections/CForEachSkinCollection.h"
#include "Korvo/SkinEngine/Collections/CSkinCollection.h"
#include "Korvo/SkinEngine/Model/ModelImports.h"
#include "ModelFixture.h"
#include "tests/Support/CommaLocale.h"

#include <ctime>

using namespace Korvo;
using namespace Korvo::SkinEngine;

namespace {

// Writes down what the items of a collection are told: "+0 +1 cut1 -1".
struct CItemLog : ISkinCollectionItemFactory {
    // Writes into the log of the factory that owns it, so its reference stays good for as long as
    // the item lives.
    struct CItem : ISkinCollectionItem {
        CItem(CItemLog& items, int itemIndex) : log(items), index(itemIndex) {}
        void Disconnect() override { log.events += " cut" + std::to_string(index); }
        void SetPause(bool paused) override { isPaused = paused; }
        CItemLog& log;
        int index;
        bool isPaused = false;
    };

    // Keeps a reference, so the string has to outlive the collection that owns the factory:
    // entries are still written while the collection is destroyed.
    explicit CItemLog(std::string& text) : events(text) {}
    // Counts slots, including those that have no item yet or have just lost it.
    int GetCount() const override { return static_cast<int>(items.size()); }
    // Slots are added before items are made and taken away in EndResize after items are removed,
    // so that CreateItem and RemoveItem have a valid index both ways. Going from 1 to 3 gives a
    // difference of 2 and leaves slots 1 and 2 empty until CreateItem fills them.
    void BeginResize(int difference) override {
        if (difference > 0) items.resize(items.size() + difference);
    }
    void CreateItem(int index, const Containers::IConstNamedAttributes& variables) override {
        events += std::string(" +") + variables.GetValue("item_id");
        // The variable is named after the source and the item name, "bands" and "item_id", and is
        // there for items that follow "bands". Such an item is logged as " +m[0]/bands[0]", one
        // without a source as " +bands[0]".
        if (const char* source = variables.GetValue("bands_item_id")) events += std::string("/") + source;
        // The hook runs while the slot is still empty and before it is written to. If the
        // collection shrank the vector during this call, the next line would write outside of it,
        // so a new count has to wait until CreateItem returns.
        if (whileMade) whileMade(index);
        items[index] = std::make_unique<CItem>(*this, index);
    }
    void RemoveItem(int index) override {
        // An empty slot leaves no entry, so each "-" in the log stands for an item that was really
        // there.
        if (items[index]) events += " -" + std::to_string(index);
        items[index].reset();
    }
    ISkinCollectionItem* GetItem(int index) override { return items[index].get(); }
    void EndResize(int difference) override {
        // The negative difference is converted to the unsigned type of size() and the sum wraps
        // around to the right result: 3 slots and -2 give 1.
        if (difference < 0) items.resize(items.size() + difference);
    }

    std::string& events;
    std::vector<std::unique_ptr<CItem>> items;
    std::function<void(int)> whileMade;
};

// The reference is taken before the pointer is moved. The log itself stays where it is on the
// heap, so the result can be used for as long as the collection keeps this factory.
CItemLog& Attach(CSkinCollectionBase& collection, std::string& events) {
    auto items = std::make_unique<CItemLog>(events);
    CItemLog& log = *items;
    collection.SetItemFactory(std::move(items));
    return log;
}

// Inside the collection, "$band$" becomes the id of the item, such as "bands[0]", because of
// item_name='band'. The last link names "shown" before it is declared, so links have to work
// whatever the order in the text.
constexpr char Bands[] = "<PARAM id='total' max='100'/>"
                         "<COLLECTION id='bands' item_name='band' count='2' max_count='7' persistent='true'>"
                         "  <PARAM id='$band$.gain' max='10' default='0.5' persistent='true'/>"
                         "  <PARAM_LINK from='$band$.gain' to='total'/>"
                         "</COLLECTION>"
                         "<PARAM_LINK from='bands.count' to='shown'/><PARAM id='shown' max='100'/>";

} // namespace

TEST(Collections, FollowTheirCountInOrder) {
    std::string events;
    {
        CSkinCollection bands("bands");
        CForEachSkinCollection meters("m");
        // A negative count must ask for nothing: the factory comes next, and the log still begins
        // with the items of SetCount(3).
        bands.SetCount(-3);
        Attach(bands, events);
        meters.AddSource("bands", bands);
        Attach(meters, events);
        bands.SetCount(3);
        EXPECT_EQ(events, " +bands[0] +bands[1] +bands[2] +m[0]/bands[0] +m[1]/bands[1] +m[2]/bands[2]");
        events.clear();
        // Both collections write into one string, and "cut" and "-" carry an index without an id,
        // so equal entries belong to different collections. What counts is that "cut1 cut2" stands
        // before each "-1 -2".
        bands.SetCount(1);
        // Nothing of an item of "m" stays connected to one of "bands" that goes.
        EXPECT_EQ(events, " cut1 cut2 cut1 cut2 -1 -2 cut1 cut2 -1 -2");

        CSkinCollection others("others");
        events.clear();
        // A collection with several sources has as many items as the shortest of them: 1 and 0
        // give 0 here, and 1 and 5 give 1 once "others" has its factory.
        meters.AddSource("others", others);
        EXPECT_EQ(meters.GetCount(), 0) << "as many as all sources have";
        others.SetCount(5);
        EXPECT_EQ(meters.GetCount(), 0) << "without a factory there are no items";
        // The count of 5 was kept while there was no factory, so the five items are made now.
        Attach(others, events);
        EXPECT_EQ(meters.GetCount(), 1);
        // Taking a source away empties "m", although "bands" is still there with one item.
        meters.RemoveSource("others");
        EXPECT_EQ(meters.GetCount(), 0);
        events.clear();
        meters.Disconnect();
        bands.Disconnect();
        bands.SetCount(2);
        EXPECT_EQ(bands.GetCount(), 1) << "no new items without a model";
        // The single entry comes from the item of "bands", as "m" was already empty.
        EXPECT_EQ(events, " cut0");
        events.clear();
    }
    // Destruction runs against the order of declaration: "others" goes first with its five items,
    // "m" has none, and "bands" cuts its item once more before removing it, though it was
    // disconnected earlier.
    EXPECT_EQ(events, " cut0 cut1 cut2 cut3 cut4 -0 -1 -2 -3 -4 cut0 -0");
}

// The hook changes the count from within CreateItem. The item in the making is finished first;
// then the new count decides whether it is cut and removed, or whether more are made.
TEST(Collections, ItemsMayChangeTheCountWhileTheyAreMade) {
    const struct {
        int whenMade, newCount;
        const char* events;
    } cases[] = {
        {1, 1, " +a[0] +a[1] cut1 -1"},
        {1, 3, " +a[0] +a[1] +a[2]"},
        {0, 0, " +a[0] cut0 -0"},
    };
    for (const auto& c : cases) {
        std::string events;
        CSkinCollection collection("a");
        CItemLog& items = Attach(collection, events);
        items.whileMade = [&](int index) {
            if (index == c.whenMade) collection.SetCount(c.newCount);
        };
        collection.SetCount(2);
        EXPECT_EQ(events, c.events);
        EXPECT_EQ(collection.GetCount(), c.newCount);
        // The slots of the factory must agree with the collection as well, so each BeginResize has
        // had its EndResize.
        EXPECT_EQ(items.GetCount(), c.newCount);
    }
    std::string events;
    CSkinCollection collection("a");
    // Disconnecting in the middle of the making cuts the item once it is finished, but does not
    // remove it: there is no "-0".
    Attach(collection, events).whileMade = [&](int) { collection.Disconnect(); };
    collection.SetCount(1);
    EXPECT_EQ(events, " +a[0] cut0");
}

TEST(Collections, GiveEachItemObjectsOfItsOwn) {
    ModelFixture test;
    // Stays in force for the whole test, so that the default of 0.5 is also read under it when
    // bands[2] is made later on.
    const CommaLocale comma;
    ASSERT_TRUE(test.Load(Bands)) << test.GetMessages();
    EXPECT_EQ(test.Get("shown"), 2);
    EXPECT_EQ(test.Get("bands[1].gain"), 0.5f);
    EXPECT_FALSE(test.Has("bands[2].gain"));
    EXPECT_EQ(test.Param("bands.count").GetInfo().GetMax(), 7);
    EXPECT_EQ(test.Param("bands.count").GetInfo().GetDefault(), 2);
    // The count is a parameter too, and writing to it makes the item within the call:
    // bands[2].gain can be read in the next line.
    test.Set("bands.count", 3);
    EXPECT_EQ(test.Get("bands[2].gain"), 0.5f) << "read with a decimal point long after the file";
    test.Set("bands[2].gain", 4);
    EXPECT_EQ(test.Get("total"), 4);
    test.Set("bands.count", 2);
    EXPECT_FALSE(test.Has("bands[2].gain"));
    // The persistent objects are a list of their own, from which the item has to be taken as well.
    EXPECT_FALSE(test.model.GetPersistentObjects().Find("bands[2].gain"));
}

// An unreadable count leaves the default of 0, which the minimum then raises to 2. Where the
// limits contradict each other the maximum wins: 3 is raised to 5 and cut to 4. A negative count
// or maximum gives 0.
TEST(Collections, ReadTheirCounts) {
    const struct {
        const char* attributes;
        int count;
    } cases[] = {
        {"", 0},
        {"count='3'", 3},
        {"count='x' min_count='2'", 2},
        {"count='3' min_count='5' max_count='4'", 4},
        {"count='-3'", 0},
        {"count='9' max_count='-1'", 0},
    };
    for (const auto& c : cases) {
        ModelFixture test;
        ASSERT_TRUE(test.Load(std::string("<COLLECTION id='a' ") + c.attributes + "/>"));
        EXPECT_EQ(FindCollectionById("a", test.model.GetObjects())->GetCount(), c.count) << c.attributes;
    }
    ModelFixture test;
    // Content of a collection that cannot be created is left out, so no "a" may appear. Two of the
    // FOREACH elements lack a collection_id, yet the message about it is expected once.
    EXPECT_FALSE(test.Load("<COLLECTION count='1'><PARAM id='a' persistent='true'/></COLLECTION>"
                           "<FOREACH><PARAM id='a' persistent='true'/></FOREACH>"
                           "<FOREACH collection_id=''/><FOREACH collection_id='none'/>"));
    EXPECT_EQ(test.GetMessages(),
              "0 Cannot create collection, id field is empty.\n"
              "0 Cannot create \"foreach\" collection, collection_id field is empty.\n"
              "0 none: Unknown identifier (object does not exist).\n0 Fatal error: model parsing failed\n");
    EXPECT_FALSE(test.Has("a"));
}

// Everything that can hold on to an object of an item, outside and inside of it.
TEST(Collections, NothingHoldsObjectsOfItemsThatHaveGone) {
    ModelFixture test;
    // bands[2] is what the links, the formula's sum, the curve value, the animator and the history
    // outside refer to, while "rows" follows "bands" item by item and has a nested FOREACH over
    // the taps of each.
    const std::string content =
        "<PARAM id='count' max='9' default='3'/><PARAM_LINK from='count' to='bands.count'/>"
        "<COLLECTION id='bands' count='3' persistent='true'>"
        "  <PARAM id='$item_id$.gain' max='10' default='1' persistent='true'/><STRING id='$item_id$.name'/>"
        "  <CURVE id='$item_id$.curve' y_default='2'/>"
        "  <COLLECTION id='$item_id$.taps' item_name='tap' count='2' persistent='true'>"
        "    <PARAM id='$tap$.time' max='9' default='3' persistent='true'/>"
        "    <PARAM_LINK from='$tap$.time' to='sum'/>"
        "  </COLLECTION>"
        "  <PARAM_CONNECTION id1='$item_id$.gain' id2='master'/>"
        "</COLLECTION>"
        "<FOREACH id='rows' collection_id='bands' item_name='row'>"
        "  <PARAM id='$row$.copy' max='10' persistent='true'/><PARAM_LINK from='$bands_row$.gain' "
        "to='$row$.copy'/>"
        "  <FOREACH collection_id='$bands_row$.taps'><PARAM id='$item_id$.x' persistent='true'/></FOREACH>"
        "</FOREACH>"
        "<COLLECTION id='' count='2'><PARAM id='own$item_id$'/><PARAM_LINK from='own$item_id$' to='sum'/>"
        "</COLLECTION>"
        "<PARAM id='master' max='10' default='1'/><PARAM id='sum' max='100'/><STRING id='names'/>"
        "<PARAM_LINK from='bands[2].gain' to='sum'/><PARAM_LINK from='sum' to='bands[2].gain'/>"
        "<PARAM_MULTI_LINK from='bands[0].gain;bands[2].gain' to='sum;bands[1].gain' type='max'/>"
        "<STRING_MULTI_LINK from='bands[1].name;bands[2].name' to='names'/>"
        "<PARAM_ANIMATED_LINK from='bands[2].gain' to='sum'/><PARAM_TO_STRING_LINK from='bands[2].gain' "
        "to='names'/><COLLECTION id='one' count='1'><PARAM id='solo' default='3' max='5'/></COLLECTION>"
        "<FORMULA_PARAM id='f' formula='solo+sum' persistent='true'/>"
        "<CURVE_VALUE_PARAM id='v' curve_id='bands[2].curve' x_param_id='bands[2].gain' persistent='true'/>"
        "<CURVE_FROM_PARAM_OVER_TIME id='h' param_id='bands[2].gain' persistent='true'/>"
        "<PARAM_ANIMATOR id='anim' param_id='bands[2].gain' persistent='true'/>";
    test.Load(content);
    test.Set("bands[2].gain", 5);
    EXPECT_EQ(test.Get("rows[2].copy"), 5);
    // The formula is solo+sum, so taking "sum" away leaves the default of "solo", 3, whatever the
    // links have made of "sum".
    EXPECT_EQ(test.Get("f") - test.Get("sum"), 3);
    // The counts lie in turn below and above 2, so bands[2] goes and comes back with each step: 1
    // is without it, 4 with it, 0 without, 3 with, and so on.
    for (const float count : {1, 4, 0, 3, 2, 5, 1}) {
        // The comparison gives 0 or 1, so "solo", which the formula reads, goes and returns in the
        // same rhythm.
        FindCollectionById("one", test.model.GetObjects())->SetCount(count > 2);
        test.Set("count", count);
        EXPECT_EQ(FindConstCollectionById("rows", test.model.GetObjects())->GetCount(), count);
        EXPECT_EQ(test.Has("bands[2].taps[1].time"), count > 2);
        // Writes to both ends of the links and to the animator while bands[2] may be missing.
        // Advancing the timers and running the queue then gives postponed work its chance to touch
        // an object that has gone.
        test.Set("sum", count + 1);
        test.Set("master", count);
        test.Set("anim", count);
        test.timers.Advance(300);
        test.invoker.RunQueue();
        test.Set("sum", count);
        test.timers.Advance(300);
    }
    // Other content is loaded while animations may still be under way, and the timers go on after
    // it.
    test.Load("<PARAM id='other'/>");
    test.timers.Advance(300);
}

// Writing 1 to a[2].left sends 1 to a.count, which removes a[2] itself. The defaults of 3 agree
// with the count of 3, so all items are there after loading.
TEST(Collections, AnItemMayRemoveItself) {
    ModelFixture test;
    ASSERT_TRUE(
        test.Load("<COLLECTION id='a' count='3'><PARAM id='$item_id$.left' max='9' default='3'/>"
                  "<PARAM_LINK from='$item_id$.left' to='a.count' trigger='modify'/></COLLECTION>"
                  "<PARAM_LINK from='shown' to='a[2].left'/><PARAM id='shown' max='9' default='3'/>"));
    ASSERT_TRUE(test.Has("a[2].left"));
    // The value and its listeners are on the stack while the item goes.
    test.Set("a[2].left", 1);
    EXPECT_EQ(test.Get("a.count"), 1);
    EXPECT_FALSE(test.Has("a[2].left"));
    // Something must have been put off until the stack has unwound, so the queue cannot be empty
    // here.
    EXPECT_GT(test.invoker.RunQueue(), 0);
    test.Set("a.count", 3);
    // The new item has none of the old value of 1; its default and the link from "shown" both give
    // 3.
    EXPECT_EQ(test.Get("a[2].left"), 3);
}

// Each link writes "p" into a[1].x, which sets a.count to 1 and so removes the target of the write
// that is still going on. The multi link lists "p" after a[1].x, so it has another target to deal
// with just after the first has gone.
TEST(Collections, AnItemMayGoBecauseOfWhatIsWrittenIntoIt) {
    const char* const links[] = {"<PARAM_CONNECTION id1='p' id2='a[1].x'/>",
                                 "<PARAM_CONNECTION id1='p' id2='a[1].x' mode='diff'/><PARAM_LINK from='p' "
                                 "to='a[1].x'/>",
                                 "<PARAM_LINK from='p' to='a[1].x'/>",
                                 "<PARAM_MULTI_LINK from='p' to='a[1].x;p'/>"};
    for (const char* link : links) {
        for (const char* start : {"0", "1"}) { // with 1 it goes as soon as it is linked
            ModelFixture test;
            ASSERT_TRUE(
                test.Load("<COLLECTION id='a' count='2'><PARAM id='$item_id$.x' max='9'/><PARAM_LINK "
                          "from='$item_id$.x' to='a.count' trigger_condition='modify'/></COLLECTION>" +
                          std::string(link) + "<PARAM id='p' max='9' default='" + start + "'/>"))
                << test.GetMessages();
            test.Set("p", 1);
            EXPECT_EQ(test.Get("a.count"), 1) << link;
            test.invoker.RunQueue();
            // The link has lost its target by now, and "p" must still take a new value and keep
            // it.
            test.Set("p", 3);
            EXPECT_EQ(test.Get("p"), 3) << link;
        }
    }
}

TEST(Collections, FollowASourceThatGetsItsItemsBackAtOnce) {
    ModelFixture test;
    ASSERT_TRUE(
        test.Load("<COLLECTION id='a' count='2'><PARAM id='$item_id$.x' max='9' default='2'/></COLLECTION>"
                  "<FOREACH id='m' collection_id='a' item_name='i'><PARAM id='$i$.y' max='9'/>"
                  "<PARAM_LINK from='$a_i$.x' to='$i$.y'/></FOREACH><PARAM id='two' max='9' default='2'/>"
                  "<PARAM_MULTI_LINK from='a[1].x;two' to='a.count'/>"));
    // With a[1].x gone, "two" is what the multi link has left, so it writes 2 and a[1] is made
    // again before this call returns.
    test.Set("a.count", 1); // the link writes the count as soon as "a[1].x" has gone
    EXPECT_EQ(test.Get("a.count"), 2);
    test.Set("a[1].x", 5);
    // The value arrives only if m[1] was linked to the new a[1].x and not left with the one that
    // went.
    EXPECT_EQ(test.Get("m[1].y"), 5);
}

// Two models import a parameter that lies two collections deep in a third, one by way of the
// exposed objects and one with all objects. When the item goes, comes back and goes again, their
// parameters must still take values.
TEST(Collections, OtherModelsMayKeepObjectsOfItemsThatHaveGone) {
    ModelFixture plugin, shared, skin;
    const char* content = "<COLLECTION id='a' count='1'><COLLECTION id='$item_id$.b' item_name='i' count='1'>"
                          "<PARAM id='$i$.gain' max='9'/></COLLECTION></COLLECTION>"
                          "<EXPOSED_OBJECTS object_ids='a[0].b[0].gain'/>";
    ASSERT_TRUE(plugin.Load(content)) << plugin.GetMessages();
    ASSERT_TRUE(ImportExposedObjects(shared.model, plugin.model, nullptr));
    ASSERT_TRUE(ImportModelObjects(skin.model, plugin.model, nullptr));
    for (const int count : {0, 1, 0}) {
        FindCollectionById("a", plugin.model.GetObjects())->SetCount(count);
        plugin.invoker.RunQueue();
        shared.Set("a[0].b[0].gain", 3);
        skin.Set("a[0].b[0].gain", 4);
        EXPECT_EQ(skin.Get("a[0].b[0].gain"), 4);
    }
}

// The model has a parameter of its own with the id that the item would use. The first one stays,
// as its 7 shows, and removing the item must not take it out of the objects or the persistent
// ones.
TEST(Collections, LeaveObjectsOfTheirModelAlone) {
    ModelFixture test;
    test.Load("<PARAM id='a[0].gain' max='9' default='7' persistent='true'/>"
              "<COLLECTION id='a' count='1'><PARAM id='$item_id$.gain' persistent='true'/></COLLECTION>");
    EXPECT_EQ(test.Get("a[0].gain"), 7);
    FindCollectionById("a", test.model.GetObjects())->SetCount(0);
    EXPECT_EQ(test.Get("a[0].gain"), 7);
    EXPECT_TRUE(test.model.GetPersistentObjects().Find("a[0].gain"));
}

// Variables, definitions and includes from around a collection must work inside it, while its own
// stay inside: both collections set "p" and "T" without a message, and the local "l" of the second
// leaves the "own" of the file untouched.
TEST(Collections, ReadTheirContentAsTheFileDoes) {
    ModelFixture test;
    SkinFolder folder;
    folder.Write("sub/gain.xml",
                 "<PART><PARAM id='$p$.gain' default='$d$' max='9' persistent='true'/></PART>");
    const std::string path = folder.Write(
        "a.model", "<MODEL><VARIABLE id='d' value='2'/><VARIABLE id='l' value='own'/>"
                   "<DEFINE><KNOB_PARAM base_type='PARAM' max='5' persistent='true'/></DEFINE>"
                   "<COLLECTION id='a' count='1'><VARIABLE id='p' value='$item_id$'/>"
                   "<TEMPLATE id='T'><KNOB_PARAM id='$id$'/></TEMPLATE><PARAM id='$p$.x' persistent='true'/>"
                   "<INCLUDE file='sub/gain.xml'/></COLLECTION>"
                   "<COLLECTION id='b' count='1'><VARIABLE id='p' value='$item_id$'/>"
                   "<TEMPLATE id='T'/><PARAM id='$p$.x' persistent='true'/><KNOB_PARAM id='$item_id$.k' "
                   "default='$d$'/><LOCAL_VARIABLE id='l' value='inner'/></COLLECTION>"
                   "<PARAM id='$l$' persistent='true'/></MODEL>");
    ASSERT_TRUE(test.LoadFile(path)) << test.GetMessages();
    EXPECT_EQ(test.GetMessages(), "");
    for (const char* id : {"a[0].x", "b[0].x", "a[0].gain", "b[0].k", "own"})
        EXPECT_TRUE(test.Has(id)) << id;
    EXPECT_EQ(test.Get("b[0].k"), 2);
}

// 64 items with 64 each make 4096, which must fit. 10000 with 64 each would be 640000, so loading
// fails with a message but leaves a model that can be looked at.
TEST(Collections, HoldASquareOf64AndSayWhatIsMissingBeyond) {
    const auto load = [](ModelFixture& test, const char* count) {
        const bool result =
            test.Load(std::string("<COLLECTION id='a' count='") + count +
                      "'><COLLECTION id='$item_id$.b' item_name='i' count='64'><PARAM id='$i$.x' "
                      "max='9' persistent='true'/><PARAM_LINK from='$i$.x' to='t'/></COLLECTION>"
                      "<PARAM id='$item_id$.last' persistent='true'/></COLLECTION><PARAM id='t'/>");
        return result;
    };
    ModelFixture test;
    EXPECT_TRUE(load(test, "64")) << test.GetMessages();
    EXPECT_TRUE(test.Has("a[63].b[63].x"));
    EXPECT_FALSE(load(test, "10000"));
    EXPECT_EQ(test.GetMessages(), "0 Too many items in the collections: some of them are missing.\n"
                                  "0 Fatal error: model parsing failed\n");
    // The count where it stops is read from the collection, not fixed here. The last item must
    // have its "last", which comes after the nested collection, and the next one must not even
    // have begun.
    const int count = FindCollectionById("a", test.model.GetObjects())->GetCount();
    EXPECT_GT(count, 64);
    const std::string last = "a[" + std::to_string(count - 1) + "]",
                      next = "a[" + std::to_string(count) + "]";
    EXPECT_TRUE(test.Has((last + ".b[63].x").c_str()) && test.Has((last + ".last").c_str()))
        << "only whole items";
    EXPECT_FALSE(test.Has((next + ".b[0].x").c_str()));
}

// Nested, eight levels of 100 would be 10^16 items. In the last case each new item computes
// a.count+1 and writes it back to the count, so every item asks for another one without end.
TEST(Collections, EndSoonWhateverTheyAreAskedFor) {
    const std::string many = "count='2000000000'";
    std::string nested;
    for (int i = 0; i < 8; ++i)
        nested += "<COLLECTION id='c" + std::to_string(i) + "' count='100'><PARAM id='$item_id$'/>";
    for (int i = 0; i < 8; ++i)
        nested += "</COLLECTION>";
    std::string deep;
    for (int i = 0; i < 300; ++i)
        deep += "<COLLECTION id='$item_id$.d' count='1'>";
    for (int i = 0; i < 300; ++i)
        deep += "</COLLECTION>";
    const std::string cases[] = {
        "<COLLECTION id='a' " + many + "/>",
        "<COLLECTION id='a' " + many +
            "><PARAM id='$item_id$.p' persistent='true'/><PARAM_LINK "
            "from='$item_id$.p' to='t'/></COLLECTION><PARAM id='t'/>",
        "<COLLECTION id='a' " + many + "><REPEAT count='1000000'><PARAM id='x'/></REPEAT></COLLECTION>",
        nested,
        deep,
        "<COLLECTION id='a' count='1'><FORMULA_PARAM id='$item_id$.n' formula='a.count+1'/>"
        "<PARAM_LINK from='$item_id$.n' to='a.count'/></COLLECTION>",
    };
    for (const std::string& content : cases) {
        const std::clock_t start = std::clock(); // other processes don't count
        {
            // The fixture lives in a block of its own, so that the time for destroying the model
            // is measured too. Whether loading succeeds doesn't matter here.
            ModelFixture test;
            test.Load(content);
        }
        const double time = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
        // A tenth of a second, more under a sanitizer on a busy machine; without limits, hours.
        EXPECT_LT(time, 30) << content.substr(0, 200);
    }
}
