// Turns one channel of sound into two curves over the frequency in Hz, both in dB: the power spectrum now and
// a maximum of it that falls slowly. Frames under a Hann window are transformed one after the other; when
// there are several, they start at evenly spaced times and overlap.
//
// Curves are functions that read between the bins. They change only in AverageBands. Audio thread only.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/TFFT.h"
#include "Korvo/Audio/DSP/Algorithm/TWorkVector.h"
#include "Korvo/Math/TLUTFunction.h"

#include <memory>
#include <vector>

namespace Korvo::Audio::DSP::Algorithm {

class TFFTAnalyzer {
public:
    using CCurve = Math::TLUTFunction<Math::CSplineTable>;

    // Times are in samples, for 20 dB. Frames and tables are made anew only when their number or length
    // changes.
    void SetupFrames(float attack, float release, int framesCount, double sampleRate, int length);
    void SetAbsoluteThreshold(float power) { Set(absoluteThreshold_, power); }
    // 0 to 1: how far the threshold stands up from the floor towards the largest bin.
    void SetRelativeThreshold(float part) { Set(relativeThreshold_, part); }
    void SetMaxDecay(float dBPerSample) { maxDecay_ = dBPerSample; }
    void SetFloor(float dB) { Set(floordB_, dB); }           // of bins below the thresholds
    void SetStartPhase(float phase) { startPhase_ = phase; } // of a frame, by which all start later

    void ProcessSamples(const float* samples, int count);
    bool AverageBands(); // false when nothing changed
    void Reset();
    int GetTailLength() const;

    const CCurve& GetInstantCurve() const { return instant_; }
    const CCurve& GetMaxCurve() const { return max_; }

private:
    struct CFFTLocalData {
        TWorkVector<double> buffer; // filled up to the position
        int position = 0;           // negative while the frame waits for its start
    };

    template <class T>
    void Set(T& member, T value) {
        if (member == value) return;
        member = value;
        newData_ = true;
    }
    int GetLength() const { return transform_.GetCount(); }
    int GetStart(int frame, int delay) const;
    void SetBinsCount(int count, double sampleRate);
    void FinishFrame(CFFTLocalData& frame);
    float GetThreshold() const;

    float startPhase_ = 0.0f;
    std::vector<float> bins_; // smoothed powers
    CCurve instant_, max_;
    float attackCoefficient_ = 0.0f;
    float releaseCoefficient_ = 0.0f;
    float releaseTime_ = 0.0f; // samples
    float floordB_ = -120.0f;
    float absoluteThreshold_ = 0.0f;
    float relativeThreshold_ = 0.0f;
    float maxDecay_ = 0.0f;
    bool newData_ = true; // since the curves were last updated
    int samplesSinceUpdate_ = 0;
    std::vector<CFFTLocalData> frames_;
    TFFT<double> transform_;
    std::shared_ptr<std::vector<double>> window_; // shared
};

} // namespace Korvo::Audio::DSP::Algorithm
