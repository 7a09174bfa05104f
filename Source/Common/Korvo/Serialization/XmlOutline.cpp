#include "Korvo/Serialization/XmlOutline.h"

#include <cstring>
#include <strings.h>

namespace Korvo::Serialization {

namespace {

// Far more than any state needs, and no more than a megabyte of stack.
constexpr int MaxDepth = 1000;

constexpr char White[] = " \t\r\n\v\f";

bool StartsWith(const char* text, const char* start) {
    return std::strncmp(text, start, std::strlen(start)) == 0;
}

bool IsDeclaration(const char* text) { return strncasecmp(text, "<?xml", 5) == 0; }

bool IsElement(const char* text) {
    const unsigned char first = text[1];
    return (first >= 'A' && first <= 'Z') || (first >= 'a' && first <= 'z') || first == '_' || first >= 127;
}

// Behind the next `end`; null when there is none.
const char* SkipPast(const char* text, const char* end) {
    const char* found = std::strstr(text, end);
    return found ? found + std::strlen(end) : nullptr;
}
const char* SkipPast(const char* text, char end) {
    const char* found = std::strchr(text, end);
    return found ? found + 1 : nullptr;
}

// Behind the '>' of an element's first tag. Those within the values of attributes don't count.
const char* SkipTag(const char* text) {
    for (text += std::strcspn(text, "=>"); *text == '='; text += std::strcspn(text, "=>")) {
        ++text;
        text += std::strspn(text, White);
        const char* quoteEnd = *text == '"' || *text == '\'' ? std::strchr(text + 1, *text) : nullptr;
        if (quoteEnd) text = quoteEnd + 1;
    }
    return *text ? text + 1 : nullptr;
}

} // namespace

CXmlOutline::CXmlOutline(const char* text) {
    declaration = text + std::strspn(text, White);
    body = IsDeclaration(declaration) ? SkipPast(declaration, '>') : declaration;
    if (!body) body = declaration + std::strlen(declaration);

    int depth = 0;
    for (const char* tag = std::strchr(body, '<'); tag && isSafe;
         tag = tag ? std::strchr(tag, '<') : nullptr) {
        if (StartsWith(tag, "<!--")) {
            tag = SkipPast(tag + 4, "-->");
        } else if (StartsWith(tag, "<![CDATA[")) {
            tag = SkipPast(tag, "]]>");
        } else if (IsDeclaration(tag)) {
            isSafe = false; // not allowed here, and TinyXML has its own idea of where one ends
        } else if (StartsWith(tag, "</")) {
            tag = SkipPast(tag, '>');
            if (depth > 0 && --depth == 0 && !rootEnd) rootEnd = tag;
        } else if (IsElement(tag)) {
            tag = SkipTag(tag);
            if (tag && tag[-2] != '/')
                isSafe = ++depth <= MaxDepth;
            else if (depth == 0 && !rootEnd)
                rootEnd = tag;
        } else {
            tag = SkipPast(tag, '>');
        }
    }
}

} // namespace Korvo::Serialization
