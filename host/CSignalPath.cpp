#include "host/CSignalPath.h"

#include <algorithm>
#include <cmath>

namespace {

// One, or as many as the sound has groups of channels. A sound of one channel goes into all inputs of a
// plug-in.
int GetInstanceCount(int channels, int inputs) {
    if (channels == 1 || channels == inputs) return 1;
    if (channels % std::max(inputs, 1) != 0)
        throw CHostFailure("The plug-in takes " + std::to_string(inputs) + " channels, the sound has " +
                           std::to_string(channels));
    return channels / inputs;
}

std::vector<std::unique_ptr<CHostInstance>> MakeInstances(const CHostLibrary& library, double rate,
                                                          int count) {
    SHostSettings settings;
    settings.rate = rate;
    std::vector<std::unique_ptr<CHostInstance>> instances;
    for (; count > 0; --count) {
        instances.push_back(std::make_unique<CHostInstance>(library, settings));
        if (instances.size() > 1) instances[0]->Lead(*instances.back());
    }
    return instances;
}

} // namespace

CSignalPath::SBlock::SBlock(int channels, int samples) : channels(channels, std::vector<float>(samples)) {
    for (std::vector<float>& channel : this->channels)
        pointers.push_back(channel.data());
}

CSignalPath::CSignalPath(const CHostLibrary& library, std::unique_ptr<CSoundReader> reader,
                         const SPlayOptions& options)
    : reader_(std::move(reader)),
      rate_(reader_ ? reader_->GetRate() : options.rate),
      inputs_(library.GetPlugIn().GetType(0).inputs),
      channels_(reader_ ? reader_->GetChannels() : inputs_),
      tail_(std::llround(options.tail * rate_)),
      tailLeft_(tail_),
      instances_(MakeInstances(library, rate_, GetInstanceCount(channels_, inputs_))),
      outputs_(instances_[0]->GetOutputs()),
      outputChannels_(outputs_ * static_cast<int>(instances_.size())),
      source_(static_cast<std::size_t>(options.block) * channels_),
      result_(static_cast<std::size_t>(options.block) * outputChannels_),
      in_(inputs_, options.block),
      out_(outputs_, options.block) {}

long long CSignalPath::GetTime(double seconds) const { return std::llround(seconds * rate_); }

long long CSignalPath::GetLength() const { return (reader_ ? reader_->GetLength() : 0) + tail_; }

int CSignalPath::Render(int wanted) {
    int samples = reader_ ? reader_->Read(source_.data(), wanted) : 0;
    if (samples == 0) {
        samples = static_cast<int>(std::min<long long>(wanted, tailLeft_));
        tailLeft_ -= samples;
        std::fill(source_.begin(), source_.end(), 0.0f);
    }
    RenderSource(samples);
    return samples;
}

int CSignalPath::RenderForEver(int wanted) {
    if (const int samples = Render(wanted)) return samples;
    tailLeft_ = tail_;
    if (reader_ && reader_->Rewind())
        if (const int samples = Render(wanted)) return samples;
    RenderSource(wanted); // there is only silence
    return wanted;
}

void CSignalPath::RenderSource(int samples) {
    for (std::size_t i = 0; samples > 0 && i < instances_.size(); ++i) {
        for (int c = 0; c < inputs_; ++c)
            for (int s = 0; s < samples; ++s)
                in_.channels[c][s] = source_[s * channels_ + (channels_ == 1 ? 0 : i * inputs_ + c)];
        instances_[i]->Render(in_.pointers.data(), out_.pointers.data(), samples);
        for (int c = 0; c < outputs_; ++c)
            for (int s = 0; s < samples; ++s)
                result_[s * outputChannels_ + i * outputs_ + c] = out_.channels[c][s];
    }
}
