#include "Korvo/Audio/Plugin/Settings/CSkinFileDialog.h"

#include "Korvo/Audio/Plugin/CAudioPluginDllFilePaths.h"

#include <nativefile.h>

namespace Korvo::Audio::Plugin {

CSkinFileDialog::CSkinFileDialog(const char* present) {
    AddFilter("Skin Files (*.xml)", "xml");
    initialFolder = GetPluginSkinsFolder();
    if (*present && _access(present, 0) == 0) SetInitialPath(present);
}

} // namespace Korvo::Audio::Plugin
