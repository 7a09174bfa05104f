/*
 * Checks a skin window from outside: the tests load small skins, change parameters or send clicks
 * and keys, and then look at size, pixels, messages, events or saved state. The window and the
 * folder for files belong to the fixture, so within a test each load meets what the earlier ones
 * left. That is often the point, as persistent values have to outlive their skin, and it makes the
 * order of the steps matter. Two helpers take the host's place: one counts events, the other
 * stands in for the undo history.
 */
#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/Serialization/CXmlDataObject.h"
#include "Korvo/SkinEngine/Model/ISkinModel.h"
#include "tests/SkinEngine/Elements/SkinFixture.h"

#include "Korvo/Graphics/CFont.h"
#include "Korvo/Graphics/Surfaces/TextMeasuring.h"

#include <clock.h>

using namespace Korvo;

namespace {

class SkinWindowTest : public SkinTest {
protected:
    // Listens for as long as it lives. The provider has to outlive it, because the destructor
    // takes the listener off again; otherwise the provider would keep a command whose target is
    // gone.
    struct SCounter {
        explicit SCounter(Core::IEventProvider& provider) : events(provider) { events.AddListener(command); }
        ~SCounter() { events.RemoveListener(&command); }
        void Count() { ++count; }
        Core::IEventProvider& events;
        int count = 0;
        Core::TCommand<SCounter> command{this, &SCounter::Count};
    };
    // A history that never undoes anything and only counts the snapshots asked for. If an object
    // to save is set, it is serialized within the call, as a real history would do, so a snapshot
    // at a bad moment meets the window in that moment's state.
    struct CHistory : Serialization::IHistoryManager {
        bool CanRedo() const override { return false; }
        bool CanUndo() const override { return false; }
        void Redo() override {}
        void Undo() override {}
        void TakeSnapshot() override {
            ++snapshots;
            if (saved) saved->Serialize(lastSnapshot);
        }
        void UpdateCurrentSnapshot() override {}
        void Clear() override {}
        Core::IEventProvider& GetRedoStateEventProvider() override { return events; }
        Core::IEventProvider& GetUndoStateEventProvider() override { return events; }
        int snapshots = 0;
        const Serialization::ISerializable* saved = nullptr;
        Serialization::CMemDataObject lastSnapshot;
        Core::CEventProvider events;
    };

    // The default of 2 differs from the values that the tests set, so a value that was lost shows.
    static constexpr char Gain[] = "<PARAM id='gain' max='9' default='2' persistent='true'/>";
};

} // namespace

TEST_F(SkinWindowTest, TakesItsSizeAndLookFromTheSkin) {
    WriteImage("back.png", {80, 50}, 0x123456);
    // Without a width or height the size comes from the background picture if it can be read, else
    // from the content. A given side replaces only that side: 80 x 50 with height 7 becomes 80 x
    // 7. A repeated picture has no say in the size, and one that is missing leaves the colour and
    // the content to decide.
    const struct {
        const char *attributes, *content;
        POINT size;
        uint32_t colour; // in its corner
    } cases[] = {
        {"", "<ROW width='9' height='9'/>", {9, 9}, 0},
        {"background_color='#102030'", "<ROW width='30' height='40'/>", {30, 40}, 0x102030},
        {"background_color='#102030' width='300'", "<ROW width='30' height='40'/>", {300, 40}, 0x102030},
        {"background_image='back.png'", "<ROW width='5' height='5'/>", {80, 50}, 0x123456},
        {"background_image='back.png' width='30'", "", {30, 50}, 0x123456},
        {"background_image='back.png' repeat='true'", "<ROW width='200' height='5'/>", {200, 5}, 0x123456},
        {"background_image='back.png' light_mode='false' height='7'", "", {80, 7}, 0x123456},
        {"background_image='none.png' background_color='#102030'",
         "<ROW width='30' height='40'/>",
         {30, 40},
         0x102030},
        {"background_color='#102030' system_widget='true'",
         "<ROW width='30' height='40'/>",
         {30, 40},
         0x102030},
    };
    for (const auto& c : cases) {
        Load(c.content, c.attributes);
        EXPECT_EQ(window.GetSize(), Core::C2DPoint(c.size.x, c.size.y)) << c.attributes;
        EXPECT_EQ(GetColour({1, 1}), c.colour) << c.attributes;
    }
    Load("");
    EXPECT_EQ(window.GetSize(), Core::C2DPoint(20, 20)) << "something to see";
}

