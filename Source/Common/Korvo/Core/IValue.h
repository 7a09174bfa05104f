// Observable values, as readers and writers see them.
#pragma once

#include "Korvo/Core/IEventProvider.h"
#include "Korvo/Core/TStoredValue.h"

namespace Korvo::Core {

class IValueChangedEventProvider {
public:
    static const char* ClassId() { return "{DC3A7CEB-F679-4717-9E05-43AA308C0208}"; }
    virtual IEventProvider& GetValueChangedEventProvider() = 0;
    virtual ~IValueChangedEventProvider() = default;
};

template <class T>
class TIConstValue : public virtual IValueChangedEventProvider {
public:
    virtual T GetValue() const = 0;
};

template <class T>
class TIValue : public virtual TIConstValue<T> {
public:
    virtual void SetValue(T value) = 0;
};

// Values that readers get as copies of their own: a text as new[] array, a function object as a clone.
template <class T>
class TIConstValueFactory : public virtual IValueChangedEventProvider {
public:
    virtual typename TStoredValue<T>::Copy CreateValue() const = 0;
};

template <class T>
class TIValueFactory : public virtual TIConstValueFactory<T> {
public:
    virtual void SetValue(T value) = 0;
};

} // namespace Korvo::Core
