// The process-wide cache of system fonts: all shared fonts with the same description use one.
#pragma once

#include "Korvo/Core/TSharedData.h"
#include "Korvo/Graphics/CFontDescription.h"
#include "Korvo/Graphics/CGDIObjectDeleter.h"

#include <unordered_map>

namespace Korvo::Graphics {

class CFontManager {
public:
    static CFontManager& GetInstance();

    virtual ~CFontManager() = default; // by then every font was released

    // Each font that was acquired is released with the same description. Null when the system has no font.
    virtual HFONT AcquireFont(const IFontDescription& description);
    virtual void ReleaseFont(const IFontDescription& description); // nothing for one that isn't in use

    // How many users the font of a description has.
    int GetUseCount(const IFontDescription& description) const;

private:
    struct CHash {
        size_t operator()(const CFontDescription& font) const {
            return Core::CCharStringHash()(font.GetFaceName());
        }
    };
    struct CEquals {
        bool operator()(const CFontDescription& a, const CFontDescription& b) const { return a.Equals(b); }
    };
    using CHolder = Core::TSharedData<HFONT, CGDIObjectDeleter>;
    std::unordered_map<CFontDescription, CHolder*, CHash, CEquals> fonts_;
};

} // namespace Korvo::Graphics
