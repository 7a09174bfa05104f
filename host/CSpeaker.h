// Lets a sound be heard as it is made. Without a device the time passes all the same, in silence.
#pragma once

#include <chrono>
#include <cstdint>

class CSpeaker {
public:
    CSpeaker(double rate, int channels);
    ~CSpeaker();
    CSpeaker(const CSpeaker&) = delete;
    CSpeaker& operator=(const CSpeaker&) = delete;

    // Interleaved. Returns when it is time for the next ones.
    void Play(const float* samples, int count);

private:
    using CClock = std::chrono::steady_clock;
    const double rate_;
    const int channels_;
    bool hasAudio_ = false; // the system, if not the device
    uint32_t device_ = 0;
    CClock::time_point due_ = CClock::now();
};
