// A vector for numbers that are always written before they are read: growing it leaves them as they are
// instead of clearing them. So a new instance doesn't pay for memory that it only needs once sound runs.
#pragma once

#include <memory>
#include <vector>

namespace Korvo::Audio::DSP::Algorithm {

template <class T>
struct TWorkAllocator : std::allocator<T> {
    template <class U>
    struct rebind {
        using other = TWorkAllocator<U>;
    };

    void construct(T* number) { ::new (static_cast<void*>(number)) T; }
    void construct(T* number, const T& value) { ::new (static_cast<void*>(number)) T(value); }
};

template <class T>
using TWorkVector = std::vector<T, TWorkAllocator<T>>;

} // namespace Korvo::Audio::DSP::Algorithm
