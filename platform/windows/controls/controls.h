// The standard controls: window classes like any other, which the desktop registers when it comes up.
#pragma once

// Button, Edit, ComboBox, Static, SysTabControl32 and tooltips_class32. Called once, before the first window
// exists.
void RegisterStandardControls();
