// The values of the signal path's parameters as a preset stores them, through the host's controls, so that
// the host hears of every value that is restored. Lives for one save or load.
#pragma once

#include "Korvo/Audio/Plugin/IPluginGUIConnections.h"

namespace Korvo::Audio::Plugin {

class CInputParamsSerializer : public virtual Serialization::ISerializable {
public:
    // The first of the parameters, "Bypass", is stored elsewhere.
    explicit CInputParamsSerializer(IInputParams& params) : params_(params) {}

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    // A parameter that isn't there takes its default. False when it isn't such a list at all.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    IInputParams& params_;
};

} // namespace Korvo::Audio::Plugin
