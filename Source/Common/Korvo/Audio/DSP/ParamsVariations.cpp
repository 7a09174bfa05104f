#include "Korvo/Audio/DSP/ParamsVariations.h"

namespace Korvo::Audio::DSP {

namespace {

bool MovesNothing(const CDynamicParamsValues& step) {
    for (int i = 0; i < step.GetCount(); ++i)
        if (step.GetValue(i) != 0.0f) return false; // a NaN counts as movement
    return true;
}

} // namespace

void CDynamicParamsVariations::TrimZeroSteps() {
    int count = steps_.GetSize();
    while (count > 1 && MovesNothing(steps_[count - 1]))
        --count;
    steps_.SetSize(count, false);
}

} // namespace Korvo::Audio::DSP
