// Lists as objects hand them to each other: a count with indexed access to objects or to values. No vector
// tests its indices: callers keep them in 0..count - 1.
#pragma once

namespace Korvo::Containers {

class IConstCount {
public:
    virtual int GetCount() const = 0;
    virtual ~IConstCount() = default;
};

class ICount : public virtual IConstCount {
public:
    virtual void SetCount(int count) = 0;
};

// Elements may be null.
template <class I>
class IConstVector : public virtual IConstCount {
public:
    virtual const I* GetAt(int index) const = 0;
};

template <class I>
class IVector : public virtual IConstVector<I> {
public:
    using IConstVector<I>::GetAt;
    virtual I* GetAt(int index) = 0;
};

template <class V>
class IConstValueVector : public virtual IConstCount {
public:
    virtual V GetValue(int index) const = 0;
};

template <class V>
class IValueVector : public virtual IConstValueVector<V> {
public:
    virtual void SetValue(int index, V value) = 0;
};

} // namespace Korvo::Containers
