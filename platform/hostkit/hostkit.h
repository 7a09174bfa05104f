// The classes that a plug-in derives from: its group, its effect type, its instances with their controls,
// MIDI nodes and view. The kit is compiled into each plug-in library and shows it to the host through
// plugin.h.
//
// The plug-in library supplies CreateProcessGroup.
#pragma once

#include "plugin.h"

#include <atomic>
#include <memory>
#include <string>
#include <vector>

class CEffectProcess;

// One parameter as the host shows and automates it. Values are those of hosttypes.h.
class CPluginControl {
public:
    virtual int GetId() const = 0;
    virtual int32_t GetDefaultValue() const = 0;
    virtual void OnValueChanged(int32_t value) { static_cast<void>(value); }
    virtual int GetStepCount() const = 0; // -1 for a continuous control
    // False, with `value` untouched, for a text that the control can't read.
    virtual bool GetValueFromText(const char* text, int32_t& value) const = 0;
    virtual bool AcceptsValue(int32_t value) const { return static_cast<void>(value), true; }
    virtual void GetName(int size, char* text) const = 0;
    virtual int GetHelpId() const { return 0; }
    virtual int GetModifierFlags() const { return 0; }
    virtual bool IsContinuous() const = 0;
    virtual void GetValueText(int32_t value, char* text, int size) const = 0;
    virtual bool IsAutomatable() const { return true; }
    virtual ~CPluginControl() = default;

    int32_t GetCurrentValue() const { return value_.load(std::memory_order_relaxed); }
    void SetCurrentValue(int32_t value) { value_.store(value, std::memory_order_relaxed); }

private:
    std::atomic<int32_t> value_{0};
};

// A switch: the lowest value is off, the highest on.
class CPluginControl_OnOff : public CPluginControl {
public:
    // The name may have a short form behind a line break. Null texts stand for "Off" and "On".
    CPluginControl_OnOff(int32_t id, const char* name, bool isOnByDefault, bool isAutomatable,
                         const char* offText, const char* onText);

    int GetId() const override { return id_; }
    int32_t GetDefaultValue() const override;
    int GetStepCount() const override { return 2; }
    bool GetValueFromText(const char* text, int32_t& value) const override;
    void GetName(int size, char* text) const override;
    bool IsContinuous() const override { return false; }
    void GetValueText(int32_t value, char* text, int size) const override;
    bool IsAutomatable() const override { return isAutomatable_; }

private:
    int32_t id_;
    std::string name_;
    bool isOnByDefault_, isAutomatable_;
    std::string offText_, onText_;
};

// The view of an editor, and the one for editors that paint a window of their own.
class CPlugInView {
public:
    virtual void Draw(const SHostRect& area) { static_cast<void>(area); }
    virtual ~CPlugInView() = default;
    const SHostRect& GetRect() const { return rect_; }
    void SetRect(const SHostRect& rect) { rect_ = rect; }

private:
    SHostRect rect_{};
};
class CCustomView : public CPlugInView {};

// An instance of the plug-in. Overrides may call the versions here.
class CEffectProcess {
public:
    virtual HostError Initialize();
    virtual void GetViewRect(SHostRect* rect);
    virtual void SetViewPort(void* port);
    virtual HostError SetSampleRate(double rate);
    virtual void Idle() {}
    virtual HostError GetChunkSize(int32_t id, int32_t* size);
    virtual HostError GetChunk(int32_t id, SPlugInChunk* chunk);
    virtual HostError SetChunk(int32_t id, const SPlugInChunk* chunk);
    virtual HostError CompareChunk(const SPlugInChunk* chunk, bool* isEqual);
    virtual HostError GetLatency(int32_t* samples);
    virtual HostError OnControlValueChanged(int index, int32_t value);
    virtual ~CEffectProcess();
    virtual CPlugInView* CreateView();

    // Services for the plug-in.
    void AddControl(std::unique_ptr<CPluginControl> control); // the first one is control 1
    void SetMasterBypass(int index) { masterBypass_ = index; }
    void RecordChunk(int32_t id, const char* name);
    // The host hears of controls from Initialize on; until then they are still being made.
    void SetControlValue(int index, int32_t value); // as automation
    void TouchControl(int index);
    void ReleaseControl(int index);
    double GetSampleRate() const { return sampleRate_; }
    int GetHostInputs() const { return inputs_; }
    int GetHostOutputs() const { return outputs_; }
    uint32_t GetHostReference() const { return reference_; }
    int64_t GetPosition() const { return position_; } // of the block, in samples since the first one
    CPlugInView* GetCurrentView() const { return view_.get(); }

protected:
    friend class CHostedEffect;
    friend class CEffectMIDINode;

    IEffectHost* host_ = nullptr;
    std::atomic<bool> isInitialized_{false};
    uint32_t reference_ = 0;
    int inputs_ = 0, outputs_ = 0;
    double sampleRate_ = 0;
    std::vector<std::unique_ptr<CPluginControl>> controls_;
    int masterBypass_ = 0;
    std::vector<std::pair<int32_t, std::string>> chunks_;
    void* port_ = nullptr;
    std::unique_ptr<CPlugInView> view_;
    std::vector<unsigned char> midiQueue_; // three bytes for each event of the next block
    int64_t position_ = 0;
};

class CEffectProcessMIDI : public virtual CEffectProcess {
public:
    virtual HostError SetUpMIDI(); // registers the effect with the host's MIDI service
    virtual bool ShutDownMIDI();
    virtual HostError CreateControls() = 0;
};

class CEffectProcessRTAS : public virtual CEffectProcess {
public:
    virtual void RenderAudio(float** inputs, float** outputs, int32_t samples) = 0;
};

