// Create a widget's window in the container that was the present one when its element was read.
#pragma once

#include "Korvo/Core/ICommand.h"
#include "Korvo/GUI/IChildCreate.h"
#include "Korvo/GUI/ILightWidget.h"

#include <type_traits>

namespace Korvo::SkinEngine {

// TParent is a light or a native widget. Nothing is owned.
template <class TParent>
class TOpenWindowCommand : public virtual Core::ICommand {
public:
    TOpenWindowCommand(GUI::IChildCreate& window, TParent& parent) : window_(window), parent_(parent) {}
    void Execute() override {
        if constexpr (std::is_same_v<TParent, GUI::ILightWidget>)
            window_.CreateInLightWidget(parent_);
        else
            window_.CreateChild(parent_);
    }

private:
    GUI::IChildCreate& window_;
    TParent& parent_;
};

template <class TParent>
class TOpenWidgetCommand : public TOpenWindowCommand<TParent> {
public:
    // The widget comes to lie directly above the anchor. Without one it is the topmost, or the lowest: an
    // item of a collection may come later than what lies above it.
    TOpenWidgetCommand(GUI::ICreatableWidget& widget, TParent& parent, GUI::IWidget* anchor, bool isItem)
        : TOpenWindowCommand<TParent>(widget, parent), widget_(widget), anchor_(anchor), isItem_(isItem) {}
    void Execute() override {
        TOpenWindowCommand<TParent>::Execute();
        if (anchor_ && anchor_->IsCreated())
            widget_.PlaceAbove(*anchor_);
        else if (isItem_)
            SetWindowPos(widget_.GetHandle(), HWND_BOTTOM, 0, 0, 0, 0,
                         SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    }

private:
    GUI::ICreatableWidget& widget_;
    GUI::IWidget* anchor_;
    bool isItem_;
};

} // namespace Korvo::SkinEngine
