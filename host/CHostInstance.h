// One instance of a plug-in, treated as a host treats it: made, told its place, given controls and defaults,
// and only then a state.
//
// Threads: one thread renders; the others call everything else, but neither SetSampleRate nor the destructor
// while a block is being rendered.
// Nobody deletes one while messages are dispatched: a menu or a dialog of its editor may be waiting beneath.
#pragma once

#include "host/CHostLibrary.h"

#include <array>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

// How the host behaves; tests make it awkward.
struct SHostSettings {
    double rate = 44100;
    int inputs = -1, outputs = -1; // -1: what the plug-in declares
    bool echoesAtOnce = true;      // or when Echo is called
    bool logsControls = false;
    HostError midi = HOST_OK; // what the MIDI service answers
    bool acceptsMidiInput = true, acceptsMidiOutput = true;
};

class CHostInstance : private IEffectHost {
public:
    // The library must outlive it. Throws CHostFailure.
    CHostInstance(const CHostLibrary& library, const SHostSettings& settings = {});
    ~CHostInstance() override;
    CHostInstance(const CHostInstance&) = delete;
    CHostInstance& operator=(const CHostInstance&) = delete;

    IPlugInEffect& GetEffect() const { return *effect_; }
    int GetInputs() const { return settings_.inputs; }
    int GetOutputs() const { return settings_.outputs; }
    void SetSampleRate(double rate);

    int GetControlCount() const { return effect_->GetControlCount(); }
    std::string GetControlName(int index) const;
    std::string GetControlText(int index) const;
    // False for a text that the control can't read, and for a number beyond its ends.
    bool TakesText(int index, const std::string& text) const;
    std::string GetControlChoices(int index) const; // the texts of all steps, or of both ends
    int32_t GetControlDefault(int index) const;
    int GetControlSteps(int index) const;                   // -1 for a continuous one
    int FindControl(const std::string& nameOrNumber) const; // 0 when there is none
    // As a user of the host moves a control.
    void MoveControl(int index, int32_t value);
    // False, and nothing moves, for a text that the control can't read.
    bool MoveControlToText(int index, const std::string& text);
    // From now on the other one's controls go where this one's go, whoever moves them: the user, the editor,
    // MIDI or a state. It must live as long as this one is used, and leads nobody itself.
    void Lead(CHostInstance& follower) { followers_.push_back(&follower); }

    // The buffers hold `samples` samples for each of the host's channels.
    void Render(float** inputs, float** outputs, int samples);
    void QueueMidi(const unsigned char message[3]); // for the next block

    // The text that stands in a project. Empty when the plug-in can't give it.
    std::string SaveState();
    bool LoadState(const std::string& text);
    bool IsStateEqual(const std::string& text);

    // The editor, in a window of the host. Null closes it.
    void ShowEditor(void* nativeWindow, SHostPoint portOrigin = {0, 0});
    int GetResizeRequests() const { return resizeRequests_; }

    // What the plug-in told the host, with the thread it did it on. Only kept when the settings ask for it.
    struct SControlEvent {
        enum EKind { Write, Touch, Release } kind;
        int index;
        int32_t value;
        std::thread::id thread;
    };
    std::vector<SControlEvent> TakeControlEvents();
    std::vector<std::array<unsigned char, 3>> TakeMidiOutput();
    void Echo(); // what wasn't echoed at once

private:
    void SetControl(int index, int32_t value) override;
    void TouchControl(int index) override {
        Log({SControlEvent::Touch, index, 0, std::this_thread::get_id()});
    }
    void ReleaseControl(int index) override {
        Log({SControlEvent::Release, index, 0, std::this_thread::get_id()});
    }
    void SendMidi(const unsigned char* message, int length) override;
    HostError RegisterMidi() override { return settings_.midi; }
    HostError RegisterMidiNode(const char* name, bool isInput) override;
    void Log(const SControlEvent& event);

    std::vector<CHostInstance*> followers_;
    SHostSettings settings_;
    uint32_t reference_;
    IPlugInEffect* effect_;
    int port_ = 0; // its address is the port
    void* editorWindow_ = nullptr;
    SHostPoint portOrigin_{};
    int resizeRequests_ = 0;

    std::mutex logLock_; // never held while the plug-in is called
    std::vector<SControlEvent> controlEvents_;
    std::vector<std::pair<int, int32_t>> toEcho_;
    std::vector<std::array<unsigned char, 3>> midiInput_, midiOutput_;

    // The same one. It goes first: until it is gone, its threads may still call and use all the others.
    std::unique_ptr<IPlugInEffect> ownedEffect_;
};
