/*
 * Tests a chain that runs its parts one after another on the same buffers and publishes a chosen
 * part of their parameters as its own. CTestChain holds the parts as members and registers them in
 * its constructor; the order of those calls fixes both the path of the sound and the indices of
 * the parameters. Listeners at both ends note what reaches them, so a test can see the sound
 * inside the chain as well as its output. Other tests build smaller chains to look at shared
 * switches and at parameters that stay hidden.
 */
#include "Korvo/Audio/DSP/CFilterChain.h"
#include "TestFilters.h"

#include <gtest/gtest.h>

using namespace Korvo::Audio::DSP;

namespace {

// Reads the first channel and writes nothing.
class CListener : public TTestStrip<1> {
public:
    const IProcessInfo& GetProcessInfo() const override {
        // One input and no output: the chain has to pass the sound on around this part.
        static const CProcessInfo info(1, 0);
        return info;
    }
    IFilter* Clone() const override { return new CListener(*this); }
    float heard = 0;

protected:
    void ProcessBlock(const CProcessBlock& block) override {
        // The first sample of the block is enough, since the tests feed constants.
        heard = *block.inputs->GetAt(0)->GetSamples();
        ++processed;
    }
    void ProcessBlock(const IConstAudioStreams&, IAudioStreams&, int, const IParamsVariations*) override {}
};

// A stereo chain: listener, gain on the left only, gain on both, listener behind a switch.
struct CTestChain : CFilterChain {
    // The chain works on these very objects, which is why the tests can read heard and processed
    // from them. As members of the derived struct they are destroyed before the chain's own
    // destructor runs.
    CListener before, after;
    TTestStrip<1> left;
    TTestStrip<2> both;

    // Exposing and adding a switch act on the part added last. The chain's parameters thus become
    // 0 for the factor of left, 1 for the factor of both and 2 for the switch of after.
    CTestChain() {
        AddFilter(before);
        AddFilter(left);
        ExposeAllInputParams();
        AddFilter(both);
        ExposeInputParam(0);
        AddFilter(after);
        AddBypassSwitch("Analysis", true);
    }
    std::vector<Samples> Run(std::vector<Samples> sound, const IParamsVariations* variations = nullptr) {
        CTestStreams streams(sound);
        Process({&streams, &streams, static_cast<int>(sound[0].size()), variations});
        return sound;
    }
};

CParamsValues MakeValues(std::initializer_list<float> numbers) {
    CParamsValues values(static_cast<int>(numbers.size()));
    int index = 0;
    for (float number : numbers)
        values.SetValue(index++, number);
    return values;
}

const std::vector<Samples> ones = {Samples(4, 1.0f), Samples(4, 1.0f)};

TEST(FilterChain, RunsItsPartsInSeriesInPlace) {
    CTestChain chain;
    // The left channel gets 1 * 2 * 3 = 6, the right one only 1 * 3 = 3.
    chain.SetInputParamsValues(MakeValues({2, 3, 1}));
    EXPECT_EQ((std::vector<Samples>{Samples(4, 6.0f), Samples(4, 3.0f)}), chain.Run(ones));
    EXPECT_EQ(1, chain.before.heard);
    EXPECT_EQ(6, chain.after.heard);
    // The tails of the four parts add up, 1000 samples each, listeners included.
    EXPECT_EQ(4000, chain.GetTailLength());
    EXPECT_EQ(2, chain.GetProcessInfo().GetOutputsInfos().GetCount());
}

TEST(FilterChain, SwitchesAPartAtOneHalf) {
    CTestChain chain;
    EXPECT_STREQ("Analysis", chain.GetInputParamsInfos().GetAt(2)->GetName());
    // The last part already has a switch, so a second one is refused.
    EXPECT_EQ(-1, chain.AddBypassSwitch("Again", true));
    chain.SetInputParamsValues(MakeValues({1, 1, 0.5f}));
    chain.Run(ones);
    EXPECT_EQ(1, chain.after.heard);
    // With the factor 5 a listener still switched on would hear 5, so 0 can be neither that nor a
    // leftover from the first run.
    chain.SetInputParamsValues(MakeValues({5, 1, 0.4f}));
    chain.Run(ones);
    EXPECT_EQ(0, chain.after.heard); // fed silence
}

TEST(FilterChain, PartsThatShareASwitchStartInItsDefaultPosition) {
    CFilterChain chain;
    TTestStrip<2> first, second;
    chain.AddFilter(first);
    const int index = chain.AddBypassSwitch("M/S", false);
    chain.AddFilter(second);
    chain.BindToSwitch(index);
    // A part that ran, or was still fading out, would pull the ones below 1.
    first.factor = second.factor = 0.5f;
    bool applyDefaults = false;
    chain.SetSampleRate(48000, applyDefaults);
    std::vector<Samples> sound = ones;
    CTestStreams streams(sound);
    CDynamicParamsVariations variations(1, 1);
    chain.Process({&streams, &streams, 4, &variations});
    EXPECT_EQ(ones, sound); // no fade at the start
    EXPECT_EQ(1, chain.GetInputParamsInfos().GetCount());
}

TEST(FilterChain, MapsRampsAndKeepsDefaultsOfWhatIsNotPublished) {
    CFilterChain chain;
    TTestStrip<1> hidden, shown;
    chain.AddFilter(hidden);
    chain.AddFilter(shown);
    chain.ExposeInputParam(0);
    // Set behind the chain's back. The part publishes nothing, so along with the variations it
    // gets its default of 1; if the 9 survived, the output would be 36 instead of 4.
    hidden.factor = 9;
    CDynamicParamsVariations variations(2, 1);
    variations.GetStep(0).SetValue(0, 4);
    std::vector<Samples> sound = {Samples(2, 1.0f)};
    CTestStreams streams(sound);
    chain.Process({&streams, &streams, 2, &variations});
    EXPECT_EQ(Samples(2, 4.0f), sound[0]);
}

TEST(FilterChain, RingsAsLongAsAPartDoes) {
    CTestChain chain;
    std::vector<Samples> sound = {Samples(500), Samples(500)};
    CTestStreams streams(sound);
    EXPECT_TRUE(chain.ProcessSilence({nullptr, &streams, 500, nullptr}));
    // The gain on the left still rings, so its output counts as sound and this part processes all
    // 500 samples.
    EXPECT_EQ(500, chain.both.processed); // behind a part that sounds, all others process
}

TEST(FilterChain, ACloneStandsOnItsOwn) {
    auto original = std::make_unique<CTestChain>();
    original->SetInputParamsValues(MakeValues({2, 3, 1}));
    const std::unique_ptr<IFilter> clone(original->Clone());
    // With the original gone, names, values and parts must all come from the clone itself.
    original.reset();
    EXPECT_STREQ("Factor", clone->GetInputParamsInfos().GetAt(1)->GetName());
    EXPECT_STREQ("Analysis", clone->GetInputParamsInfos().GetAt(2)->GetName());
    std::vector<Samples> sound = ones;
    CTestStreams streams(sound);
    clone->Process({&streams, &streams, 4, nullptr});
    EXPECT_EQ((std::vector<Samples>{Samples(4, 6.0f), Samples(4, 3.0f)}), sound);
}

} // namespace
