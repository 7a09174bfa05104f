/*
 * Checks where a group puts its children and how large it becomes, as a row, a column or a stack.
 * The fixture holds a group and three boxes; a test adds them, changes the options that adding
 * returned, lays out, and compares positions and sizes as text. Without EnableLayout a change
 * shows only after Layout or Relayout; with it, changes take effect at once. The later tests cover
 * the cursor, ownership and how far a change spreads, which they read from the counters in the
 * boxes.
 */
#include "CBox.h"
#include "Korvo/Layout/CGroupLayoutCell.h"

#include <gtest/gtest.h>

using namespace Korvo::Core::Align;
using Korvo::Core::C2DPoint;

namespace Korvo::Layout {

namespace {

// Notify is const, so the count has to be mutable.
struct SCounter : Core::INotify {
    void Notify() const override { ++count; }
    mutable int count = 0;
};

// Three boxes in a group with margins of 5 and 7 and a spacing of 2.
struct GroupLayout : testing::Test {
    explicit GroupLayout(ELayoutType type = LayoutRow) : group(0, 0, 5, 7, 2, type) {}

    // The group doesn't own the boxes, as they are members of the fixture. The options are kept in
    // the order of adding, so after AddAll options[1] belongs to b.
    void Add(CBox& box) { options.push_back(group.AddCell(&box, CLayoutOptions(), false)); }
    void AddAll() {
        for (CBox* box : {&a, &b, &c})
            Add(*box);
    }
    // Without SetFit(false) the group would go on taking the size of its content.
    void Fix(int width, int height) {
        group.SetFit(false);
        group.SetFixedSize({width, height});
    }

