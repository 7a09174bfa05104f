#include "Korvo/Audio/Plugin/CAudioPluginXMLPresets.h"

#include "Korvo/Serialization/ItemStreams.h"

#include <algorithm>

namespace Korvo::Audio::Plugin {

namespace {

constexpr int MaxPresets = 4096; // more than any menu shows; a damaged file may claim any number

class CProgramNameDeSerializer : public virtual Serialization::IDeSerialize {
public:
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        char* text = nullptr;
        const bool result = stream.ReadString("progName", text);
        name.Attach(text);
        return result;
    }
    Core::CCharString name;
};

} // namespace

CAudioPluginXMLPreset::CAudioPluginXMLPreset(const Serialization::IReadDataStream& file,
                                             Serialization::IDeSerialize& state, int index)
    : file_(&file), state_(&state), key_(Serialization::MakeItemKey("Preset", index)) {}

const char* CAudioPluginXMLPreset::GetName() {
    CProgramNameDeSerializer reader;
    if (file_->ReadObject(key_, reader)) name_ = reader.name;
    return name_;
}

void CAudioPluginXMLPreset::Apply() { file_->ReadObject(key_, *state_); }

CAudioPluginXMLPresets::CAudioPluginXMLPresets(const Serialization::IReadDataStream& file,
                                               Serialization::IDeSerialize& state) {
    int count = 0;
    file.ReadInt(Serialization::MakeCountKey("Preset"), count);
    for (int i = 0; i < std::min(count, MaxPresets); ++i)
        presets_.emplace_back(file, state, i);
}

} // namespace Korvo::Audio::Plugin
