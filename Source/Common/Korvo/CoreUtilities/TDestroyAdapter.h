// Ties the life of a foreign object to an owner that keeps IDestroy objects.
#pragma once

#include "Korvo/Core/TOwnership.h"

#include <memory>

namespace Korvo::CoreUtilities {

template <class T>
class TDestroyAdapter : public virtual Core::IDestroy {
public:
    explicit TDestroyAdapter(T* object) : object_(object) {}

private:
    std::unique_ptr<T> object_;
};

} // namespace Korvo::CoreUtilities
