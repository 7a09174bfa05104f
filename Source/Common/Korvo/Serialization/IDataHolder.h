// One value of any of the kinds that streams hold. Getters answer false for a value of another kind.
#pragma once

#include "Korvo/Serialization/ISerializable.h"

namespace Korvo::Serialization {

class IConstDataHolder {
public:
    virtual bool GetObject(IDeSerialize& object) const = 0;
    virtual bool GetData(char*& data, int& size) const = 0;
    virtual bool GetString(char*& text) const = 0;
    virtual bool GetDouble(double& value) const = 0;
    virtual bool GetFloat(float& value) const = 0;
    virtual bool GetInt(int& value) const = 0;
    virtual bool GetBool(bool& value) const = 0;
    virtual ~IConstDataHolder() = default;
};

class IDataHolder : public virtual IConstDataHolder {
public:
    virtual bool SetObject(const ISerialize& object) = 0;
    virtual bool SetData(const char* data, int size) = 0;
    virtual bool SetString(const char* text) = 0;
    virtual bool SetDouble(const double& value) = 0;
    virtual bool SetFloat(const float& value) = 0;
    virtual bool SetInt(const int& value) = 0;
    virtual bool SetBool(const bool& value) = 0;
};

} // namespace Korvo::Serialization
