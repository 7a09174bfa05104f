/*
 * Checks font descriptions and the two kinds of font that build system fonts from them.
 * Descriptions notify listeners when a setting really changes. An own font makes its handle when
 * asked for it and remakes it after a change, while shared fonts get theirs from a manager that
 * counts users per description. Since handles are made late, the counts and old handles change at
 * GetHandle and not at the setters.
 */
#include "GraphicsTesting.h"

#include "Korvo/Graphics/CFont.h"
#include "Korvo/Graphics/PrivateFonts.h"

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

struct SCounter : INotify {
    // Listeners are called through a const method, so the count has to be mutable.
    void Notify() const override { ++count; }
    mutable int count = 0;
};

// The result -1 stands for a deleted font. Real heights can be negative too, but the tests that
// use this ask for positive ones.
int GetSystemHeight(HFONT font) {
    LOGFONTA description = {};
    return GetObjectA(font, sizeof(description), &description) ? description.lfHeight : -1;
}

} // namespace

using Fonts = GraphicsTest;

TEST_F(Fonts, DescriptionsTellOfEachChangeOnce) {
    CFontDescription description, other;
    const SCounter changes;
    description.GetChangedEvents().AddListener(changes);
    description.SetFaceName("Arial");
    // The temporary string has the same text at another address, so names must be compared by
    // content.
    description.SetFaceName(std::string("Arial").c_str());
    description.SetAngle(45);
    description.SetAngle(45);
    description.SetItalic(false);
    EXPECT_EQ(changes.count, 2);
    // Face name and angle both change here, yet listeners are told once: the count goes from 2 to
    // 3.
    description.Assign(other); // several settings
    description.Assign(other);
    EXPECT_EQ(changes.count, 3);
    EXPECT_STREQ(description.GetFaceName(), "");
    description.SetFaceName(nullptr);
    EXPECT_STREQ(description.GetFaceName(), "");
    EXPECT_EQ(changes.count, 3);
}

TEST_F(Fonts, SystemFontsAndDescriptionsMatch) {
    CFontDescription description;
    description.SetFaceName("A face whose name is longer than the system keeps");
    description.SetWidth(7);
    description.SetHeight(-20);
    description.SetQuality(FontQualityNotAntiAliased);
    description.SetWeight(700);
    description.SetItalic(true);
    description.SetUnderline(true);
    description.SetStrikeOut(true);
    description.SetAngle(12.3f);
    CFont first(description);
    CFont second(first.Detach());
    // LOGFONTA has room for 31 characters and the terminating zero. It also keeps angles as whole
    // tenths of a degree, so 12.3 becomes 123 and may come back slightly off. Name and angle are
    // therefore set again before the exact comparison.
    EXPECT_STREQ(second.GetFaceName(), "A face whose name is longer tha");
    second.SetFaceName(description.GetFaceName());
    EXPECT_NEAR(second.GetAngle(), 12.3f, 1e-5);
    second.SetAngle(12.3f);
    EXPECT_TRUE(second.Equals(description));
    for (const int quality : {FontQualityDefault, FontQualityAntiAliased, FontQualityClearType}) {
        description.SetQuality(quality);
        EXPECT_EQ(CFont(CFont(description).Detach()).GetQuality(), quality);
    }
}

TEST_F(Fonts, OwnFontsAreRemadeAfterChanges) {
    CFontDescription description;
    description.SetHeight(12);
    CFont font(description);
    const HFONT first = font.GetHandle();
    EXPECT_EQ(font.GetHandle(), first);
    font.SetHeight(14);
    // The call to GetHandle replaces the old font, so it has to come before the check that the
    // first one is gone.
    EXPECT_EQ(GetSystemHeight(font.GetHandle()), 14);
    EXPECT_EQ(GetSystemHeight(first), -1) << "the old one is gone";

    const HFONT detached = font.Detach();
    font.Attach(detached);
    EXPECT_EQ(font.GetHandle(), detached);
    const std::unique_ptr<CFont> clone(font.Clone());
    EXPECT_NE(clone->GetHandle(), detached);
    clone->SetHeight(15);
    // Assignment copies the description, not the handle: both fonts end up with a system font of
    // their own, and the one attached before is deleted.
    font = *clone;
    EXPECT_EQ(GetSystemHeight(font.GetHandle()), 15);
    EXPECT_NE(font.GetHandle(), clone->GetHandle());
    EXPECT_EQ(GetSystemHeight(detached), -1);
    font.Attach(nullptr);
    EXPECT_EQ(font.GetHandle(), nullptr);
    EXPECT_EQ(font.GetHeight(), 0);
}

TEST_F(Fonts, SharedFontsWithTheSameDescriptionAreOne) {
    CFontManager manager;
    CFontDescription twelve, fourteen, otherCase;
    twelve.SetFaceName("Arial");
    twelve.SetHeight(12);
    fourteen.Assign(twelve);
    fourteen.SetHeight(14);
    otherCase.Assign(twelve);
    // Face names that differ in case count as different descriptions, so no font is shared between
    // them.
    otherCase.SetFaceName("ARIAL");

    CSharedFont a(twelve, manager);
    EXPECT_EQ(manager.GetUseCount(twelve), 0) << "nothing was drawn yet";
    const HFONT font = a.GetHandle();
    {
        const std::unique_ptr<IFont> b(a.Clone());
        EXPECT_EQ(b->GetHandle(), font);
        EXPECT_EQ(manager.GetUseCount(twelve), 2);
        EXPECT_NE(CSharedFont(otherCase, manager).GetHandle(), font);
        // The font still holds the handle for height 12. The next GetHandle gives that back and
        // acquires one for 14, which moves one use from the first count to the second.
        a.SetHeight(14);
        EXPECT_EQ(manager.GetUseCount(twelve), 2) << "until it is drawn with";
        EXPECT_EQ(GetSystemHeight(a.GetHandle()), 14);
        EXPECT_EQ(manager.GetUseCount(twelve), 1);
        EXPECT_EQ(manager.GetUseCount(fourteen), 1);
        b->SetHeight(14); // destroyed before it draws: gives back what it acquired
    }
    // The clone has to release the description it acquired, 12, and not its current one. Otherwise
    // this count would stay at 1 and the one for 14 would drop to 0.
    EXPECT_EQ(manager.GetUseCount(twelve), 0);
    EXPECT_EQ(GetSystemHeight(font), -1);
    EXPECT_EQ(manager.GetUseCount(fourteen), 1);
    // Releasing a font that nobody uses has to be harmless.
    manager.ReleaseFont(twelve);
    // The assigned font has another description, but the use for 14 is given up when the next
    // handle is fetched.
    a = CSharedFont(manager);
    a.GetHandle();
    EXPECT_EQ(manager.GetUseCount(fourteen), 0);
}

TEST_F(Fonts, TheDefaultFontIsTheSystems) {
    EXPECT_EQ(&GetDefaultGUIFont(), &GetDefaultGUIFont());
    // At least 1, because others in the same process may use the default font as well.
    EXPECT_GE(CFontManager::GetInstance().GetUseCount(GetDefaultGUIFont()), 1);
    LOGFONTA system = {};
    GetObjectA(GetStockObject(DEFAULT_GUI_FONT), sizeof(system), &system);
    EXPECT_STREQ(GetDefaultGUIFont().GetFaceName(), system.lfFaceName);
    EXPECT_EQ(GetDefaultGUIFont().GetHeight(), system.lfHeight);
    EXPECT_FALSE(AddPrivateFontResource("Z:\\no\\such\\font.ttf"));
    RemovePrivateFontResource("Z:\\no\\such\\font.ttf");
}
