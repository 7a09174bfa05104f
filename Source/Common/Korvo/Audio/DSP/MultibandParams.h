// The flat parameter list of a multiband filter, built from the descriptions of one band's filter:
//
//     Bands; B1 Bypass, B1 Mute, B1 Solo, B1 ..., Freq 1-2, Slope 1-2; B2 Bypass, ...
//
// The last band has no crossover above it. The host, skins and stored settings address parameters by these
// indices.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/HighestOrder.h"
#include "Korvo/Audio/DSP/Descriptions.h"
#include "Korvo/Audio/DSP/IFilter.h"

namespace Korvo::Audio::DSP {

// Of every crossover.
struct CCrossoverSettings {
    float minFrequency = 20.0f; // Hz
    float maxFrequency = 22000.0f;
    int slopesCount = Algorithm::HighestOrder;
    int defaultSlope = 4;
};
static_assert(CCrossoverSettings{}.slopesCount <= Algorithm::HighestOrder);

struct CMultibandDeclaration : CCrossoverSettings {
    bool bypassSwitch = true;
    bool muteSwitch = true;
    bool soloSwitch = true;
    int significantDigits = 2; // of the default frequencies; 0 or less leaves them unrounded
};

// Where a value lies when all three switches are declared and a band's filter has `bandParams` parameters.
class CMultibandLayout {
public:
    explicit CMultibandLayout(int bandParams) : stride_(bandParams + 5) {}

    static int GetBands() { return 0; }
    int GetBypass(int band) const { return 1 + band * stride_; }
    int GetMute(int band) const { return 2 + band * stride_; }
    int GetSolo(int band) const { return 3 + band * stride_; }
    int GetBandParams(int band) const { return 4 + band * stride_; }
    int GetFrequency(int crossover) const { return (crossover + 1) * stride_ - 1; }
    int GetSlope(int crossover) const { return (crossover + 1) * stride_; }

private:
    int stride_;
};

// Both append to what the collection holds.
void DeclareCrossoverParams(CParamsInfos& target, const CMultibandDeclaration& declaration,
                            const IParamsInfos& bandParams, int bands);
void DeclareBandParams(CParamsInfos& target, const IParamsInfos& bandOutputs, int bands);

} // namespace Korvo::Audio::DSP
