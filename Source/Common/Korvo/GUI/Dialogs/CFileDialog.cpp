#include "Korvo/GUI/Dialogs/CFileDialog.h"

#include <cstring>
#include <string>

namespace Korvo::GUI::Dialogs {

namespace {

const char* GetTextOrNull(const Core::CCharString& text) {
    const char* characters = text;
    return *characters ? characters : nullptr;
}

} // namespace

void CFileDialog::AddFilter(const char* description, const char* extension) {
    Core::CCharString pattern;
    pattern.Format("*.%s", extension);
    filters_.emplace_back(description, pattern);
}

void CFileDialog::SetInitialPath(const char* path) {
    initialPath_ = path ? path : "";
    initialPath_.NormalizePath();
}

bool CFileDialog::Run(const IWidget* owner, Core::CCharString& path) const {
    constexpr size_t BufferSize = 520;
    char file[BufferSize] = "";
    char fileTitle[BufferSize] = "";
    std::strncpy(file, initialPath_, BufferSize - 1);

    std::string filters;
    for (const auto& [description, pattern] : filters_) {
        filters.append(description).push_back('\0');
        filters.append(pattern).push_back('\0');
    }
    filters.push_back('\0');

    OPENFILENAMEA record = {};
    record.lStructSize = sizeof(record);
    record.hwndOwner = owner ? owner->GetHandle() : nullptr;
    record.lpstrFilter = filters_.empty() ? nullptr : filters.c_str();
    record.nFilterIndex = static_cast<DWORD>(filterIndex + 1);
    record.lpstrFile = file;
    record.nMaxFile = BufferSize;
    record.lpstrFileTitle = fileTitle;
    record.nMaxFileTitle = BufferSize;
    record.lpstrInitialDir = GetTextOrNull(initialFolder);
    record.lpstrTitle = useTitle ? static_cast<const char*>(title) : nullptr;
    record.lpstrDefExt = GetTextOrNull(defaultExtension);
    record.Flags = (showReadOnly ? 0 : OFN_HIDEREADONLY) | (addToRecent ? 0 : OFN_DONTADDTORECENT) |
                   (fileMustExist ? OFN_FILEMUSTEXIST : 0);
    if (!ShowDialog(record)) return false;
    path = file;
    return true;
}

} // namespace Korvo::GUI::Dialogs
