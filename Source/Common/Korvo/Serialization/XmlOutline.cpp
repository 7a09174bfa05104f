#include "Korvo/Serialization/XmlOutline.h"

#include <codepage.h>

#include <cstring>

namespace Korvo::Serialization {

namespace {

// TinyXML compares each attribute with all before it. Stored state has none.
constexpr int MaxTagLength = 4096;

constexpr char White[] = " \t\r\n\v\f";

bool StartsWith(const char* text, const char* start) {
    return std::strncmp(text, start, std::strlen(start)) == 0;
}

bool IsDeclaration(const char* text) {
    const char* letter = "<?xml";
    while (*letter && CodePage::ToLower(*text) == *letter)
        ++text, ++letter;
    return !*letter;
}

bool IsElement(const char* text) {
    const unsigned char first = text[1];
    return (first >= 'A' && first <= 'Z') || (first >= 'a' && first <= 'z') || first == '_' || first >= 127;
}

// "&#65;" or "&#x41;".
bool IsReference(const char* text) {
    text += 2;
    const bool isHex = *text == 'x';
    if (isHex) ++text;
    const std::size_t digits = std::strspn(text, isHex ? "0123456789abcdefABCDEF" : "0123456789");
    return digits > 0 && text[digits] == ';';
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
    for (const char* next = body; next && isSafe;) {
        const char* tag = std::strchr(next, '<');
        if (!tag) break;
        CheckReferences(next, tag);
        if (StartsWith(tag, "<!--")) {
            next = SkipPast(tag + 4, "-->");
        } else if (StartsWith(tag, "<![CDATA[")) {
            next = SkipPast(tag, "]]>");
        } else if (IsDeclaration(tag)) {
            isSafe = false; // not allowed here, and TinyXML has its own idea of where one ends
        } else if (StartsWith(tag, "</")) {
            next = SkipPast(tag, '>');
            if (depth > 0 && --depth == 0 && !rootEnd) rootEnd = next;
        } else if (IsElement(tag)) {
            next = SkipTag(tag);
            const char* const end = next ? next : tag + std::strlen(tag);
            CheckReferences(tag, end);
            if (end - tag > MaxTagLength)
                isSafe = false;
            else if (next && next[-2] != '/')
                isSafe = ++depth <= MaxXmlDepth;
            else if (depth == 0 && !rootEnd)
                rootEnd = next;
        } else {
            next = SkipPast(tag, '>');
        }
    }
}

void CXmlOutline::CheckReferences(const char* from, const char* to) {
    for (; !fault && from < to; ++from)
        if (StartsWith(from, "&#") && !IsReference(from)) fault = from;
}

} // namespace Korvo::Serialization
