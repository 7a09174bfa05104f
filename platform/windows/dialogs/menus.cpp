// Menus as lists of items; popupmenu.cpp shows them.
#include "windowing/windowstate.h"

#include <algorithm>
#include <cstring>

using namespace Windowing;

namespace {

// Handles count up from 1 under the lock and are not used again, so null is not a menu and a
// destroyed handle stays unknown.
HMENU AddMenu() {
    static uintptr_t last = 0;
    const DesktopLock desktop;
    const auto handle = reinterpret_cast<HMENU>(++last);
    desktop->menus[handle] = Menu();
    return handle;
}

// Returns items.size() when nothing fits. That is the end for an insertion and a miss for FindItem
// and RemoveMenu: with 3 items, position 10 gives 3. Ids are sought in this menu alone, not in its
// sub-menus.
size_t FindPlace(const Menu& menu, UINT item, bool byPosition) {
    if (byPosition) {
        return std::min<size_t>(item, menu.items.size());
    }
    return std::find_if(menu.items.begin(), menu.items.end(),
                        [item](const MenuItem& known) { return known.id == item; }) -
           menu.items.begin();
}

// The caller must hold the lock, and the pointer lasts until it lets go or items are added or
// removed.
MenuItem* FindItem(DesktopState& desktop, HMENU handle, UINT item, BOOL byPosition) {
    const auto menu = desktop.menus.find(handle);
    if (menu == desktop.menus.end()) {
        return nullptr;
    }
    const size_t place = FindPlace(menu->second, item, byPosition != FALSE);
    return place < menu->second.items.size() ? &menu->second.items[place] : nullptr;
}

// Fields outside the mask keep their value, so one function serves both new and existing items.
void Assign(MenuItem& item, const MENUITEMINFOA& information) {
    const UINT mask = information.fMask;
    if (mask & (MIIM_FTYPE | MIIM_TYPE)) {
        item.type = information.fType;
    }
    if (mask & MIIM_STATE) {
        item.state = information.fState;
    }
    if (mask & MIIM_ID) {
        item.id = information.wID;
    }
    if (mask & MIIM_SUBMENU) {
        item.subMenu = information.hSubMenu;
    }
    if (mask & MIIM_DATA) {
        item.data = information.dwItemData;
    }
    // MIIM_TYPE covers type and text at once, so for a separator it does not make dwTypeData count
    // as a string.
    const bool hasText = mask & MIIM_STRING || (mask & MIIM_TYPE && !(information.fType & MFT_SEPARATOR));
    if (hasText) {
        item.text = information.dwTypeData ? information.dwTypeData : "";
    }
}

} // namespace

HMENU CreateMenu() { return AddMenu(); }

HMENU CreatePopupMenu() { return AddMenu(); }

// The items are moved out so that the lock is free before the sub-menus go, each through its own
// call. As the menu is erased first, a menu that contains itself ends the recursion with FALSE.
// Items without a sub-menu pass null, which is no known menu.
BOOL DestroyMenu(HMENU menu) {
    std::vector<MenuItem> items;
    {
        const DesktopLock desktop;
        const auto found = desktop->menus.find(menu);
        if (found == desktop->menus.end()) {
            return FALSE;
        }
        items = std::move(found->second.items);
        desktop->menus.erase(found);
    }
    for (const MenuItem& item : items) {
        DestroyMenu(item.subMenu);
    }
    return TRUE;
}

BOOL IsMenu(HMENU menu) {
    const DesktopLock desktop;
    return desktop->menus.count(menu) > 0;
}

BOOL SetMenuInfo(HMENU menu, const MENUINFO* information) {
    const DesktopLock desktop;
    const auto found = desktop->menus.find(menu);
    if (found == desktop->menus.end()) {
        return FALSE;
    }
    // Of the information only the style is kept; TellsPositions reads it when the menu is tracked.
    if (information->fMask & MIM_STYLE) {
        found->second.style = information->dwStyle;
    }
    return TRUE;
}

BOOL InsertMenuItemA(HMENU menu, UINT item, BOOL byPosition, const MENUITEMINFOA* information) {
    const DesktopLock desktop;
    const auto found = desktop->menus.find(menu);
    if (found == desktop->menus.end()) {
        return FALSE;
    }
    MenuItem added;
    Assign(added, *information);
    std::vector<MenuItem>& items = found->second.items;
    items.insert(items.begin() + FindPlace(found->second, item, byPosition != FALSE), std::move(added));
    return TRUE;
}

BOOL GetMenuItemInfoA(HMENU menu, UINT item, BOOL byPosition, MENUITEMINFOA* information) {
    const DesktopLock desktop;
    const MenuItem* found = FindItem(*desktop, menu, item, byPosition);
    if (!found) {
        return FALSE;
    }
    information->fType = found->type;
    information->fState = found->state;
    information->wID = found->id;
    information->hSubMenu = found->subMenu;
    information->dwItemData = found->data;
    // The fields above are filled whatever the mask says. Text is cut to the buffer, but cch
    // returns the full length: "Cancel" with cch 4 gives "Can" and 6, so a caller can ask for the
    // size with a null buffer.
    if (information->fMask & (MIIM_STRING | MIIM_TYPE)) {
        if (information->dwTypeData && information->cch > 0) {
            const size_t length = std::min<size_t>(found->text.size(), information->cch - 1);
            std::memcpy(information->dwTypeData, found->text.data(), length);
            information->dwTypeData[length] = 0;
        }
        information->cch = static_cast<UINT>(found->text.size());
    }
    return TRUE;
}

BOOL SetMenuItemInfoA(HMENU menu, UINT item, BOOL byPosition, const MENUITEMINFOA* information) {
    const DesktopLock desktop;
    MenuItem* found = FindItem(*desktop, menu, item, byPosition);
    if (!found) {
        return FALSE;
    }
    Assign(*found, *information);
    return TRUE;
}

int GetMenuItemCount(HMENU menu) {
    const DesktopLock desktop;
    const auto found = desktop->menus.find(menu);
    // -1 tells an unknown menu from an empty one.
    return found == desktop->menus.end() ? -1 : static_cast<int>(found->second.items.size());
}

BOOL RemoveMenu(HMENU menu, UINT item, UINT flags) {
    const DesktopLock desktop;
    const auto found = desktop->menus.find(menu);
    if (found == desktop->menus.end()) {
        return FALSE;
    }
    std::vector<MenuItem>& items = found->second.items;
    const size_t place = FindPlace(found->second, item, (flags & MF_BYPOSITION) != 0);
    if (place == items.size()) {
        return FALSE;
    }
    // A sub-menu of the item stays in desktop->menus, and its handle goes on working until
    // DestroyMenu.
    items.erase(items.begin() + place);
    return TRUE;
}