    // Declared before the boxes, so it is destroyed after them and is still there when they leave
    // it.
    CGroupLayoutCell group;
    std::vector<ILayoutOptions*> options;
    CBox a{10, 8};
    CBox b{20, 12};
    CBox c{30, 4};
};

} // namespace

TEST_F(GroupLayout, IsAsLargeAsItsContentAndCentresAcross) {
    AddAll();
    group.Layout({100, 200});
    // Width 5 + 10 + 2 + 20 + 2 + 30 + 5 = 74, height 7 + 12 + 7 = 26. Box a is 4 lower than the
    // highest one, so it starts 2 below the margin, at 200 + 7 + 2 = 209.
    EXPECT_EQ(group.GetSize(), C2DPoint(74, 26));
    EXPECT_EQ(Where(a, b, c), "105,209 10x8 | 117,207 20x12 | 139,211 30x4");

    group.SetLayoutType(LayoutColumn);
    group.Relayout();
    EXPECT_EQ(group.GetSize(), C2DPoint(40, 42));
    EXPECT_EQ(Where(a, b, c), "115,207 10x8 | 110,217 20x12 | 105,231 30x4");

    group.SetLayoutType(LayoutStack);
    group.Relayout();
    // A stack takes the largest width and the largest height, 30 and 12, plus margins.
    EXPECT_EQ(group.GetSize(), C2DPoint(40, 26));
    EXPECT_EQ(Where(a, b, c), "115,209 10x8 | 110,207 20x12 | 105,211 30x4");
}

TEST_F(GroupLayout, WithoutChildrenItHasItsMarginsAlongTheLine) {
    group.Measure();
    EXPECT_EQ(group.GetSize(), C2DPoint(10, 0));
    group.SetLayoutType(LayoutColumn);
    group.Measure();
    EXPECT_EQ(group.GetSize(), C2DPoint(0, 14));
}

TEST_F(GroupLayout, InternalAlignmentMovesTheBlockAlongTheLineOnly) {
    AddAll();
    Fix(100, 40);
    // The content needs 74 of 100, so 26 are left: the middle moves it by 13 to 18, the end by 26
    // to 31. The unknown value 7 counts as the start. Across the line the boxes stay centred in
    // all four cases.
    for (const auto& [align, first] : {std::pair{0, 5}, {1, 18}, {2, 31}, {7, 5}}) {
        group.SetInternalAlign(EHAlign(align), EVAlign(align));
        group.Layout({});
        EXPECT_EQ(Where(a, b),
                  std::to_string(first) + ",16 10x8 | " + std::to_string(first + 12) + ",14 20x12");
    }
}

TEST_F(GroupLayout, ChildrenAlignAcrossTheLineAndBothWaysInAStack) {
    AddAll();
    Fix(100, 40);
    options[0]->SetVAlign(VAlignTop);
    options[1]->SetVAlign(VAlignBottom);
    // With a value that is none of the three alignments, y isn't computed and stays 0, though the
    // group is at 1000.
    options[2]->SetVAlign(EVAlign(3));
    group.Layout({1000, 1000});
    EXPECT_EQ(Where(a, b, c), "1005,1007 10x8 | 1017,1021 20x12 | 1039,0 30x4");

    options[0]->SetHAlign(HAlignRight);
    options[1]->SetHAlign(HAlignLeft);
    group.SetLayoutType(LayoutStack);
    group.Relayout();
    EXPECT_EQ(Where(a, b, c), "1085,1007 10x8 | 1005,1021 20x12 | 1035,0 30x4");
}

TEST_F(GroupLayout, FlexibleChildrenShareTheExtraRoomToThePixel) {
    AddAll();
    for (ILayoutOptions* each : options)
        each->SetFlex(1);
    Fix(84, 26);
    group.Layout({});
    // 84 - 74 leaves 10 pixels for three equal shares. They are given as 3, 4 and 3, so that none
    // is lost.
    EXPECT_EQ(Where(a, b, c), "5,9 13x8 | 20,7 24x12 | 46,11 33x4");

    group.SetFixedSize({71, 26}); // 3 less than needed
    group.Relayout();
    EXPECT_EQ(Where(a, b, c), "5,9 9x8 | 16,7 19x12 | 37,11 29x4");

    options[0]->SetFlex(0);
    options[1]->SetFlex(3);
    group.SetFixedSize({94, 26});
    group.Relayout();
    // The 20 extra pixels are split 3 to 1, as 15 and 5. Box a no longer flexes and returns from 9
    // to its natural 10.
    EXPECT_EQ(Where(a, b, c), "5,9 10x8 | 17,7 35x12 | 54,11 35x4");
}

TEST_F(GroupLayout, RelativeChildrenTakeTheirPartAndNeedNoRoom) {
    AddAll();
    options[1]->SetRelativeWidth(0.5f);
    options[1]->SetRelativeHeight(1);
    group.Measure();
    // A relative child counts as 0 but keeps its spacing: 5 + 10 + 2 + 0 + 2 + 30 + 5 = 54.
    EXPECT_EQ(group.GetSize(), C2DPoint(54, 22));

    Fix(200, 100);
    group.Layout({});
    // The parts are taken of the room inside the margins: half of 190 is 95, all of 86 is 86.
    EXPECT_EQ(Where(a, b, c), "5,46 10x8 | 17,7 95x86 | 114,48 30x4");
    group.Layout({}); // what it got the first time doesn't count either
    EXPECT_EQ(b.GetSize(), C2DPoint(95, 86));
}

// As "50%" of 40 pixels is, for a child of 20.
TEST_F(GroupLayout, RelativeChildrenCountAlsoWhenTheyHaveTheirSizeAlready) {
    Add(b);
    options[0]->SetRelativeWidth(0.5f);
    Fix(50, 40);
    group.SetInternalAlign(HAlignRight, VAlignTop);
    group.Layout({});
    // Half of 40 is 20, the natural width. The box must still be counted as content: with 20
    // pixels left it starts at 5 + 20 = 25, not at 45.
    EXPECT_EQ(Where(b), "25,14 20x12");
}

TEST_F(GroupLayout, HiddenChildrenTakeNoRoomInALineAndKeepTheirPlaceInAStack) {
    AddAll();
    group.Layout({100, 100});
    group.EnableLayout(true);
    b.SetDisplay(false);
    EXPECT_EQ(group.GetSize(), C2DPoint(52, 22));
    // Hiding b also removes one spacing, and its position goes back to 0,0.
    EXPECT_EQ(Where(a, b, c), "105,107 10x8 | 0,0 20x12 | 117,109 30x4");

    group.SetLayoutType(LayoutStack);
    // The hidden box is placed but not measured. The content is 8 high, so the 12 high box is
    // centred at 100 + 7 - 2 = 105.
    EXPECT_EQ(Where(b), "110,105 20x12");
}

TEST_F(GroupLayout, FixedPositionsCountFromTheCornerAndTheLineGoesOnFromThere) {
    AddAll();
    options[1]->SetHPosition(50);
    options[2]->SetVPosition(0);
    group.Layout({100, 100});
    EXPECT_EQ(group.GetSize(), C2DPoint(50 + 20 + 2 + 30 + 5, 26));
    EXPECT_EQ(Where(a, b, c), "105,109 10x8 | 150,107 20x12 | 172,100 30x4");
}

TEST_F(GroupLayout, NewChildrenGoToTheCursor) {
    AddAll();
    EXPECT_EQ(group.GetCurrentCell(), &c);
    // Null puts the cursor before the first cell. It moves on with each cell added, so d and e
    // keep their order.
    group.MoveCursorAfter(nullptr);
    EXPECT_EQ(group.GetCurrentCell(), nullptr);
    CBox d(1, 1), e(2, 2);
    Add(d);
    Add(e);
    group.Layout({});
    EXPECT_EQ(Where(d, e, a), "5,12 1x1 | 8,12 2x2 | 12,9 10x8");

    group.MoveCursorAfter(&a);
    group.RemoveCell(&group, false); // no child of its own
    // The cursor now stands behind the last cell, not behind a.
    EXPECT_EQ(group.GetCurrentCell(), &c);
    EXPECT_EQ(group.AddCell(nullptr, CLayoutOptions(), true), nullptr);
}

TEST_F(GroupLayout, DeletesOnlyWhatItOwns) {
    int deleted = 0;
    {
        // Lives in a block of its own so that its destructor runs before the last checks.
        CGroupLayoutCell owner({0, 0});
        CBox* kept = new CBox(1, 1, &deleted);
        for (CBox* box : {kept, new CBox(1, 1, &deleted), new CBox(1, 1, &deleted)})
            owner.AddCell(box, CLayoutOptions(), true);
        owner.AddCell(&a, CLayoutOptions(), false);
        // With false the cell is handed back alive, and deleting it is up to the caller.
        owner.RemoveCell(kept, false);
        EXPECT_FALSE(kept->HasParent());
        EXPECT_EQ(deleted, 0);
        delete kept;
        owner.Clear();
        // One was deleted by hand and two by Clear; a was only let go.
        EXPECT_EQ(deleted, 3);
        EXPECT_FALSE(a.HasParent());
        owner.AddCell(new CBox(1, 1, &deleted), CLayoutOptions(), true);
        owner.AddCell(&b, CLayoutOptions(), false);
    }
    EXPECT_EQ(deleted, 4);
    EXPECT_FALSE(b.HasParent());
}

TEST_F(GroupLayout, CellsThatAreDestroyedLeaveTheirGroup) {
    Add(a);
    {
        CBox passing(50, 50);
        Add(passing);
        group.EnableLayout(true);
        EXPECT_EQ(group.GetSize(), C2DPoint(72, 64));
    }
    EXPECT_EQ(group.GetSize(), C2DPoint(20, 22));
}

TEST_F(GroupLayout, OptionsTellOfRealChangesOnly) {
    Add(a);
    group.EnableLayout(true);
    SCounter listener;
    options[0]->GetChangedEvents().AddListener(listener);
    a.placements = 0;

    // Centred and without flex is what the options hold already.
    options[0]->SetHAlign(HAlignCenter);
    options[0]->SetFlex(0);
    EXPECT_EQ(listener.count, 0);
    EXPECT_EQ(a.placements, 0);
    options[0]->SetHPosition(0); // it wasn't fixed there before
    options[0]->SetHPosition(0);
    EXPECT_EQ(listener.count, 1);
    EXPECT_EQ(a.placements, 1);
    EXPECT_EQ(Where(a), "0,7 10x8");
}

// outer (column) > middle (row of a fixed size) > inner (row) > a, b; and c beside inner
TEST_F(GroupLayout, ChangesClimbOnlyAsFarAsSizesChange) {
    CGroupLayoutCell outer(0, 0, 0, 0, 0, LayoutColumn), middle(100, 50, 0, 0, 0, LayoutRow);
    CBox sibling(5, 5);
    outer.AddCell(&middle, CLayoutOptions(), false);
    outer.AddCell(&sibling, CLayoutOptions(), false);
    middle.SetFit(false);
    middle.AddCell(&group, CLayoutOptions(), false);
    middle.AddCell(&c, CLayoutOptions(), false);
    Add(a);
    Add(b);
    // Layout isn't enabled yet, so adding cells must not place anything.
    EXPECT_EQ(a.placements + sibling.placements, 0) << "laid out while it was built";
    outer.EnableLayout(true);
    EXPECT_EQ(Where(a, b, c, sibling), "5,21 10x8 | 17,19 20x12 | 42,23 30x4 | 47,50 5x5");

    const auto placementsAfter = [&](const auto& change) {
        a.placements = c.placements = sibling.placements = 0;
        change();
        return std::vector{a.placements, c.placements, sibling.placements};
    };
    using Counts = std::vector<int>;
    // The counts stand for a, c and sibling. An unchanged size stops at the inner group.
    EXPECT_EQ(placementsAfter([&] { a.Grow(10, 8); }), (Counts{1, 0, 0}));
    EXPECT_EQ(placementsAfter([&] { a.Grow(10, 6); }), (Counts{1, 0, 0})); // b is higher: its row stays
    // The inner group grows from 42 to 46, so middle places c again. Its own size is fixed, so
    // outer has nothing to do.
    EXPECT_EQ(placementsAfter([&] { a.Grow(14, 6); }), (Counts{1, 1, 0}));
    EXPECT_EQ(placementsAfter([&] { middle.SetFixedSize({100, 60}); }), (Counts{1, 1, 1}));
    EXPECT_EQ(placementsAfter([&] { middle.SetFixedSize({100, 60}); }), (Counts{0, 0, 0}));
    EXPECT_EQ(Where(a, c), "5,27 14x6 | 46,28 30x4");

    b.SetDisplay(false);
    EXPECT_EQ(Where(a, c), "5,27 14x6 | 24,28 30x4");
    group.SetDisplay(false);
    EXPECT_TRUE(a.GetDisplay());
    // The box keeps its own flag; it is its parent that hides it.
    EXPECT_FALSE(a.IsDisplayed());
    EXPECT_EQ(Where(c), "0,28 30x4");

    outer.EnableLayout(false);
    EXPECT_EQ(placementsAfter([&] { c.Grow(40, 4); }), (Counts{0, 0, 0}));
    outer.EnableLayout(true);
    // Enabling the layout again catches up on the change made in between.
    EXPECT_EQ(Where(c), "0,28 40x4");
}

} // namespace Korvo::Layout
