#include "Korvo/Audio/DSP/StreamFunctions.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace Korvo::Audio::DSP {

namespace {

float CrossFadeStream(const IAudioStream& dryStream, const IAudioStream& wetStream, IAudioStream& output,
                      int samplesCount, float position, float step) {
    const float* dry = dryStream.GetSamples();
    const float* wet = wetStream.GetSamples();
    float* target = output.GetSamples();
    const int dryStride = dryStream.GetStride();
    const int wetStride = wetStream.GetStride();
    const int targetStride = output.GetStride();
    for (int i = 0; i < samplesCount; ++i) {
        *target = (*wet - *dry) * position + *dry;
        position = std::clamp(position + step, 0.0f, 1.0f);
        dry += dryStride;
        wet += wetStride;
        target += targetStride;
    }
    return position;
}

} // namespace

void ClearStreams(IAudioStreams& outputs) {
    for (int i = 0; i < outputs.GetCount(); ++i) {
        IAudioStream& stream = *outputs.GetAt(i);
        float* samples = stream.GetSamples();
        const int count = stream.GetSamplesCount();
        const int stride = stream.GetStride();
        if (!samples) continue;
        if (stride == 1) {
            std::fill(samples, samples + count, 0.0f);
            continue;
        }
        for (int j = 0; j < count; ++j)
            samples[static_cast<std::ptrdiff_t>(j) * stride] = 0.0f;
    }
}

void CopyStream(const IAudioStream& input, IAudioStream& output, int samplesCount) {
    static const float silence = 0.0f;
    const float* source = input.GetSamples();
    float* target = output.GetSamples();
    int sourceStride = input.GetStride();
    const int targetStride = output.GetStride();
    if (!target || samplesCount <= 0 || (target == source && targetStride == sourceStride)) return;
    if (!source) {
        source = &silence;
        sourceStride = 0;
    }
    if (sourceStride == 1 && targetStride == 1) {
        std::memmove(target, source, sizeof(float) * static_cast<std::size_t>(samplesCount));
        return;
    }
    if (sourceStride == 0 && targetStride == 1) { // mostly silence
        std::fill_n(target, samplesCount, *source);
        return;
    }
    for (int i = 0; i < samplesCount; ++i) {
        *target = *source;
        source += sourceStride;
        target += targetStride;
    }
}

void CopySound(const IAudioStream& input, float* target, int samplesCount, int first) {
    const float* source = input.GetSamples();
    if (!source) {
        std::fill_n(target, samplesCount, 0.0f);
        return;
    }
    const int stride = input.GetStride();
    source += static_cast<std::ptrdiff_t>(first) * stride;
    constexpr float Largest = 0x1p100f; // 170 dB below overflow
    if (stride == 1)
        for (int i = 0; i < samplesCount; ++i)
            target[i] = std::fabs(source[i]) < Largest ? source[i] : 0.0f;
    else
        for (int i = 0; i < samplesCount; ++i)
            target[i] = std::fabs(source[static_cast<std::ptrdiff_t>(i) * stride]) < Largest
                            ? source[static_cast<std::ptrdiff_t>(i) * stride]
                            : 0.0f;
}

void CopyStreams(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount) {
    const int count = std::min(inputs.GetCount(), outputs.GetCount());
    for (int i = 0; i < count; ++i)
        CopyStream(*inputs.GetAt(i), *outputs.GetAt(i), samplesCount);
}

bool CrossFadeStreams(const IConstAudioStreams& dry, const IConstAudioStreams& wet, IAudioStreams& outputs,
                      int samplesCount, float& position, float step) {
    const int count = std::min({dry.GetCount(), wet.GetCount(), outputs.GetCount()});
    float reached = position;
    for (int i = 0; i < count; ++i)
        reached =
            CrossFadeStream(*dry.GetAt(i), *wet.GetAt(i), *outputs.GetAt(i), samplesCount, position, step);
    position = reached;
    return position != 0.0f && position != 1.0f;
}

bool IsStreamSilent(const IAudioStream& stream) {
    constexpr float LoudestSilence = 1e-10f;
    const float* samples = stream.GetSamples();
    const int count = stream.GetSamplesCount();
    const int stride = stream.GetStride();
    // Whole runs without a branch let the compiler compare several samples at once.
    constexpr int Run = 64;
    for (int first = 0; first < count; first += Run) {
        const int end = std::min(count, first + Run);
        int loud = 0;
        if (stride == 1)
            for (int i = first; i < end; ++i)
                loud |= std::fabs(samples[i]) > LoudestSilence;
        else
            for (int i = first; i < end; ++i)
                loud |= std::fabs(samples[static_cast<std::ptrdiff_t>(i) * stride]) > LoudestSilence;
        if (loud) return false;
    }
    return true;
}

bool AreStreamsSilent(const IConstAudioStreams& streams) {
    for (int i = 0; i < streams.GetCount(); ++i)
        if (!IsStreamSilent(*streams.GetAt(i))) return false;
    return true;
}

} // namespace Korvo::Audio::DSP
