// The dialogs that ask for a file to open or to save.
#include "codepage.h"
#include "commdlg.h"
#include "dialoganswers.h"
#include "dialogwindow.h"
#include "filelist.h"
#include "nativefile.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <mutex>

namespace {

constexpr SIZE CLIENT = {580, 372};
constexpr int MARGIN = 14;
constexpr int FIELD_LEFT = 90;
constexpr int FILTER_LEFT = 400;
constexpr int LIST_TOP = 46;
constexpr int LIST_BOTTOM = 322;
constexpr int NAME_TOP = 336;

// Starts well above IDOK and IDCANCEL, which arrive in the same OnCommand.
enum Control { UP = 100, LIST, NAME, FILTER };

struct Filter {
    std::string description;
    std::string patterns; // separated by ";"
};

// The block holds pairs of zero-terminated strings and ends with an empty one: "Wave\0*.wav\0\0"
// gives one filter. Null or an empty block gives none.
std::vector<Filter> GetFilters(const char* block) {
    std::vector<Filter> filters;
    while (block && *block) {
        const std::string description = block;
        block += description.size() + 1;
        const std::string patterns = block;
        block += patterns.size() + 1;
        filters.push_back({description, patterns});
    }
    return filters;
}

// Patterns are "*", "*.*" or "*" and an ending.
bool Matches(const std::string& name, const std::string& patterns) {
    // With "*.wav;*.aif" the first round ends at 5 and the second starts at 6. As start may equal
    // the size, an empty list still makes one round, and its empty pattern fits every name.
    for (size_t start = 0; start <= patterns.size();) {
        const size_t end = std::min(patterns.find(';', start), patterns.size());
        const std::string pattern = patterns.substr(start, end - start);
        // Drops the star: "*.wav" leaves ".wav", and "*" leaves nothing, which every name ends
        // with. "*.*" would leave ".*" and so is compared as a whole below. The minimum keeps
        // substr from throwing for an empty pattern.
        const std::string ending = CodePage::ToLower(pattern.substr(std::min<size_t>(pattern.size(), 1)));
        const std::string lower = CodePage::ToLower(name);
        if (pattern == "*.*" || (lower.size() >= ending.size() &&
                                 lower.compare(lower.size() - ending.size(), ending.size(), ending) == 0)) {
            return true;
        }
        start = end + 1;
    }
    return false;
}

// A drive, as in "C:\a", or a leading separator of either kind. Nothing is looked up on the disk.
bool IsAbsolute(const std::string& path) {
    return (path.size() > 1 && path[1] == ':') || (!path.empty() && (path[0] == '\\' || path[0] == '/'));
}

// 5 for "Z:\a\b.wav". A path that ends with a separator gives its own length, which callers read
// as having no name.
size_t GetNameStart(const std::string& path) {
    const size_t separator = path.find_last_of("\\/");
    return separator == std::string::npos ? 0 : separator + 1;
}

// A root such as "Z:\" already ends with the separator and must not get a second one.
std::string Join(const std::string& folder, const std::string& name) {
    return folder + (folder.empty() || folder.back() == '\\' ? "" : "\\") + name;
}

std::string GetParentFolder(const std::string& folder) {
    // Starting at the last but one character passes over a separator at the end. "Z:\a\b" gives
    // "Z:\a"; for "Z:\a" the separator is at 2, and the 3 below keeps it: "Z:\". The root is its
    // own parent.
    const size_t end = folder.find_last_of('\\', folder.size() - 2);
    const bool isRoot = folder.size() <= 3 || end == std::string::npos;
    return isRoot ? folder : folder.substr(0, std::max<size_t>(end, 3));
}

bool IsFolder(const std::string& path) {
    std::error_code error;
    // With an error code nothing is thrown; a path that is missing or can't be examined simply is
    // no folder.
    return std::filesystem::is_directory(NativeFile::GetNativePath(path.c_str()), error);
}

bool IsFile(const std::string& path) {
    std::error_code error;
    return std::filesystem::is_regular_file(NativeFile::GetNativePath(path.c_str()), error);
}

// Where the last file was chosen: the next dialog starts there unless its caller knows better.
class LastFolder {
public:
    static std::string Get() {
        // Dialogs on several threads share the folder, so the copy is made while the lock is held.
        const std::lock_guard<std::mutex> guard(lock);
        return folder;
    }
    static void Set(const std::string& path) {
        const std::lock_guard<std::mutex> guard(lock);
        folder = path;
    }

private:
    static inline std::mutex lock;
    static inline std::string folder;
};

std::string GetStartFolder(const OPENFILENAMEA& dialog) {
    const std::string given = dialog.lpstrFile ? dialog.lpstrFile : "";
    const std::string fromFile = given.substr(0, GetNameStart(given));
    // The folder of the given file comes first, then the caller's initial one, then the last one
    // used. Each has to exist; an empty one, such as LastFolder before its first Set, fails
    // IsAbsolute.
    for (const std::string& folder :
         {fromFile, std::string(dialog.lpstrInitialDir ? dialog.lpstrInitialDir : ""), LastFolder::Get()}) {
        if (IsAbsolute(folder) && IsFolder(folder)) {
            return folder;
        }
    }
    const char* home = std::getenv("HOME");
    return NativeFile::GetWindowsPath(home && *home ? home : "/");
}

// A person sees and types the paths of the disk, "/home/a"; the caller gets Windows paths.
std::string GetShownPath(const std::string& path) {
    // Cuts off the drive: "Z:\home\a" becomes "\home\a" and then "/home/a".
    std::string shown = path.size() > 1 && path[1] == ':' ? path.substr(2) : path;
    std::replace(shown.begin(), shown.end(), '\\', '/');
    return shown;
}

std::string GetTypedPath(const std::string& folder, std::string typed) {
    std::replace(typed.begin(), typed.end(), '/', '\\');
    // In "Z:\home", "a/b" becomes "Z:\home\a\b"; "/tmp/a" becomes "Z:\tmp\a", and "C:\a" stays.
    // typed[0] is only read for an absolute path, which is never empty.
    return !IsAbsolute(typed) ? Join(folder, typed) : typed[0] == '\\' ? "Z:" + typed : typed;
}

// With the default extension unless it is there. Other endings belong to the name: "Drums v1.2".
std::string Complete(const OPENFILENAMEA& dialog, std::string path, bool isSaving) {
    // Without a default extension this is just ".", and the size test below then adds nothing.
    const std::string extension = std::string(".") + (dialog.lpstrDefExt ? dialog.lpstrDefExt : "");
    const bool isNamed = GetNameStart(path) < path.size();
    // With "fxp" as default, "Drums v1.2" becomes "Drums v1.2.fxp", while "a.FXP" stays because
    // Matches ignores case. When opening, a file that exists exactly as typed is taken without an
    // addition.
    if (isNamed && extension.size() > 1 && !Matches(path, "*" + extension) && (isSaving || !IsFile(path))) {
        path += extension;
    }
    return path;
}

// Being shorter than nMaxFile leaves room for the final zero that Answer copies. A missing file is
// refused only when opening with OFN_FILEMUSTEXIST.
bool IsAcceptable(const OPENFILENAMEA& dialog, const std::string& path, bool isSaving) {
    return path.size() < dialog.nMaxFile && GetNameStart(path) < path.size() && !IsFolder(path) &&
           (isSaving || !(dialog.Flags & OFN_FILEMUSTEXIST) || IsFile(path));
}

// Relies on IsAcceptable having checked the length, since it copies into the caller's buffer
// without asking again.
void Answer(OPENFILENAMEA& dialog, const std::string& path) {
    const size_t name = GetNameStart(path);
    const size_t extension = path.find_last_of('.');
    std::memcpy(dialog.lpstrFile, path.c_str(), path.size() + 1);
    // The title is written whole or not at all.
    if (dialog.lpstrFileTitle && path.size() - name < dialog.nMaxFileTitle) {
        std::memcpy(dialog.lpstrFileTitle, path.c_str() + name, path.size() - name + 1);
    }
    dialog.nFileOffset = static_cast<WORD>(name);
    // The dot has to be in the name: "Z:\a.b\c" has no extension and gives 0. For "Z:\a\b.wav" the
    // dot is at 6 and the offset is 7, just behind it.
    const bool hasExtension = extension != std::string::npos && extension >= name;
    dialog.nFileExtension = static_cast<WORD>(hasExtension ? extension + 1 : 0);
}

class FileDialog : public DialogWindow {
public:
    // The base class has created the window by the time list_ needs it as a parent. `dialog` is
    // kept as a reference and has to live as long as this object.
    FileDialog(OPENFILENAMEA& dialog, const char* title, bool isSaving)
        : DialogWindow(dialog.hwndOwner, title, CLIENT,
                       {{isSaving ? "Save" : "Open", IDOK}, {"Cancel", IDCANCEL}}),
          dialog_(dialog),
          isSaving_(isSaving),
          filters_(GetFilters(dialog.lpstrFilter)),
          list_(GetWindow(), {MARGIN, LIST_TOP, CLIENT.cx - MARGIN, LIST_BOTTOM}, LIST) {
        Add("Button", "Up", WS_TABSTOP, 0, {CLIENT.cx - MARGIN - 60, 12, CLIENT.cx - MARGIN, 36}, UP);
        Add("Static", "File name:", SS_CENTERIMAGE, 0, {MARGIN, NAME_TOP, FIELD_LEFT, NAME_TOP + 23}, 0);
        const std::string given = dialog.lpstrFile ? dialog.lpstrFile : "";
        // Without filters there is no combo box, and the name field takes its space as well.
        const int nameRight = filters_.empty() ? CLIENT.cx - MARGIN : FILTER_LEFT - 10;
        name_ = Add("Edit", given.substr(GetNameStart(given)).c_str(), WS_TABSTOP | ES_AUTOHSCROLL,
                    WS_EX_CLIENTEDGE, {FIELD_LEFT, NAME_TOP, nameRight, NAME_TOP + 23}, NAME);
        SendMessageA(name_, EM_SETSEL, 0, -1);
        if (!filters_.empty()) {
            filter_ = Add("ComboBox", "", WS_TABSTOP | WS_VSCROLL | CBS_DROPDOWNLIST, WS_EX_CLIENTEDGE,
                          {FILTER_LEFT, NAME_TOP, CLIENT.cx - MARGIN, NAME_TOP + 150}, FILTER);
            // Added in the order of filters_, because Enter uses the position in the box as an
            // index into it.
            for (const Filter& filter : filters_) {
                SendMessageA(filter_, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>(filter.description.c_str()));
            }
            const size_t last = filters_.size() - 1;
            // nFilterIndex counts from 1, and 0 means no choice. With three filters 2 selects
            // position 1, and 5 is cut to the last position, 2.
            SendMessageA(filter_, CB_SETCURSEL,
                         std::min<size_t>(last, dialog.nFilterIndex ? dialog.nFilterIndex - 1 : 0), 0);
        }
        // Comes last because it reads the selection of the filter box.
        Enter(GetStartFolder(dialog));
    }

