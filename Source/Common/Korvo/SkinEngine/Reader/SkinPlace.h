// Where an element stands, so that messages about it say so: "(strips.xml, line 12)".
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/IMessageLog.h"

#include <memory>
#include <string>

namespace Korvo::SkinEngine {

struct SSkinPlace {
    Core::CCharString element;               // its name as the file has it
    std::shared_ptr<const std::string> file; // seen from the skin's folder
    int line = 0;
    std::shared_ptr<const SSkinPlace> user; // of the template that it stands in, or null
};
using TSkinPlace = std::shared_ptr<const SSkinPlace>; // null for elements that no file has

// " (strips.xml, line 12)", with whoever uses the template around it; nothing for null.
std::string DescribePlace(const TSkinPlace& place);

// Adds the present place to errors and warnings. Owns neither of them.
class CPlacedLog : public virtual Core::IMessageLog {
public:
    // Over another one of these only the new place counts: the one further inside.
    CPlacedLog(const TSkinPlace& present, Core::IMessageLog* log);
    void Log(int type, const char* text, int level) override;

private:
    const TSkinPlace& place_;
    Core::IMessageLog* log_; // may be null
};

} // namespace Korvo::SkinEngine
