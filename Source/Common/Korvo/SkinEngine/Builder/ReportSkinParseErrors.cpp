#include "Korvo/SkinEngine/Builder/ReportSkinParseErrors.h"

#include <string>

namespace Korvo::SkinEngine {

void ReportSkinParseErrors(HWND owner, CoreUtilities::CMemMessageLog& log, bool showWarnings, bool showInfo) {
    const auto list = [&](std::string text, const char* const(&starts)[3]) {
        for (const auto& entry : log.GetEntries())
            if (entry.type >= 0 && entry.type < 3 && starts[entry.type])
                text += std::string("\n- ") + starts[entry.type] + static_cast<const char*>(entry.text);
        return text;
    };
    const char* const warning = showWarnings ? "warning: " : nullptr;
    const char* const info = showInfo ? "info: " : nullptr;
    if (log.GetCount(0) > 0) {
        const std::string text =
            list("There were errors while parsing the skin:", {"error: ", warning, info});
        MessageBoxA(owner, text.c_str(), "Skin Parsing Error", MB_OK | MB_ICONERROR);
    } else if (log.GetCount(1) > 0 && showWarnings) {
        const std::string text =
            list("There were warnings while parsing the skin:", {nullptr, warning, info});
        MessageBoxA(owner, text.c_str(), "Skin Parsing Warning", MB_OK | MB_ICONWARNING);
    } else {
        log.Log(2, "Skin parsing successful", 0);
        if (!showInfo) return;
        const std::string text = list("Information logged during skin parsing:", {nullptr, nullptr, ""});
        MessageBoxA(owner, text.c_str(), "Skin Parsing Info", MB_OK | MB_ICONINFORMATION);
    }
}

} // namespace Korvo::SkinEngine
