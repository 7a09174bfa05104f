// A flag that says that something has to be brought up to date.
#pragma once

namespace Korvo::Core {

class IDirty {
public:
    virtual bool IsDirty() const = 0;
    virtual void ClearDirty() = 0;
    virtual ~IDirty() = default;
};

} // namespace Korvo::Core
