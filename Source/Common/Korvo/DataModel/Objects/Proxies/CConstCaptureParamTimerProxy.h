// Stands between a parameter that changes on a busy thread and the editor: the source's events only set
// flags, and the proxy's own events fire on the timer's thread, at most once for each tick. Within a tick the
// begin of a gesture comes before the value and its end after. Everything but those flags belongs to the
// timer's thread; the source's value is read at the moment of the call.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/CLifeMark.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Proxies/IProxyValueUpdate.h"
#include "Korvo/System/TRefreshTimer.h"

#include <atomic>

namespace Korvo::DataModel::Objects {

class CConstCaptureParamTimerProxy : public virtual TIConstCaptureObjectTimerProxy<IConstCaptureParam> {
public:
    CConstCaptureParamTimerProxy(IConstCaptureParam& source,
                                 System::ITimerProvider& timers); // runs every 50 ms
    ~CConstCaptureParamTimerProxy() override;
    CConstCaptureParamTimerProxy(const CConstCaptureParamTimerProxy&) = delete;
    CConstCaptureParamTimerProxy& operator=(const CConstCaptureParamTimerProxy&) = delete;

    const IConstParamInfo& GetInfo() const override {
        return const_cast<const IConstCaptureParam&>(source_).GetInfo();
    }
    IConstParamInfo& GetInfo() override { return source_.GetInfo(); }
    float GetValue() const override { return source_.GetValue(); }
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return captured_; }

    void UpdateValue() override;
    void SetRefreshTime(int milliseconds) override { timer_.SetRefreshTime(milliseconds); }
    int GetRefreshTime() const override { return timer_.GetRefreshTime(); }

    // A paused proxy announces nothing; the first tick after the pause delivers what was reached meanwhile.
    void SetPause(bool pause) { running_ = !pause; }
    bool IsPaused() const { return !running_; }

protected:
    virtual void OnTimer();

    Core::CEventProvider changed_, begin_, end_;
    bool captured_ = false; // as announced
    std::atomic<bool> valuePending_{false};

private:
    using TListener = Core::TCommand<CConstCaptureParamTimerProxy>;

    void OnSourceChanged() { valuePending_ = true; }
    void OnSourceBegin() { sourceCaptured_ = true; }
    void OnSourceEnd() { sourceCaptured_ = false; }

    std::atomic<bool> sourceCaptured_{false};
    IConstCaptureParam& source_;
    TListener sourceChanged_{this, &CConstCaptureParamTimerProxy::OnSourceChanged};
    TListener sourceBegin_{this, &CConstCaptureParamTimerProxy::OnSourceBegin};
    TListener sourceEnd_{this, &CConstCaptureParamTimerProxy::OnSourceEnd};
    bool running_ = true;
    Core::CLifeMark life_;
    System::TRefreshTimer<CConstCaptureParamTimerProxy> timer_;
};

} // namespace Korvo::DataModel::Objects
