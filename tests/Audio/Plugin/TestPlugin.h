// A plug-in without a host: a signal path with a few parameters and outputs, controls as a host keeps them,
// and files in a folder of the test's own.
//
//     TestLibrary library;
//     library.Write("factory.presets", "<Presets>...");
//     TestInstance plugin(library);
//     plugin.inputs.GetAt(1)->SetValue(3);
#pragma once

#include "Korvo/Audio/DSP/CBaseCoreDSPFilter.h"
#include "Korvo/Audio/DSP/CProcessInfo.h"
#include "Korvo/Audio/Plugin/TAudioPluginConfig.h"
#include "Korvo/Containers/ValueVectors.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"
#include "Korvo/Math/CConstantBinaryFunction.h"
#include "Korvo/Math/CConstantFunction.h"

#include <nativefile.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <memory>
#include <string>

namespace Korvo::Audio::Plugin {

using DataModel::Objects::CParamInfo;
using DataModel::Objects::EParamType;

class TestFilter : public DSP::CBaseCoreDSPFilter {
public:
    explicit TestFilter(int inputParams = 3) {
        const CParamInfo inputs[] = {{"Gain", EParamType::Float, -60, 12, -6, "dB", ""},
                                     {"Mode", EParamType::Integer, 0, 3, 1, "", ""},
                                     {"Tap", EParamType::Trigger, 0, 1, 0, "", ""}};
        inputParamsInfos_.SetCount(inputParams);
        for (int i = 0; i < inputParams; ++i)
            inputParamsInfos_.GetVector()[i] = inputs[i % 3];
        outputParamsInfos_.SetCount(2);
        outputParamsInfos_.GetVector()[0] = CParamInfo("Level", EParamType::Float, -90, 0, -90, "dB", "");
        outputParamsInfos_.GetVector()[1] = CParamInfo("Peak", EParamType::Float, 0, 1, 0, "", "");
        outputCurvesInfos_.SetCount(2);
        outputStringsInfos_.SetCount(2);
        outputSurfacesInfos_.SetCount(1);
        curves_.GetVector()[0] = &curves[0];
        curves_.GetVector()[1] = &curves[1];
        surfaces_.GetVector()[0] = &surface;
    }

    DSP::IFilter* Clone() const override { return nullptr; }
    const DataModel::Objects::IConstProductInfo& GetProductInfo() const override {
        static const DataModel::Objects::CProductInfo info("Test Filter", "1.0", "", "");
        return info;
    }
    const DSP::IProcessInfo& GetProcessInfo() const override {
        static const DSP::CProcessInfo info(1, 2);
        return info;
    }
    const DSP::IStringsValues& GetOutputStringsValues() const override { return strings; }
    const DSP::ICurves& GetOutputCurves() const override { return curves_; }
    DSP::IDirtyFlags& GetOutputCurvesDirtyFlags() override { return dirtyCurves; }
    const DSP::ISurfaces& GetOutputSurfaces() const override { return surfaces_; }
    DSP::IDirtyFlags& GetOutputSurfacesDirtyFlags() override { return dirtySurfaces; }
    const DSP::ILegacyPresets& GetLegacyPresets() const override { return programs; }

    struct Strings : DSP::IStringsValues {
        int GetCount() const override { return 2; }
        const char* GetValue(int index) const override { return texts[index]; }
        const char* texts[2] = {"first", nullptr};
    } strings;
    Math::CConstantFunction curves[2];
    Math::CConstantBinaryFunction surface;
    DSP::CDirtyFlags dirtyCurves{2}, dirtySurfaces{1};
    DSP::CLegacyPresets programs;

private:
    Containers::TPointersValueVector<const Math::IFunction> curves_{2};
    Containers::TPointersValueVector<const Math::IBinaryFunction> surfaces_{1};
};

// A control of the host, written and read on any thread.
class TestControl : public virtual DataModel::Objects::ICaptureParam {
public:
    void SetInfo(const DataModel::Objects::IConstParamInfo& info) {
        info_.CopyFrom(info);
        value_ = info.GetDefault();
    }
    const CParamInfo& GetInfo() const override { return info_; }
    CParamInfo& GetInfo() override { return info_; }
    float GetValue() const override { return value_; }
    void SetValue(float value) override {
        if (std::isnan(value)) return;
        value = std::clamp(value, info_.GetMin(), info_.GetMax());
        if (value == value_) return;
        value_ = value;
        changed_.Notify();
    }
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return isCaptured_; }
    void BeginCapture() override {
        isCaptured_ = true;
        begin_.Notify();
    }
    void EndCapture() override {
        isCaptured_ = false;
        end_.Notify();
    }

private:
    CParamInfo info_;
    System::TSharedNumber<float> value_ = 0.0f;
    System::TSharedNumber<bool> isCaptured_ = false;
    System::CMTEventProvider changed_, begin_, end_;
};

