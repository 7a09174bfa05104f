// Shows the last control change, which the audio thread sets, on the thread of a timer, where "Learn" and
// skins watch it. However many messages arrive between two ticks, listeners hear of them once.
#pragma once

#include "Korvo/Audio/Plugin/IMIDICCMessage.h"
#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/IRefreshTime.h"
#include "Korvo/Core/TReaction.h"
#include "Korvo/System/TRefreshTimer.h"

#include <atomic>

namespace Korvo::Audio::Plugin {

class CConstMIDICCMessageTimerProxy : public virtual IConstMIDICCMessage, public virtual Core::IRefreshTime {
public:
    // Both must outlive the proxy. Runs every 50 ms.
    CConstMIDICCMessageTimerProxy(IConstMIDICCMessage& source, System::ITimerProvider& timers)
        : source_(source), timer_(timers, this, &CConstMIDICCMessageTimerProxy::OnTimer) {}

    int GetChannel() const override { return source_.GetChannel(); }
    int GetControllerNumber() const override { return source_.GetControllerNumber(); }
    int GetValue() const override { return source_.GetValue(); }
    Core::IEventProvider& GetChangedEvents() override { return changed_; }
    void SetRefreshTime(int milliseconds) override { timer_.SetRefreshTime(milliseconds); }
    int GetRefreshTime() const override { return timer_.GetRefreshTime(); }

private:
    void OnSourceChanged() { isPending_ = true; }
    void OnTimer() {
        if (isPending_.exchange(false)) changed_.Notify();
    }

    Core::CEventProvider changed_;
    std::atomic<bool> isPending_{false};
    IConstMIDICCMessage& source_;
    Core::TReaction<CConstMIDICCMessageTimerProxy> sourceChanged_{
        source_.GetChangedEvents(), this, &CConstMIDICCMessageTimerProxy::OnSourceChanged};
    System::TRefreshTimer<CConstMIDICCMessageTimerProxy> timer_;
};

} // namespace Korvo::Audio::Plugin
