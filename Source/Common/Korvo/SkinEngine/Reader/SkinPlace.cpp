#include "Korvo/SkinEngine/Reader/SkinPlace.h"

namespace Korvo::SkinEngine {

namespace {

// Templates that use themselves do so hundreds of times.
constexpr int MaxUsers = 6;

} // namespace

CPlacedLog::CPlacedLog(const TSkinPlace& present, Core::IMessageLog* log) : place_(present), log_(log) {
    if (const auto* outer = dynamic_cast<const CPlacedLog*>(log)) log_ = outer->log_;
}

void CPlacedLog::Log(int type, const char* text, int level) {
    if (!log_) return;
    std::string message(text), separator = " (";
    if (type < 2 && place_) {
        int users = 0;
        for (const SSkinPlace* place = place_.get(); place; place = place->user.get()) {
            if (users++ > MaxUsers && place->user) { // the skin's own element comes last
                separator = ", ..., used in ";
                continue;
            }
            message += separator + *place->file + ", line " + std::to_string(place->line);
            separator = ", used in ";
        }
        message += ")";
    }
    log_->Log(type, message.c_str(), level);
}

} // namespace Korvo::SkinEngine
