// Asks a person for a file, with the system's dialogs. Made on the stack, filled in, and run:
//
//     CFileOpenDialog dialog;
//     dialog.AddFilter("Presets Files (*.preset)", "preset");
//     dialog.defaultExtension = "preset";
//     Core::CCharString path;
//     if (dialog.Run(&window, path)) Load(path);
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/GUI/IWidget.h"

#include <commdlg.h>

#include <utility>
#include <vector>

namespace Korvo::GUI::Dialogs {

class CFileDialog {
public:
    virtual ~CFileDialog() = default;

    void AddFilter(const char* description, const char* extension); // without the point
    void SetInitialPath(const char* path);                          // null: none
    // Returns when the dialog is closed; the messages of all windows are dispatched meanwhile, so the owner
    // may be gone. False, and an unchanged path, when nothing was chosen. The owner may be null.
    bool Run(const IWidget* owner, Core::CCharString& path) const;

    int filterIndex = 0; // of the one that is selected at first
    Core::CCharString initialFolder;
    Core::CCharString title;
    bool useTitle = false; // else the system's own
    Core::CCharString defaultExtension;
    bool addToRecent = true;
    bool showReadOnly = false;
    bool fileMustExist = true;

protected:
    virtual bool ShowDialog(OPENFILENAMEA& record) const = 0;

private:
    std::vector<std::pair<Core::CCharString, Core::CCharString>> filters_; // description and pattern
    Core::CCharString initialPath_;
};

class CFileOpenDialog : public CFileDialog {
protected:
    bool ShowDialog(OPENFILENAMEA& record) const override { return GetOpenFileNameA(&record); }
};

// Asks before a file is replaced.
class CFileSaveDialog : public CFileDialog {
protected:
    bool ShowDialog(OPENFILENAMEA& record) const override {
        record.Flags |= OFN_OVERWRITEPROMPT;
        return GetSaveFileNameA(&record);
    }
};

} // namespace Korvo::GUI::Dialogs
