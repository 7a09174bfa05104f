// Replaces the allocation of the whole program.
#include "MemoryMeter.h"

#include <cstdlib>
#include <malloc.h>
#include <new>

namespace {

void* Allocate(std::size_t size) {
    // For a size of 0 malloc may return null, which would look like a lack of memory.
    void* block = std::malloc(size > 0 ? size : 1);
    if (!block) throw std::bad_alloc();
    // Counts the usable size, which can be more than was asked for. Free can ask only for that
    // one, so both have to use it, or the sum would drift.
    const long long now = MemoryMeter::used += static_cast<long long>(malloc_usable_size(block));
    if (now > MemoryMeter::peak) MemoryMeter::peak = now;
    return block;
}
void Free(void* block) {
    if (!block) return;
    // Has to come before the block is freed, as its size can't be asked for afterwards.
    MemoryMeter::used -= static_cast<long long>(malloc_usable_size(block));
    std::free(block);
}

} // namespace

// Inlined, new and free would look mismatched to the compiler.
#define NOT_INLINED __attribute__((noinline))
NOT_INLINED void* operator new(std::size_t size) { return Allocate(size); }
NOT_INLINED void* operator new[](std::size_t size) { return Allocate(size); }
NOT_INLINED void* operator new(std::size_t size, const std::nothrow_t&) noexcept { return Allocate(size); }
NOT_INLINED void operator delete(void* block) noexcept { Free(block); }
NOT_INLINED void operator delete[](void* block) noexcept { Free(block); }
// The size passed in isn't needed, since Free asks the block itself.
NOT_INLINED void operator delete(void* block, std::size_t) noexcept { Free(block); }
NOT_INLINED void operator delete[](void* block, std::size_t) noexcept { Free(block); }
#undef NOT_INLINED
