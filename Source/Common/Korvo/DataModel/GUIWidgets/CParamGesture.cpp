#include "Korvo/DataModel/GUIWidgets/CParamGesture.h"

namespace Korvo::DataModel::GUIWidgets {

bool CParamGesture::Begin(EHold hold) {
    const Core::CLifeMark::CWatch watch(life_);
    const bool isFirst = holds_ == 0;
    holds_ |= hold;
    if (isFirst) control_.BeginCapture();
    return watch.IsAlive();
}

bool CParamGesture::End(EHold hold) {
    if (!IsHeld(hold)) return true;
    const Core::CLifeMark::CWatch watch(life_);
    holds_ &= ~hold;
    if (holds_ == 0) control_.EndCapture();
    return watch.IsAlive();
}

bool CParamGesture::SetPosition(float position) {
    const Core::CLifeMark::CWatch watch(life_);
    if (!Begin(ByStep)) return false;
    control_.SetPosition(position);
    return watch.IsAlive() && End(ByStep);
}

bool CParamGesture::ResetToDefault() {
    const Core::CLifeMark::CWatch watch(life_);
    if (!Begin(ByStep)) return false;
    control_.ResetToDefault();
    return watch.IsAlive() && End(ByStep);
}

} // namespace Korvo::DataModel::GUIWidgets
