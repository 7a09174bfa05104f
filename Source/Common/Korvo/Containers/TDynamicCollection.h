// Objects held by value and handed out as an interface. Resizing moves the objects: size first, register
// listeners later.
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/Core/TDynamicVector.h"

namespace Korvo::Containers {

template <class T, class I, class TVectorInterface = IVector<I>>
class TDynamicCollection : public virtual TVectorInterface {
public:
    using Vector = Core::TDynamicVector<T>;

    explicit TDynamicCollection(int count = 0) : items_(count) {}

    int GetCount() const override { return items_.GetSize(); }
    const T* GetAt(int index) const override { return &items_[index]; }
    T* GetAt(int index) override { return &items_[index]; }

    Vector& GetVector() { return items_; }
    const Vector& GetVector() const { return items_; }
    void SetCount(int count) { items_.SetSize(count, true); }

private:
    Vector items_;
};

} // namespace Korvo::Containers
