// The same for skins, whose windows are built, used and changed: see HostileModelsTest.cpp. A single one
// again: TESSEL_FUZZ_FIRST=4711 TESSEL_FUZZ_SKINS=1.
#include "../Elements/SkinFixture.h"
#include "HangGuard.h"
#include "MemoryMeter.h"
#include "Mutator.h"

#include <ctime>
#include <fstream>

using namespace Korvo::SkinEngine;

namespace {

// Gives the usual number if the variable isn't set. A text that doesn't start with a number counts
// as 0.
int GetNumber(const char* variable, int usual) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : usual;
}

// Elements that the fixture doesn't have, with numbers to be damaged.
constexpr char Plots[] = R"(
<PARAM id="plot_x" max="1"/>
<FORMULA_CURVE id="plot_c" formula="x" x_max="1" y_max="1"/>
<FORMULA_SURFACE id="plot_s" formula="x*y" x_max="1" y_max="1" z_max="1"/>
<ROW>
<CURVE_GRAPH curve_id="plot_c" width="40" height="30" sample_rate="2" x_zoom="2"/>
<XY_CURVES_GRAPH x_curve_id="plot_c" y_curve_id="plot_c" width="40" height="30" positions_count="50"/>
<GRID x_param_info_id="plot_x.info" width="40" height="30" x_positions_count="5" x_subdiv_count="2"/>
<RULER param_info_id="plot_x.info" width="40" margin="2" positions_count="3" zoom="2"/>
<COLOR_SCALE param_info_id="plot_x.info" width="40" height="9" positions_count="7"/>
<SURFACE_COLORMAP_2DPLOT surface_id="plot_s" width="40" height="30" sample_rate="0.5"/>
<INVISIBLE_PARAM_MENU_BUTTON param_id="plot_x" width="20" height="20" positions_count="4"/>
<IMAGE_GROUP_BOX image="knob.png" width="40" height="30" margin="3"/>
<VIEW_3D width="40" height="30" transform.rx="30">
<GRID_3D x_param_info_id="plot_x.info" y_param_info_id="plot_x.info" z_param_info_id="plot_x.info" x_positions_count="4"/>
<XY_CURVES_3D x_curve_id="plot_c" y_curve_id="plot_c" positions_count="20"/>
<COLOR_SURFACE_3D surface_id="plot_s" x_positions_count="5" y_positions_count="5" x_zoom="2"/>
</VIEW_3D>
</ROW>
)";

std::string ReadFixture() {
    std::ifstream file(std::filesystem::path(TEST_FIXTURES).parent_path().parent_path() /
                           "fixtures/strip.xml",
                       std::ios::binary);
    std::string text(std::istreambuf_iterator<char>(file), {});
    // Puts the extra elements just before the last closing tag, so they are part of the skin. If
    // the file can't be read there is no such tag, and insert throws instead of testing an empty
    // skin.
    return text.insert(text.rfind("</SKIN>"), Plots);
}

class HostileSkins : public SkinTest {
protected:
    // Clicks, drags and sets parameters, whatever the damaged skin has made of them. The places
    // suit the layout of the undamaged one; in others they may hit nothing.
    void Use() {
        Click({30, 20});
        Drag({120, 20}, {120, 0});
        // Copies of the names, not pointers to the objects: setting a value can remove items of a
        // collection, so each object is looked up again before it is used.
        std::vector<std::string> ids;
        ISkinModel& model = window.GetSkinUI().GetModel();
        ForEachObject(model.GetObjects(),
                      [&](const char* id, Korvo::Runtime::IDynamicObject&) { ids.push_back(id); });
        // Only ever shortens the list, so that a skin with very many objects doesn't use up the
        // time.
        ids.resize(std::min<std::size_t>(ids.size(), 100));
        // Silent while the odd values are set; the log that was there before is put back at the
        // end.
        Korvo::Core::IMessageLog* log = model.GetObjects().SetMessageLog(nullptr);
        for (const float value : {3.0f, -1e30f, 0.0f, 1.0f}) {
            for (const std::string& id : ids)
                if (auto* param = FindParamById(id.c_str(), model.GetObjects())) param->SetValue(value);
            // Lets timers and painting work with the new values before the next ones come.
            Wait(60);
        }
        model.GetObjects().SetMessageLog(log);
    }
};

constexpr double MaxSeconds = 60; // as in HostileModelsTest.cpp

} // namespace

TEST_F(HostileSkins, EndSoonAndStaySmall) {
    WriteStrip("knob.png", {20, 20}, 3);
    Mutator mutator(ReadFixture(), "hostile.xml");
    // Number 0 is the undamaged skin. It has to open, which shows that the elements themselves are
    // right, and its picture is saved.
    std::string text = "<!-- the skin itself -->" + ReadFixture();
    const int first = GetNumber("TESSEL_FUZZ_FIRST", 0), count = GetNumber("TESSEL_FUZZ_SKINS", 40);
    int opened = 0;
    for (int number = first; number < first + count; ++number) {
        // Depends on the number, which is how a single file can be asked for again.
        if (number > 0) text = mutator.Make(static_cast<unsigned>(number));
        if (count == 1) std::ofstream("hostile.xml", std::ios::binary) << text;
        SCOPED_TRACE("TESSEL_FUZZ_FIRST=" + std::to_string(number));
        // Sets the peak back to what is in use now, so the difference below is what this skin
        // needed at its height, without what was there before.
        const long long before = MemoryMeter::peak = MemoryMeter::used.load();
        const std::clock_t start = std::clock();
        const HangGuard guard(number);
        const bool isOpen = LoadFile(folder.Write("hostile.xml", text));
        if (number == 0) {
            EXPECT_TRUE(isOpen) << GetMessages();
            SavePicture("strip");
        }
        opened += isOpen;
        if (isOpen) Use();
        window.Destroy();
        EXPECT_LT(static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC, MaxSeconds);
        // The shift by 20 turns bytes into whole megabytes of 1024 * 1024.
        EXPECT_LT((MemoryMeter::peak - before) >> 20, 300);
        GetMessages();
    }
    // A short run may happen to have only skins that don't open, so it isn't judged.
    if (count >= 40) {
        EXPECT_GT(opened, 0) << "the files are damaged too much to be of use";
    }
}
