/*
 * Scales one audio stream by a factor derived from a dB value. Values set between blocks go to
 * factors_[0], while the variations of a block can load all three factors, which then run as a
 * ramp without a dB conversion for each sample. The gain curve is taken from factors_[0] too, so
 * audio and curve share one state. Values given outside a block are dropped until the sample rate
 * is set.
 */
#include "Korvo/Audio/DSP/Filters/CGain.h"

#include "Korvo/Audio/DSP/CProcessInfo.h"
#include "Korvo/Core/CreateOrNull.h"
#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"
#include "Korvo/Math/FunctionsLibrary.h"

#include <algorithm>

namespace Korvo::Audio::DSP::Filters {

using namespace DataModel::Objects;

namespace {

const CParamsInfos& GetParams() {
    static const CParamsInfos infos = [] {
        CParamsInfos params(1);
        params.GetVector()[0] = CParamInfo("Gain", EParamType::Float, -60.0f, 60.0f, 0.0f, "dB", "",
                                           new CParamValueToText("%+.1f", "{value}"));
        return params;
    }();
    return infos;
}

const CCurvesInfos& GetCurves() {
    static const CCurvesInfos infos = [] {
        const CParamInfo frequency("Frequency", EParamType::Float, 20.0f, 22000.0f, 20.0f, "Hz", "");
        const CParamInfo gain("Gain", EParamType::Float, 0.01f, 100.0f, 1.0f, "dB", "");
        const CParamInfo phase("Phase", EParamType::Float, 0.0f, 1.0f, 0.0f, "", "");
        // The order has to match ConnectCurves: 0 is the gain, 1 the phase.
        CCurvesInfos curves(2);
        curves.GetVector()[0] = CCurveInfo("Frequency Response (Gain)", frequency, gain);
        curves.GetVector()[1] = CCurveInfo("Frequency Response (Phase)", frequency, phase);
        return curves;
    }();
    return infos;
}

} // namespace

CGain::CGain() {
    Assign(inputParamsInfos_, GetParams());
    Assign(outputCurvesInfos_, GetCurves());
    ConnectCurves();
}

// Members not named here start with their initial values from the header. The curve pointers are
// set anew, since copied ones would point into the other filter.
CGain::CGain(const CGain& other) : IFilter(), CBaseCoreDSPFilter(other) { ConnectCurves(); }

void CGain::ConnectCurves() {
    curves_.GetVector()[0] = &gainResponse_;
    curves_.GetVector()[1] = &phaseResponse_;
}

IFilter* CGain::Clone() const { return Core::CreateOrNull<CGain>(*this); }

const IConstProductInfo& CGain::GetProductInfo() const {
    static const CProductInfo info("Gain", "1", "Copyright (c) Wendrel", "");
    return info;
}

const IProcessInfo& CGain::GetProcessInfo() const {
    static const CProcessInfo info(1, 1);
    return info;
}

void CGain::SetFactor(int index, const IConstParamsValues& values) {
    if (values.GetCount() == 1) factors_[index] = Math::FunctionsLibrary::FromdB(values.GetValue(0));
}

void CGain::SetInputParamsValues(const IConstParamsValues& values) {
    if (sampleRate_ != 0.0) SetFactor(0, values);
}

void CGain::ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount,
                         const IParamsVariations* variations) {
    if (inputs.GetCount() < 1 || outputs.GetCount() < 1) return;
    const int steps = variations ? std::min(variations->GetStepsCount(), 3) : 0;
    for (int step = 0; step < steps; ++step)
        SetFactor(step, variations->GetStep(step));

    const float* input = inputs.GetAt(0)->GetSamples();
    float* output = outputs.GetAt(0)->GetSamples();
    const int inputStride = inputs.GetAt(0)->GetStride();
    const int outputStride = outputs.GetAt(0)->GetStride();
    // One step or none means a constant gain, and strides of 1 allow plain indexing.
    if (steps < 2 && inputStride == 1 && outputStride == 1) {
        const float gain = factors_[0];
        for (int i = 0; i < samplesCount; ++i)
            output[i] = input[i] * gain;
        return;
    }
    for (int i = 0; i < samplesCount; ++i) {
        *output = *input * factors_[0];
        // The highest step goes first, so the gain is multiplied by a rate that is already
        // updated. Steps of 0, 1 and 1 dB give the samples 0, 2 and 5 dB, as the rate grows to 2
        // and then 3 dB.
        for (int step = steps - 2; step >= 0; --step)
            factors_[step] *= factors_[step + 1];
        input += inputStride;
        output += outputStride;
    }
}

void CGain::UpdateOutputCurves() {
    // After a ramp this is the gain that follows the last sample. The phase stays 0, so its flag
    // is never raised here.
    if (gainResponse_.GetValue() != factors_[0]) {
        gainResponse_.SetValue(factors_[0]);
        curvesDirtyFlags_.GetVector()[0].SetDirty();
    }
    phaseResponse_.SetValue(0.0f);
}

} // namespace Korvo::Audio::DSP::Filters
