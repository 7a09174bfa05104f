#include "Korvo/Audio/Plugin/Settings/CGeneralSettingsPane.h"

#include "Korvo/Audio/Plugin/Settings/CSkinFileDialog.h"
#include "Korvo/DataModel/GUIWidgets/Native/TextEditBoxes.h"
#include "Korvo/GUI/Widgets/CButton.h"

#include <nativefile.h>

#include <optional>

namespace Korvo::Audio::Plugin {

using Layout::CGroupLayoutCell;

struct CGeneralSettingsPane::CControls {
    struct CRefreshRate {
        explicit CRefreshRate(Core::TIValue<double>& rate)
            : param(rate, MakeSettingInfo(DataModel::Objects::EParamType::Float, 1, 500, 20),
                    &Core::TIValue<double>::GetValue, &Core::TIValue<double>::SetValue) {
            box.GetTextControl().GetFormatter().SetNumberFormat("%.0f");
            box.GetTextControl().GetFormatter().SetTextTemplate("{value}");
        }
        TSettingParam<Core::TIValue<double>, double> param;
        DataModel::GUIWidgets::CGUISysParamTextEditBox box{&param};
    };

    explicit CControls(CGeneralSettingsPane& pane)
        : path(pane.skinFile_),
          onBrowse(browse.GetClickEvents(), &pane, &CGeneralSettingsPane::BrowseSkinFile) {
        browse.SetText("Browse...");
        if (pane.refreshRate_) rate.emplace(*pane.refreshRate_);
    }

    GUI::Widgets::CTextEditBoxBase path;
    GUI::Widgets::CButton browse;
    Core::TReaction<CGeneralSettingsPane> onBrowse;
    std::optional<CRefreshRate> rate;
};

CGeneralSettingsPane::CGeneralSettingsPane(DataModel::TICaptureValue<const char*>& skinFile,
                                           Core::TIValue<bool>* useGlobalSkin,
                                           Core::TIValue<double>* refreshRate)
    : CSettingsPane(useGlobalSkin), skinFile_(skinFile), refreshRate_(refreshRate) {}

CGeneralSettingsPane::~CGeneralSettingsPane() = default;

void CGeneralSettingsPane::BuildLayout(CGroupLayoutCell& page) {
    controls_ = std::make_unique<CControls>(*this);
    AddUseGlobalRow(page, "Use global skin");
    page.AddCell(MakeGap(), {}, true);
    page.AddCell(MakeLabel("Skin file path:"), AlignLeft(), true);

    auto* const file = new CGroupLayoutCell(0, 0, 0, 0, 10, Layout::LayoutRow);
    page.AddCell(file, AlignLeft(), true);
    controls_->path.SetSize({450, 20});
    file->AddCell(MakeCell(controls_->path), {}, true);
    file->AddCell(MakeCell(controls_->browse), {}, true);

    if (!controls_->rate) return;
    auto* const rate = new CGroupLayoutCell(0, 0, 0, 0, 5, Layout::LayoutRow);
    page.AddCell(rate, AlignLeft(), true);
    controls_->rate->box.SetSize({35, controls_->rate->box.GetSize().y});
    rate->AddCell(MakeLabel("Output data refresh rate:"), {}, true);
    rate->AddCell(MakeCell(controls_->rate->box), {}, true);
    rate->AddCell(MakeLabel("Hz"), {}, true);
}

void CGeneralSettingsPane::ClearLayout() { controls_ = nullptr; }

void CGeneralSettingsPane::BrowseSkinFile() {
    const CSkinFileDialog dialog(NativeFile::GetWindowsPath(skinFile_.GetValue()).c_str());
    // The window may be closed, and its page deleted, while the person looks for the file.
    const Core::CLifeMark::CWatch watch(life_);
    Core::CCharString path;
    if (dialog.Run(this, path) && watch.IsAlive()) skinFile_.SetValue(NativeFile::GetShownPath(path).c_str());
}

} // namespace Korvo::Audio::Plugin
