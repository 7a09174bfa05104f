// Places, sizes and looks of windows by their handles: what widgets and top-level windows have in common.
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Core/C2DRectangle.h"

#include <windows.h>

namespace Korvo::GUI {

class ILightWidget;

HWND GetTopLevelWindow(HWND window); // the first one upwards that is no child
bool IsChildWindow(HWND window);

Core::C2DPoint GetWindowSize(HWND window); // a child's with its frame, a top-level window's client area
Core::C2DPoint GetWindowClientSize(HWND window);
Core::C2DPoint GetWindowScreenPosition(HWND window);
Core::C2DPoint GetPositionInParentWindow(HWND window); // from the corner of the parent's frame
Core::C2DPoint GetPositionInParentClient(HWND window);
Core::C2DRectangle GetWindowClientArea(HWND window);   // from the corner of its own frame; empty for none
Core::C2DRectangle GetClientRectInWindow(HWND window); // the same, but a top-level window's starts at (0, 0)

// In the parent's client area; top-level windows stay where they are.
void MoveChildWindowTo(HWND window, const Core::C2DPoint& position);
void MoveWindowBy(HWND window, const Core::C2DPoint& offset);
// For top-level windows.
void MoveWindowKeepSize(HWND window, const Core::C2DPoint& position);
void MoveTopLevelWindowBy(HWND window, const Core::C2DPoint& offset);
void ResizeWindow(HWND window, const Core::C2DPoint& size); // of what GetWindowSize returns

void SetWindowOpacity(HWND window, float opacity); // of a top-level one; only 1 makes it opaque again
void SetCursorIfChanged(HCURSOR cursor);

// Light widgets on the screen, where pop-ups are placed. Unchanged while nobody hosts the widget.
Core::C2DPoint WidgetPointToScreen(const Core::C2DPoint& point, const ILightWidget& widget);
Core::C2DPoint GetWidgetScreenOrigin(const ILightWidget& widget);

} // namespace Korvo::GUI
