// Asks a person for the file of a skin. Opens beside the present one or, when that is missing, where the
// plug-in's skins are.
#pragma once

#include "Korvo/GUI/Dialogs/CFileDialog.h"

namespace Korvo::Audio::Plugin {

class CSkinFileDialog : public GUI::Dialogs::CFileOpenDialog {
public:
    explicit CSkinFileDialog(const char* present); // may be empty
};

} // namespace Korvo::Audio::Plugin
