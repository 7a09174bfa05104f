#include "Korvo/System/CThreadedTimer.h"

namespace Korvo::System {

void CThreadedTimer::Enable(bool enabled) {
    if (enabled == isEnabled_) return;
    if (!enabled)
        loop_.Stop();
    else if (!loop_.Start())
        return;
    isEnabled_ = enabled;
    enabledChanged_.Notify();
}

} // namespace Korvo::System
