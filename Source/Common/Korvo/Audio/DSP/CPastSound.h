// The last part of what came in, so that filters can run through it before anybody hears them:
//
//     past_.Rewind(length);
//     ...                                                  // for each block:
//     past_.Replay(streams, count);                        // as often as there is time
//     past_.Add(*block.inputs, block.samplesCount);
//     if (past_.GetBehind() == 0) ...                      // the filters are ready for this block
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

    // Goes back, but no further than to the beginning of the sound. Where that was cut off it begins softly:
    // low filters would ring.
    void Rewind(int samplesCount);
    int GetBehind() const { return behind_; } // how many samples are still to be replayed
    void Replay(IAudioStreams& streams, int samplesCount);

private:
    // Calls `copy` for each piece of the buffer: its first sample there, that in the block, and their count.
    template <class F>
    void ForEachPiece(int first, int samplesCount, F copy) const;

    std::vector<std::vector<float>> channels_;
    int length_ = 0;
    int next_ = 0;    // where the next sample goes
    int sound_ = 0;   // so many samples ago the sound began
    int silence_ = 0; // samples since the last sound
    int behind_ = 0;
    int swelled_ = 0, swellLength_ = 0; // the soft beginning
};

} // namespace Korvo::Audio::DSP
