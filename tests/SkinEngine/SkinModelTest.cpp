#include <gtest/gtest.h>

#include "Korvo/DataModel/Objects/Proxies/TCaptureValueMTProxy.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"
#include "Korvo/Runtime/CDynamicObject.h"
#include "Korvo/SkinEngine/Model/ModelImports.h"
#include "ModelFixture.h"

using namespace Korvo;
using namespace Korvo::DataModel::Objects;
using namespace Korvo::SkinEngine;

namespace {

// Counts the objects that are alive.
template <class T>
struct TCounted : T {
    explicit TCounted(int& alive) : count(alive) { ++count; }
    ~TCounted() override { --count; }
    int& count;
};

template <class T>
TCounted<T>* MakeParam(int& alive, float min, float max, float value) {
    auto* param = new TCounted<T>(alive);
    param->GetInfo().CopyFrom(CParamInfo("Gain", EParamType::Float, min, max, value, "dB", ""));
    param->SetValue(value);
    return param;
}

struct SCounter {
    explicit SCounter(Core::IEventProvider& events) { events.AddListener(command); }
    void Count() { ++count; }
    int count = 0;
    Core::TCommand<SCounter> command{this, &SCounter::Count};
};

constexpr int All = 31;

} // namespace

TEST(SkinModel, PublishesDescriptionAndLimitsOfParameters) {
    int alive = 0;
    ModelFixture test;
    auto* gain = MakeParam<CCaptureParam>(alive, 0, 10, 5);
    ASSERT_TRUE(test.model.AddParam("gain", gain, All, true));
    EXPECT_EQ(FindParamInfoById("gain.info", test.model.GetObjects()), &gain->GetInfo());
    EXPECT_EQ(test.Get("gain.default"), 5);
    EXPECT_STREQ(test.Param("gain.max").GetInfo().GetName(), "Gain Max");
    EXPECT_EQ(test.Param("gain.max").GetInfo().GetMin(), std::numeric_limits<float>::lowest());
    EXPECT_EQ(test.Param("gain.max").GetInfo().GetDefault(), 10);
    test.Set("gain.min", 2);
    EXPECT_EQ(gain->GetInfo().GetMin(), 2);

    // Anything but a plain parameter only shows them.
    auto* level = MakeParam<CCaptureParam>(alive, 1, 10, 5);
    ASSERT_TRUE(test.model.AddConstParam("level", level, All, true));
    EXPECT_FALSE(FindParamById("level.min", test.model.GetObjects()));
    const IConstParamInfo& shown = test.Param("level.min").GetInfo();
    EXPECT_EQ(shown.GetMin(), 1);
    EXPECT_EQ(shown.GetMax(), 1);
    EXPECT_EQ(test.Param("level.default").GetInfo().GetMax(), 10);
    SCounter changes(test.Param("level.min").GetValueChangedEventProvider());
    level->GetInfo().SetMin(3);
    EXPECT_EQ(test.Get("level.min"), 3);
    EXPECT_EQ(changes.count, 1);

    test.model.DeleteAll();
    EXPECT_EQ(alive, 0);
}

TEST(SkinModel, OwnsWhatItIsGivenWhateverBecomesOfTheIdentifier) {
    int alive = 0;
    ModelFixture test;
    EXPECT_TRUE(test.model.AddParam("a", MakeParam<CCaptureParam>(alive, 0, 1, 0), 0, true));
    EXPECT_EQ(alive, 0) << "nobody refers to it";
    auto* first = MakeParam<CCaptureParam>(alive, 0, 1, 0);
    EXPECT_TRUE(test.model.AddParam("a", first, RegisterObject, true));
    EXPECT_FALSE(test.model.AddParam("a", MakeParam<CCaptureParam>(alive, 0, 1, 0), All, true));
    EXPECT_EQ(test.GetMessages(), "0 'a' : this object identifier already exists, use another identifier.\n");
    EXPECT_EQ(&test.Param("a"), first);
    EXPECT_FALSE(test.Has("a.info"));
    EXPECT_EQ(alive, 2);
    EXPECT_TRUE(test.model.AddConstString("text", new TCounted<CCaptureString>(alive), All, true));
    EXPECT_FALSE(test.Has("text.info"));
    test.model.DeleteAll();
    EXPECT_EQ(alive, 0);

    // Only what somebody refers to.
    ASSERT_TRUE(test.model.AddParam("b", MakeParam<CCaptureParam>(alive, 0, 1, 0), RegisterInfo, true));
    EXPECT_FALSE(test.Has("b"));
    EXPECT_TRUE(test.Has("b.info"));
}

