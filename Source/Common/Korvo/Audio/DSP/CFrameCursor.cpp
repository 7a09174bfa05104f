/*
 * Gives a filter plain arrays, whatever strides the streams have. Take notes pointers and strides
 * for one block; if all streams are contiguous and present, these pointers are used directly.
 * Otherwise each piece goes through Gather, the filter's function and Scatter in turn. The noted
 * pointers belong to the block's streams, so Take has to come first for every block.
 */
#include "Korvo/Audio/DSP/CFrameCursor.h"

namespace Korvo::Audio::DSP {

// Input and output share the pieces, so the larger of both counts is enough.
CFrameCursor::CFrameCursor(int inputsCount, int outputsCount)
    : inputs_(static_cast<std::size_t>(inputsCount)),
      inputStrides_(inputs_.size()),
      outputs_(static_cast<std::size_t>(outputsCount)),
      outputStrides_(outputs_.size()),
      pieces_(std::max(inputsCount, outputsCount)) {}

CFrameCursor::CPieces::CPieces(int count)
    : samples(static_cast<std::size_t>(count) * PieceLength), channels(static_cast<std::size_t>(count)) {
    // These point into samples, so channel 2 begins at 2 * 64 = 128. A copy must build its own
    // pointers, as copied ones would lead into the other object.
    for (std::size_t i = 0; i < channels.size(); ++i)
        channels[i] = samples.data() + i * PieceLength;
}

bool CFrameCursor::Take(const IConstAudioStreams& inputs, IAudioStreams* outputs) {
    const int inputsCount = static_cast<int>(inputs_.size());
    const int outputsCount = static_cast<int>(outputs_.size());
    // Missing outputs count as none, which suits a cursor made for inputs only. Surplus streams
    // are ignored.
    if (inputs.GetCount() < inputsCount || (outputs ? outputs->GetCount() : 0) < outputsCount) return false;
    for (int i = 0; i < inputsCount; ++i) {
        inputs_[static_cast<std::size_t>(i)] = inputs.GetAt(i)->GetSamples();
        inputStrides_[static_cast<std::size_t>(i)] = inputs.GetAt(i)->GetStride();
    }
    for (int i = 0; i < outputsCount; ++i) {
        outputs_[static_cast<std::size_t>(i)] = outputs->GetAt(i)->GetSamples();
        outputStrides_[static_cast<std::size_t>(i)] = outputs->GetAt(i)->GetStride();
    }
    return true;
}

// Empty lists pass these tests, so a cursor without outputs can still take the direct way.
bool CFrameCursor::AreArrays() const {
    const auto isOne = [](int stride) { return stride == 1; };
    const auto isGiven = [](const float* samples) { return samples != nullptr; };
    return std::all_of(inputStrides_.begin(), inputStrides_.end(), isOne) &&
           std::all_of(outputStrides_.begin(), outputStrides_.end(), isOne) &&
           std::all_of(inputs_.begin(), inputs_.end(), isGiven) &&
           std::all_of(outputs_.begin(), outputs_.end(), isGiven);
}

void CFrameCursor::Gather(int first, int count) {
    for (std::size_t channel = 0; channel < inputs_.size(); ++channel) {
        const float* input = inputs_[channel];
        float* piece = pieces_.channels[channel];
        const std::ptrdiff_t stride = inputStrides_[channel];
        // A null input reads as silence, and a stride of 0 repeats one sample for the whole piece.
        if (!input || stride == 0)
            std::fill_n(piece, count, input ? *input : 0.0f); // mostly silence
        else
            for (int i = 0; i < count; ++i)
                piece[i] = input[(first + i) * stride];
    }
}

// The function has to write each output: a piece it leaves alone still holds input or an earlier
// piece, and that would be written out here. Null outputs are skipped.
void CFrameCursor::Scatter(int first, int count) const {
    for (std::size_t channel = 0; channel < outputs_.size(); ++channel) {
        float* output = outputs_[channel];
        const float* piece = pieces_.channels[channel];
        const std::ptrdiff_t stride = outputStrides_[channel];
        if (output && stride == 1)
            std::copy_n(piece, count, output + first);
        else
            for (int i = 0; output && i < count; ++i)
                output[(first + i) * stride] = piece[i];
    }
}

} // namespace Korvo::Audio::DSP
