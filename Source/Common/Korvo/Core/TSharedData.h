// One value shared by several users, who count themselves in and out on one thread. Whoever makes it holds
// the first reference. Listeners hear of every change of the count.
#pragma once

#include "Korvo/Core/CEventProvider.h"

namespace Korvo::Core {

// How the held value is destroyed with the last reference; handles and arrays bring a class of their own.
template <class T>
struct TDeletePointer {
    void operator()(T pointer) const { delete pointer; }
};

template <class T, class TDestroy = TDeletePointer<T>>
class TSharedData {
public:
    explicit TSharedData(T value) : value_(value) {}
    TSharedData(const TSharedData&) = delete;
    TSharedData& operator=(const TSharedData&) = delete;

    T GetValue() const { return value_; }
    void SetValue(T value) { value_ = value; } // the old value is the caller's to destroy
    int GetReferenceCount() const { return references_; }
    IEventProvider& GetReferencesChangedEventProvider() { return changed_; }

    void AddReference() {
        ++references_;
        changed_.Notify();
    }

    // Deletes the value and this holder with the last reference.
    void Release() {
        --references_;
        changed_.Notify();
        if (references_ > 0) return;
        TDestroy()(value_);
        delete this;
    }

private:
    ~TSharedData() = default;

    CEventProvider changed_;
    T value_;
    int references_ = 1;
};

} // namespace Korvo::Core
