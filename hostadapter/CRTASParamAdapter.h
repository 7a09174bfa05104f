// One control of the host as a captured parameter: what the editor, skins and MIDI write here reaches the
// host, which records it and answers with the value. Any thread may read and write it; its events come on the
// thread that wrote.
//
// Where a parameter counts something, such as bands, it takes the nearest whole number, as its text does.
#pragma once

#include "Korvo/Audio/Plugin/IPluginGUIConnections.h"
#include "Korvo/System/CMTEventProvider.h"
#include "platform/hostkit/hostkit.h"

#include <atomic>

namespace KorvoExt::RTASPlugin {

class CRTASParamAdapter : public virtual Korvo::DataModel::Objects::ICaptureParam {
public:
    // The effect and the description outlive it.
    CRTASParamAdapter(CEffectProcess& effect, int controlIndex,
                      const Korvo::DataModel::Objects::IConstParamInfo& info, float value);

    Korvo::Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    float GetValue() const override { return value_; }
    Korvo::Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Korvo::Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return isCaptured_.load(std::memory_order_relaxed); }
    const Korvo::DataModel::Objects::IConstParamInfo& GetInfo() const override { return info_; }
    Korvo::DataModel::Objects::IConstParamInfo& GetInfo() override {
        return const_cast<Korvo::DataModel::Objects::IConstParamInfo&>(
            info_); // has nothing that could be changed
    }

    // Moves the host's control, within the range. What is no number is ignored.
    void SetValue(float value) override;
    // As touch and release.
    void BeginCapture() override;
    void EndCapture() override;

    // For the next block of sound, which has read the value. A click that is over before it comes still
    // triggers: that block gets the value in between.
    float TakeValue(float value, float previous);

    void SetFromHost(int32_t value);  // the host moved the control
    void SetOutputValue(float value); // shows the value without recording it

private:
    bool Store(float value);

    CEffectProcess& effect_;
    int controlIndex_;
    const Korvo::DataModel::Objects::IConstParamInfo& info_;
    Korvo::System::CMTEventProvider changed_, begin_, end_;
    std::atomic<bool> isCaptured_{false};
    std::atomic<float> value_;
    std::atomic<bool> hasTriggered_{false}; // since the last block
};

// The adapters of all input or output parameters. I is how others see them.
template <class I>
class TRTASParamsAdapter : public virtual Korvo::Containers::IVector<I> {
public:
    void Add(std::unique_ptr<CRTASParamAdapter> adapter) { adapters_.push_back(std::move(adapter)); }
    int GetCount() const override { return static_cast<int>(adapters_.size()); }
    const CRTASParamAdapter* GetAt(int index) const override { return adapters_[index].get(); }
    CRTASParamAdapter* GetAt(int index) override { return adapters_[index].get(); }

private:
    std::vector<std::unique_ptr<CRTASParamAdapter>> adapters_;
};
using CRTASParamsAdapter = TRTASParamsAdapter<Korvo::DataModel::Objects::ICaptureParam>;
using CConstRTASParamsAdapter = TRTASParamsAdapter<Korvo::DataModel::Objects::IConstCaptureParam>;

} // namespace KorvoExt::RTASPlugin
