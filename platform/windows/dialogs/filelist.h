// The list of files and folders in file dialogs: a child window that tells its parent with WM_COMMAND.
#pragma once

#include "winuser.h"

#include <string>
#include <vector>

class FileList {
public:
    struct Entry {
        std::string name;
        bool isFolder;
    };
    enum Notification { SELECTED = 1, OPENED = 2 }; // opened: a double click

    FileList(HWND parent, const RECT& place, int id);
    FileList(const FileList&) = delete;
    FileList& operator=(const FileList&) = delete;
    ~FileList();

    void SetEntries(std::vector<Entry> entries);
    const Entry* GetSelected() const;

private:
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    bool Handle(UINT message, WPARAM wParam, LPARAM lParam);

    int GetTop() const; // the first row that is seen
    int GetRowCount() const;
    void ScrollTo(int top);
    void OnKey(int key);
    void Select(int index);
    void Notify(Notification notification);
    void Draw(HDC dc) const;

    HWND window_;
    std::vector<Entry> entries_;
    int selected_ = -1;
};