template <class I>
class TestControls : public Containers::TDynamicCollection<TestControl, I> {
public:
    explicit TestControls(const IConstParamsInfos& infos) {
        this->SetCount(infos.GetCount());
        for (int i = 0; i < infos.GetCount(); ++i)
            this->GetVector()[i].SetInfo(*infos.GetAt(i));
    }
};

class TestFiles : public virtual IAudioPluginDataPath {
public:
    TestFiles() {
        char folder[] = "/tmp/tessel-plugin-XXXXXX";
        root = mkdtemp(folder);
        folder_ = NativeFile::GetWindowsPath(root.string());
        for (int i = 0; i < 7; ++i)
            paths_[i] = folder_ + "\\" + Names[i];
    }
    ~TestFiles() override { std::filesystem::remove_all(root); }
    TestFiles(const TestFiles&) = delete;
    TestFiles& operator=(const TestFiles&) = delete;

    const char* GetDataFolder() const { return folder_.c_str(); }
    const char* GetModelFile() const override { return paths_[0].c_str(); }
    const char* GetSharedModelFile() const override { return paths_[1].c_str(); }
    const char* GetManualFile() const override { return paths_[2].c_str(); }
    const char* GetGlobalSettingsFile() const override { return paths_[3].c_str(); }
    const char* GetFactorySkinFile() const override { return paths_[4].c_str(); }
    const char* GetFactoryPresetsFile() const override { return paths_[5].c_str(); }
    const char* GetLegalFolder() const override { return paths_[6].c_str(); }

    std::filesystem::path root;

private:
    static constexpr const char* Names[] = {"model.model", "shared.model",    "manual.pdf", "global.pref",
                                            "default.xml", "factory.presets", "Legal"};
    std::string folder_, paths_[7];
};

class TestLibrary : public TAudioPluginConfig<TestFiles> {
public:
    const TestFiles& GetFiles() const { return dynamic_cast<const TestFiles&>(GetDataPath()); }
    void Write(const char* name, const std::string& text) const {
        std::ofstream(GetFiles().root / name, std::ios::binary) << text;
    }
    std::string Read(const char* name) const {
        std::ifstream file(GetFiles().root / name, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
};

class TestInstance {
public:
    explicit TestInstance(TestLibrary& library, std::unique_ptr<TestFilter> testFilter = nullptr,
                          std::unique_ptr<IPluginGUI> editor = nullptr)
        : filter(testFilter ? testFilter.get() : new TestFilter),
          core(testFilter ? std::move(testFilter) : std::unique_ptr<DSP::IFilter>(filter), std::move(editor),
               nullptr, library, 50),
          inputs(core.GetInputParamsInfos()),
          outputs(core.GetOutputParamsInfos()) {
        core.ConnectHost(inputs, outputs);
    }
    ~TestInstance() { core.DisconnectHost(); }

    std::string Save() const {
        Serialization::CXmlDataObject document("Preset");
        if (!core.Serialize(document)) return "";
        char* text = nullptr;
        document.SaveToString(text);
        return std::unique_ptr<char[]>(text).get();
    }
    // Answers whether there was anything to load.
    bool Load(const std::string& text) {
        Serialization::CXmlDataObject document("Preset");
        return document.LoadFromBuffer(text.data(), static_cast<int>(text.size())) &&
               core.DeSerialize(document);
    }

    TestFilter* filter;
    CAudioPluginInternalsBase core;
    TestControls<DataModel::Objects::ICaptureParam> inputs;
    TestControls<DataModel::Objects::IConstCaptureParam> outputs;
};

// The user's settings in another program, which has loaded the same library.
class OtherProgram : public CAudioPluginDefaultSettings {
public:
    OtherProgram(const TestLibrary& library, const TestInstance& plugin)
        : CAudioPluginDefaultSettings(library.GetFiles(), library.GetFiles().GetDataFolder()) {
        InitDefaults(plugin.core.GetInputParamsInfos(), plugin.core.GetOutputParamsInfos());
        Load();
    }
    void Map(int parameter, int controller) {
        CMIDICCSettings list(parameter + 1);
        GetInputCCSettings(list);
        list.GetAt(parameter)->SetCCNumber(controller);
        SetInputCCSettings(list);
    }
    int GetController(int parameter) const {
        CMIDICCSettings list(parameter + 1);
        GetInputCCSettings(list);
        return list.GetAt(parameter)->GetCCNumber();
    }
};

} // namespace Korvo::Audio::Plugin
