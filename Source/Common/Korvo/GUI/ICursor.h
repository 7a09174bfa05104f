// The shape of the mouse pointer over a widget.
#pragma once

#include <windows.h>

#include <memory>

namespace Korvo::GUI {

class ICursor {
public:
    virtual HCURSOR GetHandle() const = 0;
    virtual std::unique_ptr<ICursor> Clone() const = 0; // shares the handle
    virtual ~ICursor() = default;
};

} // namespace Korvo::GUI
