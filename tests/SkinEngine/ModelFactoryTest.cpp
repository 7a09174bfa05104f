/*
 * Loads small model texts and checks the objects, links and messages that come out of them.
 * ModelFixture carries the model, its log and its timers; most tests load a text, change one value
 * and read another that depends on it. Files are read in two passes, the first finding out which
 * objects are referred to and the second creating them, so many texts mark an object as persistent
 * or exposed just to have it made. Later tests cover deleted collection items and objects that
 * feed themselves.
 */
#include <gtest/gtest.h>

#include "ModelFixture.h"

#include "Korvo/Core/IRefreshTime.h"
#include "Korvo/Math/FunctionLimits.h"
#include "Korvo/Runtime/CDynamicObject.h"
#include "platform/windows/desktop.h"
#include "tests/Support/CommaLocale.h"

#include <ctime>
#include <set>
#include <sstream>

using namespace Korvo;
using namespace Korvo::DataModel::Objects;
using namespace Korvo::SkinEngine;

namespace {

// ToText hands over an array, which the unique_ptr frees after the returned string has been copied
// from it.
std::string ToText(const IConstParamInfo& info, float value) {
    char* text = nullptr;
    info.GetValueToText()->ToText(value, text);
    const std::unique_ptr<char[]> owned(text);
    return text;
}

// "type min..max default unit name"
std::string Describe(const IConstParamInfo& info) {
    // A dash stands for a null unit or name. An empty unit prints as nothing, which leaves two
    // blanks in a row, as in "0 0..1 0  l.enabled".
    std::ostringstream text;
    text << static_cast<int>(info.GetType()) << " " << info.GetMin() << ".." << info.GetMax() << " "
         << info.GetDefault() << " " << (info.GetUnit() ? info.GetUnit() : "-") << " "
         << (info.GetName() ? info.GetName() : "-");
    return text.str();
}

// Counts how often an event fires. The command holds the address of this object, so a watcher must
// stay where it was built and not be copied.
struct SWatcher {
    explicit SWatcher(Core::IEventProvider& events) { events.AddListener(command); }
    void Count() { ++count; }
    int count = 0;
    Core::TCommand<SWatcher> command{this, &SWatcher::Count};
};

} // namespace

TEST(ModelFactory, SaysWhatIsWrongAndGoesOn) {
    // Messages start with 0 where the load fails and with 1 for warnings. Several cases set
    // persistent or exposed, or list the id in EXPOSED_OBJECTS, because an object that nobody
    // refers to isn't created and so wouldn't report its mistake.
    const struct {
        const char *content, *messages;
    } cases[] = {
        {"<PARAM/>", "0 Cannot create parameter, id field is empty.\n"},
        {"<CURVE id=''/>", "0 Cannot create curve, id field is empty.\n"},
        {"<STRING/>", "0 Cannot create string, id field is empty.\n"},
        {"<FORMULA_PARAM formula='1'/>", "0 Cannot create param, id field is empty.\n"},
        {"<FORMULA_CURVE formula='1'/>", "0 Cannot create curve, id field is empty.\n"},
        {"<FORMULA_SURFACE formula='1'/>", "0 Cannot create surface, id field is empty.\n"},
        {"<CURVE_VALUE_PARAM/>", "0 Cannot create curve, id field is empty.\n"},
        {"<CURVE_VALUE_PARAM id='a' curve_id='c' persistent='true'/><CURVE id='c'/>",
         "0 Cannot create curve, an id field is missing.\n"},
        {"<SURFACE_VALUE_PARAM/>", "0 Cannot create surface, id field is empty.\n"},
        {"<SURFACE_VALUE_PARAM id='a' persistent='true'/>",
         "0 Cannot create surface, an id field is missing.\n"},
        {"<CURVE_FROM_PARAM_OVER_TIME/>", "0 Cannot create curve, id field is empty.\n"},
        {"<CURVE_FROM_PARAM_OVER_TIME id='a' exposed='true'/>",
         "0 CURVE_FROM_PARAM_OVER_TIME: missing param_id attribute.\n"},
        {"<SURFACE_FROM_CURVE_OVER_TIME/>", "0 Cannot create surface, id field is empty.\n"},
        {"<SURFACE_FROM_CURVE_OVER_TIME id='a' curve_id='' exposed='true'/>",
         "0 SURFACE_FROM_CURVE_OVER_TIME: missing curve_id attribute.\n"},
        {"<PARAM_ANIMATOR id='a' param_id=''/>", "0 Cannot create parameter animator, id field is empty.\n"},
        {"<FUNCTION_INVOKE_ACTION/>", "0 Cannot create action, id field is empty.\n"},
        {"<EXPOSED_OBJECTS object_ids='a'/><FUNCTION_INVOKE_ACTION id='a'/>",
         "0 Cannot create action, 'function' field is empty.\n"
         "1 a: cannot expose object (already exposed or unknown object).\n"},
        {"<EXPOSED_OBJECTS object_ids='a'/><FUNCTION_INVOKE_ACTION id='a' function='OpenURL'/>",
         "0 OpenURL: unknown function\n1 a: cannot expose object (already exposed or unknown object).\n"},
        {"<EXPOSED_OBJECTS object_ids='a'/><FUNCTION_INVOKE_ACTION id='a' function='OpenUrl'/>",
         "0 Cannot create action, 'arg_url' field is empty.\n"
         "1 a: cannot expose object (already exposed or unknown object).\n"},
        {"<PARAM id='p'/><PARAM_LINK from='p' to='p' formula='1+'/>",
         "0 Cannot create curve for link, invalid formula. (p to p: '1+')\n"},
        {"<PARAM id='p'/><PARAM_LINK from='p' to='q'/>",
         "0 q: Unknown identifier (object does not exist).\n"},
        {"<STRING id='p'/><PARAM_CONNECTION id1='p' id2='p'/>",
         "0 p: Unknown parameter identifier (wrong object type).\n"
         "0 p: Unknown parameter identifier (wrong object type).\n"},
        {"<PARAM id='p'/><PARAM_MULTI_LINK from='p;;p' to='p;'/>",
         "0 : Unknown identifier (object does not exist).\n0 : Unknown identifier (object does not "
         "exist).\n"},
        // Said in both passes.
        {"<PARAM_LINK/>", "0 PARAM_LINK: invalid link, missing to attribute.\n"
                          "0 PARAM_LINK: invalid link, missing to attribute.\n"},
        {"<STRING_MULTI_LINK to='a'/>", "0 STRING_MULTI_LINK: invalid link, missing from attribute.\n"
                                        "0 STRING_MULTI_LINK: invalid link, missing from attribute.\n"},
        {"<PARAM_CONNECTION/>", "0 PARAM_CONNECTION: invalid connection, missing id2 attribute.\n"
                                "0 PARAM_CONNECTION: invalid connection, missing id2 attribute.\n"},
        {"<COLLECTION/>", "0 Cannot create collection, id field is empty.\n"},
        {"<FOREACH/>", "0 Cannot create \"foreach\" collection, collection_id field is empty.\n"},
        {"<PARAM id='a' persistent='true'/><PARAM id='a'/>",
         "0 'a' : this object identifier already exists, use another identifier.\n"},
        {"<FORMULA_PARAM id='a' formula='a+1' persistent='true'/>",
         "0 a: this object depends on the one that refers to it.\n"},
    };
    for (const auto& c : cases) {
        ModelFixture test;
        // A good parameter is added behind each faulty element. The load has to fail, yet the
        // parameter must exist, which shows that reading went on to the end.
        EXPECT_FALSE(test.Load(std::string(c.content) + "<PARAM id='last' persistent='true'/>")) << c.content;
        EXPECT_EQ(test.GetMessages(), std::string(c.messages) + "0 Fatal error: model parsing failed\n")
            << c.content;
        EXPECT_TRUE(test.Has("last")) << c.content;
    }
}

