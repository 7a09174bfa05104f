// A first look at XML text from outside, before the XML library sees it: the library follows nested elements
// by recursion, and parses on beyond the root.
#pragma once

#include <cstddef>
#include <string_view>

namespace Korvo::Serialization {

struct SXmlExtent {
    std::size_t rootEnd; // behind the first element; 0 when the text ends before it is complete
    int depth;           // of the deepest element
};

// Takes the text apart as the library does.
SXmlExtent ScanXml(std::string_view text);

// Deeper than this no stored object is, and the stack of any thread bears it.
constexpr int MaxXmlDepth = 1000;

} // namespace Korvo::Serialization
