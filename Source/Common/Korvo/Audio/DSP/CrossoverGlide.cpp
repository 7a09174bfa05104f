#include "Korvo/Audio/DSP/CrossoverGlide.h"

#include "Korvo/Audio/DSP/Algorithm/TButterworthFilter.h"

namespace Korvo::Audio::DSP {

namespace {

constexpr double longestGlide = 0.25; // s
constexpr double farthestRise = 4;

// For each sample, of the cotangent of the angle: the delay is in proportion to that.
double GetSpeed(int order) { return 0.12 / (order * order); }

double GetCotangent(const Algorithm::CDesignAngle& angle) { return angle.cosine / angle.sine; }

// In proportion to the frequency, but further and further towards half the sample rate.
double Warp(const Algorithm::CDesignAngle& angle) { return angle.sine / (1 + angle.cosine); }

} // namespace

bool CanGlide(const CCrossoverSettings& from, float angle, double sampleRate) {
    if (angle == from.angle) return true; // as in most blocks
    const Algorithm::CDesignAngle start(from.angle), end(angle);
    if (angle > from.angle) return Warp(end) <= farthestRise * Warp(start);
    return GetCotangent(end) - GetCotangent(start) <= longestGlide * sampleRate * GetSpeed(from.order);
}

float Glide(const CCrossoverSettings& from, float angle) {
    if (angle >= from.angle) return angle;
    const Algorithm::CDesignAngle start(from.angle);
    const double reached = std::min<double>(from.angle, Algorithm::CDesignAngle::highest) -
                           2 * GetSpeed(from.order) * start.sine * start.sine;
    return std::max(angle, static_cast<float>(reached));
}

int GetWarmUp(const CCrossoverSettings& settings, double sampleRate) {
    const double length = 3.3 * settings.order / settings.angle;
    return static_cast<int>(length < sampleRate ? length : sampleRate); // also for what isn't a number
}

} // namespace Korvo::Audio::DSP
