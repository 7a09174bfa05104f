#include "GUITesting.h"

#include "Korvo/Core/TCommand.h"
#include "Korvo/GUI/Native/CWindow.h"
#include "Korvo/GUI/Native/PlainWidgets.h"

#include <memory>

using namespace Korvo::Core;
using namespace Korvo::GUI;

namespace {

// A push button of the system; the toolkit's own has more to it.
class CTestButton : public CWidget, public virtual IButton {
public:
    void SetDefault(bool isDefault) override { this->isDefault = isDefault; }
    void Click() override {
        ++clicks;
        if (onClick) onClick();
    }
    IEventProvider& GetDeletionEvents() override { return CWidget::GetDeletionEvents(); }

    bool isDefault = false;
    int clicks = 0;
    std::function<void()> onClick;

protected:
    bool CreateNativeWindow(IWidget* parent) override {
        return CreateControlWindow(0, "Button", "", WS_CHILD | WS_TABSTOP, parent);
    }
};

class CTestWindow : public CWindow {
public:
    explicit CTestWindow(std::vector<std::string>* log = nullptr) : log_(log) {}
    ~CTestWindow() override {
        if (log_) log_->push_back("deleted");
    }
    bool Create(HWND owner) override { return CreateDialogWindow(owner); }

private:
    std::vector<std::string>* log_;
};

class WindowTest : public GUITest {
protected:
    size_t handles = Desktop::CountHandles();
};

} // namespace

TEST_F(WindowTest, AppliesWhatItWasTold) {
    {
        CTestWindow window;
        EXPECT_EQ(window.GetSize(), C2DPoint());
        window.SetTitle("Settings");
        window.SetPosition({40, 50});
        window.SetSize({300, 200});
        window.SetOpacity(0.5f);
        window.Show(false);
        ASSERT_TRUE(window.Create(frame));
        EXPECT_STREQ(window.GetTitle(), "Settings");
        EXPECT_EQ(window.GetPosition(), C2DPoint(40, 50));
        EXPECT_EQ(window.GetSize(), C2DPoint(300, 200));
        EXPECT_TRUE(window.IsTransparent()); // also when it was set before there was a window
        EXPECT_FALSE(window.IsVisible());
        EXPECT_EQ(window.GetTopLevelHandle(), frame);
        EXPECT_EQ(CWindowBase::FromHandle(window.GetHandle()), &window);
        window.Show(true);
        EXPECT_FALSE(window.IsVisible()); // the window's thread does it
        Settle();
        EXPECT_TRUE(window.IsVisible());
        window.SetOpacity(1.5f);
        EXPECT_FALSE(window.IsTransparent());

        CWindowBase::CenterWindow(window);
        EXPECT_EQ(window.GetPosition(), C2DPoint(250, 200));
        SetWindowPos(window.GetHandle(), nullptr, 60, 70, 320, 210, SWP_NOZORDER); // as a person does
        ASSERT_TRUE(window.Create(frame));                                         // another one
        EXPECT_EQ(window.GetPosition(), C2DPoint(60, 70));
        EXPECT_EQ(window.GetSize(), C2DPoint(320, 210));
        window.Destroy();
        EXPECT_FALSE(window.IsCreated());
    }
    Settle();
    EXPECT_EQ(Desktop::CountHandles(), handles);
}

TEST_F(WindowTest, IsPlacedWhereAllOfItIsSeen) {
    const int right = GetSystemMetrics(SM_CXSCREEN), bottom = GetSystemMetrics(SM_CYSCREEN);
    CTestWindow window;
    window.SetSize({300, 200});
    window.Create(frame);
    SetWindowPos(frame, nullptr, right - 150, bottom - 150, 100, 100, SWP_NOZORDER);
    CWindowBase::CenterWindow(window);
    EXPECT_EQ(window.GetPosition(), C2DPoint(right - 300, bottom - 200));
    CWindowBase::PlaceWindow(window, {-5, 30});
    EXPECT_EQ(window.GetPosition(), C2DPoint(0, 30));
}

