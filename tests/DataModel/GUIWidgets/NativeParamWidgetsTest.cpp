// Native check boxes and lists, in the hands of a person.
#include "WidgetTesting.h"

#include "Korvo/DataModel/GUIWidgets/Native/CGUISysParamCheckBox.h"
#include "Korvo/DataModel/GUIWidgets/Native/CGUISysParamDropDownList.h"
#include "Korvo/DataModel/GUIWidgets/Native/TextEditBoxes.h"

using namespace Korvo::DataModel::GUIWidgets;

namespace {

class NativeParamWidgetsTest : public WidgetTest {
protected:
    void ShowList(CGUISysParamDropDownList& list, std::initializer_list<const char*> entries) {
        list.SetPosition({20, 20});
        list.SetSize({100, 22});
        list.CreateChild(GetFrame());
        for (const char* entry : entries)
            list.AddString(entry);
        list.InvalidateAll();
        Settle();
    }
};

} // namespace

TEST_F(NativeParamWidgetsTest, CheckBoxSwitchesItsParameter) {
    CGUISysParamCheckBox box(&param);
    box.SetPosition({20, 20});
    box.CreateChild(GetFrame());
    param.SetValue(0.5f);
    EXPECT_FALSE(box.IsChecked());
    param.SetValue(0.51f);
    EXPECT_TRUE(box.IsChecked());
    log.Take();
    Click({25, 25});
    EXPECT_FALSE(box.IsChecked());
    PressKey(VK_SPACE);
    EXPECT_EQ(log.Take(), "begin 0 end begin 1 end");
}

TEST_F(NativeParamWidgetsTest, ListPicksOneOfThePositions) {
    CGUISysParamDropDownList list(&param);
    ShowList(list, {"Off", "Low", "Mid", "High"});
    param.SetValue(0.4f);
    EXPECT_EQ(list.GetSelection(), 1);
    log.Take();
    Click({60, 30});
    MoveTo({60, 30 + 3 * 19}); // over "Mid"
    Click({60, 30 + 3 * 19});
    EXPECT_EQ(log.Take(), "begin 0.6667 end");
    Click({60, 30}); // the same one again
    PressKey(VK_RETURN);
    EXPECT_FALSE(param.IsCaptured());
    PressKey(VK_DOWN);
    EXPECT_EQ(log.Take(), "begin 1 end");
}

TEST_F(NativeParamWidgetsTest, ListOfOneEntryStandsForTheMinimum) {
    CGUISysParamDropDownList list(&param);
    ShowList(list, {"Off"});
    EXPECT_EQ(list.GetSelection(), 0);
    list.SetSelection(-1);
    SetFocus(list.GetHandle());
    PressKey(VK_DOWN);
    EXPECT_EQ(log.Take(), "begin 0 end");
}

// What the parameter's listeners do may be the end of the widget.
TEST_F(NativeParamWidgetsTest, MayEndInTheirParametersEvents) {
    const std::function<std::unique_ptr<Korvo::GUI::CWidget>()> makers[] = {
        [this] { return std::make_unique<CGUISysParamCheckBox>(&param); },
        [this] { return std::make_unique<CGUISysParamDropDownList>(&param); },
        [this] { return std::make_unique<CGUISysParamTextEditBox>(&param); }};
    for (const auto& make : makers) {
        for (Korvo::Core::IEventProvider* events :
             {&param.GetBeginCaptureEventProvider(), &param.GetValueChangedEventProvider(),
              &param.GetEndCaptureEventProvider()}) {
            param.SetValue(0);
            struct CEnd {
                void Run() { widget = nullptr; }
                std::unique_ptr<Korvo::GUI::CWidget> widget;
            } end{make()};
            end.widget->SetPosition({20, 20});
            end.widget->CreateChild(GetFrame());
            if (auto* list = dynamic_cast<CGUISysParamDropDownList*>(end.widget.get())) {
                list->AddString("Off");
                list->AddString("On");
                list->InvalidateAll();
            }
            const Korvo::Core::TCommand<CEnd> command(&end, &CEnd::Run);
            events->AddListener(command);
            SetFocus(end.widget->GetHandle());
            PressKey(VK_SPACE); // the check box
            PressKey(VK_DOWN);  // the list
            Type("1\r");
            SetFocus(frame);
            Settle();
            events->RemoveListener(&command);
            EXPECT_EQ(end.widget, nullptr);
            EXPECT_FALSE(param.IsCaptured());
        }
    }
}
