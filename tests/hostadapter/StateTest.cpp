// States that come and go while the host does something else.
#include "hostadapter/CRTASEffectProcess.h"
#include "tests/Audio/Plugin/TestPlugin.h"

#include <gtest/gtest.h>

#include <functional>

using namespace KorvoExt::RTASPlugin;
using namespace Korvo::Audio;

namespace {

// Outlives the filters and effects of all tests, which matters because GetProductInfo gives out a
// reference to it.
const Korvo::DataModel::Objects::CProductInfo Info("Balance", "", "", "");

// Two gains that make up for each other, so that half a state is heard.
class Balance : public DSP::CBaseCoreDSPFilter {
public:
    // Index 0 is "Boost" and index 1 is "Cut". ProcessBlock and the states of StateTest::Make rely
    // on this order.
    Balance() {
        inputParamsInfos_.SetCount(2);
        for (int i = 0; i < 2; ++i)
            inputParamsInfos_.GetVector()[i] =
                Plugin::CParamInfo(i ? "Cut" : "Boost", Plugin::EParamType::Float, 1, 9, 1, "", "");
    }
    DSP::IFilter* Clone() const override { return new Balance(*this); }
    const Korvo::DataModel::Objects::IConstProductInfo& GetProductInfo() const override { return Info; }
    const DSP::IProcessInfo& GetProcessInfo() const override {
        static const DSP::CProcessInfo info(1, 1);
        return info;
    }
    using CBaseCoreDSPFilter::ProcessBlock;
    // Values are taken from the first step alone, and without variations the old ones stay. On an
    // input of 1, gains of 4 and 4 give exactly 1, while one of them without the other gives 4 or
    // 0.25.
    void ProcessBlock(const DSP::CProcessBlock& block) override {
        if (block.variations) boost = block.variations->GetStep(0).GetValue(0);
        if (block.variations) cut = block.variations->GetStep(0).GetValue(1);
        for (int i = 0; i < block.samplesCount; ++i)
            block.outputs->GetAt(0)->GetSamples()[i] = block.inputs->GetAt(0)->GetSamples()[i] * boost / cut;
    }
    // Public, so that tests can see which values have reached the audio side.
    float boost = 1, cut = 1;
};

// Does the part of the host: it fills in the fields and makes the calls that an effect needs
// before its first block.
struct Effect : CRTASEffectProcess {
    Effect(std::unique_ptr<Balance> filter, IEffectHost& host)
        : CRTASEffectProcess(std::move(filter), nullptr, Info, 50) {
        host_ = &host;
        inputs_ = outputs_ = 1;
        SetSampleRate(44100);
        CreateControls();
        Initialize();
    }
    // A constant of 1. Answers how loud it gets.
    float Play(int blocks = 1) {
        float peak = 0;
        for (; blocks > 0; --blocks) {
            float samples[64];
            std::fill_n(samples, 64, 1.0f);
            float* channel = samples;
            // Input and output are the same buffer, so it is filled with ones again for each
            // block. Moving position_ on makes the blocks follow each other.
            RenderAudio(&channel, &channel, 64);
            position_ += 64;
            peak = std::max(peak, *std::max_element(samples, samples + 64));
        }
        return peak;
    }
};

class StateTest : public testing::Test, private IEffectHost {
protected:
    static std::string Make(const char* boost, const char* cut, const char* bypass = "0") {
        return std::string("<Preset><bypass>") + bypass + "</bypass><inputParams><paramCount>2</paramCount>" +
               "<param0>" + boost + "</param0><param1>" + cut + "</param1></inputParams></Preset>";
    }
    // The vector starts as zeros and has one byte more than header and text, which ends the text
    // with a zero. The size counts all three parts. The buffer is gone after this call.
    void Load(const std::string& state) {
        std::vector<char> bytes(HOST_CHUNK_HEADER + state.size() + 1);
        auto& chunk = reinterpret_cast<SPlugInChunk&>(*bytes.data());
        chunk.size = static_cast<int32_t>(bytes.size());
        std::copy(state.begin(), state.end(), bytes.begin() + HOST_CHUNK_HEADER);
        effect.SetChunk(MakeHostId("wndr"), &chunk);
    }

