// Everything that the toolkit has in one dialog, used by mouse and keyboard only.
#include "Korvo/DataModel/Objects/CAction.h"
#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/CLightWidgetLayoutCell.h"
#include "Korvo/GUI/CMenu.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"
#include "Korvo/GUI/Native/CWindow.h"
#include "Korvo/GUI/OpenGL/COpenGLWidget.h"
#include "Korvo/GUI/Widgets/CButton.h"
#include "Korvo/GUI/Widgets/CCheckBoxBase.h"
#include "Korvo/GUI/Widgets/CDropDownListWidgetBase.h"
#include "Korvo/GUI/Widgets/CScrollablePane.h"
#include "Korvo/GUI/Widgets/CTabWidget.h"
#include "Korvo/GUI/Widgets/CTextEditBox.h"
#include "Korvo/GUI/Widgets/CTooltip.h"
#include "Korvo/Layout/CTableLayoutCell.h"
#include "tests/GUI/GUITesting.h"

#include <list>

using namespace Korvo;
using namespace Korvo::GUI;
using Core::C2DPoint;
using Core::C2DRectangle;

namespace {

class CCheckBox : public Widgets::CCheckBoxBase, public virtual IButtonEventsHandler {
public:
    void OnClick() override {}

protected:
    IButtonEventsHandler& GetEventsHandler() override { return *this; }
};

class CList : public Widgets::CDropDownListWidgetBase, public virtual IDropDownListEventsHandler {
public:
    void OnSelectionEndOk() override {}
    void OnSelectionChanged(int) override {}
    void OnSelectionEndCancel() override {}

protected:
    IDropDownListEventsHandler& GetEventsHandler() override { return *this; }
};

constexpr int FrameCorner = 100; // of the test's window on the screen

// A page in the colour of dialogs.
class CPage : public CWidget {
public:
    explicit CPage(const C2DRectangle& place) : graphics_({240, 240, 240}, true) {
        SetPosition(place.GetCorner());
        SetSize(place.GetSize());
    }
    std::function<void()> fill; // when its window exists

private:
    bool CreateNativeWindow(IWidget* parent) override {
        const bool isCreated = CreateChildWindow(parent, {});
        if (isCreated && fill) fill();
        return isCreated;
    }
    Graphics::I2DGraphics* GetBackgroundGraphics() override { return &graphics_; }

    Graphics::CColorDrawer graphics_;
};

void Put(ICreatableWidget& widget, IWidget& parent, const C2DRectangle& place) {
    widget.SetPosition(place.GetCorner());
    widget.SetSize(place.GetSize());
    widget.CreateChild(parent);
}

class CDialog : public CWindow {
public:
    CDialog() {
        FillTable();
        controls.fill = [this] {
            name.GetText().SetValue("Lead vocal");
            Put(name, controls, {10, 10, 150, 22});
            tip.GetText().SetValue("What the strip is called");
            tip.CreateChild(name);
            Put(solo, controls, {180, 10, 90, 22});
            solo.SetText("Solo");
            Put(slopes, controls, {10, 45, 150, 120});
            for (const char* slope : {"12 dB/oct", "24 dB/oct", "48 dB/oct"})
                slopes.AddString(slope);
            slopes.SetSelection(0);
        };
        strips.fill = [this] {
            Put(pane, strips, {10, 10, 330, 170});
            table.CreateChild(pane);
            pane.SetContent(&table);
        };
        view.SetDefaultPositionZ(-7);
        view.ResetViewpoint();
        view.SetPosition({4, 26});
        view.SetSize({352, 190});
    }
    ~CDialog() override {
        pane.SetContent(nullptr);
        SetContent(nullptr, false);
    }

    bool Create(HWND owner) override {
        SetTitle("Settings");
        if (!CreateDialogWindow(owner)) return false;
        content.CreateInWindow(*this);
        SetSize(content.GetSize());
        Put(tabs, content, {10, 10, 360, 220});
        tabs.AddTab("Controls", controls);
        tabs.AddTab("Strips", strips);
        tabs.AddTab("View", view);
        ok.SetText("Ok");
        Put(ok, content, {290, 240, 80, 24});
        ok.GetClickEvents().AddListener(close_);
        names.SetText("Names");
        Put(names, content, {10, 240, 80, 24});
        names.GetClickEvents().AddListener(openMenu_);
        drums.GetInfo().SetName("Drums");
        return true;
    }

