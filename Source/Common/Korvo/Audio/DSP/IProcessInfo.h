// The audio ports of a filter. Composites compare the counts to decide how audio flows.
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/DataModel/IObjectInfo.h"

namespace Korvo::Audio::DSP {

class IInputInfo : public virtual DataModel::IConstObjectInfo {};
class IOutputInfo : public virtual DataModel::IConstObjectInfo {};

class IProcessInfo {
public:
    virtual const Containers::IConstVector<IInputInfo>& GetInputsInfos() const = 0;
    virtual const Containers::IConstVector<IOutputInfo>& GetOutputsInfos() const = 0;
    virtual ~IProcessInfo() = default;
};

} // namespace Korvo::Audio::DSP
