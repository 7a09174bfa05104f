// Iterators over standard containers. A converter turns what the container stores into what the iterator
// gives: a pointer into a reference, a pair into its first or second part. The container must outlive the
// iterator.
#pragma once

#include "Korvo/Containers/IIterator.h"

#include <utility>

namespace Korvo::Containers {

// What all of them share: a position in the container.
template <class TContainer, class TPosition>
class TStdPosition : public virtual IIteratorBase {
public:
    explicit TStdPosition(TContainer& container) : container_(container), position_(container.end()) {}

    bool IsEnd() const override { return position_ == container_.end(); }
    void SetEnd() override { position_ = container_.end(); }
    void First() override { position_ = container_.begin(); }
    void Next() override {
        if (!IsEnd()) ++position_;
    }

protected:
    TContainer& container_;
    TPosition position_;
};

template <class TContainer, class I, class TConverter>
class TStdConstIterator : public TStdPosition<const TContainer, typename TContainer::const_iterator>,
                          public virtual IConstIterator<I> {
    using TBase = TStdPosition<const TContainer, typename TContainer::const_iterator>;

public:
    TStdConstIterator(const TContainer& container, TConverter converter)
        : TBase(container), converter_(std::move(converter)) {}
    const I& GetCurrent() const override { return converter_(*this->position_); }

private:
    TConverter converter_;
};

template <class TContainer, class I, class TConverter>
class TStdIterator : public TStdPosition<TContainer, typename TContainer::iterator>,
                     public virtual IIterator<I> {
    using TBase = TStdPosition<TContainer, typename TContainer::iterator>;

public:
    TStdIterator(TContainer& container, TConverter converter)
        : TBase(container), converter_(std::move(converter)) {}
    const I& GetCurrent() const override { return converter_(*this->position_); }
    I& GetCurrent() override { return converter_(*this->position_); }

private:
    TConverter converter_;
};

template <class TContainer, class I, class TConverter>
class TStd2WaysIterator : public TStdIterator<TContainer, I, TConverter>, public virtual I2WaysIterator<I> {
public:
    using TStdIterator<TContainer, I, TConverter>::TStdIterator;
    void Last() override {
        this->SetEnd();
        Previous();
    }
    void Previous() override {
        if (this->position_ == this->container_.begin())
            this->SetEnd();
        else
            --this->position_;
    }
};

template <class TContainer, class V, class TConverter>
class TStdConstValueIterator : public TStdPosition<const TContainer, typename TContainer::const_iterator>,
                               public virtual IConstValueIterator<V> {
    using TBase = TStdPosition<const TContainer, typename TContainer::const_iterator>;

public:
    TStdConstValueIterator(const TContainer& container, TConverter converter)
        : TBase(container), converter_(std::move(converter)) {}
    V GetValue() const override { return converter_(*this->position_); }

private:
    TConverter converter_;
};

// New iterators, owned by the caller.
template <class I, class TContainer, class TConverter>
IConstIterator<I>* CreateConstIterator(const TContainer& container, TConverter converter) {
    return new TStdConstIterator<TContainer, I, TConverter>(container, std::move(converter));
}
template <class I, class TContainer, class TConverter>
IIterator<I>* CreateIterator(TContainer& container, TConverter converter) {
    return new TStdIterator<TContainer, I, TConverter>(container, std::move(converter));
}
template <class V, class TContainer, class TConverter>
IConstValueIterator<V>* CreateValueIterator(const TContainer& container, TConverter converter) {
    return new TStdConstValueIterator<TContainer, V, TConverter>(container, std::move(converter));
}

} // namespace Korvo::Containers
