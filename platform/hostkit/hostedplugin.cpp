// Shows the plug-in's own classes to the host, and what it exports.
#include "hostkit.h"

#include <new>

namespace {

// Runs a call of the plug-in. No exception leaves the library.
template <class TCall>
HostError Guard(TCall call) noexcept {
    try {
        return call();
    } catch (const std::bad_alloc&) {
        // Kept apart from other exceptions, so that the host can tell a lack of memory from a
        // failure. A code that the call itself returns passes unchanged.
        return HOST_OUT_OF_MEMORY;
    } catch (...) {
        return HOST_FAILED;
    }
}

} // namespace

// Stands between the host and one effect. The host's calls are passed on through Guard where they
// run code of the plug-in that may throw, while stored values are mostly read directly. The plain
// pointers are views of the effect that stay valid as long as owned_ holds it.
class CHostedEffect : public IPlugInEffect {
public:
    // Takes over effect.midi and deletes it in the end; effect.rtas is not deleted on its own.
    // Neither may be null, which CreateEffect checks beforehand.
    explicit CHostedEffect(const SNewEffect& effect)
        : effect_(effect.midi), midi_(effect.midi), rtas_(effect.rtas), owned_(effect.midi) {}

    // Has to come before the plug-in sets up MIDI, which fails without a host.
    void SetHost(IEffectHost* host, uint32_t reference, int inputs, int outputs) override {
        effect_->host_ = host;
        effect_->reference_ = reference;
        effect_->inputs_ = inputs;
        effect_->outputs_ = outputs;
    }
    HostError SetSampleRate(double rate) override {
        return Guard([&] { return effect_->SetSampleRate(rate); });
    }
    HostError CreateControls() override {
        return Guard([&] { return midi_->CreateControls(); });
    }
    HostError Initialize() override {
        return Guard([&] { return effect_->Initialize(); });
    }

    int GetControlCount() const override { return static_cast<int>(effect_->controls_.size()); }
    // The question runs only for a valid index, so after HOST_BAD_ARGUMENT the result is
    // untouched. The same goes for the other questions to controls.
    HostError GetControlSteps(int index, int& steps) const override {
        return AskControl(index, [&](const CPluginControl& control) { steps = control.GetStepCount(); });
    }
    HostError GetControlValue(int index, int32_t& value) const override {
        return AskControl(index, [&](const CPluginControl& control) { value = control.GetCurrentValue(); });
    }
    HostError GetControlDefault(int index, int32_t& value) const override {
        return AskControl(index, [&](const CPluginControl& control) { value = control.GetDefaultValue(); });
    }
    HostError GetControlName(int index, char* text, int size) const override {
        return AskControl(index, [&](const CPluginControl& control) { control.GetName(size, text); });
    }
    HostError GetControlText(int index, int32_t value, char* text, int size) const override {
        return AskControl(index,
                          [&](const CPluginControl& control) { control.GetValueText(value, text, size); });
    }
    // Tells three cases apart: a wrong index gives HOST_BAD_ARGUMENT, a text that the control
    // can't read gives HOST_FAILED, and an exception keeps the code that Guard gave it.
    HostError GetControlValueFromText(int index, const char* text, int32_t& value) const override {
        bool isRead = false;
        const HostError error = AskControl(
            index, [&](const CPluginControl& control) { isRead = control.GetValueFromText(text, value); });
        return error == HOST_OK && !isRead ? HOST_FAILED : error;
    }
    int GetMasterBypass() const override { return effect_->masterBypass_; }
    HostError ControlValueChanged(int index, int32_t value) override {
        return Guard([&] { return effect_->OnControlValueChanged(index, value); });
    }

    HostError GetLatency(int32_t& samples) override {
        return Guard([&] { return effect_->GetLatency(&samples); });
    }
    void QueueMidi(const unsigned char message[3]) override {
        std::vector<unsigned char>& queue = effect_->midiQueue_;
        // The queue grows by three bytes at a time, so this admits exactly MAX_EVENTS messages and
        // drops the rest until FetchEvents empties it. The limit also stays within the memory that
        // Initialize reserves.
        if (queue.size() < 3 * CEffectMIDIOtherBufferedNode::MAX_EVENTS)
            queue.insert(queue.end(), message, message + 3);
    }
    HostError Render(float** inputs, float** outputs, int32_t samples) override {
        return Guard([&] {
            rtas_->RenderAudio(inputs, outputs, samples);
            // Moves on after rendering, so that during the call the position is that of the
            // block's first sample. With blocks of 512 samples, each starts 512 after the one
            // before. If rendering throws, the position stays.
            effect_->position_ += samples;
            return HOST_OK;
        });
    }

