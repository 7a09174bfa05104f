// A parameter placed in front of another one: whatever is written here reaches the other one by a straight
// movement over a duration. When somebody else moves the other one, this one follows at once.
#pragma once

#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamTimeLink.h"
#include "Korvo/DataModel/TCaptureEvents.h"

namespace Korvo::DataModel::Objects {

class CCaptureParamAnimation : public TCaptureEvents<float>,
                               public virtual TICaptureObjectWrapper<float, IConstParamInfo>,
                               public virtual Core::TIConnect<ICaptureParam>,
                               public virtual Core::IEnable,
                               public virtual IDisconnectAndPause,
                               public virtual Core::IRefreshTime {
public:
    explicit CCaptureParamAnimation(System::ITimerProvider* timerProvider);
    ~CCaptureParamAnimation() override;

    void Connect(ICaptureParam& target) override;
    void Disconnect() override;

    const CParamInfo& GetInfo() const override { return info_; }
    CParamInfo& GetInfo() override { return info_; }
    float GetValue() const override { return value_; }
    void SetValue(float value) override;
    void BeginCapture() override { capture_.BeginCapture(); }
    void EndCapture() override { capture_.EndCapture(); }

    // While disabled, movements take no time.
    bool IsEnabled() const override { return animated_; }
    Core::IEventProvider& GetEnabledEventProvider() override { return animatedEvents_; }
    void Enable(bool animated) override;

    // Takes effect with ApplyDuration or when the animation is enabled.
    void SetDurationMs(int milliseconds) { durationMs_ = milliseconds; }
    int GetDurationMs() const { return durationMs_; }
    void ApplyDuration() { timeLink_.SetDurationMs(durationMs_); }

    void SetRefreshTime(int milliseconds) override { timeLink_.SetRefreshTime(milliseconds); }
    int GetRefreshTime() const override { return timeLink_.GetRefreshTime(); }
    void SetPause(bool paused) override { timeLink_.SetPause(paused); }

private:
    void OnTargetValueChanged();
    void OnTargetInfoChanged();

    float value_ = 0;
    bool animated_ = true;
    int durationMs_ = 250;
    Core::CEventProvider animatedEvents_;
    ICaptureParam* target_ = nullptr;
    CParamInfo info_;
    Core::TReaction<CCaptureParamAnimation> follow_{this, &CCaptureParamAnimation::OnTargetValueChanged};
    Core::TReaction<CCaptureParamAnimation> infoChanged_{this, &CCaptureParamAnimation::OnTargetInfoChanged};
    bool inSetValue_ = false;
    CCaptureParamTimeLink timeLink_; // from this object to the target
};

} // namespace Korvo::DataModel::Objects
