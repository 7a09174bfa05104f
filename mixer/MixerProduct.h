// What makes a library the mono, the dual or the stereo product. Each library links one definition of the
// functions that differ (MonoProduct.cpp, DualProduct.cpp or StereoProduct.cpp); the host adapter calls them.
#pragma once

#include "Korvo/Audio/DSP/IFilter.h"

#include <cstdint>

namespace Korvo::Audio::Plugin {
class IPluginGUI;
}

namespace MixerProduct {

// Both are owned by the caller; null when there is none.
Korvo::Audio::DSP::IFilter* CreateDSP();
Korvo::Audio::Plugin::IPluginGUI* CreateEditor();

// Shown in the host and the about window.
const Korvo::DataModel::Objects::IConstProductInfo& GetProductInfo();
std::uint32_t GetPluginID(); // four characters, the first in the highest byte; sessions of the host hold it
double GetRefreshRate();     // of the outputs, in Hz

} // namespace MixerProduct
