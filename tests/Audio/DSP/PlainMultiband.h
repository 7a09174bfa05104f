// What a multiband filter has to sound like, sample by sample and as simple as it can be written. The real
// one does the same work in another arrangement and has to give the same bits.
#pragma once

#include <cmath>
#include <cstdint>
#include <cstring>
#include <vector>

namespace Plain {

// Turns a result with an exponent field of 0 or 1 into a positive zero: zeros of either sign,
// subnormals and also the smallest normal numbers, below 2^-1021. Infinities and NaNs pass.
inline double FlushSection(double y) {
    std::uint64_t bits;
    std::memcpy(&bits, &y, sizeof bits);
    return (bits >> 52 & 0x7FF) <= 1 ? 0.0 : y;
}

// Narrower than its counterpart for double: only an exponent field of 0 is flushed, so the
// smallest normal float, 2^-126, stays.
inline float FlushSample(float y) {
    std::uint32_t bits;
    std::memcpy(&bits, &y, sizeof bits);
    return (bits >> 23 & 0xFF) == 0 ? 0.0f : y;
}

struct Section {
    double b0 = 0, b1 = 0, b2 = 0, c1 = 0, c2 = 0;
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;

    // The sums are rounded one by one, so another order of the terms could change the last bits.
    // The output is flushed before it enters the history, which keeps subnormals from circulating
    // in the feedback.
    double Process(double x) {
        double y = b1 * x1;
        y = y + b2 * x2;
        y = y + c1 * y1;
        y = y + c2 * y2;
        y = FlushSection(y + b0 * x);
        x2 = x1;
        x1 = x;
        y2 = y1;
        y1 = y;
        return y;
    }
};

struct Filter {
    std::vector<Section> biquads;
    bool odd = false;
    Section first;

    float Process(float x) {
        double v = x;
        for (Section& section : biquads)
            v = section.Process(v);
        if (odd) v = first.Process(v);
        return FlushSample(static_cast<float>(v));
    }

    // Order 5 gives two biquads and the first-order section. Sections that stay keep their
    // history. Design has to follow, since new sections have zero coefficients and the old ones
    // depend on the order.
    void SetOrder(int order) {
        biquads.resize(static_cast<std::size_t>(order / 2)); // new ones start from zero
        if (order % 2 != 0 && !odd) first = Section();
        odd = order % 2 != 0;
    }

    void Design(float w, bool allPass) {
        const double pi = 3.14159265358979323846;
        const int order = static_cast<int>(biquads.size()) * 2 + odd;
        const double sn = std::sin(static_cast<double>(w)), cs = std::cos(static_cast<double>(w));
        for (std::size_t k = 0; k < biquads.size(); ++k) {
            Section& s = biquads[k];
            // Spreads the poles of a Butterworth filter: for order 4 the factors of sn are sin(pi
            // / 8) = 0.383 and sin(3 * pi / 8) = 0.924.
            const double alpha = std::sin((static_cast<double>(k) + 0.5) * (pi / order)) * sn;
            const double a0 = 1 + alpha, g = 1 / a0;
            s.c1 = g * (2 * cs);
            // Process adds the feedback terms, so c1 and c2 carry the opposite sign of the usual
            // denominator coefficients.
            s.c2 = (alpha - 1) * g;
            s.b1 = allPass ? -s.c1 : g * (1 - cs);
            s.b0 = allPass ? -s.c2 : s.b1 * 0.5;
            // g is rounded, so g * a0 can miss 1 by a last bit; a plain 1 here could change the
            // output.
            s.b2 = allPass ? g * a0 : s.b0;
        }
        const double h = 1 / (cs + sn + 1), d = (sn - (cs + 1)) * h;
        first.b0 = allPass ? d : h * sn;
        first.b1 = allPass ? 1 : h * sn;
        first.c1 = allPass ? -d : (cs - sn + 1) * h;
    }
};

// One channel. Strips are plain gains.
struct Multiband {
    struct Crossover {
        Filter lowPass1, lowPass2, allPass, mergeAllPass;

        void Design(float angle) { // in radians for each sample
            lowPass1.Design(angle, false);
            lowPass2.Design(angle, false);
            allPass.Design(angle, true);
            mergeAllPass.Design(angle, true);
        }
        void SetOrder(int order) {
            for (Filter* filter : {&lowPass1, &lowPass2, &allPass, &mergeAllPass})
                filter->SetOrder(order);
        }
    };
    std::vector<Crossover> crossovers;
    std::vector<float> gains; // one more than there are crossovers

    float Process(float x) {
        float sum = 0;
        for (std::size_t k = 0; k <= crossovers.size(); ++k) {
            float band = x;
            if (k < crossovers.size()) {
                Crossover& c = crossovers[k];
                band = c.lowPass2.Process(c.lowPass1.Process(x));
                // The rest is the all-passed input minus the low band, so the two add up to the
                // all-passed input again. x is replaced only after the low band has been taken
                // from it.
                x = FlushSample(c.allPass.Process(x) - band);
                // The lower bands get the phase shift that this crossover gave to the rest;
                // without it they would not add up evenly with the bands above.
                if (k > 0) sum = c.mergeAllPass.Process(sum);
            }
            band *= gains[k];
            // The first band is assigned, not added to 0, because 0 + -0 would lose the sign of a
            // negative zero.
            sum = k == 0 ? band : FlushSample(sum + band);
        }
        return sum;
    }
};

} // namespace Plain
