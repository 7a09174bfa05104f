/*
 * Offers the two extra-pixel counts of any plot graphics as integer parameters without setters,
 * which a skin can read but not change through them. Both rows name the same event source.
 */
#include "Korvo/SkinEngine/Elements/ExtraPixels.h"

#include "Korvo/SkinEngine/Builder/ElementProperties.h"

namespace Korvo::SkinEngine {

bool PublishExtraPixels(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                        DataModel::GUIWidgets::CPlotGraphics& graphics) {
    using TGraphics = DataModel::GUIWidgets::CPlotGraphics;
    // The table holds member pointers and no object, so one static copy serves every plot.
    static const TProperty<TGraphics> properties[] = {
        {{"x_extra_pixels", nullptr, EParamType::Integer, 0, MaxCount},
         &TGraphics::GetXExtraPixels,
         nullptr,
         &TGraphics::GetExtraPixelsEvents},
        {{"y_extra_pixels", nullptr, EParamType::Integer, 0, MaxCount},
         &TGraphics::GetYExtraPixels,
         nullptr,
         &TGraphics::GetExtraPixelsEvents},
    };
    return PublishProperties(handler, attributes, "", properties, graphics);
}

} // namespace Korvo::SkinEngine
