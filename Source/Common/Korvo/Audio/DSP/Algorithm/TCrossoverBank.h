// The crossovers of one audio channel and the all-passes that keep the sum of its bands in phase.
//
// A crossover splits x into low = LP(LP(x)) and high = AP(x) - low, where AP has the poles of LP. So low +
// high is x through an all-pass, flat at every frequency. The next crossover splits the high part again; when
// the bands are summed, the sum so far passes the all-pass of each further crossover, so that every band has
// gone through the same ones.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/TButterworthFilter.h"

namespace Korvo::Audio::DSP::Algorithm {

struct TCrossover {
    TButterworthFilter<float> lowPass1{0};
    TButterworthFilter<float> lowPass2{0};
    TButterworthFilter<float> allPass{0};

    void Reserve(int maxOrder) {
        lowPass1.Reserve(maxOrder);
        lowPass2.Reserve(maxOrder);
        allPass.Reserve(maxOrder);
        SetOrder(maxOrder);
    }
    void SetOrder(int order) {
        lowPass1.SetOrder(order);
        lowPass2.SetOrder(order);
        allPass.SetOrder(order);
    }
    void ClearState() {
        lowPass1.ClearState();
        lowPass2.ClearState();
        allPass.ClearState();
    }
    void DesignLowPassAndAllPass(const CDesignAngle& angle) {
        lowPass1.DesignLowPass(angle);
        allPass.DesignAllPass(angle);
        lowPass2.CopyCoefficients(lowPass1);
    }
    void DesignLowPassAndAllPass(float w) { DesignLowPassAndAllPass(CDesignAngle(w)); }
    void CopyCoefficients(const TCrossover& source) {
        lowPass1.CopyCoefficients(source.lowPass1);
        lowPass2.CopyCoefficients(source.lowPass2);
        allPass.CopyCoefficients(source.allPass);
    }

    struct CBands {
        float low;
        float high;
    };
    CBands Split(float x) {
        const float low = lowPass2.ProcessSample(lowPass1.ProcessSample(x));
        return {low, FlushSubnormal(allPass.ProcessSample(x) - low)};
    }
};

class CCrossoverLanes;

struct TCrossoverBank {
    // Lanes that still hold these filters as their last run left them, and the number of that run. Whoever
    // changes a filter makes them let go.
    struct CHolder {
        const CCrossoverLanes* lanes = nullptr;
        unsigned run = 0;
    };

    TCrossoverBank(int maxOrder, int maxBands);

    void SetBandsInUse(int bands);
    void ClearState();
    // Of a crossover together with its merge all-pass. A design has to follow a change of the order.
    void SetOrder(int crossover, int order);
    void Design(int crossover, const CDesignAngle& angle);

    std::vector<TCrossover> crossovers; // one between each two bands
    int crossoversInUse;
    // The sum passes mergeAllPasses[m] before band m + 1 is added. It has the coefficients of crossover m
    // + 1.
    std::vector<TButterworthFilter<float>> mergeAllPasses;
    int mergeAllPassesInUse;
    CHolder crossoversHolder, mergeAllPassesHolder;

private:
    void LetGo() { crossoversHolder = mergeAllPassesHolder = CHolder(); }
};

} // namespace Korvo::Audio::DSP::Algorithm
