// Which skin the editor shows, and what it remembers of that.
#include "EditorFixture.h"

namespace Korvo::Audio::Plugin {

class EditorSkinsTest : public EditorTest {
protected:
    const std::string invalid = "Error: Could not load skin. Please choose a valid skin file.\n";
    const std::string choosePreset = "Choose skin for current preset: ",
                      chooseGlobal = "Choose global skin: ";
    std::string GetSaved(const std::string& tag) const {
        const std::string state = plugin->Save(), start = "<" + tag + ">";
        const std::size_t at = state.find(start);
        return at == std::string::npos
                   ? ""
                   : state.substr(at + start.size(), state.find('<', at + 1) - at - start.size());
    }
};

TEST_F(EditorSkinsTest, ThePresetMayHaveItsOwn) {
    Show();
    EXPECT_EQ(GetSaved("useDefault"), "1");
    const std::string global = plugin->Save();
    Desktop::AnswerFileDialog(WriteSkin("own.xml", "Own"));
    Choose({"Set Preset Skin..."});
    EXPECT_EQ(GetDialogs(), choosePreset + GetPath("default.xml") + "\n");
    EXPECT_EQ(GetSkin(), "Own");
    EXPECT_EQ(GetSaved("skinFile"), GetPath("own.xml"));
    const std::string own = plugin->Save();
    Choose({"Undo"});
    EXPECT_EQ(GetSkin(), "Factory");
    Choose({"Redo"});
    EXPECT_EQ(GetSkin(), "Own");
    Choose({"Use Global Skin"});
    EXPECT_EQ(GetSkin(), "Factory");

    // A cancelled choice changes nothing, also after a file that is no skin.
    library.Write("broken.xml", "<SKIN><ROW></SKIN>");
    Desktop::AnswerFileDialog(GetPath("broken.xml"));
    Choose({"Set Preset Skin..."});
    EXPECT_EQ(GetSkin(), "Factory");
    EXPECT_EQ(GetSaved("useDefault"), "1");

    // States bring it back, open or closed; one without a word about it leaves it.
    EXPECT_TRUE(plugin->Load(own));
    EXPECT_EQ(GetSkin(), "Own");
    EXPECT_TRUE(plugin->Load("<Preset version='2'/>"));
    EXPECT_EQ(GetSkin(), "Own");
    editor().Close();
    EXPECT_TRUE(plugin->Load(global));
    Show();
    EXPECT_EQ(GetSkin(), "Factory");
}

// Hosts save by themselves, or when they are closed in the middle of it.
TEST_F(EditorSkinsTest, AFileThatIsNoSkinIsNeverSavedAsTheChoice) {
    library.Write("broken.xml", "<SKIN><ROW></SKIN>");
    Show();
    Desktop::AnswerFileDialog(WriteSkin("own.xml", "Own"));
    Choose({"Set Preset Skin..."});
    const std::string own = plugin->Save();
    int asked = 0;
    std::function<void()> save = [&] {
        ++asked;
        EXPECT_EQ(plugin->Save(), own);
        if (asked < 3) WhenItAsks(save);
    };
    WhenItAsks(save);
    Desktop::AnswerFileDialog(GetPath("broken.xml"));
    Choose({"Set Preset Skin..."});
    EXPECT_EQ(asked, 3) << "the file, what is wrong with it, and that another one is needed";
    EXPECT_EQ(plugin->Save(), own);
}

TEST_F(EditorSkinsTest, OneThatCannotBeLoadedIsReplacedStepByStep) {
    const std::string broken = GetPath("broken.xml"),
                      report = "Skin Parsing Error: There were errors while parsing the skin:\n";
    library.Write("broken.xml", "<SKIN><ROW></SKIN>");
    const std::string other = WriteSkin("other.xml", "Other");
    const auto preset = [](const std::string& file) {
        return "<Preset><GUI><useDefault>0</useDefault><skinFile>" + file + "</skinFile></GUI></Preset>";
    };
    const struct {
        const char* name;
        std::string state, globalSkin, answer; // of the first file dialog
        std::string dialogs;
        const char* skin;
        const char* usesGlobal;
        std::string savedSkin; // of all instances
    } cases[] = {
        {"the preset's, and another is chosen", preset(broken), other, GetPath("default.xml"),
         report + invalid + choosePreset + broken + "\n", "Factory", "0", other},
        {"the preset's", preset(broken), other, "",
         report + invalid + choosePreset + broken + "\nInformation: Loading global skin.\n", "Other", "0",
         other},
        {"the global one, and another is chosen", "", broken, other,
         report + invalid + chooseGlobal + broken + "\n", "Other", "1", other},
        {"the global one", "", broken, "", report + invalid + chooseGlobal + broken + "\n", "Factory", "1",
         GetPath("default.xml")},
        {"both", preset(broken), broken, "",
         report + invalid + choosePreset + broken +
             "\nInformation: Loading global skin.\n"
             "Error: Could not load global skin. Loading factory default skin instead.\n",
         "Factory", "0", broken},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        editor().Close();
        plugin->core.GetConnections().GetDefaultSettings()->SetSkinFile(c.globalSkin.c_str());
        plugin->Load(c.state.empty() ? "<Preset><GUI><useDefault>1</useDefault></GUI></Preset>" : c.state);
        if (!c.answer.empty()) Desktop::AnswerFileDialog(c.answer);
        Show();
        EXPECT_EQ(GetDialogs(), c.dialogs);
        EXPECT_EQ(GetSkin(), c.skin);
        EXPECT_EQ(GetSaved("useDefault"), c.usesGlobal);
        EXPECT_EQ(plugin->core.GetConnections().GetDefaultSettings()->GetSkinFile(), c.savedSkin.c_str());
    }
}

// A typo in the plug-in's own skin, which is tried again when nobody chooses another one.
TEST_F(EditorSkinsTest, TellsTheSameMistakesOnce) {
    const std::string file = GetPath("default.xml") + "\n",
                      report = "Skin Parsing Error: There were errors while parsing the skin:\n",
                      end = "Error: Could not load factory default skin. Please reinstall the software.\n";
    library.Write("default.xml", "<SKIN><ROW></SKIN>");
    for (int i = 0; i < 2; ++i) {
        Show();
        EXPECT_EQ(GetDialogs(), report + invalid + chooseGlobal + file + end);
        Show(); // the host asks for the same editor
        EXPECT_EQ(GetDialogs(), "");
        editor().Close();
    }
    WhenItAsks([&] { library.Write("default.xml", "<SKIN><COLUMN></SKIN>"); });
    Show();
    EXPECT_EQ(GetDialogs(), report + invalid + chooseGlobal + file + report + end) << "the file has changed";
}

TEST_F(EditorSkinsTest, OneThatHidesAllThatItShowsKeepsItsSizeAndTheMenu) {
    library.Write("default.xml", "<SKIN name='Hidden'><PARAM id='hidden' type='boolean'/><ROW id='all'>"
                                 "<INVISIBLE_PARAM_BUTTON param_id='hidden' width='100' height='50'/></ROW>"
                                 "<PARAM_LINK from='hidden' to='all.display' formula='1-x'/></SKIN>");
    Show();
    Click(Knob);
    Wait(100);
    int width = 0, height = 0;
    editor().GetSize(width, height);
    EXPECT_EQ(std::make_pair(width, height), std::make_pair(100, 50));
    EXPECT_EQ(GetColour(Knob), GetSysColor(COLOR_BTNFACE)) << "nothing is left of it";
    EXPECT_EQ(GetSkin(), "Hidden");
}

// The project of somebody else, or a skin that was moved.
TEST_F(EditorSkinsTest, AStateKeepsNamingTheSkinThatIsMissing) {
    Show();
    const std::string gone = "<Preset><GUI><useDefault>0</useDefault><skinFile>" + GetPath("gone.xml") +
                             "</skinFile></GUI></Preset>";
    library.Write("gone.preset", gone);
    Desktop::AnswerFileDialog(GetPath("gone.preset"));
    Choose({"Load Preset..."});
    EXPECT_EQ(GetDialogs(), "Load Preset: \nSkin Parsing Error: There were errors while parsing the skin:\n");
    EXPECT_EQ(GetSkin(), "Factory");
    EXPECT_EQ(GetSaved("useDefault"), "0");
    EXPECT_EQ(GetSaved("skinFile"), GetPath("gone.xml"));
    Choose({"Undo"});
    EXPECT_EQ(GetSaved("useDefault"), "1");
    EXPECT_EQ(GetSkin(), "Factory");

    // The host closes the session while the message is shown.
    Later([&] {
        EXPECT_TRUE(plugin->Load(gone));
        Later([&] { plugin.reset(); });
    });
    Settle();
    EXPECT_FALSE(plugin);
}

TEST_F(EditorSkinsTest, TheValuesOfAMissingSkinSurviveItsStandIn) {
    Show();
    Desktop::AnswerFileDialog(WriteSkin("own.xml", "Own"));
    Choose({"Set Preset Skin..."});
    Drag(Own, {Own.x, Own.y - 20});
    const std::string own = plugin->Save();
    library.Write("default.xml", "<SKIN name='Plain' width='100' height='50'><PARAM id='other' max='1' "
                                 "persistent='true'/></SKIN>");
    Choose({"Use Global Skin"});
    EXPECT_NE(plugin->Save(), own);
    std::filesystem::remove(library.GetFiles().root / "own.xml");
    EXPECT_TRUE(plugin->Load(own));
    EXPECT_EQ(GetSkin(), "Plain");
    EXPECT_EQ(plugin->Save(), own);
    editor().Close();
    EXPECT_EQ(plugin->Save(), own);
    // Also when the editor opens without it, and the person tries a file that is no skin.
    Desktop::AnswerFileDialog(GetPath("knob.png"));
    Show();
    EXPECT_EQ(GetSkin(), "Plain");
    EXPECT_EQ(plugin->Save(), own);
    editor().Close();
    WriteSkin("own.xml", "Own");
    Show();
    EXPECT_EQ(GetSkin(), "Own");
    EXPECT_EQ(plugin->Save(), own);
}

TEST_F(EditorSkinsTest, SkinsKnowThePlugIn) {
    library.Write("default.xml", "<SKIN name='For $PLUGIN_NAME$' width='100' height='50'/>");
    Show();
    EXPECT_EQ(GetSkin(), "For Test Filter");
}

TEST_F(EditorSkinsTest, WithoutASkinThereIsStillTheMenu) {
    Show();
    Desktop::AnswerFileDialog(WriteSkin("own.xml", "Own"));
    Choose({"Set Preset Skin..."});
    library.Write("default.xml", "");
    Choose({"Use Global Skin"});
    EXPECT_EQ(GetColour(Knob), GetSysColor(COLOR_BTNFACE));
    GetDialogs();
    Choose({"Set Preset Skin..."});
    EXPECT_EQ(GetDialogs(), choosePreset + GetPath("default.xml") + "\n") << "cancelled: nothing is loaded";
    Choose({"Undo"});
    EXPECT_EQ(GetSkin(), "Own");
}

// The host restores a project twice, the second time while a message about its skin is shown.
TEST_F(EditorSkinsTest, TheSameSkinGoesOnLoading) {
    library.Write("own.xml", "<SKIN name='Own' width='100' height='50'><VARIABLE id='v' value='1'/>"
                             "<VARIABLE id='v' value='2'/></SKIN>");
    const std::string state = "<Preset><GUI><useDefault>0</useDefault><skinFile>" + GetPath("own.xml") +
                              "</skinFile></GUI></Preset>";
    EXPECT_TRUE(plugin->Load(state));
    WhenItAsks([&] { EXPECT_TRUE(plugin->Load(state)); });
    Show();
    EXPECT_EQ(GetSkin(), "Own");
}

// A state may come while a message about the previous skin is shown.
TEST_F(EditorSkinsTest, TheLastStateCounts) {
    WriteSkin("own.xml", "Own");
    library.Write("default.xml", "<SKIN name='Factory' width='100' height='50'><GRID/></SKIN>");
    WhenItAsks([&] {
        EXPECT_TRUE(plugin->Load("<Preset><GUI><useDefault>0</useDefault><skinFile>" + GetPath("own.xml") +
                                 "</skinFile></GUI></Preset>"));
    });
    Show();
    EXPECT_EQ(GetDialogs(), "Skin Parsing Warning: There were warnings while parsing the skin:\n");
    EXPECT_EQ(GetSkin(), "Own");
}

TEST_F(EditorSkinsTest, ItemsThatFollowThePlugInsModelComeBackWhileItIsShown) {
    library.Write("model.model",
                  "<MODEL id='own'><PARAM id='rows' max='9' exposed='true' persistent='true'/></MODEL>");
    library.Write("default.xml", "<SKIN width='100' height='50'><COLLECTION id='row'>"
                                 "<PARAM id='$item_id$.value' max='9' persistent='true'/></COLLECTION>"
                                 "<PARAM_LINK from='own.rows' to='row.count'/></SKIN>");
    plugin = std::make_unique<TestInstance>(library, nullptr, std::make_unique<CAudioPluginSkinGUI>());
    Show();
    const auto change = [](std::string state, const std::string& name, char value) {
        const std::string start = name + "</name><value>";
        EXPECT_NE(state.find(start), std::string::npos) << state;
        state[state.find(start) + start.size()] = value;
        return state;
    };
    const std::string without = plugin->Save();
    EXPECT_TRUE(plugin->Load(change(without, "rows", '2')));
    Wait(100);
    const std::string with = change(plugin->Save(), "row[1].value", '7');
    for (const std::string& state : {without, with}) {
        EXPECT_TRUE(plugin->Load(state));
        Wait(100);
        EXPECT_EQ(plugin->Save(), state);
    }
}

// Once, and not while the host makes its instances.
TEST_F(EditorSkinsTest, TellsMistakesInThePlugInsOwnModel) {
    const std::pair<const char*, const char*> models[] = {
        {"<MODEL><PARAM/></MODEL>", "Skin Parsing Error: There were errors while parsing the skin:\n"},
        {"<MODEL><PERSISTENT_OBJECTS object_ids='typo'/></MODEL>",
         "Skin Parsing Warning: There were warnings while parsing the skin:\n"},
    };
    for (const auto& [model, message] : models) {
        library.Write("model.model", model);
        plugin = std::make_unique<TestInstance>(library, nullptr, std::make_unique<CAudioPluginSkinGUI>());
        EXPECT_EQ(GetDialogs(), "");
        Show();
        EXPECT_EQ(GetDialogs(), message);
        editor().Close();
        Show();
        EXPECT_EQ(GetDialogs(), "");
        EXPECT_EQ(GetSkin(), "Factory");
    }
}

// A person reads it, and the host ends the plug-in meanwhile.
TEST_F(EditorSkinsTest, AMessageClosesWithTheEditorAlsoBeforeThereIsASkin) {
    for (const char* skin :
         {"<SKIN><ROW></SKIN>", "<SKIN><COLLECTION id='c' count='1'><LOAD_FONT/></COLLECTION></SKIN>"}) {
        library.Write("default.xml", skin);
        plugin = std::make_unique<TestInstance>(library, nullptr, std::make_unique<CAudioPluginSkinGUI>());
        Desktop::SetAttended(true);
        bool isLeft = false;
        WhenItAsks([&] {
            const HWND message = GetActiveWindow();
            EXPECT_NE(message, frame);
            plugin.reset();
            Later([&isLeft, message] {
                isLeft = IsWindow(message);
                Desktop::PressKey(VK_RETURN); // or it would wait for ever
            });
        });
        editor().Open(frame);
        Settle();
        Desktop::SetAttended(false);
        EXPECT_FALSE(isLeft) << skin;
        EXPECT_TRUE(IsWindowEnabled(frame)) << skin;
    }
}

TEST_F(EditorSkinsTest, NothingIsLeftOfTheLastOneBehindAMessageAboutTheNext) {
    library.Write("broken.xml", "<SKIN width='80' height='40'><PARAM_TEXT param_id='mistake'/></SKIN>");
    Show();
    const auto isKnobSeen = [this] {
        const Picture picture = Desktop::GetClientPicture(frame); // whatever lies over it
        const auto get = [&picture](POINT point) {
            return picture.pixels[static_cast<std::size_t>(point.y * picture.width + point.x)];
        };
        return get(Knob) != get(Empty);
    };
    EXPECT_TRUE(isKnobSeen());
    WhenItAsks([&] { // for the file
        WhenItAsks([&] {
            Settle();
            EXPECT_FALSE(isKnobSeen());
        });
    });
    Desktop::AnswerFileDialog(GetPath("broken.xml"));
    Choose({"Set Preset Skin..."});
    EXPECT_TRUE(isKnobSeen()) << "the last one is back";
}

TEST_F(EditorSkinsTest, TellsAMistakeInAllItemsOnce) {
    library.Write("default.xml",
                  "<SKIN width='100' height='50'><PARAM_LINK from='dsp.input1' to='rows.count'/>"
                  "<COLLECTION id='rows' max_count='9'><TEXT string_id='$item_id$.mistake'/>"
                  "</COLLECTION></SKIN>");
    plugin->inputs.GetAt(1)->SetValue(0);
    Show();
    std::vector<std::string> texts;
    for (const float count : {2, 3, 5}) {
        plugin->inputs.GetAt(1)->SetValue(count);
        Wait(100);
        for (const Desktop::DialogRecord& box : Desktop::TakeDialogRecords())
            texts.push_back(box.text);
    }
    EXPECT_EQ(texts, std::vector<std::string>{
                         "There were errors while parsing the skin:\n- error: rows[0].mistake: Unknown "
                         "identifier (object does not exist). (default.xml, line 1)"});
}

// An item that comes while the skin is shown, with a mistake in it.
TEST_F(EditorSkinsTest, TheHostMayCloseItWhileAMistakeIsReported) {
    library.Write("default.xml",
                  "<SKIN width='100' height='50'><INVISIBLE_PARAM_BUTTON param_id='rows.count' width='50' "
                  "height='50'/><COLLECTION id='rows' max_count='1' persistent='true'>"
                  "<TEXT string_id='mistake'/></COLLECTION></SKIN>");
    Show();
    const std::string without = plugin->Save();
    Click(Knob);
    Wait(100);
    EXPECT_EQ(GetDialogs(), "Skin Parsing Error: There were errors while parsing the skin:\n");
    const std::string with = plugin->Save();
    EXPECT_NE(with, without);
    EXPECT_TRUE(plugin->Load(without));
    editor().Close();
    Show(); // and is told it again
    WhenItAsks([&] { editor().Close(); });
    EXPECT_TRUE(plugin->Load(with));
    Settle();
    EXPECT_EQ(plugin->Save(), with);
}

} // namespace Korvo::Audio::Plugin
