/*
 * Ties each window class name to the C++ type whose object Control creates at WM_NCCREATE.
 */
#include "controls.h"

#include "button.h"
#include "combobox.h"
#include "commctrl.h"
#include "editbox.h"
#include "label.h"
#include "tabcontrol.h"
#include "tooltip.h"

void RegisterStandardControls() {
    // Without CS_DBLCLKS a class gets a second WM_LBUTTONDOWN in place of WM_LBUTTONDBLCLK.
    Control::Register<Button>("Button", CS_DBLCLKS, IDC_ARROW);
    Control::Register<EditBox>("Edit", CS_DBLCLKS, IDC_IBEAM);
    Control::Register<ComboBox>("ComboBox", CS_DBLCLKS, IDC_ARROW);
    Control::Register<Label>("Static", 0, IDC_ARROW);
    Control::Register<TabControl>(WC_TABCONTROLA, 0, IDC_ARROW);
    Control::Register<Tooltip>(TOOLTIPS_CLASSA, 0, IDC_ARROW);
}

void InitCommonControls() {}
