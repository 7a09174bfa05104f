// Model files come from anybody, and are opened in a process that holds hours of somebody's work. Each file
// that the mutator makes is loaded, used, saved and restored, soon and with little memory. More files than
// usual: TESSEL_FUZZ_FILES=100000; a single one again, which is also written to hostile.model:
// TESSEL_FUZZ_FIRST=4711 TESSEL_FUZZ_FILES=1.
#include "HangGuard.h"
#include "Korvo/Serialization/CMemDataObject.h"
#include "MemoryMeter.h"
#include "Mutator.h"

#include <gtest/gtest.h>

#include "../ModelFixture.h"

#include <ctime>
#include <fstream>
#include <limits>

using namespace Korvo;
using namespace Korvo::SkinEngine;

namespace {

int GetNumber(const char* variable, int usual) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : usual;
}

// Of the other tests of this library.
std::string ReadFixture(const char* name) {
    const auto folder = std::filesystem::path(TEST_FIXTURES).parent_path().parent_path() / "fixtures";
    std::ifstream file(folder / name, std::ios::binary);
    if (!file) throw std::runtime_error(std::string("missing: ") + name);
    return {std::istreambuf_iterator<char>(file), {}};
}

int CountObjects(CSkinModel& model) {
    int count = 0;
    ForEachObject(model.GetObjects(), [&](const char*, Runtime::IDynamicObject&) { ++count; });
    return count;
}

void Use(ModelFixture& test, bool greedily) {
    using namespace DataModel::Objects;
    std::vector<std::string> ids;
    ForEachObject(test.model.GetObjects(),
                  [&](const char* id, Runtime::IDynamicObject&) { ids.push_back(id); });
    ids.resize(std::min<std::size_t>(ids.size(), 200));
    Core::IMessageLog* log = test.model.GetObjects().SetMessageLog(nullptr);
    // A huge count makes as many items as there may be, which takes the longest.
    for (const float value : {5.0f, greedily ? std::numeric_limits<float>::max() : -1.0f, 0.0f}) {
        for (const std::string& id : ids) {
            // Looked up anew: a count may have removed it.
            if (auto* param = FindParamById(id.c_str(), test.model.GetObjects())) param->SetValue(value);
            if (auto* text = FindStringById(id.c_str(), test.model.GetObjects())) text->SetValue("text");
            if (auto* curve = FindConstCurveById(id.c_str(), test.model.GetObjects()))
                curve->GetValue().Evaluate(1);
        }
        test.timers.Tick();
    }
    test.model.GetObjects().SetMessageLog(log);
}

// Of processor time. The slowest takes one, and three times that under a sanitizer or on a busy machine.
constexpr double MaxSeconds = 30;

} // namespace

TEST(HostileModels, EndSoonAndStaySmall) {
    Mutator mutator(ReadFixture("monitor.model"), "hostile.model");
    SkinFolder folder;
    folder.Write("parts/faders.xml", ReadFixture("parts/faders.xml"));
    folder.Write("parts/buttons.xml", ReadFixture("parts/buttons.xml"));
    const int first = GetNumber("TESSEL_FUZZ_FIRST", 0), count = GetNumber("TESSEL_FUZZ_FILES", 600);
    int made = 0; // models with something in them
    for (int number = first; number < first + count; ++number) {
        const std::string text = mutator.Make(static_cast<unsigned>(number));
        if (count == 1) std::ofstream("hostile.model", std::ios::binary) << text;
        const std::string path = folder.Write("hostile.model", text);
        const HangGuard guard(number);
        const long long before = MemoryMeter::peak = MemoryMeter::used.load();
        const std::clock_t start = std::clock(); // of this process: others may keep the machine busy
        {
            ModelFixture test;
            test.LoadFile(path);
            made += CountObjects(test.model) > 10;
            Serialization::CMemDataObject state;
            test.model.Serialize(state);
            Use(test, number % 1500 == 0);
            test.model.DeSerialize(state);
        }
        const double seconds = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
        EXPECT_LT(seconds, MaxSeconds) << "TESSEL_FUZZ_FIRST=" << number;
        EXPECT_LT((MemoryMeter::peak - before) >> 20, 300) << "TESSEL_FUZZ_FIRST=" << number;
    }

    if (count >= 500) {
        EXPECT_GT(made, count / 4) << "the files are damaged too much to be of use";
    }
}
