#include "Korvo/SkinEngine/Reader/SkinPlace.h"

namespace Korvo::SkinEngine {

namespace {

// Templates that use themselves do so hundreds of times.
constexpr int MaxUsers = 6;

} // namespace

std::string DescribePlace(const TSkinPlace& innermost) {
    std::string text, separator = " (";
    int users = 0;
    for (const SSkinPlace* place = innermost.get(); place; place = place->user.get()) {
        if (users++ > MaxUsers && place->user) { // the skin's own element comes last
            separator = ", ..., used in ";
            continue;
        }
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