TEST(SkinModel, ObjectsMayGoInAnyOrder) {
    ModelFixture test;
    // Each refers to one that is made, and deleted, later; some have a name that is taken.
    const char* const ids[] = {"a", "taken"};
    for (const std::string id : ids) {
        test.Load("<PARAM id='taken' persistent='true'/><FORMULA_PARAM id='" + id +
                  "' formula='b' persistent='true'/><FORMULA_CURVE id='" + id +
                  "1' formula='c(x)' persistent='true'/><CURVE_VALUE_PARAM id='" + id +
                  "' curve_id='c' x_param_id='b' persistent='true'/><CURVE_FROM_PARAM_OVER_TIME id='" + id +
                  "' param_id='b' persistent='true'/><SURFACE_FROM_CURVE_OVER_TIME id='" + id +
                  "' curve_id='c' persistent='true'/><PARAM_ANIMATOR id='" + id +
                  "' param_id='b' persistent='true'/><PARAM_LINK id='l' from='b' to='taken'/>"
                  "<PARAM id='b' max='5'/><CURVE id='c'/><PARAM_LINK from='b.min' to='b.max'/>");
        test.Set("b", 3);
        test.timers.Advance(100);
        test.model.DeleteAll();
        test.timers.Advance(100);
        EXPECT_EQ(test.timers.GetCount(), 0);
    }
}

TEST(SkinModel, LookupsSayWhatIsWrong) {
    ModelFixture test;
    auto& objects = test.model.GetObjects();
    CCaptureParam param;
    CCaptureCurve curve;
    test.model.AddConstParam("level", &param, RegisterObject, false);
    test.model.AddCurve("shape", &curve, RegisterObject + RegisterInfo, false);
    EXPECT_TRUE(FindConstParamById("level", objects));
    EXPECT_TRUE(FindConstCurveById("shape", objects));
    EXPECT_TRUE(FindParamInfoById("shape.y_info", objects));
    EXPECT_EQ(test.GetMessages(), "");
    EXPECT_FALSE(FindParamById("level", objects));
    EXPECT_FALSE(FindParamInfoById("level", objects));
    EXPECT_FALSE(FindConstCollectionById("shape", objects));
    EXPECT_FALSE(FindActionById(nullptr, objects));
    EXPECT_FALSE(FindSurfaceById("none", test.model.GetPersistentObjects())) << "silent";
    EXPECT_EQ(test.GetMessages(), "0 level: Unknown parameter identifier (wrong object type).\n"
                                  "0 level: Unknown parameter info identifier (wrong object type).\n"
                                  "0 shape: Unknown read only collection identifier (wrong object type).\n"
                                  "0 : Unknown identifier (object does not exist).\n");
    EXPECT_STREQ(test.model.GetNotFoundParam()->GetInfo().GetComment(), "Parameter not found");
    EXPECT_STREQ(test.model.GetNotFoundString()->GetValue(), "?");
}

TEST(SkinModel, ReportsChangesOfPersistentObjects) {
    int alive = 0;
    ModelFixture test;
    auto* a = MakeParam<CCaptureParam>(alive, 0, 1, 0);
    auto* b = MakeParam<CCaptureParam>(alive, 0, 1, 0);
    test.model.AddParam("a", a, All, true);
    test.model.AddParam("b", b, All, true);
    EXPECT_TRUE(test.model.MakePersistent("a", true));
    EXPECT_FALSE(test.model.MakePersistent("a", true));
    EXPECT_TRUE(test.model.MakePersistent("b", false));
    EXPECT_FALSE(test.model.MakePersistent("none", false));
    EXPECT_TRUE(test.model.Expose("a"));
    EXPECT_FALSE(test.model.Expose("a"));
    SCounter first(test.model.GetFirstEventProvider()), second(test.model.GetSecondEventProvider());
    SCounter enabled(test.model.GetEnabledEventProvider());
    a->SetValue(1);
    b->SetValue(1);
    EXPECT_EQ(first.count, 1);
    EXPECT_EQ(second.count, 2);
    test.model.RemoveObject("a");
    EXPECT_FALSE(test.model.GetExposedObjects().Find("a"));
    EXPECT_TRUE(test.Has("a.info"));
    a->SetValue(0);
    test.model.Enable(true);
    test.model.Enable(true);
    test.model.Reset();
    b->SetValue(0);
    EXPECT_EQ(second.count, 2);
    EXPECT_EQ(enabled.count, 2);
    EXPECT_TRUE(test.Has("b"));
}

