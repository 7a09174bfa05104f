// Fonts, colours and texts of elements.
#pragma once

#include "Korvo/SkinEngine/Builder/LayoutCells.h"

namespace Korvo::DataModel::Controls {
class CBaseParamTextViewer;
}
namespace Korvo::DataModel::Objects {
class CParamValueToText;
}
namespace Korvo::Graphics {
class CTextDrawer;
}

namespace Korvo::SkinEngine {

// The element's font and colour attributes become its text style, which those in it inherit.
void PushTextStyle(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes);
// Sizes may be relative to those that the description has: "+2", "120%".
void ReadFont(Graphics::IFontDescription& font, const SSkinElement::IAttributes& attributes);
// "#RRGGBB"; anything else leaves the default.
Graphics::CColor ReadColor(const SSkinElement::IAttributes& attributes, const char* name,
                           const Graphics::CColor& defaultColor);

// "dash", "dot" and so on, as drawing surfaces number them; solid for anything else.
int ReadPenStyle(const SSkinElement::IAttributes& attributes, const char* name);

// How a parameter is written. Whole numbers have no decimals, unless the skin wants some.
void ReadParamFormat(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                     DataModel::Controls::CBaseParamTextViewer& viewer);
// The same for what has only a description.
void ReadParamFormat(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                     DataModel::Objects::CParamValueToText& formatter,
                     std::function<const DataModel::Objects::IConstParamInfo&()> getInfo);

// Gives a text the present style and its own attributes, and places its widget in the size of the text, as
// far as "width" and "height" don't say otherwise. The text counts that stands there when everything is
// connected.
bool AddTextWidget(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                   std::unique_ptr<GUI::ILightWidget> widget, Graphics::CTextDrawer& text,
                   bool isMouseSensitive);

} // namespace Korvo::SkinEngine
