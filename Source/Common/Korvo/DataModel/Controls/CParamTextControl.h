// Behind text fields that edit a parameter.
#pragma once

#include "Korvo/Core/CCapture.h"
#include "Korvo/Core/CLifeMark.h"
#include "Korvo/DataModel/CForwardedGesture.h"
#include "Korvo/DataModel/Controls/CBaseParamTextViewer.h"

namespace Korvo::DataModel::Controls {

class CParamTextControl : public CBaseParamTextViewer,
                          public virtual IParamTextControl,
                          public virtual Core::TIConnect<Objects::ICaptureParam> {
public:
    explicit CParamTextControl(Objects::ICaptureParam* param); // null: writes do nothing
    ~CParamTextControl() override;

    void Connect(Objects::ICaptureParam& param) override { Connect(&param); }
    void Connect(Objects::ICaptureParam* param); // null: to none
    Objects::ICaptureParam* GetParam() const override { return param_; }

    // Takes what the user typed (see ReadParamText) and shows what the parameter made of it. A text that it
    // already shows changes nothing: text boxes write their text back whenever they lose the focus, and it
    // may be rounded or carry a unit prefix. The parameter's listeners may end the control.
    void SetValue(const char* text) override;
    void BeginCapture() override {
        ownCapture_.BeginCapture();
        if (ownCapture_.IsCaptured()) gesture_.Begin(); // unless a listener ended it already
    }
    void EndCapture() override {
        ownCapture_.EndCapture();
        gesture_.End();
    }
    // The gesture made here. The control's own events tell of every gesture on the parameter, also the
    // host's.
    Core::IConstCapture& GetOwnCapture() { return ownCapture_; }

private:
    Objects::ICaptureParam* param_;
    Core::CCapture ownCapture_;
    CForwardedGesture gesture_; // what the parameter was told of it
    Core::CLifeMark life_;
};

} // namespace Korvo::DataModel::Controls