TEST(ModelFactory, WarnsWithoutFailing) {
    ModelFixture test;
    EXPECT_TRUE(
        test.Load("<PARAM id='e' type='enumeration' min='1' max='5' enum_values='a;b;c'/><PARAM id='f'/>"
                  "<STRING id='s'/><PARAM_TO_STRING_LINK from='f' to='s' value_format='.1f'/>"
                  "<PERSISTENT_OBJECTS object_ids='e;;f'/><PERSISTENT_PARAMS param_ids='e'/>"));
    // The empty entry in "e;;f" is reported with an empty name. The last line appears because e
    // was already made persistent by the element before.
    EXPECT_EQ(test.GetMessages(),
              "1 the number of values in the enumeration list is different from specified min/max range\n"
              "1 PARAM_TO_STRING_LINK, '.1f' : Invalid value format. Using default.\n"
              "1 : cannot make object persistent (already persistent or unknown object).\n"
              "1 e: cannot make object persistent (already persistent or unknown object).\n");
    // Three texts starting at 1 end at 3, so the list overrules the given maximum of 5.
    EXPECT_EQ(test.Param("e").GetInfo().GetMax(), 3);

    // The bracket can't be parsed in the first pass, so the second one never creates anything, not
    // even the valid parameter p.
    ModelFixture broken;
    EXPECT_FALSE(broken.Load("<PARAM id='p' persistent='true'/><FORMULA_PARAM id='a' formula='('/>"));
    EXPECT_EQ(broken.GetMessages(), "0 Cannot create param, invalid formula. (a: '(')\n"
                                    "0 Fatal error: model parsing failed\n");
    EXPECT_FALSE(broken.Has("p")) << "nothing is made of a file that can't be read the first time";
}

