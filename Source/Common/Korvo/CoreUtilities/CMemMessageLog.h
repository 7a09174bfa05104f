// Keeps messages in the order in which they were logged, so that a loader can count the errors and show the
// texts.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/IMessageLog.h"

#include <vector>

namespace Korvo::CoreUtilities {

class CMemMessageLog : public virtual Core::IMessageLog {
public:
    struct Entry {
        int type;
        Core::CCharString text;
        int level;
    };

    void Log(int type, const char* text, int level) override;
    void Clear(int type);
    void ClearAll();
    int GetCount(int type) const;
    int GetTotalCount() const;
    const std::vector<Entry>& GetEntries() const { return entries_; }

private:
    std::vector<Entry> entries_;
};

} // namespace Korvo::CoreUtilities
