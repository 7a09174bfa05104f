// The plain parameter: keeps its value within the range of its description. The creator fills the
// description in; until then the range is 0 to 0.
//
//     CCaptureParam gain;
//     gain.GetInfo().CopyFrom(CParamInfo("Gain", EParamType::Float, -60, 12, 0, "dB", ""));
//     gain.SetValue(20); // 12
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/TCaptureEvents.h"

namespace Korvo::DataModel::Objects {

class CCaptureParam : public TCaptureEvents<float>, public virtual ICaptureParam {
public:
    const CParamInfo& GetInfo() const override { return info_; }
    CParamInfo& GetInfo() override { return info_; }
    float GetValue() const override { return value_; }
    void SetValue(float value) override;
    void BeginCapture() override { capture_.BeginCapture(); }
    void EndCapture() override { capture_.EndCapture(); }

    // Fires after every write, whether or not the value changed.
    Core::IEventProvider& GetValueSetEventProvider() { return set_; }

private:
    CParamInfo info_;
    float value_ = 0;
    Core::CEventProvider set_;
};

} // namespace Korvo::DataModel::Objects
