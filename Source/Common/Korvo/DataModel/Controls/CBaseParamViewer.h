// Follows a parameter for a widget. Without a parameter the position is 0. The parameter isn't owned: it
// outlives the viewer or is replaced first.
#pragma once

#include "Korvo/Core/CCapture.h"
#include "Korvo/Core/IConnect.h"
#include "Korvo/DataModel/Controls/CParamViewerConfig.h"
#include "Korvo/DataModel/Controls/IParamControl.h"
#include "Korvo/DataModel/TObjectReaction.h"

namespace Korvo::DataModel::Controls {

class CBaseParamViewer : public CParamViewerConfig,
                         public virtual IParamViewer,
                         public virtual Core::IUpdate {
public:
    explicit CBaseParamViewer(Objects::IConstCaptureParam* param);

    Objects::IConstCaptureParam* GetParam() const override { return param_; }
    float GetValue() const override { return position_; }
    Core::IConstCapture& GetCapture() override { return paramCapture_; }
    Core::IEventProvider& GetPositionChangedEventProvider() override { return positionChanged_; }
    void Update() override { UpdatePosition(); }

    Core::IEventProvider& GetBeginCaptureEventProvider() override {
        return capture_.GetBeginCaptureEventProvider();
    }
    Core::IEventProvider& GetEndCaptureEventProvider() override {
        return capture_.GetEndCaptureEventProvider();
    }
    bool IsCaptured() const override { return capture_.IsCaptured(); }

protected:
    virtual void UpdatePosition();
    void ConnectParam(Objects::IConstCaptureParam* param);
    void LeaveParam() { followParam_.Leave(); } // stops listening

    Core::CCapture capture_;      // the gesture made through a control
    Core::CCapture paramCapture_; // mirrors the parameter's

private:
    void OnBeginCapture() { paramCapture_.BeginCapture(); }
    void OnEndCapture() { paramCapture_.EndCapture(); }

    Objects::IConstCaptureParam* param_ = nullptr;
    float position_ = 0;
    Core::CEventProvider positionChanged_;
    Core::TReaction<CBaseParamViewer> onConfigChanged_{GetChangedEventProvider(), this,
                                                       &CBaseParamViewer::UpdatePosition};
    TObjectReaction<CBaseParamViewer> followParam_{
        this, &CBaseParamViewer::Update, &CBaseParamViewer::OnBeginCapture, &CBaseParamViewer::OnEndCapture};
};

} // namespace Korvo::DataModel::Controls
