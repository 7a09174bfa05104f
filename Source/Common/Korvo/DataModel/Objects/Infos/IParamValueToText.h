// Shows a parameter's value as text.
#pragma once

namespace Korvo::DataModel::Objects {

class IParamValueToText {
public:
    virtual void ToText(float value, char*& text) const = 0; // a new[] text, owned by the caller
    virtual IParamValueToText* Clone() const = 0;
    virtual ~IParamValueToText() = default;
};

} // namespace Korvo::DataModel::Objects
