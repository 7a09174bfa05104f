// The latest value of an output, written on the audio thread: curves reuse the memory of the one before.
#pragma once

#include "Korvo/Audio/Plugin/CopyFunction.h"
#include "Korvo/Core/TStoredValue.h"

namespace Korvo::Audio::Plugin {

template <class T>
class TOutputValue : public Core::TStoredValue<T> {};

template <>
class TOutputValue<const Math::IFunction&> {
public:
    TOutputValue() = default;
    TOutputValue(const TOutputValue& other) : function_(other.CreateCopy()) {}
    TOutputValue& operator=(const TOutputValue& other) {
        function_.reset(other.CreateCopy());
        return *this;
    }
    bool Set(const Math::IFunction& function) {
        if (!function_ || !CopyFunction(*function_, function)) function_.reset(function.Clone());
        return true;
    }
    Math::IFunction* CreateCopy() const { return function_ ? function_->Clone() : nullptr; }

private:
    std::unique_ptr<Math::IFunction> function_;
};

} // namespace Korvo::Audio::Plugin
