#include "Korvo/DataModel/Objects/Proxies/CConstCaptureParamTimerProxy.h"

namespace Korvo::DataModel::Objects {

CConstCaptureParamTimerProxy::CConstCaptureParamTimerProxy(IConstCaptureParam& source,
                                                           System::ITimerProvider& timers)
    : source_(source), timer_(timers, this, &CConstCaptureParamTimerProxy::OnTimer) {
    source_.GetBeginCaptureEventProvider().AddListener(sourceBegin_);
    source_.GetEndCaptureEventProvider().AddListener(sourceEnd_);
    source_.GetValueChangedEventProvider().AddListener(sourceChanged_);
    do { // the source's thread may begin or end a gesture right now
        captured_ = source_.IsCaptured();
        sourceCaptured_ = captured_;
    } while (source_.IsCaptured() != captured_);
}

CConstCaptureParamTimerProxy::~CConstCaptureParamTimerProxy() {
    source_.GetBeginCaptureEventProvider().RemoveListener(&sourceBegin_);
    source_.GetEndCaptureEventProvider().RemoveListener(&sourceEnd_);
    source_.GetValueChangedEventProvider().RemoveListener(&sourceChanged_);
}

void CConstCaptureParamTimerProxy::UpdateValue() {
    if (valuePending_.exchange(false)) changed_.Notify();
}

void CConstCaptureParamTimerProxy::OnTimer() {
    if (!running_) return;
    const bool isCaptured = sourceCaptured_;
    const bool captureChanged = isCaptured != captured_;
    captured_ = isCaptured;
    Core::CLifeMark::CWatch life(life_);
    if (captureChanged && isCaptured) begin_.Notify();
    if (life.IsAlive()) UpdateValue();
    if (captureChanged && !isCaptured && life.IsAlive()) end_.Notify();
}

} // namespace Korvo::DataModel::Objects
