// A skin opens while the user waits: ten thousand elements have to load in well under a second, and a file of
// twice the size may take twice the time.
#include "Korvo/CoreUtilities/CMemMessageLog.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/Model/CSkinModel.h"
#include "tests/SkinEngine/SkinFolder.h"

#include <benchmark/benchmark.h>

using namespace Korvo;
using namespace Korvo::SkinEngine;

namespace {

// Five elements for each channel, as panels have them.
std::string MakeModel(int elements) {
    std::string text = "<MODEL>";
    for (int i = 0; i < elements / 5; ++i) {
        const std::string id = "channel" + std::to_string(i);
        text += "<PARAM id='" + id + "' name='Level' min='-60' max='20' unit='dB' persistent='true'/>" +
                "<FORMULA_PARAM id='" + id + ".gain' formula='10 ^ (" + id + " / 20)' exposed='true'/>" +
                "<STRING id='" + id + ".text'/>" + "<PARAM_TO_STRING_LINK from='" + id + "' to='" + id +
                ".text'/><PARAM_LINK id='" + id + ".tie' from='" + id +
                "' to='master' trigger_condition='modify'/>";
    }
    return text + "<PARAM id='master' min='-60' max='20'/></MODEL>";
}

void Load(benchmark::State& state, const std::string& text, int elements) {
    SkinFolder folder;
    const std::string path = folder.Write("bench.model", text);
    for (auto _ : state) {
        CoreUtilities::CMemMessageLog log;
        CSkinModel model(nullptr, nullptr, &log);
        CSkinParser parser(&log);
        if (!CSkinModelFactory(&log, &parser, &model, nullptr).Parse(path.c_str()))
            state.SkipWithError("the file doesn't load");
    }
    state.SetComplexityN(elements);
}

void LoadModel(benchmark::State& state) {
    const int elements = static_cast<int>(state.range(0));
    Load(state, MakeModel(elements), elements);
}
BENCHMARK(LoadModel)->Arg(10000)->Arg(20000)->Arg(40000)->Unit(benchmark::kMillisecond)->Complexity();

// The same channels as the items of a collection.
void LoadCollection(benchmark::State& state) {
    const int items = static_cast<int>(state.range(0)) / 5;
    Load(state,
         "<MODEL><COLLECTION id='c' count='" + std::to_string(items) +
             "'><PARAM id='$item_id$.level' persistent='true'/><PARAM id='$item_id$.peak' persistent='true'/>"
             "<STRING id='$item_id$.text'/><PARAM_TO_STRING_LINK from='$item_id$.level' to='$item_id$.text'/>"
             "<PARAM_LINK from='$item_id$.level' to='$item_id$.peak'/></COLLECTION></MODEL>",
         items * 5);
}
BENCHMARK(LoadCollection)->Arg(2500)->Arg(5000)->Arg(10000)->Unit(benchmark::kMillisecond)->Complexity();

} // namespace
