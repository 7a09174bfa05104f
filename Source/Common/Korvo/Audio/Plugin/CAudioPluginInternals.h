#pragma once

#include "Korvo/Audio/Plugin/CAudioPluginInternalsBase.h"

namespace Korvo::Audio::Plugin {

// The core over the settings that all instances of the library share.
class CAudioPluginInternals : public CAudioPluginInternalsBase {
public:
    CAudioPluginInternals(std::unique_ptr<DSP::IFilter> filter, std::unique_ptr<IPluginGUI> editor,
                          const DataModel::Objects::IConstProductInfo* productInfo,
                          double defaultRefreshRate);
};

} // namespace Korvo::Audio::Plugin