TEST_F(SkinWindowTest, MakesRoomForSavedTexts) {
    // In the skin itself, and in an item of a collection.
    for (const std::string start : {"<ROW spacing='5'><STRING id='t' default='Bass' persistent='true'/>",
                                    "<ROW spacing='5'><COLLECTION id='c' count='1' persistent='true'>"
                                    "<STRING id='$item_id$' default='Bass' persistent='true'/>"}) {
        const bool isItem = start.find("COLLECTION") != std::string::npos;
        const std::string id = isItem ? "c[0]" : "t", end = isItem ? "</COLLECTION></ROW>" : "</ROW>";
        // Loads the same skin again and gives the width of the window. The string is persistent,
        // so the second load has to lay out the field for the text that was set in between, not
        // for the default.
        const auto load = [&] {
            // Inside the collection the string goes by the placeholder, while from outside it is
            // found as c[0].
            Load(start + "<TEXT_FIELD string_id='" + (isItem ? "$item_id$" : "t") + "'/>" + end);
            return window.GetSize().x;
        };
        const int before = load();
        auto* text = SkinEngine::FindStringById(id.c_str(), window.GetSkinUI().GetModel().GetObjects());
        ASSERT_TRUE(text) << id;
        text->SetValue("Bass and everything else that is low");
        // 36 letters instead of 4, so twice the width is an easy mark even with borders and narrow
        // letters.
        EXPECT_GT(load(), 2 * before) << id;
    }
}

TEST_F(SkinWindowTest, SaysWhetherASkinIsLoaded) {
    SCounter loaded(window.GetLoadedEvents());
    Name("window.loaded");
    // An element that nobody knows doesn't keep the skin from opening.
    Load("<UNKNOWN/>", "name='N' author='A' comment='C' language_version='1.5'");
    EXPECT_EQ(Get("window.loaded"), 1);
    EXPECT_STREQ(window.GetSkinName(), "N");
    EXPECT_STREQ(window.GetSkinAuthor(), "A");
    EXPECT_STREQ(window.GetSkinComment(), "C");
    EXPECT_STREQ(window.GetSkinLanguageVersion(), "1.5");
    EXPECT_STREQ(window.GetEngineVersion(), "1.8");
    window.Destroy();
    window.Destroy();
    EXPECT_FALSE(window.IsLoaded());
    // One event for the load and one for the first Destroy; the second finds nothing to close and
    // stays silent.
    EXPECT_EQ(loaded.count, 2);

    // A broken one leaves nothing behind.
    for (const char* broken : {"<PARAM id='p' persistent='true'/><PARAM id='p'/>",
                               "<ROW><IMAGE image='back.png'/>", "<PARAM_LINK from='p' to='q'/><ROW/>"}) {
        EXPECT_FALSE(TryLoad(broken)) << broken;
        EXPECT_FALSE(window.IsCreated());
        EXPECT_NE(GetMessages(), "");
    }
    EXPECT_FALSE(LoadFile("Z:\\none.xml"));
    // The message has a forward slash although the path was given with a backslash.
    EXPECT_NE(GetMessages().find("/none.xml: file does not exist"), std::string::npos);
    // Attempts that fail tell the listeners nothing, as the window was already closed before them.
    EXPECT_EQ(loaded.count, 2);
    Load(Gain);
    EXPECT_EQ(Get("gain"), 2);
    EXPECT_EQ(GetMessages(), "");
}

