#include "Korvo/Audio/DSP/CProcessInfo.h"

namespace Korvo::Audio::DSP {

namespace {

template <class T, class I>
void CopyInfos(Containers::TDynamicCollection<T, I>& target, const Containers::IConstVector<I>& source) {
    for (int i = 0; i < source.GetCount(); ++i)
        target.GetVector()[i].CopyFrom(*source.GetAt(i));
}

template <class T, class I>
void WidenTo(Containers::TDynamicCollection<T, I>& infos, int count) {
    if (infos.GetCount() < count) infos.GetVector().SetSize(count, false);
}

} // namespace

CProcessInfo::CProcessInfo(const IProcessInfo& other)
    : CProcessInfo(other.GetInputsInfos().GetCount(), other.GetOutputsInfos().GetCount()) {
    CopyInfos(inputs_, other.GetInputsInfos());
    CopyInfos(outputs_, other.GetOutputsInfos());
}

void CProcessInfo::Widen(int inputsCount, int outputsCount) {
    WidenTo(inputs_, inputsCount);
    WidenTo(outputs_, outputsCount);
}

} // namespace Korvo::Audio::DSP
