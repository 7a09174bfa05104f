// Hands that do anything in any order in the factory skins, while automation moves the same controls.
#include "host/CEditorWindow.h"
#include "tests/host/TestPlugIns.h"

#include <clock.h>

#include <gtest/gtest.h>

#include <map>
#include <set>

namespace {

class Hand {
public:
    Hand(CHostInstance& instance, unsigned seed) : instance_(instance), random_(seed) { Open(); }
    ~Hand() { Clock::Resume(); }

    // A few deeds, and then nothing is held any more and the mouse is at no control.
    void Act() {
        for (int i = GetNumber(12); i >= 0; --i) {
            Do();
            Wait(GetNumber(2) * (GetNumber(8) ? 20 : 600)); // two deeds may come at once
        }
        for (const auto button : buttons_)
            Desktop::ReleaseButton(button);
        for (const int key : keys_)
            Desktop::ReleaseKey(key);
        buttons_.clear();
        keys_.clear();
        Desktop::PressKey(VK_ESCAPE); // a value dialog
        Desktop::ReleaseKey(VK_ESCAPE);
        Desktop::MoveMouse(2, 2);
        Wait(700);
        SetFocus(editor_->GetHandle());
        Wait(100);
    }
    void PassOver() const { // a control: whatever forgot that the mouse had left it goes dark
        Desktop::MoveMouse(62, 393);
        Wait(20);
        Desktop::MoveMouse(2, 2);
        Wait(100);
    }
    void Open() {
        editor_.reset();
        Clock::Resume();
        editor_ = std::make_unique<CEditorWindow>(instance_);
        Clock::Freeze();
        Wait(300);
    }

private:
    int GetNumber(int count) { return static_cast<int>(random_() % count); }
    void Wait(int milliseconds) const {
        for (; milliseconds > 0; milliseconds -= 20) {
            Clock::Step(20);
            editor_->Update();
        }
    }
    template <class T>
    void Change(std::set<T>& held, T which, void (*press)(T), void (*release)(T)) {
        const bool isNew = held.insert(which).second;
        (isNew ? press : release)(which);
        if (!isNew) held.erase(which);
    }
    void Do() {
        // Without Shift: fine values half-way between two pictures of a knob may show either.
        constexpr int Keys[] = {VK_UP, VK_DOWN, VK_NEXT, VK_RETURN, VK_MENU, VK_TAB};
        constexpr const char* Texts[] = {"e", "d", "+", "-", "3", "\r"};
        switch (GetNumber(8)) {
        case 0:
        case 1:
            at_ = {GetNumber(1040), 45 + GetNumber(590)}; // below undo and the menu
            return Desktop::MoveMouse(at_.x, at_.y);
        case 2:
            at_.y = std::max<LONG>(45, at_.y + GetNumber(31) - 15);
            return Desktop::MoveMouse(at_.x, at_.y);
        case 3: // a click, which may come right after a drag
            if (buttons_.erase(Desktop::Button::Left)) Desktop::ReleaseButton(Desktop::Button::Left);
            Desktop::PressButton(Desktop::Button::Left);
            return Desktop::ReleaseButton(Desktop::Button::Left);
        case 4:
            return Change(buttons_, GetNumber(4) ? Desktop::Button::Left : Desktop::Button::Right,
                          Desktop::PressButton, Desktop::ReleaseButton);
        case 5:
            return Change<int>(
                keys_, Keys[GetNumber(std::size(Keys))], [](int key) { Desktop::PressKey(key); },
                Desktop::ReleaseKey);
        case 6:
            return GetNumber(2) ? Desktop::TurnWheel(GetNumber(2) ? WHEEL_DELTA : -WHEEL_DELTA)
                                : Desktop::Type(Texts[GetNumber(std::size(Texts))]);
        default:
            return instance_.MoveControl(1 + GetNumber(60), GetRandomControlValue(random_));
        }
    }

    CHostInstance& instance_;
    std::mt19937 random_;
    std::unique_ptr<CEditorWindow> editor_;
    POINT at_ = {2, 45};
    std::set<Desktop::Button> buttons_;
    std::set<int> keys_;
};

} // namespace

TEST(HandsTest, LeaveNothingHeldOrLit) {
    SHostSettings settings;
    settings.logsControls = true;
    for (const unsigned seed : {30, 32})
        for (const TestPlugIn& plugIn : TestPlugIns) {
            const CHostLibrary library(plugIn.path);
            CHostInstance instance(library, settings);
            Hand hand(instance, seed);
            for (int round = 1; round <= 10; ++round) {
                SCOPED_TRACE(plugIn.name + (" " + std::to_string(seed) + " " + std::to_string(round)));
                hand.Act();
                std::map<int, bool> touches;
                for (const auto& event : instance.TakeControlEvents()) {
                    bool& isHeld = touches[event.index];
                    EXPECT_EQ(isHeld, event.kind != CHostInstance::SControlEvent::Touch)
                        << instance.GetControlName(event.index);
                    isHeld = event.kind != CHostInstance::SControlEvent::Release;
                }
                for (const auto& [index, isHeld] : touches)
                    EXPECT_FALSE(isHeld) << instance.GetControlName(index);
                const Picture left = Desktop::GetScreen();
                hand.PassOver();
                EXPECT_TRUE(left.pixels == Desktop::GetScreen().pixels) << "something was lit";
            }
            const Picture last = Desktop::GetScreen();
            hand.Open();
            EXPECT_TRUE(last.pixels == Desktop::GetScreen().pixels) << "a new editor shows something else";
        }
}
