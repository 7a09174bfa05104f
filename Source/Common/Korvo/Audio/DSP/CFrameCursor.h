// Walks the streams of a block side by side, for filters that mix their channels or only read them. Each
// filter keeps one, made for its number of inputs and outputs.
//
//     cursor_.Run(inputs, &outputs, samplesCount, [](const float* const* in, float* const* out, int count) {
//         for (int i = 0; i < count; ++i) out[0][i] = in[0][i] + in[1][i];
//     });
//
// The function gets plain arrays, one for each channel. It may be called for several pieces of the block one
// after the other, and `out` may be the arrays of `in`.
#pragma once

#include "Korvo/Audio/DSP/IAudioStream.h"

#include <algorithm>
#include <vector>

namespace Korvo::Audio::DSP {

class CFrameCursor {
public:
    CFrameCursor(int inputsCount, int outputsCount);

    // Does nothing when there are fewer streams than the filter has.
    template <class P>
    void Run(const IConstAudioStreams& inputs, IAudioStreams* outputs, int samplesCount, P process) {
        if (!Take(inputs, outputs)) return;
        if (AreArrays()) {
            process(inputs_.data(), outputs_.data(), samplesCount);
            return;
        }
        for (int first = 0; first < samplesCount; first += PieceLength) {
            const int count = std::min(samplesCount - first, PieceLength);
            Gather(first, count);
            process(pieces_.channels.data(), pieces_.channels.data(), count);
            Scatter(first, count);
        }
    }

private:
    static constexpr int PieceLength = 64; // short, since every filter keeps one

    // Points the cursor at the streams; false when there are too few.
    bool Take(const IConstAudioStreams& inputs, IAudioStreams* outputs);
    bool AreArrays() const;
    void Gather(int first, int count);
    void Scatter(int first, int count) const;

    std::vector<const float*> inputs_;
    std::vector<int> inputStrides_;
    std::vector<float*> outputs_;
    std::vector<int> outputStrides_;
    // One piece of each channel. Copies of the cursor have their own.
    struct CPieces {
        explicit CPieces(int channels);
        CPieces(const CPieces& other) : CPieces(static_cast<int>(other.channels.size())) {}
        CPieces& operator=(const CPieces&) = delete;

        std::vector<float> samples;
        std::vector<float*> channels;
    };
    CPieces pieces_;
};

} // namespace Korvo::Audio::DSP
