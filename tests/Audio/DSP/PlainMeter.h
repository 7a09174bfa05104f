// What a meter has to read, sample by sample and as simple as it can be written.
#pragma once

#include <cmath>

namespace Plain {

struct Follower {
    float release = 0; // of the distance to the signal, for each sample
    int holdLength = 0;
    float level = 0;
    int held = 0; // samples

    void Process(float x) {
        if (x > level) {
            held = 0;
            level = x;
        } else if (held < holdLength) {
            ++held;
        } else {
            level = (level - x) * release + x;
        }
    }
};

struct Meter {
    Follower peak, hold;
    float largest = 0;
    bool clipped = false;

    void Process(float x) {
        x = std::isfinite(x) ? std::fabs(x) : 0;
        clipped = clipped || x > 1;
        peak.Process(x);
        if (peak.level > largest) largest = peak.level;
        hold.Process(peak.level);
    }
};

} // namespace Plain
