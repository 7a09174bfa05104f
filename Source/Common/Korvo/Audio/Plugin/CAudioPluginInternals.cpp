#include "Korvo/Audio/Plugin/CAudioPluginInternals.h"

#include "Korvo/Audio/Plugin/CAudioPluginDllFilePaths.h"
#include "Korvo/Audio/Plugin/TAudioPluginConfig.h"

namespace Korvo::Audio::Plugin {

CAudioPluginInternals::CAudioPluginInternals(std::unique_ptr<DSP::IFilter> filter,
                                             std::unique_ptr<IPluginGUI> editor,
                                             const DataModel::Objects::IConstProductInfo* productInfo,
                                             double defaultRefreshRate)
    : CAudioPluginInternalsBase(std::move(filter), std::move(editor), productInfo,
                                TAudioPluginConfig<CAudioPluginDllFilePaths>::GetInstance(),
                                defaultRefreshRate) {}

} // namespace Korvo::Audio::Plugin
