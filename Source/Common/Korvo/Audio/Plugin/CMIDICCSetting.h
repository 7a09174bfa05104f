#pragma once

#include "Korvo/Audio/Plugin/IMIDICCSetting.h"
#include "Korvo/Serialization/ISerializable.h"
#include "Korvo/System/CMTEventProvider.h"
#include "Korvo/System/TSharedNumber.h"

namespace Korvo::Audio::Plugin {

// Off, any channel, controller 0, linear, over an empty range. A copy has no listeners and fires nothing.
class CMIDICCSetting : public virtual IMIDICCSetting, public virtual Serialization::ISerializable {
public:
    using EParamValueCurve = DataModel::Objects::EParamValueCurve;
    static const char* ClassId() { return "{F6541269-6409-4db8-B203-22D1BA7AD106}"; }

    int GetChannel() const override { return channel_; }
    void SetChannel(int channel) override { Change(channel_, channel); }
    int GetCCNumber() const override { return number_; }
    void SetCCNumber(int number) override { Change(number_, number); }
    EParamValueCurve GetCurve() const override { return curve_; }
    void SetCurve(EParamValueCurve curve) override { Change(curve_, curve); }
    float GetMin() const override { return min_; }
    void SetMin(float value) override { Change(min_, value); }
    float GetMax() const override { return max_; }
    void SetMax(float value) override { Change(max_, value); }
    Core::IEventProvider& GetChangedEvents() override { return changed_; }

    bool IsEnabled() const override { return isEnabled_; }
    void Enable(bool enabled) override;
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledChanged_; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    // Values that aren't there stay as they are, except for the curve, which becomes linear.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    template <class T>
    void Change(System::TSharedNumber<T>& field, T value) {
        if (field == value) return;
        field = value;
        changed_.Notify();
    }

    System::TSharedNumber<int> channel_ = 0;
    System::TSharedNumber<int> number_ = 0;
    System::TSharedNumber<bool> isEnabled_ = false;
    System::TSharedNumber<float> min_ = 0.0f;
    System::TSharedNumber<float> max_ = 0.0f;
    System::TSharedNumber<EParamValueCurve> curve_ = DataModel::Objects::ValueCurveLinear;
    System::CMTEventProvider enabledChanged_;
    System::CMTEventProvider changed_;
};

// Looks among the names that files use for the response curves; letter for letter.
bool FindResponseCurveByName(const char* name, DataModel::Objects::EParamValueCurve& curve);

} // namespace Korvo::Audio::Plugin
