// Descriptions of everything that isn't a parameter.
#pragma once

#include "Korvo/DataModel/Objects/Infos/IParamInfo.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Graphics {
class I2DGraphics;
}

namespace Korvo::DataModel::Objects {

class IConstCurveInfo : public virtual IConstObjectInfo {
public:
    virtual const IConstParamInfo* GetXInfo() const = 0;
    virtual IConstParamInfo* GetXInfo() = 0;
    virtual const IConstParamInfo* GetYInfo() const = 0;
    virtual IConstParamInfo* GetYInfo() = 0;
    virtual const Math::IFunction* GetDefaultCurve() const = 0; // owned by the description
};

class IConstSurfaceInfo : public virtual IConstObjectInfo {
public:
    virtual const IConstParamInfo* GetXInfo() const = 0;
    virtual IConstParamInfo* GetXInfo() = 0;
    virtual const IConstParamInfo* GetYInfo() const = 0;
    virtual IConstParamInfo* GetYInfo() = 0;
    virtual const IConstParamInfo* GetZInfo() const = 0;
    virtual IConstParamInfo* GetZInfo() = 0;
};

class IConstStringInfo : public virtual IConstObjectInfo {
public:
    virtual const char* GetDefault() const = 0;
};

class IConstActionInfo : public virtual IConstObjectInfo {
public:
    virtual Graphics::I2DGraphics* GetGraphics() const = 0; // the action's picture, or null
};

class IActionInfo : public virtual IConstActionInfo, public virtual IObjectInfo {
public:
    virtual void SetGraphics(Graphics::I2DGraphics* graphics, bool owned) = 0;
};

class IConstProductInfo : public virtual IConstObjectInfo {
public:
    virtual const char* GetVersion() const = 0;
    virtual const char* GetNotice() const = 0;
};

} // namespace Korvo::DataModel::Objects
