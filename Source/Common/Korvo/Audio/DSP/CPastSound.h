// The last part of what came in, so that filters can run through it before anybody hears them:
//
//     past_.Add(*block.inputs, block.samplesCount);
//     past_.Read(behind, streams, count);  // `count` samples, the first of them `behind` samples ago
//
// Audio thread only. Only SetLength takes memory.
#pragma once

#include "Korvo/Audio/DSP/IAudioStream.h"

#include <vector>

namespace Korvo::Audio::DSP {

class CPastSound {
public:
    void SetLength(int channels, int samplesCount); // after it there was nothing but silence
    void Add(const IConstAudioStreams& streams, int samplesCount);
    void AddSilence(int samplesCount);

    bool IsSilent() const { return silence_ == length_; }
    // How many samples ago the sound began, at most the whole length: before that there is only silence.
    int GetSoundLength() const { return sound_; }
    void Read(int behind, IAudioStreams& streams, int samplesCount) const;

private:
    // Calls `copy` for each piece of the buffer: its first sample there, that in the block, and their count.
    template <class F>
    void ForEachPiece(int first, int samplesCount, F copy) const;

    std::vector<std::vector<float>> channels_;
    int length_ = 0;
    int next_ = 0; // where the next sample goes
    int sound_ = 0;
    int silence_ = 0; // samples since the last sound
};

} // namespace Korvo::Audio::DSP
