// Behind every knob, slider and button: shows a parameter and edits it. Nothing that a widget does puts a
// value outside the parameter's range into it.
//
//     CParamControl control(&gain);
//     control.BeginCapture();
//     control.SetPosition(0.5f);
//     control.EndCapture();
#pragma once

#include "Korvo/Core/CEnable.h"
#include "Korvo/DataModel/CForwardedGesture.h"
#include "Korvo/DataModel/Controls/CBaseParamViewer.h"

namespace Korvo::DataModel::Controls {

class CParamControl : public CBaseParamViewer,
                      public virtual IParamControl,
                      public virtual Core::TIConnect<Objects::ICaptureParam> {
public:
    explicit CParamControl(Objects::ICaptureParam* param); // null: writes do nothing
    ~CParamControl() override;

    // A drag under way moves along: it ends at the previous parameter and begins at the new one.
    void Connect(Objects::ICaptureParam& param) override { Connect(&param); }
    void Connect(Objects::ICaptureParam* param); // null: to none

    Objects::ICaptureParam* GetParam() const override { return param_; }
    void SetPosition(float position) override;
    void ResetToDefault() override;

    void BeginCapture() override;
    void EndCapture() override;
    void BeginParamCapture() override { paramCapture_.BeginCapture(); }
    void HoldParamCapture() override { paramCapture_.BeginCapture(); }

    void SetFineMode(bool fine) override;
    bool IsFineMode() const override { return fineMode_; }
    void SetFineRatio(int ratio) override;
    int GetFineRatio() const override { return fineRatio_; }
    float GetStepMultiplier() const override { return 5; }

    void Enable(bool enabled) override { enable_.Enable(enabled); }
    bool IsEnabled() const override { return enable_.IsEnabled(); }
    Core::IEventProvider& GetEnabledEventProvider() override { return enable_.GetEnabledEventProvider(); }

private:
    void Write(float value);

    Core::CEnable enable_;
    Objects::ICaptureParam* param_;
    CForwardedGesture paramGesture_; // what the parameter was told of capture_
    int fineRatio_ = 10;
    bool fineMode_ = false;
};

} // namespace Korvo::DataModel::Controls
