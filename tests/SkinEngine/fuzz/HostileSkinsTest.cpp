// The same for skins, whose windows are built, used and changed: see HostileModelsTest.cpp. A single one
// again: TESSEL_FUZZ_FIRST=4711 TESSEL_FUZZ_SKINS=1.
#include "../Elements/SkinFixture.h"
#include "MemoryMeter.h"
#include "Mutator.h"

#include <csignal>
#include <ctime>
#include <fstream>
#include <unistd.h>

using namespace Korvo::SkinEngine;

namespace {

int GetNumber(const char* variable, int usual) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : usual;
}

std::string ReadFixture() {
    std::ifstream file(std::filesystem::path(TEST_FIXTURES).parent_path().parent_path() /
                           "fixtures/strip.xml",
                       std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

class HostileSkins : public SkinTest {
protected:
    void Use() {
        Click({30, 20});
        Drag({120, 20}, {120, 0});
        std::vector<std::string> ids;
        ISkinModel& model = window.GetSkinUI().GetModel();
        ForEachObject(model.GetObjects(),
                      [&](const char* id, Korvo::Runtime::IDynamicObject&) { ids.push_back(id); });
        ids.resize(std::min<std::size_t>(ids.size(), 100));
        Korvo::Core::IMessageLog* log = model.GetObjects().SetMessageLog(nullptr);
        for (const float value : {3.0f, -1e30f, 0.0f, 1.0f}) {
            for (const std::string& id : ids)
                if (auto* param = FindParamById(id.c_str(), model.GetObjects())) param->SetValue(value);
            Wait(60);
        }
        model.GetObjects().SetMessageLog(log);
    }
};

#ifdef __SANITIZE_ADDRESS__
constexpr double MaxSeconds = 60; // on a busy machine
#else
constexpr double MaxSeconds = 2;
#endif

} // namespace

TEST_F(HostileSkins, EndSoonAndStaySmall) {
    WriteStrip("knob.png", {20, 20}, 3);
    Mutator mutator(ReadFixture(), "hostile.xml");
    std::string text = "<!-- the skin itself -->" + ReadFixture();
    const int first = GetNumber("TESSEL_FUZZ_FIRST", 0), count = GetNumber("TESSEL_FUZZ_SKINS", 150);
    int opened = 0;
    for (int number = first; number < first + count; ++number) {
        if (number > 0) text = mutator.Make(static_cast<unsigned>(number));
        if (count == 1) std::ofstream("hostile.xml", std::ios::binary) << text;
        SCOPED_TRACE("TESSEL_FUZZ_FIRST=" + std::to_string(number));
        const long long before = MemoryMeter::peak = MemoryMeter::used.load();
        const std::clock_t start = std::clock();
        alarm(120);
        const bool isOpen = LoadFile(folder.Write("hostile.xml", text));
        if (number == 0) {
            EXPECT_TRUE(isOpen) << GetMessages();
            SavePicture("strip");
        }
        opened += isOpen;
        if (isOpen) Use();
        window.Destroy();
        EXPECT_LT(static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC, MaxSeconds);
        EXPECT_LT((MemoryMeter::peak - before) >> 20, 300);
        GetMessages();
    }
    alarm(0);
    if (count >= 100) {
        EXPECT_GT(opened, count / 15) << "the files are damaged too much to be of use";
    }
}
