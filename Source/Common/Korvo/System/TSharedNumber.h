// A number, flag or enumeration that one thread writes while others read it. Nothing is said about the order
// in which several of them change. Unlike std::atomic it can be copied, so the objects of collections may
// have such members.
#pragma once

#include <atomic>

namespace Korvo::System {

template <class T>
class TSharedNumber {
public:
    TSharedNumber(T value = T()) : value_(value) {}
    TSharedNumber(const TSharedNumber& other) : value_(other.Get()) {}
    TSharedNumber& operator=(const TSharedNumber& other) { return *this = other.Get(); }
    TSharedNumber& operator=(T value) {
        value_.store(value, std::memory_order_relaxed);
        return *this;
    }
    operator T() const { return Get(); }
    T Get() const { return value_.load(std::memory_order_relaxed); }

private:
    std::atomic<T> value_;
};

} // namespace Korvo::System
