// The cells in which a skin's layout places its elements, with the attributes that all of them have. What can
// be moved at run time is published: "strip.display", "strip.spacing". False from any of them means that a
// published name was taken; the cell stands all the same.
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Layout/CLayoutOptions.h"
#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"

namespace Korvo::Layout {
class CGroupLayoutCell;
} // namespace Korvo::Layout

namespace Korvo::SkinEngine {

// How large the cell of a widget is. A direction fits the content or has the given size.
struct SWidgetSize {
    Core::C2DPoint size;
    bool fitWidth = false;
    bool fitHeight = false;
    bool isFixed = true; // else the widget's own size counts
};
// A number of pixels, within what layouts can hold.
int ReadPixels(const SSkinElement::IAttributes& attributes, const char* name, int defaultValue);
// From "width" and "height": a direction that isn't given fits the content.
SWidgetSize ReadWidgetSize(const SSkinElement::IAttributes& attributes);
// "50%" of the container as 0.5; -1 for anything else.
float ReadRelativeSize(const SSkinElement::IAttributes& attributes, const char* name);

// Adds a cell to the present one, places it there as the attributes say, and enters it.
bool AddLayoutCell(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                   std::unique_ptr<Layout::IGroupLayoutCell> cell,
                   const Layout::CLayoutOptions& usual = Layout::CLayoutOptions());
// Alignment of its content, margins and display; for groups also what they publish of their arrangement.
bool ReadMargins(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                 Layout::IGroupLayoutCell& cell);
bool ReadLayout(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                Layout::CGroupLayoutCell& cell);
int ReadLayoutType(const SSkinElement::IAttributes& attributes); // Layout::ELayoutType

// The cells of widgets, in which those of the elements inside them lie.
bool CreateWidgetLayoutCell(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                            GUI::IWidget& widget, const SWidgetSize& size);
bool CreateLightWidgetLayoutCell(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                                 GUI::ILightWidget& widget, const SWidgetSize& size);

} // namespace Korvo::SkinEngine
