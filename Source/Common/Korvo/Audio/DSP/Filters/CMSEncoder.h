// Turns two channels into their middle and their side. The side is positive where the second channel is
// larger.
#pragma once

#include "Korvo/Audio/DSP/Filters/TMSFilter.h"

namespace Korvo::Audio::DSP::Filters {

class CMSEncoder : public TMSFilter<CMSEncoder> {
public:
    const DataModel::Objects::IConstProductInfo& GetProductInfo() const override;

    static void Mix(float& first, float& second) {
        const float middle = (first + second) * 0.5f;
        second = (second - first) * 0.5f;
        first = middle;
    }
};

} // namespace Korvo::Audio::DSP::Filters
