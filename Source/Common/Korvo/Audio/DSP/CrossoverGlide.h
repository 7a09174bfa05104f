// How a crossover gets to another frequency without being heard on its way.
//
// It delays the sound around its frequency, the longer the lower and the steeper it is. When it falls past a
// tone, the delay ends and the tone comes out faster than it went in, and louder. So a crossover that falls
// glides slowly enough to keep this under 1 dB or so. Where that would take too long, and upwards where the
// step is large, other filters have to fade in (CCrossoverFade).
#pragma once

namespace Korvo::Audio::DSP {

struct CCrossoverSettings {
    int order = 0;
    float angle = 0.0f; // radians for each sample
};

bool CanGlide(const CCrossoverSettings& from, float angle, double sampleRate);
// Where it stands two samples later on its way to the angle. Upwards it is there at once.
float Glide(const CCrossoverSettings& from, float angle);

// How many samples it takes until nobody hears any more that a filter began from silence.
int GetWarmUp(const CCrossoverSettings& settings, double sampleRate);

} // namespace Korvo::Audio::DSP
