// A growable array for whoever refills it after each change of size: its contents are not kept when the block
// is reallocated. TDynamicVector is the form that keeps them.
#pragma once

#include "Korvo/Core/GrowthStrategies.h"

namespace Korvo::Core {

template <class T, class TGrowthStrategy = CStepGrowthStrategy>
class TNCDynamicVector {
public:
    // Takes exactly `count` elements, whatever the strategy would take.
    explicit TNCDynamicVector(int count = 0)
        : data_(count > 0 ? new T[static_cast<std::size_t>(count)] : nullptr),
          size_(count),
          capacity_(count) {}

    virtual ~TNCDynamicVector() { delete[] data_; }

    // The only way the array changes size. Memory is given back only when `shrink` is set. When memory runs
    // out, the exception leaves the array as it was.
    virtual void SetSize(int size, bool shrink) {
        const int capacity = GetNewCapacity(size, shrink);
        if (capacity != capacity_) Install(Allocate(capacity), capacity);
        size_ = size;
    }

    int GetSize() const { return size_; }
    int GetCapacity() const { return capacity_; }
    T* GetData() { return data_; }
    const T* GetData() const { return data_; }

    // No bounds check: callers keep the index below the size.
    T& operator[](int index) { return data_[index]; }
    const T& operator[](int index) const { return data_[index]; }

    T* begin() { return data_; }
    T* end() { return data_ + size_; }
    const T* begin() const { return data_; }
    const T* end() const { return data_ + size_; }

protected:
    TNCDynamicVector(const TNCDynamicVector&) = delete;
    TNCDynamicVector& operator=(const TNCDynamicVector&) = delete;

    // The capacity that a change to `size` leads to; the current one when the block stays.
    int GetNewCapacity(int size, bool shrink) const {
        const int capacity = strategy_.GetCapacityFor(size, capacity_);
        return capacity > capacity_ || shrink ? capacity : capacity_;
    }

    static T* Allocate(int capacity) {
        return capacity > 0 ? new T[static_cast<std::size_t>(capacity)] : nullptr;
    }

    // Releases the block and takes over `data`, which was allocated as an array of `capacity` elements.
    void Install(T* data, int capacity) {
        delete[] data_;
        data_ = data;
        capacity_ = capacity;
    }

    void SetSizeOnly(int size) { size_ = size; }

    // Hands the block to the caller and leaves the array without one.
    T* Release() {
        T* data = data_;
        data_ = nullptr;
        size_ = capacity_ = 0;
        return data;
    }

private:
    T* data_;
    int size_;
    int capacity_;
    TGrowthStrategy strategy_;
};

} // namespace Korvo::Core
