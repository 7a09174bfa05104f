// A new object, or null when memory runs out, also that of its members: what interfaces promise whose callers
// don't know exceptions.
#pragma once

#include <new>
#include <utility>

namespace Korvo::Core {

template <class T, class... TArgs>
T* CreateOrNull(TArgs&&... args) {
    try {
        return new T(std::forward<TArgs>(args)...);
    } catch (const std::bad_alloc&) {
        return nullptr;
    }
}

} // namespace Korvo::Core