TEST(ModelFactory, ReadsDescriptionsOfParameters) {
    // The decimal comma is active during the whole test, so "-0.5" and "2.5" have to be read
    // without regard to the locale.
    const CommaLocale comma;
    // The description keeps a default outside the range while the value is clamped: default 9 with
    // maximum 2.5 gives the value 2.5. "3x" is read as 3, and a type in the wrong case falls back
    // to 2, the type used when none is given. With a minimum of 1 the first enumeration text
    // belongs to 1, so 1 reads "a".
    const struct {
        const char *attributes, *description, *text; // of the value 1
        float value;
    } cases[] = {
        {"name='Gain'", "2 0..0 0 - Gain", "1.00", 0},
        {"min='-0.5' max='2.5' default='9' unit='dB'", "2 -0.5..2.5 9 dB -", "1.00", 2.5f},
        {"type='boolean'", "0 0..1 0 - -", "1.00", 0},
        {"type='boolean' max='5' default='4'", "0 0..5 4 - -", "1.00", 4},
        {"type='integer' max='3x' enum_values='a;b'", "1 0..3 0 - -", "1.00", 0},
        {"type='enumeration' min='1' enum_values='a;b;c' default='2'", "1 1..3 2 - -", "a", 2},
        {"type='Enumeration' enum_values='a;b'", "2 0..0 0 - -", "1.00", 0},
    };
    for (const auto& c : cases) {
        ModelFixture test;
        ASSERT_TRUE(test.Load("<PARAM id='p' persistent='true' " + std::string(c.attributes) + "/>"));
        const IConstParamInfo& info = test.Param("p").GetInfo();
        EXPECT_EQ(Describe(info), c.description) << c.attributes;
        EXPECT_EQ(ToText(info, 1), c.text) << c.attributes;
        EXPECT_EQ(test.Get("p"), c.value) << c.attributes;
    }
    ModelFixture test;
    // The links are there so that p and p.enum_values are referred to and therefore created.
    ASSERT_TRUE(
        test.Load("<PARAM id='p' type='enumeration' enum_values='off;on'/><STRING id='s'/>"
                  "<STRING_LINK from='p.enum_values' to='s'/><PARAM_LINK from='p' to='p'/>"
                  "<CURVE id='c' x_min='20' x_max='2e4' x_name='f' y_default='-6' persistent='true'/>"));
    // The texts can be replaced at run time, and the parameter's own conversion has to use the new
    // ones: 1 now reads "play".
    test.SetText("p.enum_values", "mute;play");
    EXPECT_EQ(test.Text("s"), "mute;play");
    EXPECT_EQ(ToText(test.Param("p").GetInfo(), 1), "play");
    EXPECT_EQ(Describe(*test.Curve("c").GetInfo().GetXInfo()), "2 20..20000 0 - f");
    // Nothing has written to the curve, so y_default holds at any x.
    EXPECT_EQ(test.Curve("c").GetValue().Evaluate(100), -6);
}

TEST(ModelFactory, CreatesOnlyWhatSomebodyRefersTo) {
    // The link refers to a.min and b, so a itself isn't created. The action lacks its function
    // attribute, but the load succeeds because nobody refers to it.
    const std::string content = "<PARAM id='a'/><PARAM id='b'/><PARAM id='c'/><STRING id='s'/><CURVE id='k'/>"
                                "<FUNCTION_INVOKE_ACTION id='no'/><PARAM_LINK from='a.min' to='b'/>";
    ModelFixture test;
    ASSERT_TRUE(test.Load(content)) << test.GetMessages();
    std::set<std::string> ids;
    ForEachObject(test.model.GetObjects(), [&](const char* id, Runtime::IDynamicObject&) { ids.insert(id); });
    EXPECT_EQ(ids, (std::set<std::string>{"a.min", "b"}));

    // Whoever reads the file in two steps gets everything, and its own objects in between.
    SkinFolder folder;
    const std::string path =
        folder.Write("test.model", "<MODEL id='$NAME$'><PARAM_LINK from='own' to='b'/><PARAM id='b' max='9'/>"
                                   "<PARAM id='c'/></MODEL>");
    ModelFixture plugin;
    CSkinParser parser(&plugin.log);
    CSkinModelFactory factory(&plugin.log, &parser, &plugin.model, nullptr);
    factory.GetPredefinedVariables().SetValue("NAME", "mono");
    // The first step just collects references: "own" is marked because the link names it, while an
    // unknown id has no flags. The caller uses this to decide which of its own objects to add
    // before Parse.
    ASSERT_TRUE(factory.PreParse(path.c_str()));
    EXPECT_EQ(plugin.model.GetExposure()->GetParamFlags("own"), RegisterObject);
    EXPECT_EQ(plugin.model.GetExposure()->GetParamFlags("other"), 0);
    CCaptureParam own;
    own.GetInfo().SetMax(5);
    own.SetValue(5);
    // Has to happen between the two steps, because the second one ties the link and needs "own" to
    // exist. Its value 5 then reaches b.
    plugin.model.AddParam("own", &own, RegisterObject, false);
    EXPECT_TRUE(factory.Parse(path.c_str())) << plugin.GetMessages();
    EXPECT_STREQ(plugin.model.GetName(), "mono");
    EXPECT_EQ(plugin.Get("b"), 5);
    EXPECT_TRUE(plugin.Has("c.max"));
    // own is a local declared after the fixture and is destroyed first, so the model has to let go
    // of it here.
    plugin.model.DeleteAll();
}

