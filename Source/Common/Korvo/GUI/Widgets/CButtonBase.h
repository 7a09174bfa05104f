// What push buttons and check boxes share: a caption, clicks by mouse, Space and Return, and a background
// that shows what lies beneath.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/GUI/Native/CWidget.h"

namespace Korvo::GUI::Widgets {

class CButtonBase : public CWidget {
public:
    void SetText(const char* text);
    Core::IEventProvider& GetClickEvents() { return clicked_; }

protected:
    void SendClick(); // as a person's click
    bool CreateButtonWindow(DWORD type, IWidget* parent);
    void ChangeStyle(DWORD flag, bool set);
    void HandleMessage(INativeEvent& event) override;
    virtual void OnClicked(INativeEvent& notification) = 0; // may end with the button deleted

    Core::CEventProvider clicked_;

private:
    Core::CCharString text_;
};

} // namespace Korvo::GUI::Widgets
