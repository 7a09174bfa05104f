// The page "Automation Output" of the settings window: which output parameters the host records. Writes into
// the settings at once.
#pragma once

#include "Korvo/Audio/Plugin/IMIDICCSetting.h"
#include "Korvo/Audio/Plugin/Settings/CSettingsPane.h"

namespace Korvo::Audio::Plugin {

class CAutomationSettingsPane : public CSettingsPane {
public:
    // All of them outlive the page. One row for each parameter that has a setting.
    CAutomationSettingsPane(const IConstParams& params, IAutomationSettings& settings,
                            Core::TIValue<bool>* useGlobal);
    ~CAutomationSettingsPane() override;

protected:
    void BuildLayout(Layout::CGroupLayoutCell& page) override;
    void ClearLayout() override;

private:
    struct CTable;

    const IConstParams& params_;
    IAutomationSettings& settings_;
    std::unique_ptr<CTable> table_;
};

} // namespace Korvo::Audio::Plugin
