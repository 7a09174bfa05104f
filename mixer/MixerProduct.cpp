/*
 * Holds what does not depend on the product's channels: a new skinned editor for each call, and a
 * refresh of the outputs every 20 ms.
 */
#include "mixer/MixerProduct.h"

#include "Korvo/Audio/Plugin/Editor/CAudioPluginSkinGUI.h"
#include "Korvo/Core/CreateOrNull.h"

namespace MixerProduct {

Korvo::Audio::Plugin::IPluginGUI* CreateEditor() {
    return Korvo::Core::CreateOrNull<Korvo::Audio::Plugin::CAudioPluginSkinGUI>();
}

double GetRefreshRate() { return 50.0; }

} // namespace MixerProduct
