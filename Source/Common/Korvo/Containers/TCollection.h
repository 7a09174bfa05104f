// A fixed number of objects, each on its own and deleted with the collection.
#pragma once

#include "Korvo/Containers/IVector.h"

#include <memory>
#include <vector>

namespace Korvo::Containers {

template <class T, class I, class TVectorInterface = IVector<I>>
class TCollection : public virtual TVectorInterface {
public:
    explicit TCollection(int count) {
        for (int i = 0; i < count; ++i)
            items_.push_back(std::make_unique<T>());
    }
    TCollection(int count, const T* items) {
        for (int i = 0; i < count; ++i)
            items_.push_back(std::make_unique<T>(items[i]));
    }

    int GetCount() const override { return static_cast<int>(items_.size()); }
    const T* GetAt(int index) const override { return items_[index].get(); }
    T* GetAt(int index) override { return items_[index].get(); }

private:
    std::vector<std::unique_ptr<T>> items_;
};

} // namespace Korvo::Containers
