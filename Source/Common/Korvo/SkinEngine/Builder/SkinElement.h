// An element of the SKIN section. Each family of elements has a file in the folder Elements with a table of
// them:
//
//     {"LAMP", &OnLamp, "param_id"},
//
// An element reads the attributes that it knows. Others, and values that it can't read, are ignored without a
// message.
#pragma once

#include "Korvo/Containers/INamedAttributes.h"

namespace Korvo::SkinEngine {

class CSkinUIElementsHandler;
class ISkinModelExposure;

struct SSkinElement {
    using IAttributes = Containers::IConstNamedAttributes;

    const char* name;
    // Builds the element. False fails the skin, which is read to its end all the same.
    bool (*start)(CSkinUIElementsHandler& handler, const IAttributes& attributes);
    // The attributes that name objects, separated by ";". Only what a skin names is made and published.
    const char* idAttributes = "";
    // When the elements inside it have been built; may be null.
    bool (*end)(CSkinUIElementsHandler& handler) = nullptr;
    // Whether its font and colour attributes change the texts in it.
    bool hasTextStyle = true;
    // For names that are no attributes; may be null.
    void (*preParse)(ISkinModelExposure& exposure, const IAttributes& attributes) = nullptr;
};

} // namespace Korvo::SkinEngine
