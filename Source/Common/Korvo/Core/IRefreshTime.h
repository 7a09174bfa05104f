// The period of whatever is stepped by a timer, in milliseconds.
#pragma once

namespace Korvo::Core {

class IRefreshTime {
public:
    static const char* ClassId() { return "{27D125AE-F5BF-49a3-BFC1-50C5E94910B9}"; }
    virtual void SetRefreshTime(int milliseconds) = 0;
    virtual int GetRefreshTime() const = 0;
    virtual ~IRefreshTime() = default;
};

} // namespace Korvo::Core
