#include "Korvo/Audio/DSP/Algorithm/CLevelGroup.h"

namespace Korvo::Audio::DSP::Algorithm {

void CLevelGroup::Open(int samplesCount) {
    samplesCount_ = samplesCount;
    channelsCount_ = 0;
    lanes_.emplace(samplesCount);
}

void CLevelGroup::Close() {
    lanes_->Run();
    lanes_.reset();
}

bool CLevelGroup::Take(CLevelMeter& meter, const float* const* channels, int samplesCount) {
    const int count = meter.GetChannels();
    if (!lanes_ || samplesCount != samplesCount_ || count > levelLanesCount) return false;
    samples_.resize(std::max(samples_.size(), static_cast<std::size_t>(channelsCount_ + count)));
    const float* copies[levelLanesCount];
    for (int i = 0; i < count; ++i) {
        std::vector<float>& copy = samples_[static_cast<std::size_t>(channelsCount_++)];
        if (copy.size() < static_cast<std::size_t>(samplesCount))
            copy.resize(static_cast<std::size_t>(samplesCount));
        std::copy_n(channels[i], samplesCount, copy.data());
        copies[i] = copy.data();
    }
    lanes_->Add(meter, copies);
    return true;
}

} // namespace Korvo::Audio::DSP::Algorithm