class CEffectMIDINode {
public:
    virtual ~CEffectMIDINode() = default;
    HostError Register(); // HOST_OK when the host accepts the node

protected:
    CEffectMIDINode(CEffectProcess& effect, const char* name, bool isInput)
        : effect_(effect), name_(name), isInput_(isInput) {}
    IEffectHost* GetHost() const { return effect_.host_; }
    std::vector<unsigned char>& GetQueue() const { return effect_.midiQueue_; }

    CEffectProcess& effect_;

private:
    std::string name_;
    bool isInput_;
};

// Hands a block's events to the plug-in: records of 14 bytes behind a header of 8 bytes. A record holds the
// message in its first three bytes and the node's position from the fourth on.
class CEffectMIDIOtherBufferedNode : public CEffectMIDINode {
public:
    static constexpr int BUFFER_SIZE = 8192;
    static constexpr int HEADER_SIZE = 8;
    static constexpr int EVENT_SIZE = 14;
    static constexpr int MAX_EVENTS = (BUFFER_SIZE - HEADER_SIZE) / EVENT_SIZE;

    // The buffer has BUFFER_SIZE bytes and outlives the node.
    CEffectMIDIOtherBufferedNode(CEffectProcess& effect, const char* name, char* buffer)
        : CEffectMIDINode(effect, name, true), buffer_(buffer) {}
    bool IsActive() const { return true; }
    int64_t GetPosition() const { return position_; }
    void SetPosition(int64_t position) { position_ = position; }
    int FetchEvents(); // into the buffer; answers how many

private:
    char* buffer_;
    int64_t position_ = -1;
};

class CEffectMIDIRTASBufferedOutputNode : public CEffectMIDINode {
public:
    CEffectMIDIRTASBufferedOutputNode(CEffectProcess& effect, const char* name, int bufferSize)
        : CEffectMIDINode(effect, name, false) {
        static_cast<void>(bufferSize);
    }
    void Send(const unsigned char* message, int length, int time);
};

// Both interfaces of one instance, owned by the host.
struct SNewEffect {
    CEffectProcessMIDI* midi = nullptr;
    CEffectProcessRTAS* rtas = nullptr;
};
typedef SNewEffect (*TCreateEffectProcess)(); // null pointers on failure

class CEffectGroupMIDI;

// What the host offers to its users as one effect.
class CEffectTypeRTAS {
public:
    CEffectTypeRTAS(int32_t productId, int32_t typeId) : productId_(productId), typeId_(typeId) {}

    void SetNames(const char* names) { names_ = names; }
    void SetCategory(int32_t category) { category_ = category; }
    void AddFeature(int32_t feature) { features_.push_back(feature); }
    void SetCreationCallback(TCreateEffectProcess callback) { create_ = callback; }
    // Stem formats of the host, -1 for none.
    void SetInputStem(int format, int channels) { inputStem_ = format, inputs_ = channels; }
    void SetOutputStem(int format, int channels) { outputStem_ = format, outputs_ = channels; }
    int GetProcessKind() const { return 3; } // native: the type gets a reference to its group
    void SetGroup(CEffectGroupMIDI* group) { group_ = group; }

    int32_t GetProductId() const { return productId_; }
    int32_t GetTypeId() const { return typeId_; }
    const char* GetNames() const { return names_.c_str(); }
    int32_t GetCategory() const { return category_; }
    const std::vector<int32_t>& GetFeatures() const { return features_; }
    TCreateEffectProcess GetCreationCallback() const { return create_; }
    int GetInputs() const { return inputs_; }
    int GetOutputs() const { return outputs_; }
    int GetInputStem() const { return inputStem_; }
    int GetOutputStem() const { return outputStem_; }
    CEffectGroupMIDI* GetGroup() const { return group_; }

private:
    int32_t productId_, typeId_;
    std::string names_;
    int32_t category_ = 0;
    std::vector<int32_t> features_;
    TCreateEffectProcess create_ = nullptr;
    int inputStem_ = -1, inputs_ = 0, outputStem_ = -1, outputs_ = 0;
    CEffectGroupMIDI* group_ = nullptr;
};

class CEffectGroupMIDI {
public:
    CEffectGroupMIDI(TCreateEffectProcess callback, int32_t typeId) : create_(callback), typeId_(typeId) {}
    virtual void CreateEffectTypes() = 0; // adds the types; called while the host registers the plug-in
    virtual ~CEffectGroupMIDI() = default;

    void SetMaker(const char* names, int32_t id) { maker_ = names, makerId_ = id; }
    void SetNames(const char* names, int flag) { names_ = names, flag_ = flag; }
    void AddEffectType(std::unique_ptr<CEffectTypeRTAS> type) { types_.push_back(std::move(type)); }

    const char* GetMaker() const { return maker_.c_str(); }
    int32_t GetMakerId() const { return makerId_; }
    const char* GetNames() const { return names_.c_str(); }
    int GetFlag() const { return flag_; }
    int32_t GetTypeId() const { return typeId_; }
    TCreateEffectProcess GetCreationCallback() const { return create_; }
    const std::vector<std::unique_ptr<CEffectTypeRTAS>>& GetTypes() const { return types_; }

private:
    TCreateEffectProcess create_;
    int32_t typeId_;
    std::string maker_;
    int32_t makerId_ = 0;
    std::string names_;
    int flag_ = 0;
    std::vector<std::unique_ptr<CEffectTypeRTAS>> types_;
};

// Written by the plug-in. The caller owns the group.
CEffectGroupMIDI* CreateProcessGroup();

// Copies a text into a host's buffer, cut and terminated. Does nothing for a buffer without room.
void CopyHostText(const char* text, char* buffer, int size);
