// Vectors of texts and of function objects.
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/Core/CCharString.h"

namespace Korvo::Containers {

template <class V, class TStored>
class TValueVector : public virtual IValueVector<V> {
public:
    explicit TValueVector(int count = 0) : items_(count) {}

    int GetCount() const override { return items_.GetSize(); }
    V GetValue(int index) const override { return items_[index]; }
    void SetValue(int index, V value) override { items_[index] = value; }

    Core::TDynamicVector<TStored>& GetVector() { return items_; }
    const Core::TDynamicVector<TStored>& GetVector() const { return items_; }

private:
    Core::TDynamicVector<TStored> items_;
};

using CTextVector = TValueVector<const char*, Core::CCharString>;

// Pointers to function objects. The vector deletes none of them, neither the one that SetValue replaces with
// a clone nor those left at the end: whoever fills the slots owns them.
template <class F>
class TPointersValueVector : public virtual IValueVector<const F&> {
public:
    explicit TPointersValueVector(int count = 0) : items_(count) {
        for (F*& item : items_)
            item = nullptr;
    }

    int GetCount() const override { return items_.GetSize(); }
    const F& GetValue(int index) const override { return *items_[index]; }
    void SetValue(int index, const F& function) override { items_[index] = function.Clone(); }

    Core::TDynamicVector<F*>& GetVector() { return items_; }
    const Core::TDynamicVector<F*>& GetVector() const { return items_; }

private:
    Core::TDynamicVector<F*> items_;
};

} // namespace Korvo::Containers
