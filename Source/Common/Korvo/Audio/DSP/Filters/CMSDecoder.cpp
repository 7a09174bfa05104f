/*
 * Supplies the product info of the M/S decoder, one static object built on first use and shared by
 * all instances.
 */
#include "Korvo/Audio/DSP/Filters/CMSDecoder.h"

#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"

namespace Korvo::Audio::DSP::Filters {

const DataModel::Objects::IConstProductInfo& CMSDecoder::GetProductInfo() const {
    static const DataModel::Objects::CProductInfo info("M/S Decoder", "1", "Copyright (c) Wendrel", "");
    return info;
}

} // namespace Korvo::Audio::DSP::Filters
