// Counts what the calling thread allocates with new. This replaces the allocation of the whole program, so
// only one file of a test program can include it.
//
//     const AllocationCounter counter;
//     curve->Evaluate(0.5f);
//     EXPECT_EQ(counter.GetCount(), 0);
#pragma once

#include <algorithm>
#include <cstdlib>
#include <new>

class AllocationCounter {
public:
    AllocationCounter() : start_(total) {}
    int GetCount() const { return total - start_; }

    static inline thread_local int total = 0;

private:
    int start_;
};

// Inlined, new and free would look mismatched to the compiler.
#define NOT_INLINED __attribute__((noinline))
NOT_INLINED void* operator new(std::size_t size) {
    ++AllocationCounter::total;
    if (void* block = std::malloc(size > 0 ? size : 1)) return block;
    throw std::bad_alloc();
}
NOT_INLINED void* operator new[](std::size_t size) { return operator new(size); }
NOT_INLINED void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++AllocationCounter::total;
    return std::malloc(size > 0 ? size : 1);
}
NOT_INLINED void* operator new(std::size_t size, std::align_val_t alignment) {
    ++AllocationCounter::total;
    void* block = nullptr;
    // Mesa's compiler asks for less than posix_memalign takes.
    const std::size_t least = std::max(static_cast<std::size_t>(alignment), sizeof(void*));
    if (posix_memalign(&block, least, size) == 0) return block;
    throw std::bad_alloc();
}
NOT_INLINED void operator delete(void* block) noexcept { std::free(block); }
NOT_INLINED void operator delete[](void* block) noexcept { std::free(block); }
NOT_INLINED void operator delete(void* block, std::size_t) noexcept { std::free(block); }
NOT_INLINED void operator delete[](void* block, std::size_t) noexcept { std::free(block); }
NOT_INLINED void operator delete(void* block, std::align_val_t) noexcept { std::free(block); }
NOT_INLINED void operator delete(void* block, std::size_t, std::align_val_t) noexcept { std::free(block); }
#undef NOT_INLINED
