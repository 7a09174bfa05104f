// A first look at an XML text, before TinyXML gets it. TinyXML doesn't say where the first element ends, and
// a text could use up the stack, since it calls itself for every level of nesting, or keep it busy for hours.
#pragma once

namespace Korvo::Serialization {

// Levels of elements in a document, the root's included: far more than any state needs, and no more than a
// megabyte of stack.
constexpr int MaxXmlDepth = 1000;

struct CXmlOutline {
    explicit CXmlOutline(const char* text);

    const char* declaration;       // at the text's beginning, or an empty place
    const char* body;              // what follows
    const char* rootEnd = nullptr; // behind the first element; null when the text ends before it does
    // A broken reference to a character, or null. TinyXML looks for its end in all that follows, so it must
    // not see what follows.
    const char* fault = nullptr;
    bool isSafe = true;

private:
    void CheckReferences(const char* from, const char* to);
};

} // namespace Korvo::Serialization
