/*
 * Joins the tables of the element families into one list, in the order in which the families stand
 * in the loop. The list is built at the first call and kept, so later calls get the same
 * reference.
 */
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"

namespace Korvo::SkinEngine {

const TSkinElements& GetAllElements() {
    static const TSkinElements elements = [] {
        TSkinElements all;
        for (const auto getFamily : {
                 &GetLayoutElements,
                 &GetCollectionElements,
                 &GetImageElements,
                 &GetParamTextElements,
                 &GetTextElements,
                 &GetActionElements,
                 &GetMenuElements,
                 &GetTooltipElements,
                 &GetGraphElements,
                 &GetPadElements,
                 &GetScaleElements,
                 &GetView3DElements,
             }) {
            // Families return their tables by value, so one local copy has to supply both
            // iterators.
            const TSkinElements family = getFamily();
            all.insert(all.end(), family.begin(), family.end());
        }
        return all;
    }();
    return elements;
}

} // namespace Korvo::SkinEngine
