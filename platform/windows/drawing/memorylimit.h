// What all things of one kind may take of the memory together. A skin of a few lines can ask for any number
// of them, and for large ones.
#pragma once

#include <atomic>
#include <cstdint>
#include <memory>

namespace Gdi {

class MemoryLimit {
public:
    // In bytes. Things up to `small` always fit.
    constexpr MemoryLimit(int64_t limit, int64_t small) : limit_(limit), small_(small) {}

    // Null when there isn't that much left; what it holds comes back with it.
    std::shared_ptr<void> Take(int64_t bytes) {
        if (taken_.fetch_add(bytes) + bytes > limit_ && bytes > small_) {
            taken_ -= bytes;
            return nullptr;
        }
        return {this, [this, bytes](void*) { taken_ -= bytes; }};
    }

private:
    const int64_t limit_, small_;
    std::atomic<int64_t> taken_{0};
};

} // namespace Gdi
