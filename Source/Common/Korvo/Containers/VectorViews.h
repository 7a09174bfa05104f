// Views that join, cut or re-index other vectors. None of them owns its sources.
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/Core/TDynamicVector.h"

#include <utility>

namespace Korvo::Containers {

// One vector after the other.
template <class I>
class TConstVectorMux : public virtual IConstVector<I> {
public:
    TConstVectorMux(const IConstVector<I>& first, const IConstVector<I>& second)
        : first_(&first), second_(&second) {}

    int GetCount() const override { return first_->GetCount() + second_->GetCount(); }
    const I* GetAt(int index) const override {
        const int split = first_->GetCount();
        return index < split ? first_->GetAt(index) : second_->GetAt(index - split);
    }
    void Swap() { std::swap(first_, second_); }

private:
    const IConstVector<I>* first_;
    const IConstVector<I>* second_;
};

template <class I>
class TVectorMux : public virtual IVector<I> {
public:
    TVectorMux(IVector<I>& first, IVector<I>& second) : first_(&first), second_(&second) {}

    int GetCount() const override { return first_->GetCount() + second_->GetCount(); }
    const I* GetAt(int index) const override { return const_cast<TVectorMux*>(this)->GetAt(index); }
    I* GetAt(int index) override {
        const int split = first_->GetCount();
        return index < split ? first_->GetAt(index) : second_->GetAt(index - split);
    }
    void Swap() { std::swap(first_, second_); }

private:
    IVector<I>* first_;
    IVector<I>* second_;
};

// A part of a vector of S, seen as T, which S derives from. A count of -1 stands for the source's own count,
// also when that changes: callers keep offset + index below it.
template <class S, class T>
class TConstVectorAdapter : public virtual IConstVector<T> {
public:
    explicit TConstVectorAdapter(const IConstVector<S>& source, int offset = 0, int count = -1)
        : source_(&source), offset_(offset), count_(count) {}

    int GetCount() const override { return count_ < 0 ? source_->GetCount() : count_; }
    const T* GetAt(int index) const override { return source_->GetAt(offset_ + index); }

private:
    const IConstVector<S>* source_;
    int offset_;
    int count_;
};

template <class S, class T>
class TVectorAdapter : public virtual IVector<T> {
public:
    explicit TVectorAdapter(IVector<S>& source, int offset = 0, int count = -1)
        : source_(&source), offset_(offset), count_(count) {}

    int GetCount() const override { return count_ < 0 ? source_->GetCount() : count_; }
    const T* GetAt(int index) const override { return std::as_const(*source_).GetAt(offset_ + index); }
    T* GetAt(int index) override { return source_->GetAt(offset_ + index); }

private:
    IVector<S>* source_;
    int offset_;
    int count_;
};

// Each element comes from a place of its own.
template <class I, class TVectorInterface = IVector<I>>
class TVectorMapper : public virtual TVectorInterface {
public:
    struct CDataMapItem {
        TVectorInterface* source = nullptr;
        int index = 0;
    };

    int GetCount() const override { return items_.GetSize(); }
    const I* GetAt(int index) const override {
        return std::as_const(*items_[index].source).GetAt(items_[index].index);
    }
    I* GetAt(int index) override { return items_[index].source->GetAt(items_[index].index); }

    Core::TDynamicVector<CDataMapItem>& GetItems() { return items_; }
    const Core::TDynamicVector<CDataMapItem>& GetItems() const { return items_; }

private:
    Core::TDynamicVector<CDataMapItem> items_;
};

} // namespace Korvo::Containers
