// The pictures that skins share, for the whole library. User-interface thread.
#pragma once

#include "Korvo/Graphics/Surfaces/CGraphicResourcesManager.h"

namespace Korvo::GUI {

class CResourcesManager {
public:
    static CResourcesManager& Instance();

    Graphics::CGraphicResourcesManager& GetGraphicResources() { return graphics_; }
    // Those that no skin uses any more, or all of them.
    void ReleaseUnused(bool all) { graphics_.ReleaseResources(all); }
    void ForgetChangedFiles() { graphics_.ForgetChangedFiles(); }

private:
    CResourcesManager() = default;

    Graphics::CGraphicResourcesManager graphics_;
};

} // namespace Korvo::GUI
