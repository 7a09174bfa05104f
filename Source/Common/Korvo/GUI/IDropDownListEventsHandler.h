// Hears what a person picks in a drop-down list.
#pragma once

namespace Korvo::GUI {

class IDropDownListEventsHandler {
public:
    virtual void OnSelectionEndOk() = 0; // the list closes with a choice; also when it is the old one
    virtual void OnSelectionChanged(int index) = 0;
    virtual void OnSelectionEndCancel() = 0;
    virtual ~IDropDownListEventsHandler() = default;
};

} // namespace Korvo::GUI
