// Any number of silent inputs without a buffer.
#pragma once

#include "Korvo/Audio/DSP/IAudioStream.h"

namespace Korvo::Audio::DSP {

// Serves silence of any length from one stored float: with a stride of 0 every index lands on
// zero_, so sample 100 is read at 100 * 0 = 0. Writers get null instead, since a write through
// that address would change what all readers hear.
class CEmptyStream : public virtual IAudioStream {
public:
    explicit CEmptyStream(int samplesCount) : samplesCount_(samplesCount) {}

    float* GetSamples() override { return nullptr; }
    const float* GetSamples() const override { return &zero_; }
    int GetSamplesCount() const override { return samplesCount_; }
    int GetStride() const override { return 0; }

private:
    const float zero_ = 0.0f;
    int samplesCount_;
};

class CEmptyStreams : public virtual IAudioStreams {
public:
    CEmptyStreams(int count, int samplesCount) : count_(count), stream_(samplesCount) {}

    int GetCount() const override { return count_; }
    // The index is ignored, which is why one stream can stand for all channels.
    const IAudioStream* GetAt(int) const override { return &stream_; }
    IAudioStream* GetAt(int) override { return &stream_; }

private:
    int count_;
    CEmptyStream stream_;
};

} // namespace Korvo::Audio::DSP
