// Shows a widget that is larger than itself, and scrolls it with its scroll bars, the mouse wheel and the
// keys. The content isn't owned: whoever deletes it takes it out first.
#pragma once

#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/CKeyboardTarget.h"
#include "Korvo/GUI/CMouseTarget.h"
#include "Korvo/GUI/Native/CWidget.h"

namespace Korvo::GUI::Widgets {

class CScrollablePane : public CWidget, public CMouseTarget, public CKeyboardTarget {
public:
    CScrollablePane();

    void SetContent(IWidget* content); // starts at its top left corner; null takes it out
    void UpdateScrollRanges();         // after the content changed its size, which the pane notices itself

    // A line is one pixel, unless told otherwise.
    void SetLineSteps(int horizontal, int vertical);
    void ScrollVertically(int lines);
    void ScrollHorizontally(int lines);
    void ScrollToWidget(const IWidget& widget); // in the content; no farther than needed

    void OnMouseWheel(const IMouseWheelEvent& event) override;
    void OnKeyDown(const IKeyEvent& event) override;
    bool WantsKey(const IKeyEvent& event) override;

protected:
    bool CreateNativeWindow(IWidget* parent) override;
    void HandleMessage(INativeEvent& event) override;
    Graphics::I2DGraphics* GetBackgroundGraphics() override { return &background_; }
    IMouseTarget& GetNativeMouseTarget() override { return *this; }
    IKeyboardTarget& GetNativeKeyboardTarget() override { return *this; }

private:
    void SetRanges();
    void Scroll(int bar, int request);
    void ScrollTo(int bar, int position);
    void ScrollToRange(int bar, int start, int size);
    void MoveContent(int bar, int previousPosition);
    int GetScrollPosition(int bar) const;
    bool HasScrollBar(DWORD style) const;

    IWidget* content_ = nullptr;
    Core::C2DPoint contentSize_; // as the scroll bars know it
    Core::C2DPoint lineSteps_{1, 1};
    Graphics::CColorDrawer background_;
    Core::TReaction<CScrollablePane> updateRanges_{this, &CScrollablePane::UpdateScrollRanges};
};

} // namespace Korvo::GUI::Widgets
