// Audio ports as objects: a filter keeps one shared CProcessInfo for its class, a composite one of its own
// that grows with its parts.
#pragma once

#include "Korvo/Audio/DSP/IProcessInfo.h"
#include "Korvo/Containers/TDynamicCollection.h"
#include "Korvo/DataModel/CObjectInfo.h"

namespace Korvo::Audio::DSP {

class CInputInfo : public DataModel::CObjectInfo, public virtual IInputInfo {
public:
    CInputInfo() : CObjectInfo("In") {}
};

class COutputInfo : public DataModel::CObjectInfo, public virtual IOutputInfo {
public:
    COutputInfo() : CObjectInfo("Out") {}
};

class CProcessInfo : public virtual IProcessInfo {
public:
    CProcessInfo(int inputsCount, int outputsCount) : inputs_(inputsCount), outputs_(outputsCount) {}
    CProcessInfo(const CProcessInfo& other) = default;
    explicit CProcessInfo(const IProcessInfo& other);
    CProcessInfo& operator=(const CProcessInfo& other) = default;

    const Containers::IConstVector<IInputInfo>& GetInputsInfos() const override { return inputs_; }
    const Containers::IConstVector<IOutputInfo>& GetOutputsInfos() const override { return outputs_; }

    // At least this many ports; those that exist stay.
    void Widen(int inputsCount, int outputsCount);

private:
    Containers::TDynamicCollection<CInputInfo, IInputInfo> inputs_;
    Containers::TDynamicCollection<COutputInfo, IOutputInfo> outputs_;
};

} // namespace Korvo::Audio::DSP
