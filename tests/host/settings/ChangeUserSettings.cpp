// What the settings window does, for a test that has no window: part of a plug-in built for it.
#include "Korvo/Audio/Plugin/CAudioPluginDllFilePaths.h"
#include "Korvo/Audio/Plugin/CMIDICCSetting.h"
#include "Korvo/Audio/Plugin/TAudioPluginConfig.h"

using namespace Korvo::Audio::Plugin;

extern "C" __attribute__((visibility("default"))) void ChangeUserSettings(int round) {
    CAudioPluginDefaultSettings& settings =
        TAudioPluginConfig<CAudioPluginDllFilePaths>::GetInstance().GetDefaultSettings();
    constexpr int Count = 51;
    CMIDICCSettings list(Count);
    settings.GetInputCCSettings(list);
    list.GetAt(round % Count)->Enable(round % 3 != 0);
    list.GetAt(round % Count)->SetCCNumber(round % 128);
    settings.SetInputCCSettings(list);
    settings.SetOutputCCSettings(list);
    CAutomationSettings automation(Count);
    settings.GetAutomationSettings(automation);
    automation.GetAt(round % Count)->Enable(round % 2 == 0);
    settings.SetAutomationSettings(automation);
    settings.SetRefreshRate(1 + round % 200);
}
