// A font that texts can be drawn with. The system's font is made when it is first asked for after a change.
#pragma once

#include "Korvo/Graphics/IFontDescription.h"

#include <windows.h>

namespace Korvo::Graphics {

class IFont : public virtual IFontDescription {
public:
    virtual IFont* Clone() const = 0;    // of the same class, owned by the caller
    virtual HFONT GetHandle() const = 0; // stays the font's; valid until the next change
};

} // namespace Korvo::Graphics
