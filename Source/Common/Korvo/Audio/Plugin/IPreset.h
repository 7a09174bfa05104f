// An entry of the editor's list of factory presets.
#pragma once

namespace Korvo::Audio::Plugin {

class IPreset {
public:
    virtual const char* GetName() = 0;
    virtual void Apply() = 0;
    virtual ~IPreset() = default;
};

} // namespace Korvo::Audio::Plugin
