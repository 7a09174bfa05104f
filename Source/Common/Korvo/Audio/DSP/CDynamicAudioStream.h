// Streams with buffers of their own, for whatever a composite filter computes in between. They keep the room
// of the largest block seen, so that steady processing allocates nothing.
#pragma once

#include "Korvo/Audio/DSP/IAudioStream.h"
#include "Korvo/Containers/TDynamicCollection.h"

namespace Korvo::Audio::DSP {

class CDynamicAudioStream : public virtual IAudioStream {
public:
    float* GetSamples() override { return samples_.GetData(); }
    const float* GetSamples() const override { return samples_.GetData(); }
    int GetSamplesCount() const override { return samples_.GetSize(); }
    int GetStride() const override { return 1; }

    void SetSamplesCount(int count) { samples_.SetSize(count, false); }

private:
    Core::TDynamicVector<float> samples_;
};

using CScratchStreams = Containers::TDynamicCollection<CDynamicAudioStream, IAudioStream>;

// Gives the collection `streams` streams of `samples` samples each. Never gives memory back.
inline void ResizeScratch(CScratchStreams& scratch, int streams, int samples) {
    scratch.GetVector().SetSize(streams, false);
    for (CDynamicAudioStream& stream : scratch.GetVector())
        stream.SetSamplesCount(samples);
}

} // namespace Korvo::Audio::DSP
