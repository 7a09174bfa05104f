// Lets a sound be heard as it is made. Without a device the time passes all the same, in silence: the log
// says why, once, and every few seconds it is tried again. Of more than 8 channels the first two are heard.
#pragma once

#include <chrono>
#include <cstdint>
#include <ostream>
#include <string>
#include <vector>

class CSpeaker {
public:
    // The log must outlive it.
    CSpeaker(double rate, int channels, std::ostream& log);
    ~CSpeaker();
    CSpeaker(const CSpeaker&) = delete;
    CSpeaker& operator=(const CSpeaker&) = delete;

    // Interleaved. Returns when it is time for the next ones. The thread that calls it gets ahead of others.
    void Play(const float* samples, int count);

private:
    using CClock = std::chrono::steady_clock;

    void Open();
    void Close();
    bool IsPlaying() const;
    void Queue(const float* samples, int count);

    const double rate_;
    const int channels_, heard_; // of these many the device gets the first
    std::ostream& log_;
    std::string reason_; // why nothing is heard, as last told
    uint32_t device_ = 0;
    bool isUrgent_ = false; // the thread that plays
    std::vector<float> heardSamples_;
    CClock::time_point due_, nextTry_;
};
