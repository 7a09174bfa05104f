// How an observable value keeps what it is given: numbers as they are, texts as its own copy, function
// objects as its own clone. Set answers whether the value changed; a function always counts as changed.
#pragma once

#include "Korvo/Core/CCharString.h"

#include <cstring>
#include <memory>

namespace Korvo::Core {

template <class T>
class TStoredValue {
public:
    using Copy = T; // what a caller gets to own
    TStoredValue() : value_() {}
    explicit TStoredValue(T value) : value_(value) {}
    T Get() const { return value_; }
    Copy CreateCopy() const { return value_; }
    bool Set(T value) {
        if (value == value_) return false;
        value_ = value;
        return true;
    }

private:
    T value_;
};

template <>
class TStoredValue<const char*> {
public:
    using Copy = char*;
    explicit TStoredValue(const char* text = nullptr) : text_(DuplicateText(text)) {}
    TStoredValue(const TStoredValue& other) : text_(DuplicateText(other.Get())) {}
    TStoredValue& operator=(const TStoredValue& other) {
        Set(other.Get());
        return *this;
    }
    const char* Get() const { return text_.get(); }
    char* CreateCopy() const { return DuplicateText(text_.get()); }
    bool Set(const char* text) {
        if (text && text_ ? std::strcmp(text, text_.get()) == 0 : text == text_.get()) return false;
        text_.reset(DuplicateText(text));
        return true;
    }

private:
    std::unique_ptr<char[]> text_;
};

// F offers Clone. Null until it is first set: the owner sets it before anybody reads it.
template <class F>
class TStoredValue<const F&> {
public:
    using Copy = F*;
    TStoredValue() = default;
    explicit TStoredValue(const F& function) : function_(function.Clone()) {}
    TStoredValue(const TStoredValue& other) : function_(other.CreateCopy()) {}
    TStoredValue& operator=(const TStoredValue& other) {
        function_.reset(other.CreateCopy());
        return *this;
    }
    const F& Get() const { return *function_; }
    F* CreateCopy() const { return function_ ? function_->Clone() : nullptr; }
    bool Set(const F& function) {
        // The clone comes first: the given function may be the one that is replaced.
        function_.reset(function.Clone());
        return true;
    }

private:
    std::unique_ptr<F> function_;
};

} // namespace Korvo::Core