    // Does nothing at first but is never empty: SetControl calls it without a check, and an empty
    // function would throw.
    std::function<void()> onControl = [] {}; // when the plug-in moves one; the host answers later

private:
    void SetControl(int, int32_t) override { onControl(); }
    void TouchControl(int) override {}
    void ReleaseControl(int) override {}
    void SendMidi(const unsigned char*, int) override {}
    HostError RegisterMidi() override { return HOST_OK; }
    HostError RegisterMidiNode(const char*, bool) override { return HOST_OK; }

    // For the user's settings, which the first instance looks for.
    const Plugin::TestFiles home_;
    // Members are made in the order of their declaration, so the variable is set before the effect
    // below is constructed.
    const int isHomeSet_ = setenv("XDG_CONFIG_HOME", home_.root.c_str(), 1);

protected:
    // The effect owns the filter; this reference only looks into it and is valid as long as the
    // effect lives. It must be declared first, as the effect's initializer takes its address.
    Balance& filter = *new Balance;
    Effect effect{std::unique_ptr<Balance>(&filter), *this};
};

// Loading moves two controls, and a block is played within each call. Had one gain of the new
// state arrived alone, that block would give 4 or 0.25 instead of 1.
TEST_F(StateTest, BlocksInTheMiddleHearNothingOfIt) {
    int blocks = 0;
    onControl = [&] {
        EXPECT_EQ(effect.Play(), 1);
        ++blocks;
    };
    Load(Make("4", "4"));
    EXPECT_EQ(blocks, 2);
    EXPECT_EQ(effect.Play(), 1);
    EXPECT_EQ(filter.boost, 4);

    // The host's answer throws halfway through a state. The next state must reach the filter all
    // the same.
    onControl = [] { throw std::bad_alloc(); };
    EXPECT_THROW(Load(Make("5", "5")), std::bad_alloc);
    onControl = [] {};
    Load(Make("6", "6"));
    effect.Play();
    EXPECT_EQ(filter.boost, 6) << "deaf since a state failed";
}

// The state brings a gain of 8 together with its bypass. Play answers the loudest of 20 blocks, so
// even a first block with that gain would fail.
TEST_F(StateTest, BringsItsBypassAtOnce) {
    effect.Play();
    Load(Make("8", "1", "1"));
    EXPECT_NEAR(effect.Play(20), 1, 1e-5);
}

// The text of "2.5" sets the measured size. "3.125" is two characters longer: the first GetChunk
// still gives the measured state, the second wants the current one and fails without touching the
// buffer. "4" is two characters shorter than "2.5" and fits, hence size - 2.
TEST_F(StateTest, FitsIntoWhatTheHostMeasured) {
    const int32_t id = MakeHostId("wndr");
    Load(Make("2.5", "1"));
    int32_t size = 0;
    ASSERT_EQ(effect.GetChunkSize(id, &size), HOST_OK);
    std::vector<char> bytes(size);
    auto& chunk = reinterpret_cast<SPlugInChunk&>(*bytes.data());
    // The "<" behind the value keeps "4" from being found in a longer number such as "4.5".
    const auto holds = [&](const char* boost) {
        return std::string(chunk.data).find("<param0>" + std::string(boost) + "<") != std::string::npos;
    };

    Load(Make("3.125", "1"));
    EXPECT_EQ(effect.GetChunk(id, &chunk), HOST_OK);
    EXPECT_TRUE(holds("2.5")) << "as measured";
    EXPECT_EQ(effect.GetChunk(id, &chunk), HOST_FAILED) << "there is no room for it";
    EXPECT_TRUE(holds("2.5"));
    Load(Make("4", "1"));
    EXPECT_EQ(effect.GetChunk(id, &chunk), HOST_OK);
    EXPECT_TRUE(holds("4")) << "as it is now";
    EXPECT_EQ(chunk.size, size - 2);
}

} // namespace
