#include "Korvo/Serialization/XmlScan.h"

#include <algorithm>
#include <cctype>

namespace Korvo::Serialization {

namespace {

// Behind the next `end`, or at the end of the text.
std::size_t SkipPast(std::string_view text, std::size_t position, std::string_view end) {
    const std::size_t found = text.find(end, position);
    return found == std::string_view::npos ? text.size() : found + end.size();
}

// Behind the '>' of a start tag. Quoted values may hold one as well.
std::size_t SkipStartTag(std::string_view text, std::size_t position) {
    while (position < text.size() && text[position] != '>') {
        const char character = text[position++];
        if (character == '"' || character == '\'')
            position = SkipPast(text, position, text.substr(position - 1, 1));
    }
    return std::min(position + 1, text.size());
}

} // namespace

SXmlExtent ScanXml(std::string_view text) {
    SXmlExtent extent{0, 0};
    int depth = 0;
    std::size_t position = 0;
    while ((position = text.find('<', position)) != std::string_view::npos) {
        const std::string_view rest = text.substr(position);
        const unsigned char next = rest.size() > 1 ? rest[1] : 0;
        const auto startsWith = [&](std::string_view start) { return rest.substr(0, start.size()) == start; };
        if (startsWith("<!--")) {
            position = SkipPast(text, position, "-->");
        } else if (startsWith("<![CDATA[")) {
            position = SkipPast(text, position, "]]>");
        } else if (next == '/') {
            position = SkipPast(text, position, ">");
            if (--depth <= 0 && text[position - 1] == '>') {
                extent.rootEnd = position;
                break;
            }
        } else if (std::isalpha(next) || next == '_' || next >= 127) {
            position = SkipStartTag(text, position);
            if (text[position - 1] != '>') break;
            extent.depth = std::max(extent.depth, depth + 1);
            const bool isEmpty = text[position - 2] == '/';
            if (!isEmpty) ++depth;
            if (isEmpty && depth == 0) {
                extent.rootEnd = position;
                break;
            }
        } else {
            position = SkipPast(text, position, ">");
        }
    }
    return extent;
}

} // namespace Korvo::Serialization
