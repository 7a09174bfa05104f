// The texts of an enumerated parameter as a text of the model ("Low;Mid;High"), so that skins and links can
// change them while the parameter is in use.
#pragma once

#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/Objects/Infos/IParamInfo.h"

namespace Korvo::DataModel::Objects {

class CParamTextEnumValueBuilderString : public CCaptureString {
public:
    // Given the parameter to serve.
    explicit CParamTextEnumValueBuilderString(IParamInfo& info) : paramInfo_(info) {}

protected:
    // The first text belongs to the parameter's minimum. The description owns the formatter it gets, so this
    // object may go first.
    void StoreValue(const char* text) override;

private:
    IParamInfo& paramInfo_;
};

} // namespace Korvo::DataModel::Objects
