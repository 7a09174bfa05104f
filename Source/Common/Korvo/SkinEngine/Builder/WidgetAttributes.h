// What all widgets of a skin have in common: place, state, cursor, and what they publish of it, such as
// "knob.opacity". False from any of them means that a published name was taken; the widget works all the
// same.
#pragma once

#include "Korvo/SkinEngine/Builder/LayoutCells.h"

namespace Korvo::SkinEngine {

// The usual last step of a builder: reads the state of a light widget, places it in the present container and
// enters it. It gets a window of its own where the container or the skin wants one. The widget belongs to the
// skin from then on and stays where it is. "mouse_sensitive" overrides what the element says of the mouse.
bool ReadWidgetOptions(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                       std::unique_ptr<GUI::ILightWidget> widget, const SWidgetSize& size,
                       bool isMouseSensitive);
// The same for a native widget.
bool AddSystemWidget(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                     std::unique_ptr<GUI::ICreatableWidget> widget, const SWidgetSize& size);
// For a native widget that lies in no layout.
bool ReadSystemWidgetState(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                           GUI::IWidget& widget);

// "50%" or "0.5", within 0 to 1; 1 for a text without a number.
float ParseOpacity(const char* text);

} // namespace Korvo::SkinEngine
