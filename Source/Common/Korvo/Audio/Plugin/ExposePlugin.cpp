#include "Korvo/Audio/Plugin/ExposePlugin.h"

#include "Korvo/Audio/Plugin/CConstMIDICCMessageTimerProxy.h"
#include "Korvo/CoreUtilities/CCallbackHelper.h"
#include "Korvo/CoreUtilities/TDestroyAdapter.h"
#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"
#include "Korvo/DataModel/Objects/Proxies/CCaptureParamTimerProxy.h"
#include "Korvo/DataModel/Objects/Proxies/TConstCaptureObjectTimerProxy.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"
#include "Korvo/System/CMTEventProvider.h"

#include <algorithm>
#include <functional>
#include <string>

namespace Korvo::Audio::Plugin {

namespace {

using namespace DataModel::Objects;
using SkinEngine::ISkinModel;

constexpr int AllFlags = SkinEngine::RegisterObject | SkinEngine::RegisterInfo | SkinEngine::RegisterDefault;

void SetCount(Containers::INamedAttributes& variables, const char* name, int count) {
    variables.SetValue(name, std::to_string(count).c_str());
}

CParamInfo MakeInfo(const std::string& name, EParamType type, float min, float max, float defaultValue) {
    CParamInfo info;
    info.SetName(name.c_str());
    info.SetType(type);
    info.SetMin(min);
    info.SetMax(max);
    info.SetDefault(defaultValue);
    return info;
}

// Adds the objects to the model. What others listen to, or look through, is handed over before them: the
// model deletes its objects from the last to the first.
class CPublisher {
public:
    CPublisher(ISkinModel& model, SkinEngine::ISkinModelExposure* exposure, const SPluginListeners& listeners)
        : model_(model), timers_(*model.GetTimerProvider()), exposure_(exposure), listeners_(listeners) {}

    void PublishInputParams(IInputParams& params) {
        PublishAll<CCaptureParamTimerProxy>(params, "dsp.input", &CPublisher::GetParamFlags,
                                            &ISkinModel::AddTimedParam,
                                            [this](CCaptureParamTimerProxy& proxy) {
                                                Listen(proxy, listeners_.changes);
                                                if (proxy.GetInfo().GetType() != EParamType::Trigger)
                                                    Listen(proxy, listeners_.undoSteps);
                                            });
    }
    void PublishOutputParams(IOutputParams& params) {
        PublishAll<CConstCaptureParamTimerProxy>(params, "dsp.output", &CPublisher::GetParamFlags,
                                                 &ISkinModel::AddTimedConstParam);
    }
    void PublishOutputCurves(IOutputCurves& curves) {
        using TProxy = DataModel::TConstCaptureObjectTimerProxy<const Math::IFunction&, IConstCurveInfo>;
        PublishAll<TProxy>(curves, "dsp.output_curve", &CPublisher::GetCurveFlags,
                           &ISkinModel::AddTimedConstCurve);
    }
    void PublishOutputStrings(IOutputStrings& strings) {
        using TProxy = DataModel::TConstCaptureObjectTimerProxy<const char*, IConstStringInfo>;
        PublishAll<TProxy>(strings, "dsp.output_string", &CPublisher::GetStringFlags,
                           &ISkinModel::AddTimedConstString);
    }
    void PublishOutputSurfaces(IOutputSurfaces& surfaces) {
        using TProxy =
            DataModel::TConstCaptureObjectTimerProxy<const Math::IBinaryFunction&, IConstSurfaceInfo>;
        PublishAll<TProxy>(surfaces, "dsp.output_surface", &CPublisher::GetSurfaceFlags,
                           &ISkinModel::AddTimedConstSurface);
    }

    void PublishLastMessage(IMIDICCMessage& message) {
        const std::string id = "midi.last_message";
        auto* proxy = Adopt(new CConstMIDICCMessageTimerProxy(message, timers_));
        auto* object = new Runtime::CDynamicObject;
        AddOwnedRefreshTimeObject(*object, *proxy);
        model_.GetObjects().Add(id.c_str(), object, true);
        PublishMessageValue(*proxy, id + ".channel", MakeInfo("Channel", EParamType::Integer, 1, 16, 1),
                            &IConstMIDICCMessage::GetChannel);
        PublishMessageValue(*proxy, id + ".cc", MakeInfo("CC", EParamType::Integer, 0, 127, 0),
                            &IConstMIDICCMessage::GetControllerNumber);
    }

