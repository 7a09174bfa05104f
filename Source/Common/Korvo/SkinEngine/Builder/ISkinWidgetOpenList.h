// Windows that are created when everything else of a skin stands, in the order of the file.
#pragma once

#include "Korvo/Core/ICommand.h"

#include <memory>

namespace Korvo::GUI {
class IChildCreate;
}

namespace Korvo::SkinEngine {

class ISkinWidgetOpenList {
public:
    // The command creates the window.
    virtual void AddWidgetToOpen(GUI::IChildCreate& widget, std::unique_ptr<Core::ICommand> command) = 0;
    virtual void RemoveWidgetToOpen(GUI::IChildCreate& widget) = 0; // one that goes before that
    virtual ~ISkinWidgetOpenList() = default;
};

} // namespace Korvo::SkinEngine