// Small files that once kept their reader busy for minutes.
TEST(ModelFactory, NoElementTakesLong) {
    const std::string id(60000, 'a');
    std::string list = "c";
    for (int i = 0; i < 5000; ++i)
        list += ";c";
    // The pattern in the first case starts with a star, followed by 30000 letters and a b that the
    // id never contains; plain backtracking would compare about 30000 * 30000 letters. The multi
    // link ties 5001 names to 5001, some 25 million pairs.
    const std::string cases[] = {
        "<EXPOSED_OBJECTS object_ids='*" + id.substr(30000) + "b'/><PARAM id='" + id + "'/>",
        "<REPEAT count='4000'><PARAM id='$index$*' persistent='true'/></REPEAT>",
        "<PARAM id='a' type='enumeration' persistent='true' enum_values='" + list + "'/>",
        "<CURVE id='c'/><CURVE_MULTI_LINK from='" + list + "' to='" + list + "'/>",
        "<COLLECTION id='c'/><FOREACH collection_id='" + list + list + list + "'/>",
    };
    for (const std::string& content : cases) {
        const std::clock_t start = std::clock(); // other processes don't count
        ModelFixture test;
        test.Load(content + "<PARAM id='last' persistent='true'/>");
        // The last parameter shows that the file was read to its end and not given up for its
        // size.
        EXPECT_TRUE(test.Has("last"));
        EXPECT_LT(static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC, 20) << content.substr(0, 99);
    }
}