    template <class TParams>
    void PublishMIDISettings(IMIDICCSettings& settings, TParams& params, const char* prefix,
                             const Core::INotify* listener) {
        for (int i = 0; i < std::min(settings.GetCount(), params.GetCount()); ++i)
            PublishMIDISetting(*settings.GetAt(i), params.GetAt(i)->GetInfo(), prefix + std::to_string(i),
                               listener);
    }

private:
    int GetParamFlags(const std::string& id) {
        return exposure_ ? exposure_->GetParamFlags(id.c_str()) : AllFlags;
    }
    int GetCurveFlags(const std::string& id) {
        return exposure_ ? exposure_->GetCurveFlags(id.c_str()) : AllFlags;
    }
    int GetStringFlags(const std::string& id) {
        return exposure_ ? exposure_->IsExposed(id.c_str()) : AllFlags;
    }
    int GetSurfaceFlags(const std::string& id) {
        return exposure_ ? exposure_->GetSurfaceFlags(id.c_str()) : AllFlags;
    }

    template <class T>
    T* Adopt(T* object) {
        model_.AdoptObject(new CoreUtilities::TDestroyAdapter<T>(object));
        return object;
    }

    void Listen(Core::IValueChangedEventProvider& object, const Core::INotify* listener) {
        if (listener)
            Adopt(new CoreUtilities::CCallbackHelper(object.GetValueChangedEventProvider(), *listener));
    }

    // A proxy for each object that the file refers to, and for each whose ".paused" it refers to: a skin
    // stops what costs too much with that switch.
    template <class TProxy, class TObject, class TRegistered>
    void PublishAll(
        Containers::IVector<TObject>& objects, const char* prefix,
        int (CPublisher::*getFlags)(const std::string&),
        bool (ISkinModel::*add)(const char*, TRegistered*, int, bool),
        const std::function<void(TProxy&)>& onPublished = [](TProxy&) {}) {
        for (int i = 0; i < objects.GetCount(); ++i) {
            const std::string id = prefix + std::to_string(i);
            const std::string switchId = id + ".paused";
            const int flags = (this->*getFlags)(id);
            const int switchFlags = GetParamFlags(switchId);
            if (!flags && !switchFlags) continue;
            auto* proxy = new TProxy(*objects.GetAt(i), timers_);
            if (flags)
                (model_.*add)(id.c_str(), proxy, flags, true);
            else
                Adopt(proxy); // the model would delete it at once
            onPublished(*proxy);
            if (switchFlags) PublishPauseSwitch(*proxy, switchId, switchFlags);
        }
    }

    template <class TProxy>
    void PublishPauseSwitch(TProxy& proxy, const std::string& id, int flags) {
        using TSwitch = DataModel::TCaptureValueWrapper<TProxy, IConstParamInfo, CParamInfo, bool, bool>;
        auto* pauseSwitch = TSwitch::Create(proxy, MakeInfo(id, EParamType::Boolean, 0, 1, 0),
                                            &TProxy::IsPaused, &TProxy::SetPause, nullptr, nullptr);
        model_.AddParamDisconnectOnReset(id.c_str(), pauseSwitch, flags, true);
    }

    void PublishMessageValue(IConstMIDICCMessage& message, const std::string& id, const CParamInfo& info,
                             int (IConstMIDICCMessage::*getter)() const) {
        using TValue =
            DataModel::TConstCaptureValueWrapper<IConstMIDICCMessage, IConstParamInfo, CParamInfo, int>;
        if (const int flags = GetParamFlags(id))
            model_.AddConstParamDisconnectOnReset(
                id.c_str(), TValue::Create(message, info, getter, &message.GetChangedEvents()), flags, true);
    }

    void PublishMIDISetting(IMIDICCSetting& setting, const IConstParamInfo& param, const std::string& id,
                            const Core::INotify* listener) {
        const std::string name = param.GetName() ? param.GetName() : "";
        CParamInfo channel = MakeInfo(name + " Channel", EParamType::Integer, 0, 16, 0);
        channel.SetValueToText(new CParamValueToText("%.0f", "{value}"), true);
        CParamInfo number = MakeInfo(name + " CC", EParamType::Integer, 0, 127, 65);
        number.SetValueToText(new CParamValueToText("%.0f", "{value}"), true);
        CParamInfo min(param), max(param);
        min.SetName((name + " min").c_str());
        max.SetName((name + " max").c_str());
        CParamInfo enabled = MakeInfo(name + " Enabled", EParamType::Boolean, 0, 1, 0);
        enabled.SetValueToText(new CEnumToText("Off;On", 0), true);

        Core::IEventProvider& changed = setting.GetChangedEvents();
        PublishProperty<IMIDICCSetting, int>(setting, id + ".channel", channel, &IMIDICCSetting::GetChannel,
                                             &IMIDICCSetting::SetChannel, changed, listener);
        PublishProperty<IMIDICCSetting, int>(setting, id + ".cc", number, &IMIDICCSetting::GetCCNumber,
                                             &IMIDICCSetting::SetCCNumber, changed, listener);
        PublishProperty<IMIDICCSetting, float>(setting, id + ".min", min, &IMIDICCSetting::GetMin,
                                               &IMIDICCSetting::SetMin, changed, listener);
        PublishProperty<IMIDICCSetting, float>(setting, id + ".max", max, &IMIDICCSetting::GetMax,
                                               &IMIDICCSetting::SetMax, changed, listener);
        PublishProperty<Core::IEnable, bool>(setting, id + ".enabled", enabled,
                                             &Core::IConstEnable::IsEnabled, &Core::IEnable::Enable,
                                             setting.GetEnabledEventProvider(), listener);
    }

