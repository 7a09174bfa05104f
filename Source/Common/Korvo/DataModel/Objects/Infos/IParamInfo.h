// The description that every parameter of the plug-in is declared with.
#pragma once

#include "Korvo/DataModel/IObjectInfo.h"
#include "Korvo/DataModel/Objects/Infos/IParamValueToText.h"

namespace Korvo::DataModel::Objects {

enum class EParamType : int {
    Boolean = 0,
    Integer = 1, // also enumerations: one integer for each text
    Float = 2,
    Trigger = 3, // every change triggers an action, whatever the value
};

class IConstParamInfo : public virtual IConstObjectInfo {
public:
    static const char* ClassId() { return "{DFBF1DCC-A091-49ea-A2A0-6A347FDEB201}"; }
    virtual EParamType GetType() const = 0;
    virtual const char* GetUnit() const = 0;
    virtual IParamValueToText* GetValueToText() const = 0;
    virtual float GetMin() const = 0;
    virtual float GetDefault() const = 0;
    virtual float GetMax() const = 0;
};

class IParamInfo : public virtual IConstParamInfo, public virtual IObjectInfo {
public:
    virtual void SetType(EParamType type) = 0;
    virtual void SetUnit(const char* unit) = 0;
    virtual void SetMin(float value) = 0;
    virtual void SetDefault(float value) = 0;
    virtual void SetMax(float value) = 0;
    virtual void SetValueToText(IParamValueToText* formatter, bool owned) = 0;
    virtual void CopyFrom(const IConstParamInfo& other) = 0;
};

} // namespace Korvo::DataModel::Objects
