// Menus over those of the system. User-interface thread.
//
//     CPopupMenu menu;
//     menu.AppendItem(undo, false);
//     menu.AppendSeparator();
//     menu.AppendSubMenu(presets, false);
//     menu.Track(window, {x, y});
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Core/CCharString.h"
#include "Korvo/GUI/IMenu.h"

namespace Korvo::GUI {

class CMenuBase : public virtual IMenu {
public:
    ~CMenuBase() override;
    CMenuBase(const CMenuBase&) = delete;
    CMenuBase& operator=(const CMenuBase&) = delete;

    const char* GetTitle() const override { return title_; }
    void AppendText(const char* text) override;
    void AppendItem(DataModel::Objects::IConstAction& action, bool owned) override;
    void AppendSeparator() override;
    void AppendSubMenu(IMenu& menu, bool owned) override;
    void RemoveAll(bool recursive) override;
    void CheckItem(int position, bool checked) override;
    HMENU GetHandle() const override { return menu_; }

protected:
    CMenuBase(HMENU menu, const char* title); // takes the menu

    // Runs the action that a menu message stands for. Returns the position of the item in its own menu, or -1
    // when there was nothing to run. The action may delete the menu.
    static int RunCommand(const MSG& message);

private:
    struct CItemData;

    static CItemData* GetItemData(HMENU menu, int position);
    void Append(UINT mask, UINT type, const char* text, HMENU subMenu, CItemData* data);
    void ChangeItemState(int position, UINT bits, bool set);

    HMENU menu_;
    Core::CCharString title_;
};

// A sub-menu.
class CMenu : public CMenuBase {
public:
    explicit CMenu(const char* title) : CMenuBase(::CreateMenu(), title) {}
};

class CPopupMenu : public CMenuBase {
public:
    CPopupMenu() : CMenuBase(::CreatePopupMenu(), "") {}

    // Shows the menu at a point of the screen until it is dismissed, and runs what was chosen. Returns the
    // position of the item in its own menu, or -1. The messages of all windows are dispatched meanwhile: the
    // owner, and this menu, may be gone afterwards.
    virtual int Track(HWND owner, const Core::C2DPoint& point);
};

} // namespace Korvo::GUI
