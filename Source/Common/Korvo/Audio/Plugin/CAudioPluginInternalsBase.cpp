#include "Korvo/Audio/Plugin/CAudioPluginInternalsBase.h"

#include "Korvo/Audio/DSP/CFilterChain.h"
#include "Korvo/Audio/Plugin/CInputParamsSerializer.h"
#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/Serialization/TVectorSerializer.h"

namespace Korvo::Audio::Plugin {

namespace {

constexpr int StateVersion = 2;
constexpr int UndoSteps = 128;
constexpr float BypassFadeTime = 10.0f; // ms

DSP::CParamsInfos MakeBypassInfo() {
    using namespace DataModel::Objects;
    DSP::CParamsInfos infos(1);
    infos.GetVector()[0] =
        CParamInfo("Bypass", EParamType::Boolean, 0, 1, 0, "", "", new CEnumToText("Off;On", 0));
    return infos;
}

template <class TFactories, class TValues>
void StoreDirty(TFactories& factories, const TValues& values, const DSP::IDirtyFlags& flags) {
    for (int i = 0; i < factories.GetCount(); ++i)
        if (flags.GetAt(i)->IsDirty()) factories.GetVector()[i].Store(values.GetValue(i));
}

template <class TFactories>
void AnnounceDirty(const TFactories& factories, DSP::IDirtyFlags& flags) {
    for (int i = 0; i < factories.GetCount(); ++i) {
        if (!flags.GetAt(i)->IsDirty()) continue;
        flags.GetAt(i)->ClearDirty();
        factories.GetVector()[i].Announce();
    }
}

// An object that isn't stored, or can't be read, takes its defaults.
void ReadOrReset(const Serialization::IReadDataStream& stream, const char* key,
                 Serialization::IDeSerialize& object) {
    if (!stream.ReadObject(key, object)) object.DeSerialize(Serialization::CMemDataObject());
}

template <class TSettings>
bool WriteSettings(Serialization::IWriteDataStream& stream, const char* useDefaultKey, const char* key,
                   const CSharedFlag& useDefault, const TSettings& settings) {
    const bool isDefault = useDefault.GetValue();
    const bool result = stream.WriteBool(useDefaultKey, isDefault);
    if (isDefault) return result;
    using TVector = typename TSettings::Vector;
    return Serialization::TVectorSerializer<TVector>::WriteObject(stream, key, settings.GetVector(),
                                                                  "setting") &&
           result;
}

// A preset follows the user's settings for all instances, unless it says otherwise and brings its own. The
// flag changes first: whoever changes the user's settings meanwhile then neither overwrites the preset's own
// nor is missed.
template <class TSettings, class TCopy>
void ReadSettings(const Serialization::IReadDataStream& stream, const char* useDefaultKey, const char* key,
                  CSharedFlag& useDefault, TSettings& settings, const TCopy& copyUsersSettings) {
    bool isDefault = true;
    stream.ReadBool(useDefaultKey, isDefault);
    useDefault.SetValue(isDefault);
    copyUsersSettings();
    if (isDefault) return;
    Serialization::TVectorDeSerializer reader("setting", settings.GetVector());
    stream.ReadObject(key, reader);
}

} // namespace

CAudioPluginInternalsBase::CAudioPluginInternalsBase(std::unique_ptr<DSP::IFilter> filter,
                                                     std::unique_ptr<IPluginGUI> editor,
                                                     const DataModel::Objects::IConstProductInfo* productInfo,
                                                     IStaticSettings& staticSettings,
                                                     double defaultRefreshRate)
    : filter_(filter ? std::move(filter) : std::make_unique<DSP::CFilterChain>()),
      editor_(std::move(editor)),
      bypassInfo_(MakeBypassInfo()),
      inputInfos_(bypassInfo_, filter_->GetInputParamsInfos()),
      outputInfos_(filter_->GetOutputParamsInfos()),
      productInfo_(productInfo ? std::make_unique<DataModel::Objects::CProductInfo>(*productInfo) : nullptr),
      midiController_(inputInfos_.GetCount(), outputInfos_.GetCount()),
      staticSettings_(staticSettings),
      outputCurves_(filter_->GetOutputCurvesInfos(), filter_->GetOutputCurves(), outputLock_),
      outputStrings_(filter_->GetOutputStringsInfos(), filter_->GetOutputStringsValues(), outputLock_),
      outputSurfaces_(filter_->GetOutputSurfacesInfos(), filter_->GetOutputSurfaces(), outputLock_),
      changedStrings_(static_cast<std::size_t>(outputStrings_.GetCount())),
      presets_(*this, staticSettings.GetDataPath().GetFactoryPresetsFile()),
      followMIDIInput_(staticSettings.GetDefaultSettings().GetInputCCSettingsChangedEvents(), this,
                       &CAudioPluginInternalsBase::OnMIDIInputSettingsChanged),
      followMIDIOutput_(staticSettings.GetDefaultSettings().GetOutputCCSettingsChangedEvents(), this,
                        &CAudioPluginInternalsBase::OnMIDIOutputSettingsChanged),
      followAutomation_(staticSettings.GetDefaultSettings().GetAutomationSettingsChangedEvents(), this,
                        &CAudioPluginInternalsBase::OnAutomationSettingsChanged),
      followRefreshRate_(staticSettings.GetDefaultSettings().GetRefreshRateChangedEvents(), this,
                         &CAudioPluginInternalsBase::OnRefreshRateChanged) {
    bypassManager_.FeedWhenOff(); // people compare
    history_.SetMaxCount(UndoSteps);
    CAudioPluginDefaultSettings& settings = staticSettings_.GetDefaultSettings();
    settings.SetDefaultRefreshRate(defaultRefreshRate);
    staticSettings_.InitDefaults(inputInfos_, outputInfos_);
    settings.GetInputCCSettings(midiController_.GetMIDIInputCCSettings());
    settings.GetOutputCCSettings(midiController_.GetMIDIOutputCCSettings());
    settings.GetAutomationSettings(midiController_.GetAutomationOutputSettings());
    OnRefreshRateChanged();
}

CAudioPluginInternalsBase::~CAudioPluginInternalsBase() {
    DisconnectHost();
    editor_.reset();
}

void CAudioPluginInternalsBase::ConnectHost(IInputParams& inputs, IOutputParams& outputs) {
    SGUIConnections pointers;
    pointers.productInfo = &GetProductInfo();
    pointers.audioIO = &filter_->GetProcessInfo();
    pointers.inputParams = &inputs;
    pointers.outputParams = &outputs;
    pointers.outputCurves = &outputCurves_;
    pointers.outputStrings = &outputStrings_;
    pointers.outputSurfaces = &outputSurfaces_;
    pointers.model = &model_;
    pointers.pluginState = this;
    pointers.history = &history_;
    pointers.midiController = &midiController_;
    pointers.defaultSettings = &staticSettings_.GetDefaultSettings();
    pointers.midiInputUseDefault = &midiInputUseDefault_;
    pointers.midiOutputUseDefault = &midiOutputUseDefault_;
    pointers.automationOutputUseDefault = &automationOutputUseDefault_;
    pointers.presets = &presets_;
    pointers.dataPath = &staticSettings_.GetDataPath();
    connections_ = CGUIConnections(pointers);
    model_.SetConnections(&connections_);
    if (editor_) editor_->SetConnections(&connections_);
}

void CAudioPluginInternalsBase::DisconnectHost() {
    if (editor_) editor_->SetConnections(nullptr);
    model_.SetConnections(nullptr);
    connections_ = CGUIConnections();
}

void CAudioPluginInternalsBase::SetSampleRate(double rate, bool& applyDefaults) {
    outputDataSync_.SetSampleRate(rate);
    bypassManager_.SetSampleRate(rate);
    bypassManager_.UpdateFadeStep(BypassFadeTime);
    filter_->SetSampleRate(rate, applyDefaults);
}

const DataModel::Objects::IConstProductInfo& CAudioPluginInternalsBase::GetProductInfo() const {
    if (productInfo_) return *productInfo_;
    return filter_->GetProductInfo();
}

DSP::IOutputDataSync& CAudioPluginInternalsBase::GetOutputDataSync() {
    DSP::IOutputDataSync* own = filter_->GetOutputDataSync();
    return own ? *own : outputDataSync_;
}

void CAudioPluginInternalsBase::AdvanceOutputDataClock(int samplesCount) {
    if (!filter_->GetOutputDataSync()) outputDataSync_.AddSamples(samplesCount);
}

// Everything is stored before anybody hears of anything: who is told of one output may look at the others.
void CAudioPluginInternalsBase::UpdateOutputData() {
    const DSP::IStringsValues& strings = filter_->GetOutputStringsValues();
    DSP::IDirtyFlags& dirtyCurves = filter_->GetOutputCurvesDirtyFlags();
    DSP::IDirtyFlags& dirtySurfaces = filter_->GetOutputSurfacesDirtyFlags();

    Core::CAutoLock lock(outputLock_);
    StoreDirty(outputCurves_, filter_->GetOutputCurves(), dirtyCurves);
    StoreDirty(outputSurfaces_, filter_->GetOutputSurfaces(), dirtySurfaces);
    for (int i = 0; i < outputStrings_.GetCount(); ++i)
        changedStrings_[i] = outputStrings_.GetVector()[i].Store(strings.GetValue(i));

    AnnounceDirty(outputCurves_, dirtyCurves);
    AnnounceDirty(outputSurfaces_, dirtySurfaces);
    for (int i = 0; i < outputStrings_.GetCount(); ++i)
        if (changedStrings_[i]) outputStrings_.GetVector()[i].Announce();
}

void CAudioPluginInternalsBase::OnMIDIInputSettingsChanged() {
    if (midiInputUseDefault_.GetValue())
        staticSettings_.GetDefaultSettings().GetInputCCSettings(midiController_.GetMIDIInputCCSettings());
}

void CAudioPluginInternalsBase::OnMIDIOutputSettingsChanged() {
    if (midiOutputUseDefault_.GetValue())
        staticSettings_.GetDefaultSettings().GetOutputCCSettings(midiController_.GetMIDIOutputCCSettings());
}

void CAudioPluginInternalsBase::OnAutomationSettingsChanged() {
    if (automationOutputUseDefault_.GetValue())
        staticSettings_.GetDefaultSettings().GetAutomationSettings(
            midiController_.GetAutomationOutputSettings());
}

void CAudioPluginInternalsBase::OnRefreshRateChanged() {
    const double rate = staticSettings_.GetDefaultSettings().GetRefreshRate();
    outputDataSync_.SetRefreshRate(rate);
    if (DSP::IOutputDataSync* own = filter_->GetOutputDataSync()) own->SetRefreshRate(rate);
}

void CAudioPluginInternalsBase::SetProgramName(const char* name) {
    Core::CAutoLock lock(programNameLock_);
    programName_ = name;
}

Core::CCharString CAudioPluginInternalsBase::GetProgramName() const {
    Core::CAutoLock lock(programNameLock_);
    return programName_;
}

bool CAudioPluginInternalsBase::Serialize(Serialization::IWriteDataStream& stream) const {
    bool result = stream.WriteInt("version", StateVersion);
    result &= stream.WriteString("progName", GetProgramName());
    if (IInputParams* params = connections_.GetInputParams()) {
        result &= stream.WriteFloat("bypass", params->GetAt(0)->GetValue());
        result &= stream.WriteObject("inputParams", CInputParamsSerializer(*params));
    }
    result &= WriteSettings(stream, "MIDIInputDefault", "MIDIInputSettings", midiInputUseDefault_,
                            midiController_.GetMIDIInputCCSettings());
    result &= WriteSettings(stream, "MIDIOutputDefault", "MIDIOutputSettings", midiOutputUseDefault_,
                            midiController_.GetMIDIOutputCCSettings());
    if (editor_) result &= stream.WriteObject("GUI", *editor_);
    result &= stream.WriteObject("model", model_);
    result &= WriteSettings(stream, "AutomationOutputDefault", "AutomationOutputSettings",
                            automationOutputUseDefault_, midiController_.GetAutomationOutputSettings());
    return result;
}

bool CAudioPluginInternalsBase::DeSerialize(const Serialization::IReadDataStream& stream) {
    int version = 0;
    stream.ReadInt("version", version);
    char* name = nullptr;
    const bool hasName = stream.ReadString("progName", name);
    const std::unique_ptr<char[]> ownedName(name);
    SetProgramName(hasName ? name : "Default");
    if (IInputParams* params = connections_.GetInputParams()) {
        const CStateGate::CPassage passage(stateGate_);
        float bypass = 0;
        stream.ReadFloat("bypass", bypass);
        params->GetAt(0)->SetValue(bypass);
        CInputParamsSerializer reader(*params);
        ReadOrReset(stream, "inputParams", reader);
    }

    const CAudioPluginDefaultSettings& users = staticSettings_.GetDefaultSettings();
    CMIDICCSettings& input = midiController_.GetMIDIInputCCSettings();
    ReadSettings(stream, "MIDIInputDefault", "MIDIInputSettings", midiInputUseDefault_, input,
                 [&] { users.GetInputCCSettings(input); });
    CMIDICCSettings& output = midiController_.GetMIDIOutputCCSettings();
    ReadSettings(stream, "MIDIOutputDefault", "MIDIOutputSettings", midiOutputUseDefault_, output,
                 [&] { users.GetOutputCCSettings(output); });
    ReadOrReset(stream, "model", model_);
    // Last of what a skin shows: its collections may have as many items as a value of the model says.
    if (editor_) ReadOrReset(stream, "GUI", *editor_);
    // States of the first version know nothing of automation.
    const Serialization::CMemDataObject nothing;
    CAutomationSettings& automation = midiController_.GetAutomationOutputSettings();
    ReadSettings(version >= 2 ? stream : nothing, "AutomationOutputDefault", "AutomationOutputSettings",
                 automationOutputUseDefault_, automation, [&] { users.GetAutomationSettings(automation); });
    return true;
}

} // namespace Korvo::Audio::Plugin
