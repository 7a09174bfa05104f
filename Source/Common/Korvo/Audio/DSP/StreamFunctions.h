// What all filters do with whole streams. Each function takes pointers and strides once for each stream, so
// that nothing but arithmetic runs for a sample.
#pragma once

#include "Korvo/Audio/DSP/IAudioStream.h"

namespace Korvo::Audio::DSP {

void ClearStreams(IAudioStreams& outputs);

void CopyStream(const IAudioStream& input, IAudioStream& output, int samplesCount);
// As many streams as both vectors have. A stream copied onto itself stays; one without samples reads as
// silence.
void CopyStreams(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount);

// Copies from sample `first` on what filters can live with: a sample that isn't a number, or is so large that
// gains and sums could overflow, becomes 0. One of them would stay in recursive filters for ever. A stream
// without samples is silence here too.
void CopySound(const IAudioStream& input, float* target, int samplesCount, int first = 0);

// A linear fade: position 1 is all wet, 0 all dry. `step` is added after each sample, and the position stops
// at its ends. Every stream starts from the same position. True while the fade stands between its ends. The
// outputs may be the dry or the wet streams themselves.
bool CrossFadeStreams(const IConstAudioStreams& dry, const IConstAudioStreams& wet, IAudioStreams& outputs,
                      int samplesCount, float& position, float step);

// Silent means that no sample exceeds 1e-10 (-200 dB) in magnitude, so that nobody hears a filter that still
// rings being cut off, whatever gains follow.
bool IsStreamSilent(const IAudioStream& stream);
bool AreStreamsSilent(const IConstAudioStreams& streams);

} // namespace Korvo::Audio::DSP