TEST_F(SkinWindowTest, KeepsValuesFromSkinToSkinAndInItsState) {
    Load(Gain);
    Set("gain", 5);
    // Fails because the id is there twice, after the first of the two has already been read.
    EXPECT_FALSE(TryLoad(std::string(Gain) + "<PARAM id='gain'/>"));
    Load(Gain);
    EXPECT_EQ(Get("gain"), 5) << "a skin that fails changes nothing";

    Serialization::CMemDataObject saved;
    EXPECT_TRUE(window.Serialize(saved));
    Set("gain", 7);
    CHistory history;
    window.SetHistory(&history);
    // The state was saved at 5 and the parameter is at 7 since, so 5 can only come from the state.
    EXPECT_TRUE(window.DeSerialize(saved));
    EXPECT_EQ(Get("gain"), 5);
    window.Destroy();
    SkinEngine::CGUISkinWindow other;
    // Here the state arrives before any skin is open. The value has to wait until a skin with that
    // id is loaded.
    EXPECT_TRUE(other.DeSerialize(saved));
    ASSERT_TRUE(other.OpenSkin(folder.Write("skin.xml", "<SKIN>" + std::string(Gain) + "</SKIN>").c_str(),
                               GetFrame()));
    EXPECT_EQ(SkinEngine::FindParamById("gain", other.GetSkinUI().GetModel().GetObjects())->GetValue(), 5);
    // Restoring a state is no change by the user, so it may not add a step to undo.
    EXPECT_EQ(history.snapshots, 0);
}

// The author of a skin mistypes a name, opens and saves a project meanwhile, and mends it. Or another skin is
// shown for a while.
TEST_F(SkinWindowTest, KeepsTheValuesOfOtherSkins) {
    const std::string skin = "<PARAM id='own' max='9' persistent='true'/>"
                             "<STRING id='text' persistent='true'/><COLLECTION id='rows' persistent='true'>"
                             "<PARAM id='$item_id$.v' max='9' persistent='true'/></COLLECTION>";
    Name("own");
    Name("rows.count");
    Load(skin);
    Set("own", 5);
    Set("rows.count", 3);
    Set("rows.count", 2); // what is removed doesn't come back
    // The text comes back as an array that the caller has to delete. The temporary pointer does so
    // at the end of the statement, when the string has already copied it.
    const auto save = [this] {
        Serialization::CXmlDataObject state("State");
        EXPECT_TRUE(window.Serialize(state));
        char* text = nullptr;
        EXPECT_TRUE(state.SaveToString(text));
        return std::string(std::unique_ptr<char[]>(text).get());
    };
    const std::string saved = save();
    // A skin with other ids, one with the mistyped name, and one that uses the same ids for
    // objects of other types, which may not take over or overwrite the values.
    for (const std::string other :
         {Gain, "<PARAM id='onw' persistent='true'/>",
          "<STRING id='own' persistent='true'/><PARAM id='rows' persistent='true'/>"}) {
        Load(other);
        // Saving in between may not drop the values that the present skin has no use for.
        save();
        Load(skin);
        EXPECT_EQ(Get("own"), 5) << other;
        EXPECT_EQ(Get("rows.count"), 2) << other;
    }
    Serialization::CXmlDataObject state("State");
    EXPECT_TRUE(state.LoadFromBuffer(saved.c_str(), static_cast<int>(saved.size())));
    EXPECT_TRUE(window.DeSerialize(state));
    // The first state was saved before the other skins were shown. If anything of theirs, such as
    // the gain, outlasted the restoring, the two texts would differ.
    EXPECT_EQ(save(), saved) << "a state is the whole state";
}

