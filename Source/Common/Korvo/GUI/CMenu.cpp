#include "Korvo/GUI/CMenu.h"

#include "Korvo/Core/TOwnership.h"
#include "Korvo/Core/TReaction.h"

namespace Korvo::GUI {

using DataModel::Objects::IConstAction;

// What an item with an action or a sub-menu carries.
struct CMenuBase::CItemData {
    static constexpr uint32_t Tag = 0x49746D44;

    CItemData(CMenuBase& menuValue, int positionValue, IConstAction* actionValue, IMenu* subMenuValue,
              bool owned)
        : menu(menuValue), position(positionValue), action(actionValue, owned), subMenu(subMenuValue, owned) {
        if (action.Get()) followEnabled.Follow(action.Get()->GetEnabledEventProvider());
    }
    void FollowEnabled() {
        menu.ChangeItemState(position, MFS_DISABLED | MFS_GRAYED, !action.Get()->IsEnabled());
    }

    const uint32_t tag = Tag; // first: other menus' data doesn't begin with it
    CMenuBase& menu;
    const int position;
    Core::TOwnership<IConstAction> action;
    Core::TOwnership<IMenu> subMenu;
    Core::TReaction<CItemData> followEnabled{this, &CItemData::FollowEnabled};
};

CMenuBase::CMenuBase(HMENU menu, const char* title) : menu_(menu), title_(title) {
    MENUINFO information = {};
    information.cbSize = sizeof(information);
    information.fMask = MIM_STYLE;
    information.dwStyle = MNS_NOTIFYBYPOS;
    SetMenuInfo(menu_, &information);
}

CMenuBase::~CMenuBase() {
    CMenuBase::RemoveAll(false);
    DestroyMenu(menu_);
}

void CMenuBase::Append(UINT mask, UINT type, const char* text, HMENU subMenu, CItemData* data) {
    const int position = GetMenuItemCount(menu_);
    // Names come from people. In menus a single "&" only marks the next letter.
    Core::CCharString shownText(text);
    shownText.Replace("&", "&&");
    MENUITEMINFOA item = {};
    item.cbSize = sizeof(item);
    item.fMask = MIIM_FTYPE | MIIM_DATA | mask;
    item.fType = type;
    item.wID = static_cast<UINT>(position) + 1;
    item.hSubMenu = subMenu;
    item.dwItemData = reinterpret_cast<ULONG_PTR>(data);
    item.dwTypeData = const_cast<char*>(static_cast<const char*>(shownText)); // only read
    InsertMenuItemA(menu_, static_cast<UINT>(position), TRUE, &item);
}

void CMenuBase::AppendText(const char* text) {
    Append(MIIM_STRING | MIIM_ID, MFT_STRING, text, nullptr, nullptr);
}

void CMenuBase::AppendItem(IConstAction& action, bool owned) {
    const auto data = new CItemData(*this, GetMenuItemCount(menu_), &action, nullptr, owned);
    Append(MIIM_STRING | MIIM_ID, MFT_STRING, action.GetInfo().GetName(), nullptr, data);
    data->FollowEnabled();
}

void CMenuBase::AppendSeparator() { Append(0, MFT_SEPARATOR, nullptr, nullptr, nullptr); }

void CMenuBase::AppendSubMenu(IMenu& menu, bool owned) {
    const auto data = new CItemData(*this, GetMenuItemCount(menu_), nullptr, &menu, owned);
    Append(MIIM_STRING | MIIM_ID | MIIM_SUBMENU, MFT_STRING, menu.GetTitle(), menu.GetHandle(), data);
}

CMenuBase::CItemData* CMenuBase::GetItemData(HMENU menu, int position) {
    MENUITEMINFOA item = {};
    item.cbSize = sizeof(item);
    item.fMask = MIIM_DATA;
    if (!GetMenuItemInfoA(menu, static_cast<UINT>(position), TRUE, &item)) return nullptr;
    const auto data = reinterpret_cast<CItemData*>(item.dwItemData);
    return data && data->tag == CItemData::Tag ? data : nullptr;
}

void CMenuBase::RemoveAll(bool recursive) {
    for (int position = GetMenuItemCount(menu_) - 1; position >= 0; --position) {
        CItemData* data = GetItemData(menu_, position);
        if (recursive && data && data->subMenu.Get()) data->subMenu.Get()->RemoveAll(true);
        RemoveMenu(menu_, static_cast<UINT>(position), MF_BYPOSITION);
        delete data;
    }
}

void CMenuBase::CheckItem(int position, bool checked) { ChangeItemState(position, MFS_CHECKED, checked); }

void CMenuBase::ChangeItemState(int position, UINT bits, bool set) {
    MENUITEMINFOA item = {};
    item.cbSize = sizeof(item);
    item.fMask = MIIM_STATE;
    if (!GetMenuItemInfoA(menu_, static_cast<UINT>(position), TRUE, &item)) return;
    item.fState = set ? item.fState | bits : item.fState & ~bits;
    SetMenuItemInfoA(menu_, static_cast<UINT>(position), TRUE, &item);
}

int CMenuBase::RunCommand(const MSG& message) {
    const int position = static_cast<int>(message.wParam);
    const CItemData* data = GetItemData(reinterpret_cast<HMENU>(message.lParam), position);
    if (!data) return -1;
    if (data->action.Get()) data->action.Get()->Execute();
    return position;
}

int CPopupMenu::Track(HWND owner, const Core::C2DPoint& point) {
    TrackPopupMenu(GetHandle(), TPM_RIGHTBUTTON, point.x, point.y, 0, owner, nullptr);
    MSG message = {};
    if (!IsWindow(owner) || !PeekMessageA(&message, owner, WM_MENUCOMMAND, WM_MENUCOMMAND, PM_REMOVE))
        return -1;
    return RunCommand(message);
}

} // namespace Korvo::GUI
