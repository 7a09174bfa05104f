// Views on the buffers of a caller, such as the channels of the host. Whoever owns the buffers points the
// views at them before every block.
#pragma once

#include "Korvo/Audio/DSP/IAudioStream.h"

namespace Korvo::Audio::DSP {

class CAudioStream : public virtual IAudioStream {
public:
    CAudioStream() = default;
    // `count` floats of the buffer from `offset` on; an owned buffer was allocated as an array.
    CAudioStream(float* samples, int count, int stride = 1, int offset = 0, bool owned = false);
    ~CAudioStream() override;
    CAudioStream(const CAudioStream&) = delete;
    CAudioStream& operator=(const CAudioStream&) = delete;

    void SetBuffer(float* samples, int count, int stride = 1, int offset = 0, bool owned = false);

    float* GetSamples() override { return samples_ + offset_; }
    const float* GetSamples() const override { return samples_ + offset_; }
    int GetSamplesCount() const override { return stride_ != 0 ? count_ / stride_ : count_; }
    int GetStride() const override { return stride_; }

private:
    float* samples_ = nullptr;
    int offset_ = 0;
    int count_ = 0;
    int stride_ = 1;
    bool owned_ = false;
};

// An array of views as a stream vector.
class CAudioStreams : public virtual IAudioStreams {
public:
    CAudioStreams(CAudioStream* streams, int count, bool owned = false)
        : streams_(streams), owned_(owned), count_(streams ? count : 0) {}
    ~CAudioStreams() override {
        if (owned_) delete[] streams_;
    }
    CAudioStreams(const CAudioStreams&) = delete;
    CAudioStreams& operator=(const CAudioStreams&) = delete;

    int GetCount() const override { return count_; }
    const IAudioStream* GetAt(int index) const override { return &streams_[index]; }
    IAudioStream* GetAt(int index) override { return &streams_[index]; }

private:
    CAudioStream* streams_;
    bool owned_;
    int count_;
};

// One stream as a stream vector, whatever the index.
class CAudioStreamToStreams : public virtual IAudioStreams {
public:
    CAudioStreamToStreams(IAudioStream* stream, bool owned) : stream_(stream), owned_(owned) {}
    ~CAudioStreamToStreams() override {
        if (owned_) delete stream_;
    }
    CAudioStreamToStreams(const CAudioStreamToStreams&) = delete;
    CAudioStreamToStreams& operator=(const CAudioStreamToStreams&) = delete;

    int GetCount() const override { return 1; }
    const IAudioStream* GetAt(int) const override { return stream_; }
    IAudioStream* GetAt(int) override { return stream_; }

private:
    IAudioStream* stream_;
    bool owned_;
};

} // namespace Korvo::Audio::DSP