TEST_F(WindowTest, FollowsItsContent) {
    CTestWindow window;
    window.SetSize({300, 200});
    window.Create(frame);
    CCustomWidget page;
    page.SetSize({100, 80});
    ASSERT_TRUE(page.CreateInWindow(window));
    EXPECT_EQ(window.GetContent(), &page);
    page.SetSize({260, 180});
    EXPECT_EQ(window.GetClientSize(), C2DPoint(260, 180));
    window.SetContent(&page, false); // again
    page.SetSize({120, 90});
    EXPECT_EQ(window.GetClientSize(), C2DPoint(120, 90));
    window.SetContent(nullptr, false);
}

TEST_F(WindowTest, ObeysTheKeysOfDialogs) {
    CTestWindow window;
    window.SetSize({300, 200});
    window.Create(frame);
    CTestButton first, hidden, second;
    for (CTestButton* button : {&first, &hidden, &second}) {
        button->SetSize({50, 20});
        button->CreateChild(*window.GetContent());
    }
    hidden.Show(false);
    Settle();
    window.GetDefaultButtonManager().SetDefaultButton(&first);
    first.SetFocus(true);
    PressKey(VK_TAB);
    EXPECT_TRUE(second.HasFocus());
    EXPECT_FALSE(second.isDefault); // nobody named it
    PressKey(VK_TAB);
    EXPECT_TRUE(first.HasFocus());
    PressKey(VK_RETURN);
    EXPECT_EQ(first.clicks, 1);
    PressKey(VK_ESCAPE);
    EXPECT_TRUE(window.IsCreated());
    window.SetCloseOnEscape(true);
    PressKey(VK_ESCAPE);
    EXPECT_FALSE(window.IsCreated());

    CTestWindow empty;
    empty.Create(frame);
    empty.SetFocus(true);
    PressKey(VK_TAB); // nowhere to go
    EXPECT_TRUE(empty.HasFocus());
}

TEST_F(WindowTest, DefaultButtonsMayGoFirst) {
    CTestWindow window;
    window.Create(frame);
    auto button = std::make_unique<CTestButton>();
    button->CreateChild(*window.GetContent());
    window.GetDefaultButtonManager().SetDefaultButton(button.get());
    EXPECT_TRUE(button->isDefault);
    button.reset();
    EXPECT_EQ(window.GetDefaultButtonManager().GetDefaultButton(), nullptr);
}

TEST_F(WindowTest, RunsModally) {
    CTestWindow window;
    window.SetCloseOnEscape(true);
    window.Create(frame);
    window.SetFocus(true);
    Desktop::PressKey(VK_ESCAPE);
    CWindowBase::RunModalLoop(window);
    EXPECT_FALSE(window.IsCreated());
    EXPECT_TRUE(IsWindowEnabled(frame));
    EXPECT_EQ(GetFocus(), frame);
    Desktop::ReleaseKey(VK_ESCAPE);
    Settle();

    // The host wants to end: its own loop has to hear of it.
    window.Create(frame);
    PostQuitMessage(3);
    CWindowBase::RunModalLoop(window);
    EXPECT_TRUE(IsWindowEnabled(frame));
    MSG message = {};
    ASSERT_TRUE(PeekMessageA(&message, nullptr, 0, 0, PM_REMOVE));
    EXPECT_EQ(message.message, UINT(WM_QUIT));
    EXPECT_EQ(message.wParam, 3u);
}

// An Ok button may delete the whole dialog, and so may whoever owns it while it runs.
TEST_F(WindowTest, EndsInItsOwnMessages) {
    std::vector<std::string> log;
    auto window = std::make_unique<CTestWindow>(&log);
    window->Create(frame);
    CTestButton button;
    button.onClick = [&window] { window.reset(); };
    button.CreateChild(*window->GetContent());
    window->GetDefaultButtonManager().SetDefaultButton(&button);
    window->SetFocus(true);
    Desktop::PressKey(VK_RETURN);
    CWindowBase::RunModalLoop(*window);
    Desktop::ReleaseKey(VK_RETURN);
    EXPECT_EQ(log, std::vector<std::string>{"deleted"});
    EXPECT_TRUE(IsWindowEnabled(frame));
}
