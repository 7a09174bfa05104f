// Follows a parameter for a widget. Without a parameter the position is 0. The parameter isn't owned: it
// outlives the viewer or is replaced first.
#pragma once

#include "Korvo/Core/CCapture.h"
#include "Korvo/Core/IConnect.h"
#include "Korvo/DataModel/Controls/CParamViewerConfig.h"
#include "Korvo/DataModel/Controls/IParamControl.h"

namespace Korvo::DataModel::Controls {

class CBaseParamViewer : public CParamViewerConfig,
                         public virtual IParamViewer,
                         public virtual Core::IUpdate {
public:
    explicit CBaseParamViewer(Objects::IConstCaptureParam* param);
    ~CBaseParamViewer() override;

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
    void LeaveParam(); // stops listening

    Core::CCapture capture_;      // the gesture made through a control
    Core::CCapture paramCapture_; // mirrors the parameter's

private:
    Objects::IConstCaptureParam* param_ = nullptr;
    float position_ = 0;
    Core::CEventProvider positionChanged_;
    Core::TCommand<Core::IUpdate> onValueChanged_{this, &Core::IUpdate::Update};
    Core::TCommand<Core::CCapture> onBeginCapture_{&paramCapture_, &Core::CCapture::BeginCapture};
    Core::TCommand<Core::CCapture> onEndCapture_{&paramCapture_, &Core::CCapture::EndCapture};
    Core::TCommand<CBaseParamViewer> onConfigChanged_{this, &CBaseParamViewer::UpdatePosition};
};

} // namespace Korvo::DataModel::Controls
