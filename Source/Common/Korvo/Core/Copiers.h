// How a growable array carries its elements over into a new block.
#pragma once

#include <cstring>

namespace Korvo::Core {

// For plain types: one copy of the bytes.
template <class T>
class TMemoryCopier {
public:
    static void Copy(T* target, const T* source, int count) {
        if (count > 0) std::memcpy(target, source, static_cast<std::size_t>(count) * sizeof(T));
    }
};

// For objects and pointers: one assignment for each element.
template <class T>
class TEqualOperatorCopier {
public:
    static void Copy(T* target, const T* source, int count) {
        for (int i = 0; i < count; ++i)
            target[i] = source[i];
    }
};

} // namespace Korvo::Core
