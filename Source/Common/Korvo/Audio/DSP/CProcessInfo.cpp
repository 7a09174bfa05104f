/*
 * Builds lists of audio ports from the descriptions of another process info and lets them grow,
 * but not shrink.
 */
#include "Korvo/Audio/DSP/CProcessInfo.h"

#include "Korvo/Audio/DSP/Descriptions.h"

namespace Korvo::Audio::DSP {

namespace {

template <class T, class I>
void WidenTo(Containers::TDynamicCollection<T, I>& infos, int count) {
    if (infos.GetCount() < count) infos.GetVector().SetSize(count, false);
}

} // namespace

// Begins without ports; Assign then sizes each list to its source.
CProcessInfo::CProcessInfo(const IProcessInfo& other) : CProcessInfo(0, 0) {
    Assign(inputs_, other.GetInputsInfos());
    Assign(outputs_, other.GetOutputsInfos());
}

// Each side grows on its own: 2 inputs and 2 outputs widened to 1 and 4 become 2 and 4.
void CProcessInfo::Widen(int inputsCount, int outputsCount) {
    WidenTo(inputs_, inputsCount);
    WidenTo(outputs_, outputsCount);
}

} // namespace Korvo::Audio::DSP
