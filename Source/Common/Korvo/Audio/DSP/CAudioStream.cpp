/*
 * Points a view at a buffer and frees that buffer with delete[] when the view owns it.
 */
#include "Korvo/Audio/DSP/CAudioStream.h"

namespace Korvo::Audio::DSP {

CAudioStream::CAudioStream(float* samples, int count, int stride, int offset, bool owned)
    : samples_(samples), offset_(offset), count_(count), stride_(stride), owned_(owned) {}

CAudioStream::~CAudioStream() {
    if (owned_) delete[] samples_;
}

void CAudioStream::SetBuffer(float* samples, int count, int stride, int offset, bool owned) {
    // Passing the owned array again keeps it allocated, so its layout or ownership can change in
    // place.
    if (owned_ && samples_ != samples) delete[] samples_;
    samples_ = samples;
    count_ = count;
    stride_ = stride;
    offset_ = offset;
    owned_ = owned;
}

} // namespace Korvo::Audio::DSP
