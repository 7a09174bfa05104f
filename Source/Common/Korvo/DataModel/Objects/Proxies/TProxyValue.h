// A value on its way from one thread to another, as a multi-thread proxy keeps it. Whoever uses it holds the
// proxy's lock, except for what belongs to the owner's thread alone.
#pragma once

#include "Korvo/Core/CCharString.h"

#include <memory>
#include <type_traits>

namespace Korvo::DataModel {

// For numbers, flags and texts, which are passed on only when they differ.
template <class T>
class TProxyValue {
public:
    // On the source's thread: keeps its value; answers whether the owner has to fetch it.
    bool Take(T value) {
        pending_ = value;
        return pending_ != latest_;
    }
    // On the owner's thread: answers whether there is something to publish.
    bool Fetch() {
        if (!(pending_ != latest_)) return false;
        latest_ = pending_;
        return true;
    }
    // What the owner writes itself is published before the source hears of it.
    void Write(T value) { latest_ = value; }

    // On the owner's thread, without the lock.
    void Publish() { published_ = latest_; }
    T Get() const { return published_; }
    bool Differs(T value) const { return published_ != TStored(value); }

private:
    using TStored = std::conditional_t<std::is_same_v<T, const char*>, Core::CCharString, T>;
    TStored pending_{};   // as the source has it
    TStored latest_{};    // what the owner knows of
    TStored published_{}; // what the owner's readers see
};

// Functions can't be compared: every one that is taken is passed on. The owner's own writes are announced
// when they come back from the source.
template <class F>
class TProxyValue<const F&> {
public:
    bool Take(const F& function) {
        pending_.reset(function.Clone());
        return true;
    }
    bool Fetch() {
        if (!pending_) return false;
        latest_ = std::move(pending_);
        return true;
    }
    void Write(const F& function) { latest_.reset(function.Clone()); }

    void Publish() {
        if (latest_) published_ = std::move(latest_);
    }
    const F& Get() const { return *published_; }
    bool Differs(const F&) const { return false; }

private:
    std::unique_ptr<F> pending_, latest_, published_;
};

} // namespace Korvo::DataModel