TEST_F(SkinWindowTest, TakesOneSnapshotForEachGestureThatChangesSomething) {
    CHistory history;
    window.SetHistory(&history);
    SCounter changed(window.GetStateChangedEvents());
    Load(Gain);
    Core::CCapture control, other;
    SkinEngine::ISkinUI& skin = window.GetSkinUI();
    // Both sources are local to this test, so each has to be removed before it goes out of scope.
    skin.AddCaptureSource(control);
    skin.AddCaptureSource(other);
    Set("gain", 3); // by itself
    // A gesture that changes nothing. The change before it was made outside any gesture and may
    // not be counted towards this one.
    control.BeginCapture();
    control.EndCapture();
    EXPECT_EQ(history.snapshots, 0);
    // Two gestures that overlap count as one: the snapshot waits for the last of them to end, and
    // the two changes within share it.
    control.BeginCapture();
    other.BeginCapture();
    Set("gain", 4);
    Set("gain", 5);
    control.EndCapture();
    EXPECT_EQ(history.snapshots, 0) << "the other one is still held";
    skin.RemoveCaptureSource(other); // in the middle of its gesture
    // Removing a source that is held ends its gesture, or the skin would stay captured for good.
    EXPECT_EQ(history.snapshots, 1);
    EXPECT_FALSE(skin.IsCaptured());
    // One for each of the values 3, 4 and 5: this event comes with every change, in a gesture or
    // not, and loading the skin doesn't raise it.
    EXPECT_EQ(changed.count, 3);
    skin.RemoveCaptureSource(control);
}

// The host loads a state with two lines while somebody types in the third one.
TEST_F(SkinWindowTest, TakesAStateThatEndsWhatIsBeingTyped) {
    const std::string example = TEST_FIXTURES "/../../../../data/common/Skins/Examples/To do.xml";
    const std::string path =
        NativeFile::GetWindowsPath(std::filesystem::path(example).lexically_normal().string());
    ASSERT_TRUE(LoadFile(path)) << GetMessages();
    const auto findLine = [this](const char* id) {
        return SkinEngine::FindStringById(id, window.GetSkinUI().GetModel().GetObjects());
    };
    findLine("lines[0].text")->SetValue("Bass");
    findLine("lines[1].text")->SetValue("Drums");
    Set("lines.count", 2);
    Set("lines[1].state", 1);
    // Saved with two lines. The third is added afterwards, so restoring takes away the very line
    // that has the text field in use.
    Serialization::CMemDataObject saved;
    window.Serialize(saved);
    Set("lines.count", 3);
    CHistory history;
    // With this a snapshot would save the window while it is still being restored.
    history.saved = &window;
    window.SetHistory(&history);
    // Into the text field of the third line, which then holds the capture.
    Click({120, 76});
    Type("Voice");
    EXPECT_TRUE(window.GetSkinUI().IsCaptured());
    window.DeSerialize(saved);
    EXPECT_FALSE(window.GetSkinUI().IsCaptured());
    EXPECT_EQ(Get("lines.count"), 2);
    EXPECT_STREQ(findLine("lines[0].text")->GetValue(), "Bass");
    EXPECT_STREQ(findLine("lines[1].text")->GetValue(), "Drums");
    EXPECT_EQ(Get("lines[1].state"), 1);
    EXPECT_EQ(history.snapshots, 0) << "undo would go back to a state in the middle";
}

TEST_F(SkinWindowTest, MakesTheHostsWindowTransparentOnlyWhenASkinWantsThat) {
    const auto isLayered = [this] { return (GetWindowLongA(frame, GWL_EXSTYLE) & WS_EX_LAYERED) != 0; };
    Name("window.opacity");
    // The host may have made its window layered itself. An opaque skin has to leave that style
    // alone, both when it opens and when it closes.
    SetWindowLongA(frame, GWL_EXSTYLE, GetWindowLongA(frame, GWL_EXSTYLE) | WS_EX_LAYERED);
    Load("");
    EXPECT_TRUE(isLayered()) << "the host's own affair";
    window.Destroy();
    SetWindowLongA(frame, GWL_EXSTYLE, GetWindowLongA(frame, GWL_EXSTYLE) & ~WS_EX_LAYERED);
    // Numbers are held between 0 and 1, so 2 gives 1 and -1 gives 0. What can't be read as a
    // number means opaque.
    const std::pair<const char*, float> cases[] = {{"50%", 0.5f}, {"2", 1}, {"-1", 0}, {"x", 1}, {"x%", 1}};
    for (const auto& [text, opacity] : cases) {
        Load("", std::string("window.opacity='") + text + "'");
        EXPECT_EQ(Get("window.opacity"), opacity) << text;
        // The value from the skin is the default as well, so a reset wouldn't make the window
        // opaque.
        EXPECT_EQ(Param("window.opacity").GetInfo().GetDefault(), opacity) << text;
        EXPECT_EQ(isLayered(), opacity < 1) << text;
        window.Destroy();
        // A style that the skin has set goes with it, or the next round would start with a layered
        // window.
        EXPECT_FALSE(isLayered()) << text;
    }
}

