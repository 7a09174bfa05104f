#include "Korvo/SkinEngine/Builder/ReportSkinParseErrors.h"

#include <algorithm>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace Korvo::SkinEngine {

namespace {

// A longer box would push its button off the screen.
constexpr std::size_t MaxLines = 20;
constexpr std::size_t MaxText = 2000; // long messages take several lines each
constexpr std::size_t MaxMessage = 800;

// What was wrong stands at the start, where at the end.
std::string Shorten(const std::string& text) {
    if (text.size() <= MaxMessage) return text;
    return text.substr(0, MaxMessage / 2) + " ... " + text.substr(text.size() - MaxMessage / 2);
}

// Repeated elements make the same mistakes. When not all fit, the errors come first.
std::string ListMessages(const CoreUtilities::CMemMessageLog& log, const char* const (&starts)[3]) {
    std::vector<std::pair<int, std::string>> lines; // by their types
    std::set<std::string> known;
    for (const auto& entry : log.GetEntries()) {
        if (entry.type < 0 || entry.type >= 3 || !starts[entry.type]) continue;
        const std::string line = "\n- " + (starts[entry.type] + Shorten(std::string(entry.text)));
        if (known.insert(WithoutItemNumbers(line.c_str())).second) lines.emplace_back(entry.type, line);
    }
    const auto countFitting = [&] {
        std::size_t count = 0, length = 0;
        while (count < std::min(lines.size(), MaxLines) && (length += lines[count].second.size()) <= MaxText)
            ++count;
        return count;
    };
    if (countFitting() < lines.size())
        std::stable_sort(lines.begin(), lines.end(),
                         [](const auto& a, const auto& b) { return a.first < b.first; });
    const std::size_t shown = countFitting();
    std::string text;
    for (std::size_t i = 0; i < shown; ++i)
        text += lines[i].second;
    if (shown < lines.size()) text += "\nand " + std::to_string(lines.size() - shown) + " more.";
    return text;
}

} // namespace

void ReportSkinParseErrors(HWND owner, CoreUtilities::CMemMessageLog& log, bool showWarnings, bool showInfo) {
    const char* const warning = showWarnings ? "warning: " : nullptr;
    const char* const info = showInfo ? "info: " : nullptr;
    if (log.GetCount(0) > 0) {
        const std::string text =
            "There were errors while parsing the skin:" + ListMessages(log, {"error: ", warning, info});
        MessageBoxA(owner, text.c_str(), "Skin Parsing Error", MB_OK | MB_ICONERROR);
    } else if (log.GetCount(1) > 0 && showWarnings) {
        const std::string text =
            "There were warnings while parsing the skin:" + ListMessages(log, {nullptr, warning, info});
        MessageBoxA(owner, text.c_str(), "Skin Parsing Warning", MB_OK | MB_ICONWARNING);
    } else {
        log.Log(2, "Skin parsing successful", 0);
        if (!showInfo) return;
        const std::string text =
            "Information logged during skin parsing:" + ListMessages(log, {nullptr, nullptr, ""});
        MessageBoxA(owner, text.c_str(), "Skin Parsing Info", MB_OK | MB_ICONINFORMATION);
    }
}

std::string WithoutItemNumbers(const char* text) {
    std::string result;
    for (; *text; ++text)
        if (result.empty() || result.back() != '[' || *text < '0' || *text > '9') result += *text;
    return result;
}

} // namespace Korvo::SkinEngine
