#include "Korvo/GUI/CResourcesManager.h"

namespace Korvo::GUI {

CResourcesManager& CResourcesManager::Instance() {
    static CResourcesManager manager;
    return manager;
}

} // namespace Korvo::GUI
