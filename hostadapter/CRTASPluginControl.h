// A parameter as the host lists, shows and automates it.
#pragma once

#include "Korvo/DataModel/Objects/Infos/IParamInfo.h"
#include "platform/hostkit/hostkit.h"

namespace KorvoExt::RTASPlugin {

// The base class holds the current value; this class adds what depends on the description.
class CRTASPluginControl : public CPluginControl {
public:
    CRTASPluginControl(const Korvo::DataModel::Objects::IConstParamInfo& info, int controlIndex,
                       bool isOutput);

    int GetId() const override { return controlIndex_; }
    int32_t GetDefaultValue() const override;
    int GetStepCount() const override;
    bool GetValueFromText(const char* text, int32_t& value) const override;
    void GetName(int size, char* text) const override;
    // Must agree with GetStepCount, which gives a number of steps for switches, triggers and whole
    // numbers, and -1 for Float.
    bool IsContinuous() const override {
        return info_.GetType() == Korvo::DataModel::Objects::EParamType::Float;
    }
    void GetValueText(int32_t value, char* text, int size) const override;

private:
    // Only a reference, so the description has to outlive the control.
    const Korvo::DataModel::Objects::IConstParamInfo& info_;
    int controlIndex_;
    // Chooses the starting value and the "OUT:" before the name.
    bool isOutput_;
};

} // namespace KorvoExt::RTASPlugin