TEST(ModelFactory, PublishesSettings) {
    ModelFixture test;
    // Booleans are case-sensitive: reverse='TRUE' doesn't count as true, so l.reverse reads
    // "normal" below.
    ASSERT_TRUE(test.Load(
        "<PARAM id='a' max='9'/><PARAM id='b' max='9'/><PARAM id='p' max='9'/>"
        "<PARAM_LINK id='l' from='a' to='b' enabled='false' reverse='TRUE' mode='diff'/>"
        "<CURVE_FROM_PARAM_OVER_TIME id='t' param_id='a' refresh_time_ms='20' paused='true' exposed='true'/>"
        "<EXPOSED_OBJECTS object_ids='l.enabled;l.reverse;l.mode;t.paused;t.refresh_time_ms;alive'/>"))
        << test.GetMessages();
    const struct {
        const char *id, *description, *value;
    } cases[] = {
        {"l.enabled", "0 0..1 0  l.enabled", "disabled"},
        {"l.reverse", "0 0..1 0  l.reverse", "normal"},
        {"l.mode", "0 0..1 1  l.mode", "diff"},
        {"t.paused", "0 0..1 1  t.paused", "paused"},
        {"t.refresh_time_ms", "1 0..1e+06 50 ms t.refresh_time_ms", "20.00"},
        {"alive", "0 0..1 0  alive", "alive"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(Describe(test.Param(c.id).GetInfo()), c.description);
        EXPECT_EQ(ToText(test.Param(c.id).GetInfo(), test.Get(c.id)), c.value) << c.id;
    }

    // The link is disabled, so b stays at 0 although a changes.
    test.Set("a", 5);
    EXPECT_EQ(test.Get("b"), 0);
    const SWatcher enabled(test.Param("l.enabled").GetValueChangedEventProvider());
    test.Set("l.enabled", 1);
    EXPECT_EQ(enabled.count, 1);
    // In diff mode the link passes on the change and not the value: a goes from 5 to 6, so b rises
    // from 0 to 1. Switching the mode to 0 copies the whole 6 at once.
    test.Set("a", 6);
    EXPECT_EQ(test.Get("b"), 1) << "only the difference";
    test.Set("l.mode", 0);
    EXPECT_EQ(test.Get("b"), 6);

    // While paused, the curve records nothing even though a full refresh time of 20 ms passes.
    // After it is released, one more period is enough to record a's 6.
    test.timers.Advance(20);
    EXPECT_EQ(test.Curve("t").GetValue().Evaluate(0), 0);
    test.Set("t.paused", 0);
    test.timers.Advance(20);
    EXPECT_EQ(test.Curve("t").GetValue().Evaluate(0), 6);

    const SWatcher alive(test.Param("alive").GetValueChangedEventProvider());
    // Disabling the model has to tell listeners of "alive" exactly once.
    test.model.Enable(false);
    EXPECT_EQ(alive.count, 1);
    EXPECT_EQ(test.Get("alive"), 0);
}

TEST(ModelFactory, SetsRefreshTimes) {
    struct CTimed : Core::IRefreshTime {
        void SetRefreshTime(int milliseconds) override { time = milliseconds; }
        int GetRefreshTime() const override { return time; }
        // Starts at a value that no case uses, so an untouched time can be told from one that was
        // set.
        int time = 7;
    };
    // The attribute for one object is its id followed by _refresh_time, and it goes before the
    // general refresh_time_ms. A negative time is ignored, so the general 50 applies to the first
    // object in the third case. "20 ms" is read as 20.
    const struct {
        const char* attributes;
        int first, second;
    } cases[] = {{"", 7, 7},
                 {"refresh_time_ms='50'", 50, 50},
                 {"refresh_time_ms='50' first_refresh_time='-1' second_refresh_time='30'", 50, 30},
                 {"first_refresh_time='20 ms'", 20, 7}};
    for (const auto& c : cases) {
        CTimed first, second;
        ModelFixture test;
        // Both timed objects are locals declared before the fixture, so they outlive the model
        // that refers to them.
        for (auto& [id, timed] : {std::pair("first", &first), std::pair("second", &second)}) {
            auto* object = new Runtime::CDynamicObject;
            // The false leaves ownership with the local variable; the dynamic object around it is
            // handed to the model with true below.
            object->AddMember(Core::IRefreshTime::ClassId(),
                              new Core::TOwnership<Core::IRefreshTime>(timed, false));
            test.model.GetObjects().Add(id, object, true);
        }
        SkinFolder folder;
        CSkinParser parser(&test.log);
        CSkinModelFactory factory(&test.log, &parser, &test.model, nullptr);
        const std::string path = folder.Write("t.model", "<MODEL " + std::string(c.attributes) + "/>");
        ASSERT_TRUE(factory.Parse(path.c_str()));
        EXPECT_EQ(first.time, c.first) << c.attributes;
        EXPECT_EQ(second.time, c.second) << c.attributes;
    }
}

TEST(ModelFactory, LinksByTheirSettings) {
    const std::string params = "<PARAM id='a' max='10' default='4'/><PARAM id='b' max='100' default='7'/>";
    // Normalized links work on the share of the range: 4 of 10 becomes 40 of 100, 60 when
    // reversed, and 0.4 * 0.4 = 0.16 gives 16 with the square curve. A formula wins over a
    // response curve. Multi links take the mean unless told otherwise, (4 + 2) / 2 = 3, and
    // unknown curve or function names are ignored. With trigger_condition='modify' nothing happens
    // on load, so b keeps its 7.
    const struct {
        const char* link;
        float linked, changed; // b after the load, and after a went to 5
    } cases[] = {
        {"<PARAM_LINK from='a' to='b'/>", 4, 5},
        {"<PARAM_LINK from='a' to='b' trigger_condition='modify'/>", 7, 5},
        {"<PARAM_LINK from='a' to='b' enabled='false'/>", 7, 7},
        {"<PARAM_LINK from='a' to='b' normalized='true'/>", 40, 50},
        {"<PARAM_LINK from='a' to='b' normalized='true' reverse='true'/>", 60, 50},
        {"<PARAM_LINK from='a' to='b' formula='2*x' response_curve='exp'/>", 8, 10},
        {"<PARAM_LINK from='a' to='b' formula='t*t' variable='t'/>", 16, 25},
        {"<PARAM_LINK from='a' to='b' normalized='true' response_curve='square'/>", 16, 25},
        {"<PARAM_LINK from='a' to='b' normalized='true' response_curve='SQUARE'/>", 40, 50},
        {"<PARAM_CONNECTION id1='a' id2='b'/>", 4, 5},
        {"<PARAM_CONNECTION id1='a' id2='b' normalized='true'/>", 40, 50},
        {"<PARAM_CONNECTION id1='a' id2='b' normalized='true' response_curve='square'/>", 16, 25},
        {"<PARAM_MULTI_LINK from='a;two' to='b'/>", 3, 3.5f},
        {"<PARAM_MULTI_LINK from='a;two' to='b' mux_function='max'/>", 4, 5},
        {"<PARAM_MULTI_LINK from='a;two' to='b' mux_function='MAX'/>", 3, 3.5f},
        {"<PARAM_MULTI_LINK from='two;a' to='b' mux_function='&lt;'/>", 1, 1},
        {"<PARAM_MULTI_LINK from='a;two' to='b' trigger_max='4.5'/>", 3, 3},
        {"<PARAM_MULTI_LINK from='a;two' to='b' trigger_condition='modify'/>", 7, 3.5f},
    };
    for (const auto& c : cases) {
        ModelFixture test;
        EXPECT_TRUE(test.Load(params + "<PARAM id='two' max='2' default='2'/>" + c.link))
            << test.GetMessages();
        EXPECT_NEAR(test.Get("b"), c.linked, 1e-4f) << c.link;
        test.Set("a", 5);
        EXPECT_NEAR(test.Get("b"), c.changed, 1e-4f) << c.link;
    }

    ModelFixture back;
    ASSERT_TRUE(back.Load(params + "<PARAM_CONNECTION id1='a' id2='b'/>"));
    // The 50 goes to a, which stops at its maximum of 10, and the connection brings that 10 back
    // to b.
    back.Set("b", 50);
    EXPECT_EQ(back.Get("a"), 10);
    EXPECT_EQ(back.Get("b"), 10) << "the first one can't go further";
}

TEST(ModelFactory, FormulasFollowTheirObjects) {
    ModelFixture test;
    // x is declared after the curve that uses it, and the surface calls that curve by its id. With
    // g = 2 and x = 3: f is max(2, 0) + 1 = 3, c at 2 is 2 * 3 = 6, and s at (2, 1) is 6 + 1 = 7.
    ASSERT_TRUE(test.Load("<PARAM id='g' min='-9' max='9' default='2'/>"
                          "<FORMULA_PARAM id='f' formula='max(g, 0) + 1' persistent='true'/>"
                          "<FORMULA_CURVE id='c' variable='t' formula='t * x' persistent='true'/>"
                          "<PARAM id='x' max='9' default='3'/>"
                          "<FORMULA_SURFACE id='s' x_variable='a' formula='c(a) + y' persistent='true'/>"))
        << test.GetMessages();
    EXPECT_EQ(test.Get("f"), 3);
    EXPECT_EQ(test.Curve("c").GetValue().Evaluate(2), 6);
    EXPECT_EQ(test.Surface("s").GetValue().Evaluate(2, 1), 7);
    const SWatcher changes(test.Param("f").GetValueChangedEventProvider());
    test.Set("g", -1);
    // g changes again, but max(g, 0) + 1 stays at 1. Listeners of f must not be told about a
    // result that is the same, so the count stays at 1.
    test.Set("g", -2);
    EXPECT_EQ(changes.count, 1);
    EXPECT_EQ(test.Get("f"), 1);
}

// What is read from others is there for everybody, wherever the elements stand.
TEST(ModelFactory, ElementsMayStandInAnyOrder) {
    // The curve gives 3 * 2 = 6, which goes through the link to x, through the formula to f as 7,
    // and to the text together with the curve's own unit.
    const std::string value = "<CURVE_VALUE_PARAM id='v' curve_id='k' x_param_id='p'/>",
                      users = "<PARAM_LINK from='v' to='x'/><PARAM_TO_STRING_LINK from='v' to='s'/>"
                              "<FORMULA_PARAM id='f' formula='v+1' exposed='true'/>",
                      rest = "<FORMULA_CURVE id='k' formula='x*2' y_unit='dB'/><PARAM id='p' max='9' "
                             "default='3'/><PARAM id='x' max='9'/><STRING id='s'/>";
    // The second order puts the users first, so the links and formulas name objects that the
    // reader hasn't met yet.
    for (const std::string& content : {rest + value + users, users + value + rest}) {
        ModelFixture test;
        ASSERT_TRUE(test.Load(content)) << test.GetMessages();
        EXPECT_EQ(test.Get("x"), 6);
        EXPECT_EQ(test.Get("f"), 7);
        EXPECT_EQ(test.Text("s"), "6.00 dB");
    }
}

// Skins rely on it.
TEST(ModelFactory, TextsOfWholeNumbersHaveADecimal) {
    ModelFixture test;
    ASSERT_TRUE(
        test.Load("<PARAM id='n' type='integer' max='7' default='3'/><STRING id='a'/><STRING id='b'/>"
                  "<PARAM_TO_STRING_LINK content='{value} of {max}' from='n' to='a'/>"
                  "<PARAM_TO_STRING_LINK content='{value} of {max}' from='n' to='b' value_format='.0'/>"))
        << test.GetMessages();
    // Without a format whole numbers get one decimal; '.0' removes it for the value and for the
    // maximum alike.
    EXPECT_EQ(test.Text("a"), "3.0 of 7.0");
    EXPECT_EQ(test.Text("b"), "3 of 7");
}

TEST(ModelFactory, ActionsOpenWhatTheirTextSays) {
    ModelFixture test;
    // An arg_url without quotes names a string object, while the inner quotes around fix make it a
    // literal text.
    ASSERT_TRUE(
        test.Load("<STRING id='page' default='one'/><FUNCTION_INVOKE_ACTION id='a' function='OpenUrl' "
                  "arg_url='page'/><FUNCTION_INVOKE_ACTION id='b' function='OpenUrl' arg_url=\"'fix'\"/>"
                  "<EXPOSED_OBJECTS object_ids='a;b'/>"));
    // Empties the list first, so that documents opened by earlier tests don't appear in the
    // comparison.
    Desktop::TakeOpenedDocuments();
    IConstAction* action = FindActionById("a", test.model.GetObjects());
    action->Execute();
    // The text is looked up at each execution, so the same action opens "two" after the string has
    // changed.
    test.SetText("page", "two");
    action->Execute();
    FindActionById("b", test.model.GetObjects())->Execute();
    EXPECT_EQ(Desktop::TakeOpenedDocuments(), (std::vector<std::string>{"one", "two", "fix"}));
    // After Reset the action can still be executed through the old pointer, but it no longer opens
    // anything.
    test.model.Reset();
    action->Execute();
    EXPECT_TRUE(Desktop::TakeOpenedDocuments().empty());
}

// As in a skin, whose own element starts and ends the model.
TEST(ModelFactory, ModelsInsideEachOtherAreLinkedOnce) {
    SkinFolder folder;
    ModelFixture test;
    CSkinParser parser(&test.log);
    CSkinModelFactory factory(&test.log, &parser, &test.model, nullptr);
    using IStart = CSkinParser::IStartCommand;
    using IEnd = CSkinParser::IEndCommand;
    // The handlers for SKIN call the same OnModelStart and OnModelEnd on the factory that reads
    // MODEL, so in this file a model starts inside one that is already open.
    struct CStart : IStart {
        explicit CStart(CSkinModelFactory& owner) : factory(owner) {}
        bool Execute(const Containers::IConstNamedAttributes& attributes) override {
            return factory.OnModelStart(attributes);
        }
        CSkinModelFactory& factory;
    };
    struct CEnd : IEnd {
        explicit CEnd(CSkinModelFactory& owner) : factory(owner) {}
        bool Execute() override { return factory.OnModelEnd(); }
        CSkinModelFactory& factory;
    };
    parser.SetRootElementName("SKIN");
    parser.RegisterStartHandler("SKIN", new CStart(factory));
    parser.RegisterEndHandler("SKIN", new CEnd(factory));
    // Exposes every id, so the objects are created whether or not something refers to them.
    test.model.GetExposure()->Add("*");
    // The link names "later", which stands behind the end of the inner MODEL. Tying links at the
    // first end would report an unknown identifier; they have to wait for the outermost end.
    const std::string path = folder.Write(
        "s.skin",
        "<SKIN id='skin'><MODEL><PARAM_LINK from='a' to='later'/><PARAM id='a' max='3' default='3'/>"
        "</MODEL><PARAM id='later' max='9'/></SKIN>");
    EXPECT_TRUE(parser.ParseFile(path.c_str())) << test.GetMessages();
    EXPECT_EQ(test.GetMessages(), "");
    EXPECT_STREQ(test.model.GetName(), "skin");
    EXPECT_EQ(test.Get("later"), 3);

    // A file that breaks off inside doesn't keep the next one from being linked.
    const std::string broken = folder.Write("b.skin", "<SKIN><MODEL>");
    EXPECT_FALSE(parser.ParseFile(broken.c_str()));
    // The broken file started two models and ended neither. Reset drops that open state, and
    // DeleteAll removes the old objects, whose ids would otherwise be refused as duplicates on the
    // next load.
    factory.Reset();
    test.model.DeleteAll();
    EXPECT_TRUE(parser.ParseFile(path.c_str()));
    EXPECT_EQ(test.Get("later"), 3);
}

// Whatever is bound to an object of an item lets go of it before it is deleted.
TEST(ModelFactory, NothingHoldsOnToItemsThatAreGone) {
    ModelFixture test;
    // Ties c[1].p or c[1].k to each kind of link, animator, history and value parameter used here,
    // in both directions where possible. Removing that one item therefore tests them together.
    ASSERT_TRUE(test.Load(
        "<COLLECTION id='c' count='2'><PARAM id='$item_id$.p' max='9' default='1'/><CURVE id='$item_id$.k'/>"
        "</COLLECTION><PARAM id='one' max='9'/><PARAM id='two' max='9'/>"
        "<STRING id='s'/><CURVE id='k'/><PARAM id='sum' max='9'/>"
        "<PARAM_LINK from='c[1].p' to='one'/><PARAM_LINK from='two' to='c[1].p' trigger_condition='modify'/>"
        "<PARAM_MULTI_LINK from='c[0].p;c[1].p' to='sum;c[1].p' trigger_condition='modify' "
        "mux_function='max'/>"
        "<PARAM_TO_STRING_LINK from='c[1].p' to='s'/><PARAM_ANIMATED_LINK from='c[1].p' to='one'/>"
        "<CURVE_MULTI_LINK from='k;c[1].k' to='k' trigger_condition='modify'/>"
        "<PARAM_CONNECTION id1='c[1].p' id2='one'/><PARAM_ANIMATOR id='an' param_id='c[1].p' exposed='true'/>"
        "<CURVE_FROM_PARAM_OVER_TIME id='t' param_id='c[1].p' exposed='true'/>"
        "<SURFACE_FROM_CURVE_OVER_TIME id='w' curve_id='c[1].k' exposed='true'/>"
        "<CURVE_VALUE_PARAM id='v' curve_id='c[1].k' x_param_id='c[1].p' exposed='true'/>"
        "<EXPOSED_OBJECTS object_ids='c.count'/>"))
        << test.GetMessages();
    // Going from two items to one deletes c[1] while everything above is still bound to it.
    test.Set("c.count", 1);
    // Sets each remaining source twice, so that a value changes for certain and the links run
    // after the deletion. A binding left behind would reach a deleted object here.
    for (const char* id : {"one", "two", "an", "c[0].p"}) {
        test.Set(id, 5);
        test.Set(id, 6);
    }
    // The multi link goes on with the sources that are left: the maximum is now c[0].p alone,
    // which was last set to 6.
    EXPECT_EQ(test.Get("sum"), 6);
    // Gives the animations and histories time to run without their source.
    test.timers.Advance(300);
    EXPECT_EQ(test.Get("v"), 0);
    test.Set("c.count", 3);
    // The new item has the same id as the deleted one but none of its links, so its 2 doesn't
    // reach "one".
    test.Set("c[1].p", 2);
    EXPECT_EQ(test.Get("one"), 6) << "links aren't tied again";
}

TEST(ModelFactory, ItemsThatGoLeaveTheOthersAsTheyAre) {
    ModelFixture test;
    ASSERT_TRUE(
        test.Load("<PARAM id='all' max='9'/><COLLECTION id='c' count='1'>"
                  "<PARAM id='$item_id$.a' max='9' default='2'/><PARAM id='$item_id$.b' max='9' default='4'/>"
                  "<PARAM_MULTI_LINK from='$item_id$.a;$item_id$.b' to='all'/></COLLECTION>"
                  "<EXPOSED_OBJECTS object_ids='c.count'/>"));
    EXPECT_EQ(test.Get("all"), 3);
    // The item's two parameters and its link go together. If the link ran after just one of them
    // was deleted, "all" would become 4 or 2 instead of keeping the mean of 3.
    test.Set("c.count", 0);
    EXPECT_EQ(test.Get("all"), 3);
}

// Objects can be tied in circles, and so that each change makes twice as many.
TEST(ModelFactory, ChangesDontRunInCirclesForEver) {
    // Each rung adds the two before it, so passing on every change along every path would take a
    // number of steps that grows like the Fibonacci numbers, far too many at 60 rungs.
    std::string ladder = "<PARAM id='f0' max='9'/><FORMULA_PARAM id='f1' formula='f0'/>";
    for (int i = 2; i < 60; ++i)
        ladder += "<FORMULA_PARAM id='f" + std::to_string(i) + "' formula='f" + std::to_string(i - 1) + "+f" +
                  std::to_string(i - 2) + "' persistent='true'/>";
    std::string curves = "<PARAM id='a' max='9'/><FORMULA_CURVE id='c0' formula='x+a'/>"
                         "<FORMULA_CURVE id='c1' formula='x+a'/>";
    for (int i = 2; i < 25; ++i)
        curves += "<FORMULA_CURVE id='c" + std::to_string(i) + "' formula='c" + std::to_string(i - 1) +
                  "(x)+c" + std::to_string(i - 2) + "(x)' persistent='true'/>";
    std::string values = "<FORMULA_SURFACE id='s' formula='x+y'/><PARAM id='v0' max='9'/>";
    // Each value uses the one before as both x and y, so the number of paths doubles per step, up
    // to 2^59 for v59.
    for (int i = 1; i < 60; ++i) {
        const std::string before = "'v" + std::to_string(i - 1) + "'";
        values += "<SURFACE_VALUE_PARAM id='v" + std::to_string(i) + "' surface_id='s' x_param_id=" + before +
                  " y_param_id=" + before + "/>";
    }
    // The first two cases never settle, since each round adds 1 or more below a maximum of 1e9.
    // Where a link sets its own reverse, a = 5 of 5 gives 1, reversing turns that into 0, which
    // switches the reversal off and starts again.
    const struct {
        std::string content;
        const char* changed;
    } cases[] = {
        {"<PARAM id='a' max='1e9'/><PARAM id='b' max='1e9'/><PARAM_LINK from='a' to='b' formula='x+1'/>"
         "<PARAM_LINK from='b' to='a' formula='x+1'/><PARAM_LINK from='b' to='a' formula='x+2'/>",
         "a"},
        {"<PARAM id='a' max='1e9'/><PARAM_LINK from='a' to='a' formula='x+1'/>", "a"},
        {"<PARAM id='a' max='5'/><PARAM_LINK id='l' from='a' to='l.reverse' normalized='true'/>"
         "<PARAM_MULTI_LINK id='m' from='a' to='m.reverse' normalized='true'/>",
         "a"},
        {ladder, "f0"},
        {curves, "a"},
        {values + "<PARAM id='last' max='9'/><PARAM_LINK from='v59' to='last'/>", "v0"},
        {"<PARAM id='a' max='9'/><FORMULA_CURVE id='f' formula='x+a'/><CURVE_VALUE_PARAM id='v' curve_id='f' "
         "x_param_id='v'/><PARAM id='b' max='9'/><PARAM_LINK from='v' to='b'/>",
         "a"},
        // Settings that set themselves, and make and remove items each time.
        {"<PARAM id='a' max='5'/><PARAM_LINK id='k' from='a' to='k.reverse' normalized='true'/>"
         "<COLLECTION id='c' max_count='9'><PARAM id='$item_id$'/></COLLECTION>"
         "<PARAM_MULTI_LINK id='l' from='a' to='c.count;l.reverse;m.reverse' normalized='true'/>"
         "<PARAM_MULTI_LINK id='m' from='a' to='c.count;l.reverse;m.reverse' normalized='true'/>",
         "a"},
    };
    for (const auto& c : cases) {
        ModelFixture test;
        EXPECT_TRUE(test.Load(c.content)) << test.GetMessages();
        test.Set(c.changed, 5);
        // The main point is that Set returns at all. The value may have grown beyond 5 by going
        // round, so the check is for at least 5.
        EXPECT_GE(test.Get(c.changed), 5);
    }
}

TEST(ModelFactory, TextsThatFeedThemselvesStaySmall) {
    ModelFixture test;
    ASSERT_TRUE(test.Load("<STRING id='s' default='ab'/><STRING id='t' default='c'/>"
                          "<STRING_MULTI_LINK from='s;s;t' to='s'/>"));
    // Alternates two texts so that each call is a real change. Every run of the link makes s out
    // of two copies of itself and t, which without a limit would pass 2^50 characters.
    for (int i = 0; i < 50; ++i)
        test.SetText("t", i % 2 ? "d" : "e");
    // The lower bound shows that the link really ran many times; the upper one, 65536 characters,
    // that growth was stopped.
    EXPECT_GT(test.Text("s").size(), 1000u);
    EXPECT_LE(test.Text("s").size(), 1u << 16);
}

TEST(ModelFactory, HistoriesThatFeedThemselvesStaySmall) {
    ModelFixture test;
    // The curve reads the two previous entries of the history that records it. If entries kept
    // referring to earlier ones, the size of each would be the sum of the two before and would
    // soon explode.
    ASSERT_TRUE(test.Load("<FORMULA_CURVE id='k' formula='w(-1,x)+w(-2,x)+1'/>"
                          "<SURFACE_FROM_CURVE_OVER_TIME id='w' curve_id='k' duration_ms='10000'/>"));
    // Runs the timers for the full duration of the history, so that it fills up while feeding
    // itself.
    test.timers.Advance(10000);
    // At least the constant 1 of the formula has to have been recorded, so an empty history would
    // fail here.
    EXPECT_GE(test.Surface("w").GetValue().Evaluate(0, 0), 1);
    EXPECT_TRUE(Math::IsWithinLimits(test.Surface("w").GetValue(), 1500000));
}
