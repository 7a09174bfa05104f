// The menu and what it runs.
#include "EditorFixture.h"

namespace Korvo::Audio::Plugin {

class EditorCommandsTest : public EditorTest {};

TEST_F(EditorCommandsTest, TheMenuOffersWhatThereIs) {
    Show();
    Choose({});
    EXPECT_EQ(Desktop::TakeDialogRecords().back().text,
              "Set Preset Skin...\nUse Global Skin\n\nUndo\nRedo\n\nLoad Preset...\nSave Preset...\nPreset "
              "Settings...\nGlobal Settings...\n\nCheck for Updates\nGet More Skins\n\nAbout");
    library.Write("manual.pdf", "");
    std::filesystem::create_directory(library.GetFiles().root / "Legal");
    Choose({"User Manual"});
    Choose({"Legal Information"});
    Choose({"Check for Updates"});
    Choose({"Get More Skins"});
    EXPECT_EQ(
        Desktop::TakeOpenedDocuments(),
        (std::vector<std::string>{GetPath("manual.pdf"), GetPath("Legal"), "/?plugin", "/Skins/?plugin"}));
    Desktop::TakeDialogRecords();
    Choose({"About"});
    EXPECT_EQ(
        Desktop::TakeDialogRecords().back().text,
        "Test Filter (v1.0)\nby Wendrel Audio, \n\nSkin: Factory\nSkinning engine version: 1.8\n\nRights: ");
}

TEST_F(EditorCommandsTest, FactoryPresetsComeFirstAndCanBeUndone) {
    library.Write("factory.presets",
                  "<Presets><PresetCount>1</PresetCount><Preset0><progName>Soft</progName><inputParams>"
                  "<paramCount>3</paramCount><param0>-20</param0></inputParams></Preset0></Presets>");
    plugin = nullptr;
    plugin = std::make_unique<TestInstance>(library, nullptr, std::make_unique<CAudioPluginSkinGUI>());
    Show();
    Choose({"Factory Presets", "Soft"});
    EXPECT_EQ(GetGain(), -20);
    Choose({"Undo"});
    EXPECT_EQ(GetGain(), -6);
}

TEST_F(EditorCommandsTest, PresetFilesKeepTheState) {
    Show();
    plugin->inputs.GetAt(1)->SetValue(3);
    history().TakeSnapshot();
    const std::string saved = plugin->Save();
    Desktop::AnswerFileDialog(GetPath("loud"));
    Choose({"Save Preset..."});
    plugin->inputs.GetAt(1)->SetValue(-20);
    history().TakeSnapshot();
    Desktop::AnswerFileDialog(GetPath("loud.preset"));
    Choose({"Load Preset..."});
    EXPECT_EQ(plugin->Save(), saved);
    Choose({"Undo"});
    EXPECT_EQ(GetGain(), -20);
    EXPECT_EQ(GetDialogs(), "Save Preset As: \nLoad Preset: \n");
    // A skin from elsewhere doesn't lead the next preset there.
    std::filesystem::create_directory(library.GetFiles().root / "skins");
    Desktop::AnswerFileDialog(WriteSkin("skins/own.xml", "Own"));
    Choose({"Set Preset Skin..."});
    Desktop::AnswerFileDialog("beside");
    Choose({"Save Preset..."});
    EXPECT_TRUE(std::filesystem::exists(library.GetFiles().root / "beside.preset"));
    Choose({"Undo"});
    GetDialogs();

    const std::pair<const char*, const char*> others[] = {
        {"text.preset", "no document"},
        {"skin.preset", "<SKIN><PARAM id='a'/></SKIN>"},
        {"settings.preset", "<GlobalSettings><version>3</version></GlobalSettings>"},
        {"another mixer's.preset",
         "<Preset><inputParams><paramCount>4</paramCount><param0>6</param0></inputParams></Preset>"}};
    for (const auto& [file, text] : others) {
        library.Write(file, text);
        Desktop::AnswerFileDialog(GetPath(file));
        Choose({"Load Preset..."});
        EXPECT_EQ(GetDialogs(),
                  "Load Preset: \nLoad Preset Error: Could not load preset file. " +
                      std::string(file[0] == 'a' ? "It is another mixer's.\n" : "Invalid preset file.\n"));
        EXPECT_EQ(GetGain(), -20) << file;
    }
    Desktop::AnswerFileDialog(GetPath("no folder\\a.preset"));
    Choose({"Save Preset..."});
    EXPECT_EQ(GetDialogs(), "Save Preset As: \nSave Preset Error: Could not save preset file.\n");
}

} // namespace Korvo::Audio::Plugin
