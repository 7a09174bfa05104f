// What the attributes of the elements change, in one table: a file for each family, all read by
// AttributesTest.
//
//     {"<IMAGE id='e' image='strip.png' @/>",
//      {{"height='40'", "taller"}, {"opacity='50%'", "darker .opacity=0.5"}, {"visible='False'", ""}}},
//
// The attributes take the place of "@". Then the element has to differ from itself without them in each of
// the ways that are named; without any, nothing may change. Words say how the picture differs, as GetChanges
// in AttributesTest.cpp finds them; "hover-red" is about how it looks under the mouse, and "pushed-", "left-"
// and "tip-" about the pressed button, afterwards, and the tooltip. ".zoom=2" is what the element "e"
// publishes; AttributesTest::Observe knows what else has a value.
#pragma once

#include <vector>

struct SAttributeCase {
    const char* attributes;
    const char* changes;
};
struct SElementCases {
    // With the parameters "p" and "i", the string "s", the curve "c" and the surface "f"; or a whole SKIN.
    const char* element;
    std::vector<SAttributeCase> cases;
};
using TAttributeCases = std::vector<SElementCases>;

TAttributeCases GetWidgetCases(); // what all of them have: state, place, ranges, fonts
TAttributeCases GetImageCases();
TAttributeCases GetTextCases();
TAttributeCases GetGraphCases();
TAttributeCases GetPadCases();
TAttributeCases GetView3DCases();
