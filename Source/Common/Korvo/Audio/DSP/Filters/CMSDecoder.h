// Turns middle and side back into two channels.
#pragma once

#include "Korvo/Audio/DSP/Filters/TMSFilter.h"

namespace Korvo::Audio::DSP::Filters {

class CMSDecoder : public TMSFilter<CMSDecoder> {
public:
    const DataModel::Objects::IConstProductInfo& GetProductInfo() const override;

    static void Mix(float& first, float& second) {
        const float middle = first, side = second;
        first = middle - side;
        second = middle + side;
    }
};

} // namespace Korvo::Audio::DSP::Filters
