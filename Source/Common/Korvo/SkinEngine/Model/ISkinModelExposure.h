// Remembers which identifiers a skin or model file refers to, so that only objects that somebody will look up
// are made. Filled while the file is read for the first time, asked while its objects are created.
#pragma once

namespace Korvo::SkinEngine {

// What of an object is registered in a model: the sum of these.
enum ERegistrationFlags {
    RegisterObject = 1,
    RegisterInfo = 2,    // "gain.info"; "x_info", "y_info", "z_info" for the axes of curves and surfaces
    RegisterDefault = 4, // "gain.default"; this one and the next two for parameters only
    RegisterMin = 8,
    RegisterMax = 16,
};

class ISkinModelExposure {
public:
    // The identifier as the file writes it; '*' in it stands for any text.
    virtual void Add(const char* id) = 0;
    virtual void Clear() = 0; // before another file
    // The flags to register an object of that identifier with; 0 when nobody refers to it.
    virtual int GetParamFlags(const char* id) = 0;
    virtual bool IsExposed(const char* id) = 0;
    virtual int GetCurveFlags(const char* id) = 0;
    virtual int GetSurfaceFlags(const char* id) = 0;
    virtual bool Contains(const char* id) = 0;
    virtual ~ISkinModelExposure() = default;
};

} // namespace Korvo::SkinEngine
