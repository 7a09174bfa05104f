// The small windows in which a person types a value. Each is one gesture on what it edits, and closes with
// Return, Escape or when the person turns to something else; Escape discards what was typed last. Whoever
// opens one keeps it until it opens the next one or ends; its window goes by itself.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Controls/IParamControl.h"
#include "Korvo/DataModel/GUIWidgets/Native/CGUIParamTextWidget.h"
#include "Korvo/DataModel/GUIWidgets/Native/TextEditBoxes.h"
#include "Korvo/GUI/CWidgetEventsTarget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/Native/CWindow.h"

namespace Korvo::DataModel::GUIWidgets {

// What both have in common.
class CFineEditDialogBase : public GUI::CWindow, public GUI::CWidgetEventsTarget {
public:
    bool Create(HWND owner) override { return CreateFrameWindow(owner, WS_EX_TOOLWINDOW); }

    // At a point of the screen, over the window that the widget lies in.
    void OpenOver(const GUI::ILightWidget& widget, const Core::C2DPoint& position);

    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent& event) override;

protected:
    CFineEditDialogBase(GUI::Widgets::CTextEditBoxBase& editBox, Core::ICapture& gesture);
    ~CFineEditDialogBase() override;

    GUI::IWidgetEventsTarget& GetEventsTarget() override { return *this; }

    virtual const char* GetName() const = 0; // of what is edited
    // Makes what stands in the window. Returns its size.
    virtual Core::C2DPoint CreateContent(GUI::IWidget& content) = 0;

private:
    int GetTitleWidth() const;
    void CloseWindow() { Destroy(); }
    void OnWindowFocusChanged();

    GUI::Widgets::CTextEditBoxBase& editBox_;
    Core::ICapture& gesture_;
    Core::TReaction<CFineEditDialogBase> closeWithoutFocus_{this, &CFineEditDialogBase::CloseWindow};
    Core::TReaction<CFineEditDialogBase> closeOnReturn_{this, &CFineEditDialogBase::CloseWindow};
    Core::TReaction<CFineEditDialogBase> followFocus_{this, &CFineEditDialogBase::OnWindowFocusChanged};
};

// A parameter's value, with its unit beside it. Follows the control to another parameter.
class CGUISysParamFineEditDialog : private Core::TRefHolder<CGUISysParamTextEditBox>,
                                   public CFineEditDialogBase {
public:
    explicit CGUISysParamFineEditDialog(Controls::IParamControl& control); // which outlives the dialog

protected:
    const char* GetName() const override;
    Core::C2DPoint CreateContent(GUI::IWidget& content) override;

private:
    void OnParamSwitched();

    Controls::IParamControl& control_;
    CGUIParamTextWidget unit_;
    GUI::CLightWidgetAdapter unitAdapter_{unit_, false};
    Core::TReaction<CGUISysParamFineEditDialog> followParam_{
        control_.GetParamInfoChangedEventProvider(), this, &CGUISysParamFineEditDialog::OnParamSwitched};
};

class CGUISysStringFineEditDialog : private Core::TRefHolder<CGUISysStringEditBox>,
                                    public CFineEditDialogBase {
public:
    explicit CGUISysStringFineEditDialog(Objects::ICaptureString& string) // which outlives the dialog
        : TRefHolder(&string), CFineEditDialogBase(held_, string), string_(string) {}

protected:
    const char* GetName() const override { return string_.GetInfo().GetName(); }
    Core::C2DPoint CreateContent(GUI::IWidget& content) override;

private:
    Objects::ICaptureString& string_;
};

} // namespace Korvo::DataModel::GUIWidgets
