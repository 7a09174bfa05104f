// A menu of actions.
#pragma once

#include "Korvo/DataModel/Objects/IAction.h"

#include <windows.h>

namespace Korvo::GUI {

class IMenu {
public:
    virtual const char* GetTitle() const = 0;      // its text in a menu that holds it
    virtual void AppendText(const char* text) = 0; // does nothing when chosen
    // Named like the action, and greyed while that is disabled.
    virtual void AppendItem(DataModel::Objects::IConstAction& action, bool owned) = 0;
    virtual void AppendSeparator() = 0;
    virtual void AppendSubMenu(IMenu& menu, bool owned) = 0;
    virtual void RemoveAll(bool recursive) = 0; // recursive: empties sub-menus first, also those that live on
    virtual void CheckItem(int position, bool checked) = 0;
    virtual HMENU GetHandle() const = 0;
    virtual ~IMenu() = default;
};

} // namespace Korvo::GUI
