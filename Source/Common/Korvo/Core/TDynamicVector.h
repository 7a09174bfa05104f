// The framework's growable array: keeps its contents when it grows or shrinks. All `capacity` elements of the
// block are constructed; elements that are pointers are not owned.
#pragma once

#include "Korvo/Core/Copiers.h"
#include "Korvo/Core/TNCDynamicVector.h"

#include <algorithm>
#include <memory>

namespace Korvo::Core {

template <class T, class TGrowthStrategy = CStepGrowthStrategy, class TCopier = TEqualOperatorCopier<T>>
class TDynamicVector : public TNCDynamicVector<T, TGrowthStrategy> {
    using Base = TNCDynamicVector<T, TGrowthStrategy>;

public:
    explicit TDynamicVector(int count = 0) : Base(count) {}
    TDynamicVector(const TDynamicVector& other) : Base(other.GetSize()) {
        TCopier::Copy(this->GetData(), other.GetData(), other.GetSize());
    }
    TDynamicVector& operator=(const TDynamicVector& other) {
        if (this == &other) return *this;
        SetSize(other.GetSize(), true);
        TCopier::Copy(this->GetData(), other.GetData(), other.GetSize());
        return *this;
    }

    void SetSize(int size, bool shrink) override {
        const int capacity = this->GetNewCapacity(size, shrink);
        if (capacity != this->GetCapacity()) {
            std::unique_ptr<T[]> block(Base::Allocate(capacity));
            if (block) TCopier::Copy(block.get(), this->GetData(), std::min(this->GetSize(), capacity));
            this->Install(block.release(), capacity);
        }
        this->SetSizeOnly(size);
    }
};

// Adds one element at the end. `value` may lie inside the vector.
template <class T, class TGrowthStrategy, class TCopier>
void Append(TDynamicVector<T, TGrowthStrategy, TCopier>& vector, const T& value) {
    const T copy = value;
    const int index = vector.GetSize();
    vector.SetSize(index + 1, false);
    vector[index] = copy;
}

} // namespace Korvo::Core
