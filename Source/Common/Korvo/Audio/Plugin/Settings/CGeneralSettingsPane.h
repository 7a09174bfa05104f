// The page "General" of the settings window: the skin's file and, for all instances of the plug-in, how often
// the editor's meters and curves are refreshed. Writes into what it was given at once.
#pragma once

#include "Korvo/Audio/Plugin/Settings/CSettingsPane.h"

namespace Korvo::Audio::Plugin {

class CGeneralSettingsPane : public CSettingsPane {
public:
    // All of them outlive the page. The window of a preset has the switch, the one of the global settings the
    // refresh rate in Hz; the other is null.
    CGeneralSettingsPane(DataModel::TICaptureValue<const char*>& skinFile, Core::TIValue<bool>* useGlobalSkin,
                         Core::TIValue<double>* refreshRate);
    ~CGeneralSettingsPane() override;

protected:
    void BuildLayout(Layout::CGroupLayoutCell& page) override;
    void ClearLayout() override;

private:
    struct CControls;

    void BrowseSkinFile();

    DataModel::TICaptureValue<const char*>& skinFile_;
    Core::TIValue<double>* refreshRate_;
    std::unique_ptr<CControls> controls_;
};

} // namespace Korvo::Audio::Plugin
