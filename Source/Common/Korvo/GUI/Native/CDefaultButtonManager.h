// Knows which push button of a window Enter presses: the one that was named, then whichever of the named ones
// had or lost the focus last.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/GUI/IButton.h"

#include <list>

namespace Korvo::GUI {

class CDefaultButtonManager {
public:
    CDefaultButtonManager() = default;
    ~CDefaultButtonManager() { RemoveAll(); }
    CDefaultButtonManager(const CDefaultButtonManager&) = delete;
    CDefaultButtonManager& operator=(const CDefaultButtonManager&) = delete;

    void SetDefaultButton(IButton* button); // null: Enter presses none
    IButton* GetDefaultButton() const { return default_; }
    void RemoveAll();

private:
    // Follows one button for as long as it lives.
    class CButtonFocusCommand {
    public:
        CButtonFocusCommand(CDefaultButtonManager& manager, IButton& button);

        IButton& GetButton() const { return button_; }

    private:
        void OnFocusChanged() { manager_.SetDefaultButton(&button_); }
        void OnDeletion() { manager_.Forget(button_); }

        CDefaultButtonManager& manager_;
        IButton& button_;
        Core::TReaction<CButtonFocusCommand> onFocusChanged_;
        Core::TReaction<CButtonFocusCommand> onDeletion_;
    };

    void Forget(const IButton& button);

    IButton* default_ = nullptr;
    std::list<CButtonFocusCommand> buttons_;
};

} // namespace Korvo::GUI
