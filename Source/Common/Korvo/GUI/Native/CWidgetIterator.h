// Walks over the child windows of a widget, the topmost first. Windows that the toolkit didn't create get
// adapters.
#pragma once

#include "Korvo/Containers/IIterator.h"
#include "Korvo/GUI/IWidget.h"

namespace Korvo::GUI {

class CWidgetIterator : public virtual Containers::I2WaysIterator<IWidget> {
public:
    explicit CWidgetIterator(const IWidget& parent) : parent_(parent) {}

    bool IsEnd() const override { return !current_; }
    void SetEnd() override { current_ = nullptr; }
    void First() override;
    void Next() override { Step(GW_HWNDNEXT); }
    void Last() override;
    void Previous() override { Step(GW_HWNDPREV); }
    const IWidget& GetCurrent() const override { return *current_; }
    IWidget& GetCurrent() override { return *current_; }

private:
    void Step(UINT relation);

    const IWidget& parent_;
    IWidget* current_ = nullptr;
};

} // namespace Korvo::GUI
