#include "Korvo/Audio/Plugin/SUserSettings.h"

#include "Korvo/Audio/Plugin/IAudioPluginDefaultSettings.h"

namespace Korvo::Audio::Plugin {

namespace {

void CopyChanges(const IMIDICCSetting& before, const IMIDICCSetting& after, IMIDICCSetting& target) {
    if (after.GetChannel() != before.GetChannel()) target.SetChannel(after.GetChannel());
    if (after.GetCCNumber() != before.GetCCNumber()) target.SetCCNumber(after.GetCCNumber());
    if (after.GetCurve() != before.GetCurve()) target.SetCurve(after.GetCurve());
    if (after.GetMin() != before.GetMin()) target.SetMin(after.GetMin());
    if (after.GetMax() != before.GetMax()) target.SetMax(after.GetMax());
    if (after.IsEnabled() != before.IsEnabled()) target.Enable(after.IsEnabled());
}

void CopyChanges(const IAutomationSetting& before, const IAutomationSetting& after,
                 IAutomationSetting& target) {
    if (after.IsEnabled() != before.IsEnabled()) target.Enable(after.IsEnabled());
}

template <class TList>
void CopyListChanges(const TList& before, const TList& after, TList& target) {
    for (int i = 0; i < target.GetCount(); ++i)
        CopyChanges(*before.GetAt(i), *after.GetAt(i), *target.GetAt(i));
}

} // namespace

SUserSettings::SUserSettings(const IAudioPluginDefaultSettings& source, int inputs, int outputs)
    : lists(inputs, outputs), skinFile(source.GetSkinFile()), refreshRate(source.GetRefreshRate()) {
    source.GetInputCCSettings(lists.midiInput);
    source.GetOutputCCSettings(lists.midiOutput);
    source.GetAutomationSettings(lists.automation);
}

void SUserSettings::WriteTo(IAudioPluginDefaultSettings& target) const {
    target.SetInputCCSettings(lists.midiInput);
    target.SetOutputCCSettings(lists.midiOutput);
    target.SetAutomationSettings(lists.automation);
    target.SetSkinFile(skinFile);
    target.SetRefreshRate(refreshRate);
}

void SUserSettings::TakeChanges(const SUserSettings& before, const SUserSettings& after) {
    CopyListChanges(before.lists.midiInput, after.lists.midiInput, lists.midiInput);
    CopyListChanges(before.lists.midiOutput, after.lists.midiOutput, lists.midiOutput);
    CopyListChanges(before.lists.automation, after.lists.automation, lists.automation);
    if (after.skinFile != before.skinFile) skinFile = after.skinFile;
    if (after.refreshRate != before.refreshRate) refreshRate = after.refreshRate;
}

} // namespace Korvo::Audio::Plugin