    // Settings change on any thread, so the model sees them through a timer proxy.
    template <class TOwner, class T>
    void PublishProperty(TOwner& owner, const std::string& id, const CParamInfo& info,
                         const std::function<T(TOwner&)>& getter,
                         const std::function<void(TOwner&, T)>& setter, Core::IEventProvider& ownerChanged,
                         const Core::INotify* listener) {
        using TProperty = DataModel::TCaptureValueWrapper<TOwner, IConstParamInfo, CParamInfo, T, T,
                                                          System::CMTEventProvider>;
        const int flags = GetParamFlags(id);
        if (!flags) return;
        auto* property =
            Adopt(TProperty::Create(owner, info, getter, setter, nullptr, nullptr, &ownerChanged));
        auto* proxy = new CCaptureParamTimerProxy(*property, timers_);
        model_.AddTimedParam(id.c_str(), proxy, flags, true);
        Listen(*proxy, listeners_.changes);
        Listen(*proxy, listeners_.undoSteps);
        Listen(*proxy, listener);
    }

    ISkinModel& model_;
    System::ITimerProvider& timers_;
    SkinEngine::ISkinModelExposure* exposure_;
    const SPluginListeners& listeners_;
};

} // namespace

void ExposePluginConstants(Containers::INamedAttributes& variables,
                           const IPluginGUIConnections& connections) {
    if (const DSP::IProcessInfo* audio = connections.GetAudioIO()) {
        SetCount(variables, "PLUGIN_AUDIO_INPUTS_COUNT", audio->GetInputsInfos().GetCount());
        SetCount(variables, "PLUGIN_AUDIO_OUTPUTS_COUNT", audio->GetOutputsInfos().GetCount());
    }
    if (const IConstProductInfo* product = connections.GetProductInfo())
        variables.SetValue("PLUGIN_NAME", product->GetName() ? product->GetName() : "");
    if (const IInputParams* params = connections.GetInputParams())
        SetCount(variables, "PLUGIN_INPUT_PARAMS_COUNT", params->GetCount());
    if (const IOutputParams* params = connections.GetOutputParams())
        SetCount(variables, "PLUGIN_OUTPUT_PARAMS_COUNT", params->GetCount());
}

void ExposePluginObjects(const IPluginGUIConnections& connections, ISkinModel& model,
                         SkinEngine::ISkinModelExposure* exposure, const SPluginListeners& listeners) {
    CPublisher publisher(model, exposure, listeners);
    IInputParams* inputs = connections.GetInputParams();
    IOutputParams* outputs = connections.GetOutputParams();
    if (inputs) publisher.PublishInputParams(*inputs);
    if (outputs) publisher.PublishOutputParams(*outputs);
    if (IOutputCurves* curves = connections.GetOutputCurves()) publisher.PublishOutputCurves(*curves);
    if (IOutputStrings* strings = connections.GetOutputStrings()) publisher.PublishOutputStrings(*strings);
    if (IOutputSurfaces* surfaces = connections.GetOutputSurfaces())
        publisher.PublishOutputSurfaces(*surfaces);

    IMIDIController* midi = connections.GetMIDIController();
    if (!midi) return;
    publisher.PublishLastMessage(midi->GetLastMessage());
    if (inputs)
        publisher.PublishMIDISettings(midi->GetMIDIInputCCSettings(), *inputs, "midi.input",
                                      listeners.midiInput);
    if (outputs)
        publisher.PublishMIDISettings(midi->GetMIDIOutputCCSettings(), *outputs, "midi.output",
                                      listeners.midiOutput);
}

void AddOwnedRefreshTimeObject(Runtime::CDynamicObject& object, Core::IRefreshTime& refreshTime) {
    object.AddMember(Core::IRefreshTime::ClassId(),
                     new Core::TOwnership<Core::IRefreshTime>(&refreshTime, false));
}

} // namespace Korvo::Audio::Plugin
