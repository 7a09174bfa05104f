/*
 * Checks how a table shares column widths between its rows and places cells within columns and
 * rows. The fixture adds five boxes in two rows; c2 is for tests that need one more. Cells go into
 * the current row, so a row has to be added first, and both the row and the place in it can be
 * moved. Expected sizes are written as sums of margins, columns or rows, and spacings.
 */
#include "CBox.h"
#include "Korvo/Layout/CTableLayoutCell.h"

#include <gtest/gtest.h>

using namespace Korvo::Core::Align;
using Korvo::Core::C2DPoint;

namespace Korvo::Layout {

namespace {

// a b c
// d e      with margins of 5 and 10 and spacings of 2 and 3
struct TableLayout : testing::Test {
    ILayoutOptions& Add(CBox& box) { return *table.AddCell(&box, CLayoutOptions(), false); }
    void AddAll() {
        table.AddRow();
        for (CBox* box : {&a, &b, &c})
            Add(*box);
        table.AddRow();
        for (CBox* box : {&d, &e})
            Add(*box);
    }

    // Destroyed after the boxes, which are declared later and leave it first.
    CTableLayoutCell table{5, 10, 2, 3};
    CBox a{10, 8}, b{20, 12}, c{30, 4}, c2{16, 4}, d{16, 6}, e{10, 10};
};

} // namespace

TEST_F(TableLayout, RowsShareTheWidthsOfTheirColumns) {
    AddAll();
    table.Layout({100, 200});
    EXPECT_EQ(table.GetSize(), C2DPoint(5 + 16 + 2 + 20 + 2 + 30 + 5, 10 + 12 + 3 + 10 + 10));
    // The first column is 16 wide because of d, so a is centred in it at 100 + 5 + 3 = 108.
    EXPECT_EQ(Where(a, b, c), "108,212 10x8 | 123,210 20x12 | 145,214 30x4");
    EXPECT_EQ(Where(d, e), "105,227 16x6 | 128,225 10x10");

    table.EnableLayout(true);
    b.SetDisplay(false); // the next one takes its column
    EXPECT_EQ(Where(a, b, c), "108,210 10x8 | 0,0 20x12 | 123,212 30x4");
    // The third column is now empty and 0 wide, but its spacing still counts.
    EXPECT_EQ(table.GetSize().x, 5 + 16 + 2 + 30 + 2 + 0 + 5);
}

TEST_F(TableLayout, InternalAlignmentMovesAllOfIt) {
    AddAll();
    table.SetFit(false);
    table.SetFixedSize({100, 65});
    table.SetInternalAlign(HAlignCenter, VAlignBottom);
    table.Layout({});
    // The table needs 80x45 of its 100x65: everything moves right by half of 20 and down by all
    // 20.
    EXPECT_EQ(Where(a, d), "18,32 10x8 | 15,47 16x6");
}

TEST_F(TableLayout, RowsMayHaveAHeightOfTheirOwn) {
    table.AddRow(-1, 20);
    Add(a).SetVAlign(VAlignBottom);
    table.AddRow(0.5f);
    Add(b).SetVAlign(VAlignTop);
    table.AddRow(0.5f, 9); // pixels win
    Add(c).SetHAlign(HAlignRight);
    table.Measure();
    // The row of 0.5 has no height while the table fits its content.
    EXPECT_EQ(table.GetSize(), C2DPoint(40, 20 + 0 + 9 + 2 * 3 + 2 * 10));

    table.SetFit(false);
    table.SetFixedSize({60, 100});
    table.Layout({});
    // Half of the 80 pixels between the margins gives the second row 40, so the third starts at 33
    // + 40 + 3 = 76.
    EXPECT_EQ(Where(a, b, c), "15,22 10x8 | 10,33 20x12 | 5,78 30x4");
}

TEST_F(TableLayout, RelativeCellsTakePartsOfTheTableAndOfTheirRow) {
    AddAll();
    table.SetFit(false);
    table.SetFixedSize({210, 100});
    ILayoutOptions& options = Add(c2);
    options.SetRelativeWidth(0.25f);
    options.SetRelativeHeight(0.5f);
    table.Layout({});
    // Width is a quarter of 200, the table without margins; height is half of the 10 pixels of its
    // row.
    EXPECT_EQ(Where(c, c2), "55,14 30x4 | 45,27 50x5"); // the column became wider
}

TEST_F(TableLayout, CellsGoIntoTheCurrentRowAtItsCursor) {
    // Without a row the cell is refused and not taken over, in spite of the true.
    EXPECT_EQ(table.AddCell(&a, CLayoutOptions(), true), nullptr);
    EXPECT_FALSE(a.HasParent());

    table.AddRow();
    Add(a);
    ITableLayoutRow* first = table.GetCurrentRow();
    table.AddRow();
    Add(d);
    table.SetCurrentRow(first);
    Add(c);
    table.MoveCursorAfter(&a);
    Add(b);
    EXPECT_EQ(table.GetCurrentCell(), &b);
    // Also makes the row of d the current one; null then means the start of that row.
    table.MoveCursorAfter(&d);
    table.MoveCursorAfter(nullptr);
    Add(e);
    // With no current row, the next one is added at the top.
    table.SetCurrentRow(nullptr);
    EXPECT_EQ(table.GetCurrentRow(), nullptr);
    table.AddRow();
    Add(c2);
    table.Layout({});
    EXPECT_EQ(Where(c2), "5,10 16x4");
    EXPECT_EQ(Where(a, b, c), "8,19 10x8 | 23,17 20x12 | 45,21 30x4");
    EXPECT_EQ(Where(e, d), "8,32 10x10 | 25,34 16x6");
}

TEST_F(TableLayout, RemovedCellsAndRowsLeaveTheirRoom) {
    AddAll();
    table.EnableLayout(true);
    // Even with true, c isn't deleted, since it was added as not owned.
    table.RemoveCell(&c, true);
    EXPECT_EQ(table.GetSize().x, 5 + 16 + 2 + 20 + 5);
    EXPECT_FALSE(c.HasParent());

    int deleted = 0;
    table.AddCell(new CBox(90, 1, &deleted), CLayoutOptions(), true);
    EXPECT_EQ(table.GetSize().x, 5 + 16 + 2 + 20 + 2 + 90 + 5);
    table.GetCurrentRow()->Remove();
    EXPECT_EQ(deleted, 1);
    EXPECT_FALSE(d.HasParent());
    // Without d the first column shrinks from 16 to 10, the width of a.
    EXPECT_EQ(table.GetSize(), C2DPoint(5 + 10 + 2 + 20 + 5, 10 + 12 + 10));
    EXPECT_EQ(table.GetCurrentCell(), &b);

    table.Clear();
    EXPECT_FALSE(a.HasParent());
    EXPECT_EQ(table.GetCurrentRow(), nullptr);
    table.AddRow(); // without cells there is nothing to measure
    EXPECT_EQ(table.GetSize(), C2DPoint(42, 32));
}

} // namespace Korvo::Layout