TEST_F(SkinWindowTest, RunsACommandAtARightClick) {
    struct CCount : Core::ICommand {
        void Execute() override { ++count; }
        int count = 0;
    } menu;
    Load("", "width='100' height='100'");
    window.SetContextMenuCommand(&menu);
    Click({50, 50}, Desktop::Button::Right);
    // A plain left click doesn't run the command, so the count stays at 1.
    Click({50, 50});
    EXPECT_EQ(menu.count, 1);
    Desktop::PressKey(VK_CONTROL);
    // With Ctrl held down a left click counts as a right one.
    Click({50, 50});
    Desktop::ReleaseKey(VK_CONTROL);
    EXPECT_EQ(menu.count, 2);
}

TEST_F(SkinWindowTest, NamesOnlyWhatThePresentSkinNames) {
    // The link alone makes the name public, even though it leads from the parameter to itself.
    Load("<PARAM_LINK from='a' to='a'/><PARAM id='a'/>");
    SkinEngine::ISkinModelExposure* exposure = window.GetSkinUI().GetModel().GetExposure();
    EXPECT_TRUE(exposure->IsExposed("a"));
    Load("<PARAM_LINK from='b' to='b'/><PARAM id='b'/>");
    EXPECT_FALSE(exposure->IsExposed("a")) << "the plug-in would go on publishing it";
    // One that was published for a skin that never opened doesn't stand in the way.
    window.Destroy();
    // Twice, because the first round leaves a published name behind without opening a skin. In the
    // second, adding the parameter would fail if that name were still taken.
    for (int i = 0; i < 2; ++i) {
        const std::string path = folder.Write("skin.xml", "<SKIN><PARAM_LINK from='c' to='c'/></SKIN>");
        ASSERT_TRUE(window.PreParseSkin(path.c_str()));
        EXPECT_TRUE(
            window.GetSkinUI().GetModel().AddParam("c", new DataModel::Objects::CCaptureParam, 1, true));
    }
}

TEST_F(SkinWindowTest, SharesFontsWithOtherSkins) {
    const std::filesystem::path fonts =
        std::filesystem::path(TEST_FIXTURES "/../../../../data/common/Skins/fonts").lexically_normal();
    std::filesystem::copy(fonts / "TesselSans-Bold.otf", folder.root);
    const std::string skin =
        "<LOAD_FONT file='TesselSans-Bold.otf'/><TEXT value='mmmm' font_face='Tessel Sans' "
        "font_weight='bold' font_size='40'/>";
    // Without loading the file, to learn the width in the font that is used in its place.
    Load("<TEXT value='mmmm' font_face='Tessel Sans' font_weight='bold' font_size='40'/>");
    const int usual = window.GetSize().x;
    Load(skin);
    const int own = window.GetSize().x;
    // If both widths were equal, the last check would pass even with the font gone.
    ASSERT_NE(own, usual);
    {
        // Loads the same font file and closes at the end of the block, which has to leave the font
        // to the window that still shows it.
        SkinEngine::CGUISkinWindow other;
        const std::string path = folder.Write("other.xml", "<SKIN>" + skin + "</SKIN>");
        ASSERT_TRUE(other.OpenSkin(path.c_str(), GetFrame()));
    }
    // The same face, height and weight as in the skin, where bold is 700. If the font were gone,
    // another would stand in and the width would be the usual one.
    Korvo::Graphics::CFontDescription font;
    font.SetFaceName("Tessel Sans");
    font.SetHeight(40);
    font.SetWeight(700);
    const Korvo::Graphics::CFont here(font);
    EXPECT_EQ(Korvo::Graphics::MeasureText("mmmm", {}, 0, &here).x, own) << "the other one has taken it away";
}
