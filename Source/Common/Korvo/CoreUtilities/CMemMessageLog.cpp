#include "Korvo/CoreUtilities/CMemMessageLog.h"

#include <algorithm>

namespace Korvo::CoreUtilities {

void CMemMessageLog::Log(int type, const char* text, int level) { entries_.push_back({type, text, level}); }

void CMemMessageLog::Clear(int type) {
    const auto isOfType = [type](const Entry& entry) { return entry.type == type; };
    entries_.erase(std::remove_if(entries_.begin(), entries_.end(), isOfType), entries_.end());
}

void CMemMessageLog::ClearAll() { entries_.clear(); }

int CMemMessageLog::GetCount(int type) const {
    return static_cast<int>(std::count_if(entries_.begin(), entries_.end(),
                                          [type](const Entry& entry) { return entry.type == type; }));
}

int CMemMessageLog::GetTotalCount() const { return static_cast<int>(entries_.size()); }

} // namespace Korvo::CoreUtilities
