#include "Korvo/DataModel/Objects/Proxies/CCaptureParamTimerProxy.h"

namespace Korvo::DataModel::Objects {

CCaptureParamTimerProxy::CCaptureParamTimerProxy(ICaptureParam& source, System::ITimerProvider& timers)
    : CConstCaptureParamTimerProxy(source, timers), source_(source) {}

CCaptureParamTimerProxy::~CCaptureParamTimerProxy() {
    if (isHolding_) source_.EndCapture();
}

void CCaptureParamTimerProxy::SetValue(float value) {
    const float previous = source_.GetValue();
    source_.SetValue(value);
    // What is announced here isn't announced again at the next tick.
    const bool wasPending = isValuePending_.exchange(false);
    if (value != previous || wasPending) changed_.Notify();
}

void CCaptureParamTimerProxy::BeginCapture() {
    const bool wasCaptured = isCaptured_;
    isCaptured_ = true;
    isHolding_ = true;
    source_.BeginCapture();
    if (!wasCaptured) begin_.Notify();
}

void CCaptureParamTimerProxy::EndCapture() {
    const bool wasCaptured = isCaptured_;
    isCaptured_ = false;
    isHolding_ = false;
    source_.EndCapture();
    if (wasCaptured) end_.Notify();
}

} // namespace Korvo::DataModel::Objects
