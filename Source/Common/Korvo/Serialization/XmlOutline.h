// A first look at an XML text, before TinyXML gets it. TinyXML calls itself for every level of nesting, so a
// text made for it could use up the stack, and it doesn't say where the first element ends.
#pragma once

namespace Korvo::Serialization {

struct CXmlOutline {
    explicit CXmlOutline(const char* text);

    const char* declaration;       // at the text's beginning, or an empty place
    const char* body;              // what follows
    const char* rootEnd = nullptr; // behind the first element; null when the text ends before it does
    bool isSafe = true;
};

} // namespace Korvo::Serialization