    const std::string& GetPath() const { return path_; }

protected:
    void OnCommand(int id, int notification) override {
        if (id == IDCANCEL) {
            Close();
        } else if (id == IDOK || (id == LIST && notification == FileList::OPENED)) {
            Accept();
        } else if (id == UP) {
            Enter(GetParentFolder(folder_));
        } else if (id == LIST && notification == FileList::SELECTED) {
            const FileList::Entry* entry = list_.GetSelected();
            // A selected folder leaves a typed name alone, so a person can look for a place to
            // save without losing it.
            if (entry && !entry->isFolder) {
                SetWindowTextA(name_, entry->name.c_str());
            }
        } else if (id == FILTER && notification == CBN_SELCHANGE) {
            // Reads the same folder again, now with the other filter.
            Enter(folder_);
        }
    }

    void Draw(HDC dc) override {
        RECT place = {MARGIN, 12, CLIENT.cx - MARGIN - 70, 36};
        DrawTextA(dc, GetShownPath(folder_).c_str(), -1, &place, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }

    HWND GetFirstField() const override { return name_; }

private:
    void Enter(const std::string& folder) {
        const LRESULT filter = filter_ ? SendMessageA(filter_, CB_GETCURSEL, 0, 0) : 0;
        // Without a selection the box reports a negative number, and then every file is listed.
        const bool isFiltered = filter >= 0 && filter < static_cast<LRESULT>(filters_.size());
        std::vector<FileList::Entry> entries;
        std::error_code error;
        const std::filesystem::path native = NativeFile::GetNativePath(folder.c_str());
        // A folder that can't be read ends the loop without an exception, and the list shows what
        // was found until then.
        for (std::filesystem::directory_iterator file(native, error), end; !error && file != end;
             file.increment(error)) {
            const std::string path = NativeFile::GetWindowsPath(file->path().string());
            const std::string name = path.substr(GetNameStart(path));
            // Has its own error code: one entry that can't be examined counts as a file and
            // doesn't end the loop.
            std::error_code unknown;
            const bool isFolder = file->is_directory(unknown);
            // Names with a leading dot stay hidden. Folders pass whatever the filter, or nobody
            // could get to the files below them.
            if (name[0] != '.' && (isFolder || !isFiltered || Matches(name, filters_[filter].patterns))) {
                entries.push_back({name, isFolder});
            }
        }
        // Folders come first, and within each group the case of letters doesn't matter.
        std::sort(entries.begin(), entries.end(), [](const FileList::Entry& a, const FileList::Entry& b) {
            return a.isFolder != b.isFolder ? a.isFolder
                                            : CodePage::ToLower(a.name) < CodePage::ToLower(b.name);
        });
        folder_ = folder;
        list_.SetEntries(std::move(entries));
        // Has to erase, since the path at the top is painted together with the background.
        InvalidateRect(GetWindow(), nullptr, TRUE);
    }

    // A folder is entered; a file ends the dialog.
    void Accept() {
        const FileList::Entry* entry = list_.GetSelected();
        // With the keyboard in the name field the typed name counts, even if a folder is still
        // selected in the list.
        if (entry && entry->isFolder && GetFocus() != name_) {
            Enter(Join(folder_, entry->name));
            return;
        }
        // One more for the final zero that GetWindowTextA writes; the resize then cuts the string
        // to what was really copied.
        std::string typed(GetWindowTextLengthA(name_) + 1, 0);
        typed.resize(GetWindowTextA(name_, &typed[0], static_cast<int>(typed.size())));
        const std::string given = GetTypedPath(folder_, typed);
        // An empty name would turn into the current folder itself, so it is kept out here and
        // again below.
        if (!typed.empty() && IsFolder(given)) {
            Enter(given);
            SetWindowTextA(name_, "");
            return;
        }
        const std::string path = Complete(dialog_, given, isSaving_);
        // Confirm may show a message box, and this window can vanish while that waits; the last
        // test keeps such a path from being accepted.
        if (!typed.empty() && Confirm(path) && IsWindow(GetWindow())) {
            // Ask reads this after Run. It stays empty on every other way out, which means
            // dismissed.
            path_ = path;
            Close();
            return;
        }
        // After a refusal the dialog stays open, with the name selected so that typing replaces
        // it.
        SetFocus(name_);
        SendMessageA(name_, EM_SETSEL, 0, -1);
    }

    // Tells what is wrong with the path, or asks whether its file may be replaced.
    bool Confirm(const std::string& path) const {
        const std::string name = path.substr(GetNameStart(path));
        if (!IsAcceptable(dialog_, path, isSaving_)) {
            const char* reason = path.size() < dialog_.nMaxFile
                                     ? "\nThere is no such file. Check the name and try again."
                                     : "\nThis name is too long.";
            MessageBoxA(GetWindow(), (name + reason).c_str(), isSaving_ ? "Save" : "Open",
                        MB_OK | MB_ICONWARNING);
            return false;
        }
        // Only for saving over an existing file, and only if the caller wants the question. No is
        // the default button, so a hasty Return replaces nothing.
        const bool asks = isSaving_ && dialog_.Flags & OFN_OVERWRITEPROMPT && IsFile(path);
        return !asks ||
               MessageBoxA(GetWindow(), (name + " already exists.\nDo you want to replace it?").c_str(),
                           "Save", MB_YESNO | MB_ICONWARNING | MB_DEFBUTTON2) == IDYES;
    }

    const OPENFILENAMEA& dialog_;
    const bool isSaving_;
    const std::vector<Filter> filters_;
    FileList list_;
    HWND name_ = nullptr;
    HWND filter_ = nullptr;
    std::string folder_;
    std::string path_;
};

BOOL Ask(OPENFILENAMEA* dialog, bool isSaving) {
    // The result is written to lpstrFile, so nothing can be asked without it.
    if (!dialog || !dialog->lpstrFile) {
        return FALSE;
    }
    const std::string title = dialog->lpstrTitle ? dialog->lpstrTitle : isSaving ? "Save As" : "Open";
    std::string path;
    // A queued answer takes the place of the window. It gets the same completion and checks as a
    // typed path, but nobody is asked about replacing a file.
    if (const auto given = DialogAnswers::TakeForFileDialog()) {
        // What a person couldn't choose isn't taken from elsewhere either.
        const std::string whole =
            given->empty() ? "" : Complete(*dialog, GetTypedPath(GetStartFolder(*dialog), *given), isSaving);
        path = IsAcceptable(*dialog, whole, isSaving) ? whole : "";
    } else {
        FileDialog window(*dialog, title.c_str(), isSaving);
        window.Run();
        path = window.GetPath();
    }
    const auto kind =
        isSaving ? Desktop::DialogRecord::Kind::SaveFile : Desktop::DialogRecord::Kind::OpenFile;
    // Has to come before Answer, which overwrites the initial path that is recorded here. A
    // dismissed dialog is recorded too, with an empty answer.
    DialogAnswers::Record({kind, dialog->hwndOwner, title, dialog->lpstrFile, 0, path});
    if (path.empty()) {
        return FALSE;
    }
    Answer(*dialog, path);
    // Only a chosen file moves the starting place of the next dialog. The separator at the end is
    // kept, which Join and GetParentFolder allow for.
    LastFolder::Set(path.substr(0, GetNameStart(path)));
    return TRUE;
}

} // namespace

BOOL GetOpenFileNameA(OPENFILENAMEA* dialog) { return Ask(dialog, false); }

BOOL GetSaveFileNameA(OPENFILENAMEA* dialog) { return Ask(dialog, true); }