    CPage content{{0, 0, 380, 275}};
    Widgets::CTabWidget tabs;
    CPage controls{{4, 26, 352, 190}}, strips{{4, 26, 352, 190}};
    Widgets::CTextEditBox name;
    CCheckBox solo;
    CList slopes;
    LightWidgets::CGraphicsLightWidget sheet{
        std::make_unique<Graphics::CColorDrawer>(Graphics::CColor(50, 54, 60), true)};
    Layout::CTableLayoutCell rows{10, 10, 20, 8};
    std::list<LightWidgets::CTextLightWidget> labels;
    CLightWidgetAdapter table{sheet, false};
    Widgets::CScrollablePane pane;
    OpenGL::COpenGLWidget view;
    Widgets::CButton ok, names;
    Widgets::CTooltip tip{false};

private:
    // Twenty rows of three texts.
    void FillTable() {
        for (int i = 0; i < 60; ++i) {
            if (i % 3 == 0) rows.AddRow();
            LightWidgets::CTextLightWidget& label = labels.emplace_back();
            const char* const words[] = {"Band", "Gain", "-12.5 dB"};
            label.GetGraphics().SetTextColor({230, 230, 230});
            label.GetText().SetValue(words[i % 3]);
            sheet.AddChild(label, false);
            rows.AddCell(new CLightWidgetLayoutCell(label, 0, 0, 0, Layout::LayoutRow),
                         Layout::CLayoutOptions(), true);
        }
        rows.Layout({0, 0});
        sheet.SetSize({300, rows.GetSize().y});
    }
    void Close() { Destroy(); }
    void NameDrums() { name.GetText().SetValue("Drums"); }
    void OpenMenu() {
        CPopupMenu menu;
        menu.AppendItem(drums, false);
        const C2DPoint corner = names.GetPositionOnScreen();
        menu.Track(GetHandle(), {corner.x, corner.y + names.GetSize().y});
    }

    Core::TCommand<CDialog> close_{this, &CDialog::Close};
    Core::TCommand<CDialog> openMenu_{this, &CDialog::OpenMenu};
    Core::TCommand<CDialog> nameDrums_{this, &CDialog::NameDrums};
    DataModel::Objects::CAction drums{&nameDrums_, false};
};

} // namespace

class WholeDialogTest : public GUITest {
protected:
    // A point of the dialog, as GUITest takes them.
    static POINT At(const CDialog& dialog, int x, int y) {
        const C2DPoint corner = dialog.content.GetPositionOnScreen();
        return {corner.x - FrameCorner + x, corner.y - FrameCorner + y};
    }
    static void Look(const CDialog& dialog, const char* picture) {
        if (const char* folder = std::getenv("TESSEL_PICTURES"))
            WritePicture(Desktop::GetWindowPicture(dialog.GetHandle()),
                         std::string(folder) + "/" + picture + ".png");
    }
};

TEST_F(WholeDialogTest, IsUsedByMouseAndKeys) {
    CDialog dialog;
    ASSERT_TRUE(dialog.Create(frame));
    Settle();
    Desktop::AnswerMenu({"Drums"});
    Click(At(dialog, 50, 250));
    EXPECT_STREQ(dialog.name.GetText().GetValue(), "Drums");
    MoveTo(At(dialog, 60, 60));
    Wait(600);
    EXPECT_TRUE(dialog.tip.IsVisible());
    if (const char* folder = std::getenv("TESSEL_PICTURES"))
        WritePicture(Desktop::GetScreen(), std::string(folder) + "/dialog_tip.png");
    Click(At(dialog, 60, 60));
    PressKey(VK_END);
    Type(" 2");
    EXPECT_STREQ(dialog.name.GetText().GetValue(), "Drums 2");
    Click(At(dialog, 205, 57));
    EXPECT_TRUE(dialog.solo.IsChecked());
    PressKey(VK_TAB);
    PressKey(VK_DOWN);
    EXPECT_EQ(dialog.slopes.GetSelection(), 1);
    Look(dialog, "dialog_controls");

    Click(At(dialog, 80, 20));   // the second tab
    Click(At(dialog, 330, 100)); // beside the table, which would keep the wheel
    TurnWheel(-40);
    EXPECT_EQ(dialog.table.GetPositionInParent().y, -40);
    Look(dialog, "dialog_strips");

    Click(At(dialog, 130, 20));
    Drag(At(dialog, 180, 130), At(dialog, 220, 140));
    EXPECT_GT(std::abs(dialog.view.GetRotationY()), 5);
    Look(dialog, "dialog_view");

    Click(At(dialog, 330, 250));
    EXPECT_FALSE(dialog.IsCreated());
}

TEST_F(WholeDialogTest, LeavesNothingBehind) {
    size_t handles = 0;
    for (int times = 0; times < 20; ++times) {
        {
            CDialog dialog;
            dialog.Create(frame);
            dialog.tabs.SelectTab(times % 3);
            Settle();
            if (times % 2) dialog.Destroy(); // the widgets first, or their windows
        }
        Settle();
        if (times == 2) handles = Desktop::CountHandles(); // with what all dialogs share
    }
    EXPECT_EQ(Desktop::CountHandles(), handles);
}
