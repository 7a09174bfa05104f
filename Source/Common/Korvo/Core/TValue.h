// A plain observable value. T is a number, bool or enumeration, `const char*`, or a constant reference to a
// function object. Numbers and texts fire only when they really change, function objects on every write.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/IValue.h"

namespace Korvo::Core {

template <class T, class TProvider = CEventProvider>
class TValue : public virtual TIValue<T> {
public:
    TValue() = default;
    explicit TValue(T value) : value_(value) {}

    T GetValue() const override { return value_.Get(); }
    IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    void SetValue(T value) override {
        if (value_.Set(value)) changed_.Notify();
    }

private:
    TStoredValue<T> value_;
    TProvider changed_;
};

template <class T, class TProvider = CEventProvider>
class TValueFactory : public virtual TIValueFactory<T> {
public:
    TValueFactory() = default;
    explicit TValueFactory(T value) : value_(value) {}

    typename TStoredValue<T>::Copy CreateValue() const override { return value_.CreateCopy(); }
    IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    void SetValue(T value) override {
        if (value_.Set(value)) changed_.Notify();
    }

private:
    TStoredValue<T> value_;
    TProvider changed_;
};

} // namespace Korvo::Core
