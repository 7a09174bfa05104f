// Tells the host who made the plug-in, what it is called, and which channels it has.
#pragma once

#include "Korvo/DataModel/Objects/CProductInfo.h"
#include "platform/hostkit/hostkit.h"

namespace KorvoExt::RTASPlugin {

// How many channels the signal path has.
struct SChannelCounts {
    int inputs = 0;
    int outputs = 0;
};

class CRTASProcessGroup : public CEffectGroupMIDI {
public:
    CRTASProcessGroup(TCreateEffectProcess callback, int32_t typeId,
                      const Korvo::DataModel::Objects::IConstProductInfo& productInfo,
                      const SChannelCounts& channels);
    void CreateEffectTypes() override;

private:
    Korvo::DataModel::Objects::CProductInfo productInfo_;
    SChannelCounts channels_;
};

} // namespace KorvoExt::RTASPlugin
