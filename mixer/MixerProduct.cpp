#include "mixer/MixerProduct.h"

#include "Korvo/Audio/Plugin/CPlainPluginGUI.h"

#include <new>

namespace MixerProduct {

Korvo::Audio::Plugin::IPluginGUI* CreateEditor() {
    return new (std::nothrow) Korvo::Audio::Plugin::CPlainPluginGUI;
}

double GetRefreshRate() { return 50.0; }

} // namespace MixerProduct
