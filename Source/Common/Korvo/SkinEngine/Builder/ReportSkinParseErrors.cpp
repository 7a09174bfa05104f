#include "Korvo/SkinEngine/Builder/ReportSkinParseErrors.h"

#include <algorithm>
#include <set>
#include <string>
#include <vector>

namespace Korvo::SkinEngine {

namespace {

constexpr std::size_t MaxLines = 20; // a longer box would push its button off the screen

// Repeated elements make the same mistakes. When not all fit, the errors come first.
std::string ListMessages(const CoreUtilities::CMemMessageLog& log, const char* const (&starts)[3]) {
    using TEntry = CoreUtilities::CMemMessageLog::Entry;
    std::vector<const TEntry*> entries;
    std::set<std::string> known;
    for (const TEntry& entry : log.GetEntries())
        if (entry.type >= 0 && entry.type < 3 && starts[entry.type] &&
            known.insert(starts[entry.type] + std::string(entry.text)).second)
            entries.push_back(&entry);
    const std::size_t shown = std::min(entries.size(), MaxLines);
    if (shown < entries.size())
        std::stable_sort(entries.begin(), entries.end(),
                         [](const TEntry* a, const TEntry* b) { return a->type < b->type; });
    std::string text;
    for (std::size_t i = 0; i < shown; ++i)
        text += std::string("\n- ") + starts[entries[i]->type] + static_cast<const char*>(entries[i]->text);
    if (shown < entries.size()) text += "\nand " + std::to_string(entries.size() - shown) + " more.";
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

} // namespace Korvo::SkinEngine
