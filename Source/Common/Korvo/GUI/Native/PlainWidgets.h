// Native widgets without anything of their own, to lay others into or to derive from.
#pragma once

#include "Korvo/GUI/Native/CWidget.h"

namespace Korvo::GUI {

// Doesn't paint over its children.
class CCustomWidget : public CWidget {
protected:
    bool CreateNativeWindow(IWidget* parent) override { return CreateChildWindow(parent, {true, false, 0}); }
};

class CIsolationWidget : public CWidget {
protected:
    bool CreateNativeWindow(IWidget* parent) override { return CreateChildWindow(parent, {false, false, 0}); }
};

} // namespace Korvo::GUI
