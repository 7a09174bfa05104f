// The pages "MIDI Input" and "MIDI Output" of the settings window: which control change each parameter
// follows, or is sent as. "Learn" takes channel and controller from the messages that arrive, in one row at a
// time; the row "All Parameters" writes into all others. Writes into the settings at once.
#pragma once

#include "Korvo/Audio/Plugin/IMIDICCMessage.h"
#include "Korvo/Audio/Plugin/IMIDICCSetting.h"
#include "Korvo/Audio/Plugin/Settings/CSettingsPane.h"

namespace Korvo::Audio::Plugin {

class CMIDICCSettingsPane : public CSettingsPane {
public:
    enum EDirection { Input, Output }; // only input has channel 0, which is any

    // All of them outlive the page. One row for each parameter that has a setting.
    CMIDICCSettingsPane(EDirection direction, IConstMIDICCMessage& lastMessage, const IConstParams& params,
                        IMIDICCSettings& settings, Core::TIValue<bool>* useGlobal);
    ~CMIDICCSettingsPane() override;

protected:
    void BuildLayout(Layout::CGroupLayoutCell& page) override;
    void ClearLayout() override;

private:
    struct CRow;
    struct CTable;

    void AddHeaderRow(Layout::CTableLayoutCell& table, const CFonts& fonts);
    void AddMasterRow(Layout::CTableLayoutCell& table, const CFonts& fonts);
    void AddRow(Layout::CTableLayoutCell& table, const CFonts& fonts, const char* name, CRow& row);

    const EDirection direction_;
    IConstMIDICCMessage& lastMessage_;
    const IConstParams& params_;
    IMIDICCSettings& settings_;
    std::unique_ptr<CTable> table_;
};

} // namespace Korvo::Audio::Plugin
