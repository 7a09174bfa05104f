#include "Korvo/SkinEngine/Reader/SkinPlace.h"

#include <algorithm>
#include <vector>

namespace Korvo::SkinEngine {

namespace {

constexpr std::size_t MaxPlaces = 7;

bool IsSamePlace(const SSkinPlace& a, const SSkinPlace& b) { return a.line == b.line && *a.file == *b.file; }

} // namespace

std::string DescribePlace(const TSkinPlace& innermost) {
    // Each is named once: templates that use themselves do so hundreds of times.
    std::vector<const SSkinPlace*> named;
    std::string text, separator = " (";
    for (const SSkinPlace* place = innermost.get(); place; place = place->user.get()) {
        const auto isThis = [place](const SSkinPlace* other) { return IsSamePlace(*place, *other); };
        if (std::any_of(named.begin(), named.end(), isThis)) continue;
        if (named.size() >= MaxPlaces && place->user) { // the skin's own element comes last
            separator = ", ..., used in ";
            continue;
        }
        named.push_back(place);
        text += separator + *place->file + ", line " + std::to_string(place->line);
        separator = ", used in ";
    }
    return innermost ? text + ")" : text;
}

CPlacedLog::CPlacedLog(const TSkinPlace& present, Core::IMessageLog* log) : place_(present), log_(log) {
    if (const auto* outer = dynamic_cast<const CPlacedLog*>(log)) log_ = outer->log_;
}

void CPlacedLog::Log(int type, const char* text, int level) {
    if (!log_) return;
    // Infos are about the whole file.
    log_->Log(type, (type < 2 ? text + DescribePlace(place_) : text).c_str(), level);
}

} // namespace Korvo::SkinEngine
