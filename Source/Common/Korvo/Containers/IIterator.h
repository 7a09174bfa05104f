// Walks over containers. A new iterator stands nowhere until First or Last:
//
//     for (iterator->First(); !iterator->IsEnd(); iterator->Next())
//         Use(iterator->GetCurrent());
#pragma once

namespace Korvo::Containers {

class IIteratorBase {
public:
    virtual bool IsEnd() const = 0;
    virtual void SetEnd() = 0;
    virtual void First() = 0;
    virtual void Next() = 0;
    virtual ~IIteratorBase() = default;
};

template <class I>
class IConstIterator : public virtual IIteratorBase {
public:
    virtual const I& GetCurrent() const = 0;
};

template <class I>
class IIterator : public virtual IConstIterator<I> {
public:
    using IConstIterator<I>::GetCurrent;
    virtual I& GetCurrent() = 0;
};

template <class I>
class TIConst2WaysIterator : public virtual IConstIterator<I> {
public:
    virtual void Last() = 0;
    virtual void Previous() = 0;
};

template <class I>
class I2WaysIterator : public virtual IIterator<I>, public virtual TIConst2WaysIterator<I> {};

template <class V>
class IConstValueIterator : public virtual IIteratorBase {
public:
    virtual V GetValue() const = 0;
};

} // namespace Korvo::Containers
