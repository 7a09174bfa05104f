// Pictures, and the widgets that show or change one parameter.
#include "Korvo/GUI/LightWidgets/CBitmapLightWidget.h"
#include "Korvo/SkinEngine/Builder/ImageAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/TextHelpers.h"

namespace Korvo::SkinEngine {

using IAttributes = SSkinElement::IAttributes;

namespace {

bool OnImage(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = std::make_unique<GUI::LightWidgets::CBitmapLightWidget>();
    Graphics::CImageGraphics& image = widget->GetGraphics();
    SetImageFromAttribute(handler, attributes, {"image"}, image);
    const bool isTiled = AttributeEquals(attributes, "repeat", "true");
    if (isTiled) image.SetMode(Graphics::CImageGraphics::ModeTiled);
    if (AttributeEquals(attributes, "stretch", "true"))
        image.SetMode(Graphics::CImageGraphics::ModeStretched);
    image.UpdateSize();

    // Only a picture that is repeated fits what stands in it.
    SWidgetSize size = ReadWidgetSize(attributes);
    if (size.fitWidth) size.size.x = image.GetImageSize().x;
    if (size.fitHeight) size.size.y = image.GetImageSize().y;
    size.fitWidth &= isTiled;
    size.fitHeight &= isTiled;
    return ReadWidgetOptions(handler, attributes, std::move(widget), size, false);
}

} // namespace

TSkinElements GetImageElements() {
    return {
        {"IMAGE", &OnImage},
    };
}

} // namespace Korvo::SkinEngine
