// The editor of the real plug-in in a window of the host, and a person with a mouse.
#include "host/CEditorWindow.h"
#include "tests/host/TestPlugIns.h"

#include <nativefile.h>
#include <png.h>

#include <gtest/gtest.h>

#include <fstream>

namespace {

// A skin with a knob for the gain of the first band, and one for a value of its own beside it.
std::string WriteSkin(const std::string& parameter) {
    const std::filesystem::path folder = GetTestHome();
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = 20;
    image.height = 60;
    image.format = PNG_FORMAT_GRAY;
    const std::vector<png_byte> pixels(1200, 128);
    png_image_write_to_file(&image, (folder / "knob.png").c_str(), 0, pixels.data(), 0, nullptr);
    const std::filesystem::path file = folder / "skin.xml";
    std::ofstream(file) << "<SKIN width='100' height='50'><PARAM id='own' max='1' persistent='true'/><ROW>"
                           "<IMAGE_PARAM_KNOB param_id='"
                        << parameter
                        << "' image='knob.png' images_count='3'/><IMAGE_PARAM_KNOB param_id='own' "
                           "image='knob.png' images_count='3'/></ROW></SKIN>";
    return NativeFile::GetWindowsPath(file.string());
}

float GetLoudness(CHostInstance& instance) {
    TestSound sound(instance, 4096);
    for (int i = 0; i < 4; ++i)
        instance.Render(sound.inputs, sound.outputs, 4096);
    float sum = 0;
    for (int i = 0; i < 4096; ++i)
        sum += sound.outputs[0][i] * sound.outputs[0][i];
    return sum;
}

} // namespace

TEST(EditorTest, AKnobChangesTheSoundTheHostsRecordingAndTheProject) {
    const CHostLibrary library(TestPlugIns[2].path);
    SHostSettings settings;
    settings.logsControls = true;
    CHostInstance instance(library, settings);
    const int gain = instance.FindControl("B1 Gain");
    const std::string skin = WriteSkin("dsp.input" + std::to_string(gain - 1));
    instance.LoadState("<Preset><GUI><useDefault>0</useDefault><skinFile>" + skin +
                       "</skinFile></GUI></Preset>");
    CEditorWindow editor(instance);
    const std::string before = instance.SaveState();
    const float loudness = GetLoudness(instance);
    const auto drag = [&](int x) {
        editor.Act({SPlayOptions::SGesture::Drag, x, 25, x, 5});
        editor.Wait(100);
    };

    instance.TakeControlEvents();
    drag(40);
    const std::vector<CHostInstance::SControlEvent> events = instance.TakeControlEvents();
    ASSERT_GT(events.size(), 2u);
    for (const auto& event : events) {
        EXPECT_EQ(event.index, gain);
        const auto expected = &event == &events.front()  ? CHostInstance::SControlEvent::Touch
                              : &event == &events.back() ? CHostInstance::SControlEvent::Release
                                                         : CHostInstance::SControlEvent::Write;
        EXPECT_EQ(event.kind, expected);
    }
    EXPECT_GT(GetLoudness(instance), 1.1f * loudness);

    drag(60);
    const std::string saved = instance.SaveState();
    EXPECT_EQ(saved.find("<name>own</name><value>0</value>"), std::string::npos);
    CHostInstance other(library);
    EXPECT_TRUE(other.LoadState(saved));
    EXPECT_TRUE(other.IsStateEqual(saved));

    const auto undo = [&] {
        Desktop::AnswerMenu({"Undo"});
        Desktop::Click(90, 45, Desktop::Button::Right);
        editor.Wait(50);
    };
    undo();
    EXPECT_EQ(instance.GetControlText(gain), other.GetControlText(gain));
    undo();
    EXPECT_TRUE(instance.IsStateEqual(before));

    // What the host brings is where undo comes back to.
    EXPECT_TRUE(instance.LoadState(saved));
    editor.Wait(100);
    drag(60);
    EXPECT_FALSE(instance.IsStateEqual(saved));
    undo();
    EXPECT_TRUE(instance.IsStateEqual(saved));
}

// Projects find the skins of the plug-in wherever it is installed.
TEST(EditorTest, SkinsOfThePlugInAreStoredByTheirPlaceInItsFolder) {
    const std::filesystem::path file = TestPlugIns[2].path;
    const std::string data =
        NativeFile::GetWindowsPath((file.parent_path() / (file.stem().string() + " data")).string());
    const CHostLibrary library(TestPlugIns[2].path);
    CHostInstance instance(library);
    const std::pair<std::string, std::string> cases[] = {
        {"Skins\\default.xml", "Skins\\default.xml"},
        {data + "\\SKINS\\Default.xml", "SKINS\\Default.xml"},
        {"Z:\\elsewhere\\a.xml", "Z:\\elsewhere\\a.xml"},
    };
    for (const auto& [path, stored] : cases) {
        instance.LoadState("<Preset><GUI><useDefault>0</useDefault><skinFile>" + path +
                           "</skinFile></GUI></Preset>");
        EXPECT_NE(instance.SaveState().find("<skinFile>" + stored + "</skinFile>"), std::string::npos)
            << stored;
    }
    instance.LoadState(
        "<Preset><GUI><useDefault>0</useDefault><skinFile>Skins\\default.xml</skinFile></GUI></Preset>");
    Desktop::TakeDialogRecords();
    const CEditorWindow editor(instance);
    EXPECT_TRUE(Desktop::TakeDialogRecords().empty()) << "it is found there again";
}

// A project is closed while its editor still says what is wrong with the skin.
TEST(EditorTest, TheHostMayCloseItWhileItAsks) {
    const CHostLibrary library(TestPlugIns[1].path);
    CHostInstance instance(library);
    instance.LoadState(
        "<Preset><GUI><useDefault>0</useDefault><skinFile>missing.xml</skinFile></GUI></Preset>");
    WNDCLASSA description = {};
    description.lpszClassName = "ClosesTheEditor";
    description.lpfnWndProc = [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
        if (message != WM_APP) return DefWindowProcA(window, message, wParam, lParam);
        reinterpret_cast<CHostInstance*>(lParam)->ShowEditor(nullptr);
        return 0;
    };
    RegisterClassA(&description);
    const HWND window = CreateWindowExA(0, description.lpszClassName, "", WS_POPUP | WS_VISIBLE, 0, 0, 100,
                                        100, nullptr, nullptr, nullptr, nullptr);
    Desktop::TakeDialogRecords();
    PostMessageA(window, WM_APP, 0, reinterpret_cast<LPARAM>(&instance));
    instance.ShowEditor(window);
    EXPECT_EQ(Desktop::TakeDialogRecords().size(), 1u);
    EXPECT_FALSE(GetWindow(window, GW_CHILD));
    DestroyWindow(window);
    UnregisterClassA(description.lpszClassName, nullptr);
}
