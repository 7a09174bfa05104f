// A plug-in library as the host sees it. The kit inside each library implements these interfaces; exceptions
// of the plug-in come out as error codes.
//
// Threads: everything is called on the host's user-interface thread, but for QueueMidi and Render, which one
// audio thread calls, never during SetSampleRate, Initialize or the destructor. Controls and states may also
// be read and changed on other threads. IEffectHost is called on any thread, until the destructor has ended.
#pragma once

#include "hosttypes.h"

struct HWND__;

// What a plug-in instance tells its host. An implementation must neither wait for the user-interface thread
// nor hold a lock while it calls the plug-in.
class IEffectHost {
public:
    // The plug-in moves one of its controls. The host records it and answers with
    // IPlugInEffect::ControlValueChanged, at once or later.
    virtual void SetControl(int index, int32_t value) = 0;
    // The user takes hold of a control and lets go of it.
    virtual void TouchControl(int index) = 0;
    virtual void ReleaseControl(int index) = 0;
    virtual void SendMidi(const unsigned char* message, int length) = 0;
    // The plug-in asks for services at the host's MIDI nodes.
    virtual HostError RegisterMidi() = 0;
    virtual HostError RegisterMidiNode(const char* name, bool isInput) = 0;
    virtual ~IEffectHost() = default;
};

class IPlugInEffect {
public:
    // In this order, before anything else: the host, the number under which it knows the instance, and how
    // many channels it has.
    virtual void SetHost(IEffectHost* host, uint32_t reference, int inputs, int outputs) = 0;
    virtual HostError SetSampleRate(double rate) = 0;
    virtual HostError CreateControls() = 0;
    virtual HostError Initialize() = 0;

    // Controls count from 1. HOST_BAD_ARGUMENT for one that doesn't exist; its answer is left alone.
    virtual int GetControlCount() const = 0;
    virtual HostError GetControlSteps(int index, int& steps) const = 0; // -1 for a continuous one
    virtual HostError GetControlValue(int index, int32_t& value) const = 0;
    virtual HostError GetControlDefault(int index, int32_t& value) const = 0;
    // Cut to the buffer's size and terminated.
    virtual HostError GetControlName(int index, char* text, int size) const = 0;
    virtual HostError GetControlText(int index, int32_t value, char* text, int size) const = 0;
    // HOST_FAILED for a text that the control can't read; `value` is left alone.
    virtual HostError GetControlValueFromText(int index, const char* text, int32_t& value) const = 0;
    virtual int GetMasterBypass() const = 0; // a control; 0 when there is none
    virtual HostError ControlValueChanged(int index, int32_t value) = 0;

    virtual HostError GetLatency(int32_t& samples) = 0;
    // For the next block, on the thread that renders it. Events beyond the node's room are dropped.
    virtual void QueueMidi(const unsigned char message[3]) = 0;
    virtual HostError Render(float** inputs, float** outputs, int32_t samples) = 0;

    virtual int32_t GetChunkId() const = 0; // of the chunk that holds the plug-in's state; 0 for none
    // The chunk that a thread gets first is the one whose size it has asked for. Later ones are up to date,
    // or HOST_FAILED when they are longer.
    virtual HostError GetChunkSize(int32_t id, int32_t& size) = 0;
    virtual HostError GetChunk(int32_t id, SPlugInChunk& chunk) = 0;
    virtual HostError SetChunk(int32_t id, const SPlugInChunk& chunk) = 0;
    virtual HostError CompareChunk(const SPlugInChunk& chunk, bool& isEqual) = 0;

    virtual HostError GetViewRect(SHostRect& rect) = 0;
    // Makes the view and gives it a port to draw in; null takes the port away and deletes the view.
    virtual HostError SetViewPort(void* port) = 0;
    virtual ~IPlugInEffect() = default;
};

struct SPlugInType {
    int32_t id;
    const char* names; // long, medium and short, each on a line
    int32_t category;
    int inputs, outputs;
    int inputStem, outputStem; // the host's channel formats; -1 for none
};

class IPlugIn {
public:
    virtual const char* GetMaker() const = 0; // the full name and the short one, each on a line
    virtual int32_t GetMakerId() const = 0;
    virtual const char* GetNames() const = 0;
    virtual int GetTypeCount() const = 0;
    virtual SPlugInType GetType(int index) const = 0;
    // Null on failure. The instance must go before the plug-in.
    virtual IPlugInEffect* CreateEffect(int typeIndex) = 0;
    virtual ~IPlugIn() = default;
};

// What every plug-in library exports: its routine table as "_PI_GetRoutineDescriptor", and the plug-in as
// "NewPlugIn" (null on failure), which the host calls between open and close.
struct SRoutineTable {
    int32_t version; // HOST_KIT_VERSION
    HostError (*open)();
    HostError (*close)();
};
constexpr int32_t HOST_KIT_VERSION = 1;
typedef const SRoutineTable* (*TGetRoutineDescriptor)();
typedef IPlugIn* (*TNewPlugIn)();
