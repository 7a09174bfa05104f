// What every model object says of itself. Setters of texts fire the info-changed event on every call, setters
// of numbers and types only when the value really changes.
#pragma once

#include "Korvo/Core/IEventProvider.h"

namespace Korvo::DataModel {

class IConstObjectInfo {
public:
    virtual const char* GetName() const = 0;
    virtual const char* GetComment() const = 0;
    virtual Core::IEventProvider& GetEventProvider() const = 0;
    virtual ~IConstObjectInfo() = default;
};

class IObjectInfo : public virtual IConstObjectInfo {
public:
    virtual void SetName(const char* name) = 0;
    virtual void SetComment(const char* comment) = 0;
};

} // namespace Korvo::DataModel
