/*
 * Collects copies of the samples of many meters during a block and runs them together in one set
 * of lanes. A meter's place in the group also finds its counterpart among the readers, so both
 * groups need the same order.
 */
#include "Korvo/Audio/DSP/Algorithm/CLevelGroup.h"

namespace Korvo::Audio::DSP::Algorithm {

void CLevelGroup::Add(CLevelMeter& meter) {
    meter.group_ = this;
    meter.place_ = meters_.size();
    meters_.push_back(&meter);
    channelsCount_ += meter.GetChannels();
}

void CLevelGroup::Open(int samplesCount, CLevelGroup* readers) {
    readers_ = readers;
    samplesCount_ = samplesCount;
    taken_ = 0;
    // Room for all meters at once, since the lanes keep pointers into it until Close.
    const std::size_t size =
        static_cast<std::size_t>(channelsCount_) * static_cast<std::size_t>(samplesCount);
    if (samples_.size() < size) samples_.resize(size);
    lanes_.emplace(samplesCount);
}

void CLevelGroup::Close() {
    lanes_->Run();
    lanes_.reset();
}

bool CLevelGroup::Take(CLevelMeter& meter, const float* const* channels, int samplesCount) {
    // Open without readers: the samples are dropped and no reading changes.
    if (lanes_ && !readers_) return true;
    const int count = meter.GetChannels();
    if (!lanes_ || samplesCount != samplesCount_ || taken_ + count > channelsCount_ ||
        count > LevelLanesCount)
        return false;
    const float* copies[LevelLanesCount];
    for (int i = 0; i < count; ++i) {
        float* copy = samples_.data() + static_cast<std::ptrdiff_t>(taken_++) * samplesCount;
        std::copy_n(channels[i], samplesCount, copy);
        copies[i] = copy;
    }
    lanes_->Add(*readers_->meters_[meter.place_], copies);
    return true;
}

} // namespace Korvo::Audio::DSP::Algorithm
