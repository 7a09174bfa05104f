// Tells the host who made the plug-in, what it is called, and which channels it has.
#pragma once

#include "Korvo/Audio/DSP/CProcessInfo.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"
#include "platform/hostkit/hostkit.h"

namespace KorvoExt::RTASPlugin {

class CRTASProcessGroup : public CEffectGroupMIDI {
public:
    CRTASProcessGroup(TCreateEffectProcess callback, int32_t typeId,
                      const Korvo::DataModel::Objects::IConstProductInfo& productInfo,
                      const Korvo::Audio::DSP::IProcessInfo& processInfo);
    void CreateEffectTypes() override;

    // The names under which the host shows the plug-in: a long, a medium and a short one, each on a line.
    static Korvo::Core::CCharString
    BuildHostNames(const Korvo::DataModel::Objects::IConstProductInfo& productInfo);
    static Korvo::Core::CCharString BuildShortName(const char* productName, int length);

private:
    Korvo::DataModel::Objects::CProductInfo productInfo_;
    Korvo::Audio::DSP::CProcessInfo processInfo_;
};

} // namespace KorvoExt::RTASPlugin