TEST(SkinModel, DictionaryTellsOfEntriesThatComeAndGo) {
    struct CEntries {
        using TEntry = ISkinDynamicObjectsDictionary::Entry;
        void OnAdded(const TEntry& entry) { events += std::string("+") + entry.id; }
        void OnRemoved(const TEntry& entry) {
            events += std::string("-") + entry.id;
            EXPECT_FALSE(entry.object->GetMember("none")) << "still alive";
            objects.Remove(entry.id); // what lets go of an object may remove it too
        }
        std::string events;
        CDynamicObjectsDictionary objects{nullptr};
        Core::TArgCommand<CEntries, const TEntry&> added{this, &CEntries::OnAdded};
        Core::TArgCommand<CEntries, const TEntry&> removed{this, &CEntries::OnRemoved};
    } test;
    test.objects.GetEntryAddedEvents().AddListener(test.added);
    test.objects.GetEntryRemovedEvents().AddListener(test.removed);
    EXPECT_TRUE(test.objects.Add("a", new Runtime::CDynamicObject, true));
    EXPECT_FALSE(test.objects.Add("a", new Runtime::CDynamicObject, true));
    EXPECT_TRUE(test.objects.Add(nullptr, new Runtime::CDynamicObject, true));
    EXPECT_TRUE(test.objects.Find(""));
    EXPECT_FALSE(test.objects.Find(nullptr));
    test.objects.Remove("a");
    test.objects.Remove("a");
    test.objects.GetEntryRemovedEvents().RemoveListener(&test.removed);
    bool owned = false;
    const std::unique_ptr<Runtime::IDynamicObject> detached(test.objects.Detach("", owned));
    EXPECT_TRUE(owned);
    EXPECT_TRUE(detached);
    test.objects.Add("b", new Runtime::CDynamicObject, true);
    test.objects.Clear();
    EXPECT_EQ(test.events, "+a+-a+b");
}

TEST(SkinModel, ExposureAnswersWhatToRegister) {
    const struct {
        const char *referred, *id;
        int paramFlags, curveFlags, surfaceFlags;
    } cases[] = {
        {"gain", "gain", 1, 1, 1},
        {"gain.min", "gain", 8, 0, 0},
        {"gain.info", "gain", 2, 0, 0},
        {"gain.y_info", "gain", 0, 2, 2},
        {"gain.z_info", "gain", 0, 0, 2},
        {"band[*].gain", "band[12].gain", 1, 1, 1},
        {"band[*].gain*", "band[3].gain", 31, 3, 3},
        {"*", "", 31, 3, 3},
        {"a**b", "abx", 0, 0, 0},
        {"a**b", "ab", 1, 1, 1},
        {"*a*bc", "abcabbc", 1, 1, 1},
        {"*a*bc", "bcabb", 0, 0, 0},
        {"", "", 1, 1, 1},
    };
    for (const auto& c : cases) {
        CSkinModelExposure exposure;
        exposure.Add(c.referred);
        EXPECT_EQ(exposure.GetParamFlags(c.id), c.paramFlags) << c.referred;
        EXPECT_EQ(exposure.GetCurveFlags(c.id), c.curveFlags) << c.referred;
        EXPECT_EQ(exposure.GetSurfaceFlags(c.id), c.surfaceFlags) << c.referred;
    }
}

TEST(SkinModel, ModelsSeeEachOthersExposedObjects) {
    ModelFixture plugin, skin;
    ASSERT_TRUE(plugin.Load("<PARAM id='gain' max='10' exposed='true'/><CURVE id='shape' exposed='true'/>"
                            "<FORMULA_PARAM id='half' formula='gain/2' exposed='true'/>"
                            "<STRING id='title' exposed='true'/><PARAM id='own' persistent='true'/>"));
    plugin.model.SetName("plugin");

    // On the same thread: the objects themselves.
    EXPECT_TRUE(ImportExposedObjects(skin.model, plugin.model, nullptr));
    EXPECT_EQ(&skin.Param("plugin.gain"), &plugin.Param("gain"));
    EXPECT_FALSE(skin.Has("plugin.own"));
    EXPECT_FALSE(ImportExposedObjects(skin.model, plugin.model, nullptr)) << "the names are taken";
    skin.model.DeleteAll();

    // From another thread: proxies, and only what is referred to.
    CSkinModelExposure filter;
    filter.Add("plugin.gain.min");
    filter.Add("plugin.half");
    filter.Add("plugin.shape.x_info");
    filter.Add("plugin.title");
    EXPECT_TRUE(ImportModelObjects(skin.model, plugin.model, &filter));
    EXPECT_FALSE(skin.Has("plugin.gain"));
    EXPECT_EQ(skin.Get("plugin.gain.min"), 0);
    EXPECT_FALSE(skin.Has("plugin.shape"));
    EXPECT_TRUE(skin.Has("plugin.shape.x_info"));
    plugin.Set("gain", 8);
    skin.invoker.RunQueue();
    EXPECT_EQ(skin.Get("plugin.half"), 4);
    skin.SetText("plugin.title", "new");
    EXPECT_EQ(plugin.Text("title"), "new");
    skin.model.DeleteAll();
}
