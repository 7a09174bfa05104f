/*
 * Keeps the latest samples of each channel in a ring, with next_ as the common place to write.
 * Rewind sets behind_, the distance from there back to the place to read; Replay shortens it,
 * while Add and AddSilence lengthen it as long as a replay is under way. Within a block Replay
 * comes before Add, which overwrites the oldest samples.
 */
#include "Korvo/Audio/DSP/CPastSound.h"

#include "Korvo/Audio/DSP/StreamFunctions.h"

#include <algorithm>

namespace Korvo::Audio::DSP {

void CPastSound::SetLength(int channels, int samplesCount) {
    length_ = silence_ = samplesCount;
    next_ = sound_ = behind_ = 0;
    channels_.assign(static_cast<std::size_t>(channels),
                     std::vector<float>(static_cast<std::size_t>(samplesCount)));
}

// Cuts a range at the end of the ring. With a length of 10, 5 samples from place 8 become 2 at
// place 8 and 3 at place 0. `first` may lie beyond the length but must not be negative.
template <class F>
void CPastSound::ForEachPiece(int first, int samplesCount, F copy) const {
    for (int done = 0; done < samplesCount;) {
        const int place = (first + done) % length_;
        const int count = std::min(samplesCount - done, length_ - place);
        copy(place, done, count);
        done += count;
    }
}

void CPastSound::Add(const IConstAudioStreams& streams, int samplesCount) {
    if (length_ == 0) return;
    // Of a block longer than the ring only the end is kept: with a length of 10 and 25 samples,
    // the first 15 are skipped.
    const int skipped = std::max(samplesCount - length_, 0);
    for (int channel = 0; channel < static_cast<int>(channels_.size()); ++channel)
        ForEachPiece(next_, samplesCount - skipped, [&](int place, int first, int count) {
            CopySound(*streams.GetAt(channel), channels_[static_cast<std::size_t>(channel)].data() + place,
                      count, skipped + first);
        });
    next_ = (next_ + samplesCount - skipped) % length_;
    if (behind_ > 0) behind_ += samplesCount;
    // After complete silence the sound begins with this block. IsSilent reads silence_, so that
    // may be reset only afterwards.
    sound_ = std::min(IsSilent() ? samplesCount : sound_ + samplesCount, length_);
    silence_ = 0;
}

void CPastSound::AddSilence(int samplesCount) {
    if (behind_ > 0) behind_ += samplesCount;
    // The ring holds nothing but zeros then, so next_ can stay where it is.
    if (IsSilent()) return;
    const int count = std::min(samplesCount, length_ - silence_); // the rest is silent already
    for (std::vector<float>& channel : channels_)
        ForEachPiece(next_, count, [&](int place, int, int pieceLength) {
            std::fill_n(channel.begin() + place, pieceLength, 0.0f);
        });
    next_ = (next_ + count) % length_;
    sound_ = std::min(sound_ + count, length_);
    silence_ += count;
}

void CPastSound::Rewind(int samplesCount) {
    behind_ = IsSilent() ? 0 : std::min(samplesCount, sound_);
    swelled_ = 0;
    // Soft only if the replay starts in the middle of the sound, or if the sound fills the ring
    // and its beginning may be lost. 1600 samples back give a rise of 100 samples.
    swellLength_ = behind_ < sound_ || sound_ == length_ ? behind_ / 16 : 0;
}

// Must not be asked for more than GetBehind() samples. The targets have to be consecutive samples.
void CPastSound::Replay(IAudioStreams& streams, int samplesCount) {
    for (int channel = 0; channel < static_cast<int>(channels_.size()); ++channel) {
        const float* samples = channels_[static_cast<std::size_t>(channel)].data();
        float* target = streams.GetAt(channel)->GetSamples();
        // Adding length_ keeps the place from going negative when next_ is smaller than behind_.
        ForEachPiece(next_ + length_ - behind_, samplesCount, [&](int place, int first, int count) {
            std::copy_n(samples + place, count, target + first);
        });
        for (int i = 0; i < std::min(samplesCount, swellLength_ - swelled_); ++i)
            target[i] *= static_cast<float>(swelled_ + i) / static_cast<float>(swellLength_);
    }
    // Moved on only after all channels, so that each of them gets the same rise.
    swelled_ = std::min(swelled_ + samplesCount, swellLength_);
    behind_ -= samplesCount;
}

} // namespace Korvo::Audio::DSP