    // Zero says that the effect has recorded no chunk.
    int32_t GetChunkId() const override { return effect_->chunks_.empty() ? 0 : effect_->chunks_[0].first; }
    HostError GetChunkSize(int32_t id, int32_t& size) override {
        return Guard([&] { return effect_->GetChunkSize(id, &size); });
    }
    HostError GetChunk(int32_t id, SPlugInChunk& chunk) override {
        return Guard([&] { return effect_->GetChunk(id, &chunk); });
    }
    HostError SetChunk(int32_t id, const SPlugInChunk& chunk) override {
        return Guard([&] { return effect_->SetChunk(id, &chunk); });
    }
    HostError CompareChunk(const SPlugInChunk& chunk, bool& isEqual) override {
        return Guard([&] { return effect_->CompareChunk(&chunk, &isEqual); });
    }

    HostError GetViewRect(SHostRect& rect) override {
        return Guard([&] {
            effect_->GetViewRect(&rect);
            return HOST_OK;
        });
    }
    // A port opens the editor and null closes it. The view is made for the first port and kept if
    // another port follows without a null between them.
    HostError SetViewPort(void* port) override {
        return Guard([&] {
            if (port && !effect_->view_) {
                effect_->view_.reset(effect_->CreateView());
                if (!effect_->view_) return HOST_OUT_OF_MEMORY;
                SHostRect rect{};
                // This may lead back into SetViewPort with null, which destroys the view; it is
                // therefore looked at again before use.
                effect_->GetViewRect(&rect);
                if (!effect_->view_) return HOST_OK; // closed again while the editor had something to ask
                effect_->view_->SetRect(rect);
            }
            // When closing, the effect hears of it while the view still exists; only then is the
            // view destroyed. When opening, the view already has its size here.
            effect_->SetViewPort(port);
            if (!port) effect_->view_.reset();
            return HOST_OK;
        });
    }

private:
    template <class TQuestion>
    HostError AskControl(int index, TQuestion ask) const {
        // The host counts from 1, so index 1 is element 0 of the list and 0 is refused.
        if (index < 1 || index > GetControlCount()) return HOST_BAD_ARGUMENT;
        return Guard([&] {
            ask(*effect_->controls_[index - 1]);
            return HOST_OK;
        });
    }

    CEffectProcess* effect_;
    CEffectProcessMIDI* midi_;
    CEffectProcessRTAS* rtas_;
    // Members are destroyed in reverse order, so this has to stay the last one.
    std::unique_ptr<CEffectProcess> owned_; // the same; goes first, as its threads may call until then
};

namespace {

class CHostedPlugIn : public IPlugIn {
public:
    // The types are created once, here, so the indices of GetType and CreateEffect refer to the
    // same list. An exception is caught in NewPlugIn.
    CHostedPlugIn() : group_(CreateProcessGroup()) { group_->CreateEffectTypes(); }

    const char* GetMaker() const override { return group_->GetMaker(); }
    int32_t GetMakerId() const override { return group_->GetMakerId(); }
    const char* GetNames() const override { return group_->GetNames(); }
    int GetTypeCount() const override { return static_cast<int>(group_->GetTypes().size()); }
    SPlugInType GetType(int index) const override {
        const CEffectTypeRTAS& type = *group_->GetTypes().at(index);
        return {type.GetTypeId(),  type.GetNames(),     type.GetCategory(),  type.GetInputs(),
                type.GetOutputs(), type.GetInputStem(), type.GetOutputStem()};
    }
    IPlugInEffect* CreateEffect(int typeIndex) override {
        IPlugInEffect* effect = nullptr;
        // The code from Guard isn't needed, as null already tells of the failure. A type index out
        // of range ends here too, because at() throws.
        Guard([&] {
            const SNewEffect made = group_->GetTypes().at(typeIndex)->GetCreationCallback()();
            // An effect needs both sides: midi for controls and ownership, rtas for rendering.
            if (made.midi && made.rtas) effect = new CHostedEffect(made);
            return HOST_OK;
        });
        return effect;
    }

private:
    std::unique_ptr<CEffectGroupMIDI> group_;
};

// Set and cleared by the two routines below and read by NewPlugIn. It is a flag and not a count,
// so one close outweighs several opens.
bool isOpen = false;
// The entries follow the order of the table's fields. The lambdas capture nothing, which lets them
// serve as plain function pointers.
const SRoutineTable ROUTINES = {HOST_KIT_VERSION,
                                [] {
                                    isOpen = true;
                                    return HOST_OK;
                                },
                                [] {
                                    isOpen = false;
                                    return HOST_OK;
                                }};

} // namespace

// The host looks this up by name, hence the C linkage and the visibility. The table lives as long
// as the library is loaded.
extern "C" __attribute__((visibility("default"))) const SRoutineTable* _PI_GetRoutineDescriptor() {
    return &ROUTINES;
}

// Makes a new object for each call. Null means that the library isn't open or that the plug-in
// failed to create its group or types.
extern "C" __attribute__((visibility("default"))) IPlugIn* NewPlugIn() {
    IPlugIn* plugIn = nullptr;
    if (isOpen)
        Guard([&] {
            plugIn = new CHostedPlugIn;
            return HOST_OK;
        });
    return plugIn;
}
