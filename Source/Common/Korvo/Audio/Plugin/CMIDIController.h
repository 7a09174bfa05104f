#pragma once

#include "Korvo/Audio/Plugin/CAutomationSetting.h"
#include "Korvo/Audio/Plugin/CMIDICCMessage.h"
#include "Korvo/Audio/Plugin/CMIDICCSetting.h"
#include "Korvo/Audio/Plugin/IMIDIController.h"
#include "Korvo/Containers/TDynamicCollection.h"

namespace Korvo::Audio::Plugin {

using CMIDICCSettings = Containers::TDynamicCollection<CMIDICCSetting, IMIDICCSetting>;
using CAutomationSettings = Containers::TDynamicCollection<CAutomationSetting, IAutomationSetting>;

class CMIDIController : public virtual IMIDIController {
public:
    CMIDIController(int inputParams, int outputParams)
        : input_(inputParams), output_(outputParams), automation_(outputParams) {}

    const CMIDICCSettings& GetMIDIInputCCSettings() const override { return input_; }
    CMIDICCSettings& GetMIDIInputCCSettings() override { return input_; }
    const CMIDICCSettings& GetMIDIOutputCCSettings() const override { return output_; }
    CMIDICCSettings& GetMIDIOutputCCSettings() override { return output_; }
    const CAutomationSettings& GetAutomationOutputSettings() const override { return automation_; }
    CAutomationSettings& GetAutomationOutputSettings() override { return automation_; }
    CMIDICCMessage& GetLastMessage() override { return lastMessage_; }

private:
    CMIDICCSettings input_;
    CMIDICCSettings output_;
    CAutomationSettings automation_;
    CMIDICCMessage lastMessage_;
};

} // namespace Korvo::Audio::Plugin
