// The plain dirty flag: set by whoever changes something, cleared by whoever brings it up to date.
#pragma once

#include "Korvo/Core/IDirty.h"

namespace Korvo::Core {

class CDirty : public virtual IDirty {
public:
    virtual void SetDirty() { dirty_ = true; }
    bool IsDirty() const override { return dirty_; }
    void ClearDirty() override { dirty_ = false; }

private:
    bool dirty_ = false;
};

} // namespace Korvo::Core
