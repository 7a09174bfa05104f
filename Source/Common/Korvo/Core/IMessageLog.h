// Where the skin engine reports what it meets while it reads a file.
#pragma once

namespace Korvo::Core {

class IMessageLog {
public:
    // Types: 0 error, 1 warning, 2 information.
    virtual void Log(int type, const char* text, int level) = 0;
    virtual ~IMessageLog() = default;
};

} // namespace Korvo::Core
