// Follows the peak level of some channels: it rises to a louder sample, holds it for a while and then falls
// back towards the signal. Times count in samples for 20 dB.
//
// Whoever owns a follower reads and clears its values directly. Frames come one by one here, which says what
// a follower does; CLevelMeter runs whole blocks with the same results.
#pragma once

#include "Korvo/Core/TruncateToInt.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

namespace Korvo::Audio::DSP::Algorithm {

template <class T>
class TPeakEnvelopeFollower {
public:
    explicit TPeakEnvelopeFollower(int channels)
        : holdCounters(static_cast<std::size_t>(channels)),
          peaks(holdCounters.size()),
          clips(holdCounters.size()) {}
    virtual ~TPeakEnvelopeFollower() = default;

    void SetTimes(T attack, int hold, T release) {
        holdLength = hold;
        releaseLength = Core::TruncateToInt(release);
        releaseCoefficient = release == 0 ? T(0) : GetCoefficient(T(1) / release);
        attackCoefficient = attack == 0 ? T(0) : GetCoefficient(T(1) / attack);
    }
    // Rises at once and falls by `speed` times 20 dB for each sample.
    void SetHoldAndSpeed(int hold, T speed) {
        holdLength = hold;
        releaseLength = speed == 0 ? 0 : Core::TruncateToInt(T(1) / speed);
        releaseCoefficient = GetCoefficient(speed);
        attackCoefficient = 0;
    }

    // One sample of each channel. What isn't a finite number counts as silence.
    void Process(const T* frame) {
        for (std::size_t i = 0; i < peaks.size(); ++i) {
            T x = std::fabs(frame[i]);
            if (!(x <= std::numeric_limits<T>::max())) x = 0;
            T& peak = peaks[i];
            if (x > peak) {
                holdCounters[i] = 0;
                peak = (peak - x) * attackCoefficient + x;
            } else if (holdCounters[i] < holdLength) {
                ++holdCounters[i];
            } else {
                peak = (peak - x) * releaseCoefficient + x;
            }
            if (x > 1) clips[i] = 1;
            if (peak < std::numeric_limits<T>::min()) peak = 0; // processors are slow with such numbers
        }
    }
    // Keeps what was clipped.
    void Reset() {
        std::fill(peaks.begin(), peaks.end(), T(0));
        std::fill(holdCounters.begin(), holdCounters.end(), 0);
    }

    T releaseCoefficient = 0; // of the distance to the signal, for each sample
    T attackCoefficient = 0;
    int holdLength = 0;
    int releaseLength = 0;
    std::vector<int> holdCounters; // samples since the last rise, up to the hold length
    std::vector<T> peaks;
    std::vector<unsigned char> clips; // 1 once a sample exceeded 1

private:
    static T GetCoefficient(T speed) {
        constexpr double Ln10 = 2.30258509299404568402;
        return static_cast<T>(std::exp(-Ln10 * speed));
    }
};

// With the largest peak that its owner has seen, which only the owner writes.
template <class T>
class TMemPeakEnvelopeFollower : public TPeakEnvelopeFollower<T> {
public:
    explicit TMemPeakEnvelopeFollower(int channels)
        : TPeakEnvelopeFollower<T>(channels), maxima(static_cast<std::size_t>(channels)) {}

    std::vector<T> maxima;
};

} // namespace Korvo::Audio::DSP::Algorithm
