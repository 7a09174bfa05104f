// A check box, or a button that stays down until it is pressed again. Its window keeps the state, so there
// has to be one.
#pragma once

#include "Korvo/GUI/IButton.h"
#include "Korvo/GUI/Widgets/CButtonBase.h"

namespace Korvo::GUI::Widgets {

class CCheckBoxBase : public CButtonBase {
public:
    CCheckBoxBase();

    void SetChecked(bool checked); // tells nobody
    bool IsChecked() const;
    void Click() { SendClick(); }
    void SetPushLike(bool pushLike); // shows at the next repaint

protected:
    virtual IButtonEventsHandler& GetEventsHandler() = 0; // hears of clicks before the listeners

    bool CreateNativeWindow(IWidget* parent) override;
    void OnClicked(INativeEvent& notification) override;

private:
    bool isPushLike_ = false;
};

} // namespace Korvo::GUI::Widgets
