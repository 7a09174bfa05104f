// An observable switch that the user interface sets and other threads look at.
#pragma once

#include "Korvo/Core/IValue.h"
#include "Korvo/System/CMTEventProvider.h"

#include <atomic>

namespace Korvo::Audio::Plugin {

class CSharedFlag : public virtual Core::TIValue<bool> {
public:
    explicit CSharedFlag(bool value) : value_(value) {}

    bool GetValue() const override { return value_; }
    void SetValue(bool value) override {
        if (value_.exchange(value) != value) changed_.Notify();
    }
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }

private:
    std::atomic<bool> value_;
    System::CMTEventProvider changed_;
};

} // namespace Korvo::Audio::Plugin
