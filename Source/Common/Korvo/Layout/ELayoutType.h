// How a group arranges its children. Skins know the numbers; a group of any other type places nothing.
#pragma once

namespace Korvo::Layout {

enum ELayoutType : int {
    LayoutRow = 0,    // from left to right
    LayoutColumn = 1, // from top to bottom
    LayoutStack = 2,  // over the same area, the first at the bottom
};

} // namespace Korvo::Layout
