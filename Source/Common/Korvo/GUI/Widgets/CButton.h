// A push button.
//
//     CButton ok;
//     ok.SetText("Ok");
//     ok.GetClickEvents().AddListener(close);
//     ok.CreateChild(page);
#pragma once

#include "Korvo/GUI/IButton.h"
#include "Korvo/GUI/Widgets/CButtonBase.h"

namespace Korvo::GUI::Widgets {

class CButton : public CButtonBase, public virtual IButton {
public:
    CButton();

    void SetDefault(bool isDefault) override;
    void Click() override { SendClick(); }
    Core::IEventProvider& GetDeletionEvents() override { return CButtonBase::GetDeletionEvents(); }

protected:
    bool CreateNativeWindow(IWidget* parent) override { return CreateButtonWindow(BS_PUSHBUTTON, parent); }
    void HandleMessage(INativeEvent& event) override;
    void OnClicked(INativeEvent&) override { clicked_.Notify(); }
};

} // namespace Korvo::GUI::Widgets
