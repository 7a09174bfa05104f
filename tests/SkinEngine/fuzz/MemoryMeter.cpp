// How much memory made with new is in use, and the most that it ever was. This replaces the allocation of the
// whole program, so only one file of a test program can include it.
#pragma once

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <malloc.h>
#include <new>

struct MemoryMeter {
    static inline std::atomic<long long> used = 0, peak = 0; // bytes

    static void* Allocate(std::size_t size) {
        void* block = std::malloc(size > 0 ? size : 1);
        if (!block) throw std::bad_alloc();
        const long long now = used += static_cast<long long>(malloc_usable_size(block));
        if (now > peak) peak = now;
        return block;
    }
    static void Free(void* block) {
        if (!block) return;
        used -= static_cast<long long>(malloc_usable_size(block));
        std::free(block);
    }
};

// Inlined, new and free would look mismatched to the compiler.
#define NOT_INLINED __attribute__((noinline))
NOT_INLINED void* operator new(std::size_t size) { return MemoryMeter::Allocate(size); }
NOT_INLINED void* operator new[](std::size_t size) { return MemoryMeter::Allocate(size); }
NOT_INLINED void operator delete(void* block) noexcept { MemoryMeter::Free(block); }
NOT_INLINED void operator delete[](void* block) noexcept { MemoryMeter::Free(block); }
NOT_INLINED void operator delete(void* block, std::size_t) noexcept { MemoryMeter::Free(block); }
NOT_INLINED void operator delete[](void* block, std::size_t) noexcept { MemoryMeter::Free(block); }
#undef NOT_INLINED
