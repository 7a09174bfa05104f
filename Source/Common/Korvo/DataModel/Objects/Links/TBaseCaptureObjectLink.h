// Keeps one model object (the target) following another (the source): pushes the source's value and forwards
// the user's gesture. One-way: a link never listens to its target. Created disabled and without ends; whoever
// creates it owns it and keeps the ends alive while it is connected. All calls come on the thread of the
// model.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/IEnable.h"
#include "Korvo/DataModel/CCascade.h"
#include "Korvo/DataModel/CForwardedGesture.h"
#include "Korvo/DataModel/Objects/Links/IDisconnectAndPause.h"
#include "Korvo/DataModel/TObjectReaction.h"

namespace Korvo::DataModel {

template <class TFrom, class TTo>
class TBaseCaptureObjectLink : public virtual Core::IEnable, public virtual IDisconnectAndPause {
public:
    explicit TBaseCaptureObjectLink(TFrom* source = nullptr) : source_(source) {}

    // Both accept null.
    void SetSource(TFrom* source) {
        const bool wasEnabled = enabled_;
        Enable(false);
        source_ = source;
        followSource_.Follow(source_);
        OnSourceChanged();
        Enable(wasEnabled);
    }
    void SetTarget(TTo* target) {
        target_ = target;
        gesture_.SetTarget(target);
        OnTargetChanged();
        if (!triggerOnModify_ && target_) OnSourceValueChanged();
    }

    // Writes the target only when the source changes, not when the link itself does.
    void SetTriggerOnModify(bool onModify) { triggerOnModify_ = onModify; }

    bool IsEnabled() const override { return enabled_; }
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledEvents_; }
    void Enable(bool enabled) override {
        if (enabled == enabled_) return;
        if (enabled)
            SwitchOn();
        else
            SwitchOff();
        enabledEvents_.Notify();
    }

    // A gesture that was forwarded before stays open on the target until the link is resumed.
    void SetPause(bool paused) override {
        if (paused == paused_) return;
        paused_ = paused;
        if (paused_ || !enabled_) return;
        SwitchOff();
        SwitchOn();
    }

    void Disconnect() override {
        gesture_.End();
        target_ = nullptr;
        gesture_.SetTarget(nullptr);
        OnTargetChanged();
        SetSource(nullptr);
    }

protected:
    virtual void Update() = 0;        // pushes the source's value to the target
    virtual void SyncSourceValue() {} // remembers the source's value without writing
    virtual void OnDisabled() {}
    virtual void OnSourceChanged() {}
    virtual void OnTargetChanged() {}
    virtual void OnSourceCaptureBegin() {
        if (IsListening()) gesture_.Begin();
    }
    virtual void OnSourceValueChanged() {
        if (IsListening()) Update();
    }
    virtual void OnSourceCaptureEnd() {
        if (IsListening()) gesture_.End();
    }
    // The link was disabled during a gesture.
    virtual void EndForwardedCapture() { gesture_.End(); }

    bool IsListening() const { return enabled_ && !paused_; }

    TFrom* source_;
    TTo* target_ = nullptr;
    bool triggerOnModify_ = false;
    CForwardedGesture gesture_;

private:
    void SwitchOn() {
        enabled_ = true;
        if (!source_) return;
        if (source_->IsCaptured()) OnSourceCaptureBegin();
        SyncSourceValue();
        if (!triggerOnModify_) OnSourceValueChanged();
    }
    void SwitchOff() {
        enabled_ = false;
        if (!source_) return;
        if (gesture_.IsOpen()) EndForwardedCapture();
        OnDisabled();
    }
    void OnValueChangedEvent() {
        const CCascade step;
        if (step.IsWithinLimits()) OnSourceValueChanged();
    }

    bool enabled_ = false;
    bool paused_ = false;
    Core::CEventProvider enabledEvents_;
    TObjectReaction<TBaseCaptureObjectLink> followSource_{
        source_, this, &TBaseCaptureObjectLink::OnValueChangedEvent,
        &TBaseCaptureObjectLink::OnSourceCaptureBegin, &TBaseCaptureObjectLink::OnSourceCaptureEnd};
};

} // namespace Korvo::DataModel
