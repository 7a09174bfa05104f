// Couples two parameters in both directions: a change of either one is carried over to the other, and so is a
// gesture. With the constraint, a value that the other side can't take is pushed back, so that both stay
// consistent. When they are coupled, the first one wins.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/IEnable.h"
#include "Korvo/DataModel/CForwardedGesture.h"
#include "Korvo/DataModel/IReverse.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/EParamValueCurve.h"
#include "Korvo/DataModel/Objects/Links/IDisconnectAndPause.h"
#include "Korvo/DataModel/TObjectReaction.h"

namespace Korvo::DataModel::Objects {

class CCaptureParamConnection : public virtual Core::IEnable,
                                public virtual IReverse,
                                public virtual IDisconnectAndPause {
public:
    CCaptureParamConnection();
    ~CCaptureParamConnection() override;

    // Both accept null.
    void SetFirst(ICaptureParam* param);
    void SetSecond(ICaptureParam* param);
    // Carries the first parameter's value over, when enabled.
    void Synchronize();

    void SetNormalized(bool normalized);
    void SetDiffMode(bool diffMode); // carries only differences over
    bool GetDiffMode() const { return diffMode_; }
    void SetReverse(bool reverse) override;
    bool IsReverse() const override { return reverse_; }
    Core::IEventProvider& GetReverseChangedEventProvider() override { return reverseEvents_; }
    void SetResponseCurve(EParamValueCurve kind);
    void SetConstraint(bool constraint) { constraint_ = constraint; }

    bool IsEnabled() const override { return enabled_; }
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledEvents_; }
    void Enable(bool enabled) override;
    // A paused connection still forwards gestures.
    void SetPause(bool paused) override;
    void Disconnect() override;

private:
    struct SEnd {
        ICaptureParam* param = nullptr;
        float lastValue = 0;              // after the last change that was carried over
        CForwardedGesture gestureToOther; // open when the other end got its begin from here
    };

    void OnFirstCaptureBegin();
    void OnFirstValueChanged();
    void OnFirstCaptureEnd();
    void OnSecondCaptureBegin();
    void OnSecondValueChanged();
    void OnSecondCaptureEnd();

    void SwitchOn();
    void SwitchOff();
    void SetEnd(SEnd& end, SEnd& other, ICaptureParam* param);
    void Propagate(SEnd& from, SEnd& to, float lastFromValue);
    float Transform(const SEnd& from, float value) const;

    SEnd first_, second_;
    bool enabled_ = false;
    Math::IFunction* responseFunction_ = nullptr; // shared functions, not owned
    Math::IFunction* inverseResponseFunction_ = nullptr;
    bool reverse_ = false;
    Core::CEventProvider reverseEvents_;
    bool normalized_ = false;
    bool constraint_ = false;
    int depth_ = 0; // of Propagate
    bool diffMode_ = false;
    Core::CEventProvider enabledEvents_;
    bool paused_ = false;

    // While it is enabled.
    TObjectReaction<CCaptureParamConnection> followFirst_{this, &CCaptureParamConnection::OnFirstValueChanged,
                                                          &CCaptureParamConnection::OnFirstCaptureBegin,
                                                          &CCaptureParamConnection::OnFirstCaptureEnd};
    TObjectReaction<CCaptureParamConnection> followSecond_{
        this, &CCaptureParamConnection::OnSecondValueChanged, &CCaptureParamConnection::OnSecondCaptureBegin,
        &CCaptureParamConnection::OnSecondCaptureEnd};
};

} // namespace Korvo::DataModel::Objects
