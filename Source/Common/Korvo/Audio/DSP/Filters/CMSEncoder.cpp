/*
 * Supplies the product info of the M/S encoder, one static object built on first use and shared by
 * all instances.
 */
#include "Korvo/Audio/DSP/Filters/CMSEncoder.h"

#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"

namespace Korvo::Audio::DSP::Filters {

const DataModel::Objects::IConstProductInfo& CMSEncoder::GetProductInfo() const {
    static const DataModel::Objects::CProductInfo info("M/S Encoder", "1", "Copyright (c) Wendrel", "");
    return info;
}

} // namespace Korvo::Audio::DSP::Filters
