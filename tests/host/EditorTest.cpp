// The editor of the real plug-in in a window of the host, and a person with a mouse.
#include "host/CEditorWindow.h"
#include "platform/viewer/ViewerAttendance.h"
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

// The project comes from another machine.
TEST(EditorTest, AsksForAnotherSkinWhereTheSkinsAre) {
    const CHostLibrary library(TestPlugIns[2].path);
    CHostInstance instance(library);
    instance.LoadState("<Preset><GUI><useDefault>0</useDefault><skinFile>Z:\\gone\\Halo.xml</skinFile></GUI>"
                       "</Preset>");
    Desktop::AnswerFileDialog("Examples/Halo.xml");
    const CEditorWindow editor(instance);
    EXPECT_NE(instance.SaveState().find("<skinFile>Skins\\Examples\\Halo.xml<"), std::string::npos);
}

// Automation that a hand writes lies between a touch and a release. The places are those of the factory skin.
TEST(EditorTest, EveryDeedOfAHandIsOneTouch) {
    const CHostLibrary library(TestPlugIns[2].path);
    SHostSettings settings;
    settings.logsControls = true;
    CHostInstance instance(library, settings);
    CEditorWindow editor(instance);
    POINT at = {};
    const auto press = [&](int key) {
        Desktop::PressKey(key);
        Desktop::ReleaseKey(key);
        editor.Wait(10);
    };
    const auto type = [&](const char* text) {
        Desktop::Type(text);
        editor.Wait(10);
    };
    const auto drag = [&](const std::function<void()>& meanwhile) {
        Desktop::PressButton(Desktop::Button::Left);
        Desktop::MoveMouse(at.x + 20, at.y - 20);
        editor.Wait(10);
        meanwhile();
        Desktop::MoveMouse(at.x, at.y);
        Desktop::ReleaseButton(Desktop::Button::Left);
    };
    const struct {
        const char* name;
        std::function<void()> act;
    } deeds[] = {
        {"a key", [&] { press(VK_DOWN); }},
        {"a drag", [&] { drag([] {}); }},
        {"a value dialog wanted in a drag",
         [&] {
             drag([&] {
                 type("e");
                 press(VK_ESCAPE);
             });
         }},
        {"the wheel", [] { Desktop::TurnWheel(WHEEL_DELTA); }},
        {"the default", [&] { type("d"); }},
        {"a typed value",
         [&] {
             type("e");
             type("1\r");
         }},
    };
    const std::pair<const char*, POINT> places[] = {{"a crossover on the graph", {218, 49}},
                                                    {"a gain", {62, 393}},
                                                    {"a frequency", {75, 574}},
                                                    {"a slope", {75, 601}}};
    for (const auto& [control, place] : places) {
        for (const auto& deed : deeds) {
            at = {at.x == place.x ? place.x + 3 : place.x, place.y}; // no double click
            Desktop::MoveMouse(at.x, at.y);
            editor.Wait(10);
            instance.TakeControlEvents();
            deed.act();
            editor.Wait(60);
            std::string heard;
            for (const auto& event : instance.TakeControlEvents()) {
                const char kind = "wTR"[event.kind];
                if (heard.empty() || kind != 'w' || heard.back() != 'w') heard += kind;
            }
            EXPECT_TRUE(heard == "TwR" || heard == "TR")
                << control << ", " << deed.name << ": " << heard << " (T: touch, w: writes, R: release)";
        }
    }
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

// Somebody's session ends while the editor still says what is wrong with the skin, and nobody answers: it
// opens all the same, and closes, so that the host can save what was mixed.
TEST(EditorTest, KeepsTheMixWhenThePersonLeavesWhileItAsks) {
    static std::atomic<bool> isInterrupted;
    for (const TestPlugIn& plugIn : TestPlugIns) {
        const CHostLibrary library(plugIn.path);
        CHostInstance instance(library);
        instance.LoadState(
            "<Preset><GUI><useDefault>0</useDefault><skinFile>missing.xml</skinFile></GUI></Preset>");
        instance.MoveControlToText(instance.FindControl("Bands"), "6");
        const std::string mix = instance.SaveState();
        const HWND session =
            CreateWindowExA(0, "Static", "", WS_POPUP, 0, 0, 1, 1, nullptr, nullptr, nullptr, nullptr);
        // The first messages that are taken are those of the dialog.
        isInterrupted = false;
        SetTimer(session, 1, 1, [](HWND, UINT, UINT_PTR, DWORD) { isInterrupted = true; });
        Desktop::TakeDialogRecords();
        {
            const ViewerAttendance person(&isInterrupted);
            const CEditorWindow editor(instance);
            EXPECT_FALSE(person.IsOn());
        }
        EXPECT_FALSE(Desktop::TakeDialogRecords().empty());
        EXPECT_TRUE(instance.IsStateEqual(mix)) << plugIn.name;
        DestroyWindow(session);
    }
}
