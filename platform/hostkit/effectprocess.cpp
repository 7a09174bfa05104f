/*
 * Implements the common part of an effect: its controls, its standard answers to the host and its
 * MIDI nodes. Controls are numbered from 1 in the order in which they are added. A change by the
 * host is stored and then announced to the control, while changes by the plug-in go out through
 * host_, once Initialize has run and a host is set. Incoming MIDI waits in a queue as messages of
 * three bytes until FetchEvents turns them into events in the node's buffer.
 */
#include "hostkit.h"

#include <algorithm>
#include <cstring>

#include <strings.h>

// Copies what fits and always ends it with a zero: "Bypass" becomes "Byp" in a buffer of 4.
// Without room for even the zero, nothing is written.
void CopyHostText(const char* text, char* buffer, int size) {
    if (!buffer || size < 1) return;
    const int length = std::min(static_cast<int>(std::strlen(text ? text : "")), size - 1);
    std::memcpy(buffer, text, length);
    buffer[length] = 0;
}

CPluginControl_OnOff::CPluginControl_OnOff(int32_t id, const char* name, bool isOnByDefault,
                                           bool isAutomatable, const char* offText, const char* onText)
    : id_(id),
      name_(name),
      isOnByDefault_(isOnByDefault),
      isAutomatable_(isAutomatable),
      offText_(offText ? offText : "Off"),
      onText_(onText ? onText : "On") {
    // Qualified, as a constructor can't reach the override of a derived class. It relies on
    // isOnByDefault_, which is set by then.
    SetCurrentValue(CPluginControl_OnOff::GetDefaultValue());
}

int32_t CPluginControl_OnOff::GetDefaultValue() const {
    return isOnByDefault_ ? HOST_CONTROL_MAX : HOST_CONTROL_MIN;
}

// Takes either text in upper or lower case, or 1 and 0. Other input returns false and leaves the
// value as it was.
bool CPluginControl_OnOff::GetValueFromText(const char* text, int32_t& value) const {
    const auto isText = [text](const char* known) { return strcasecmp(text, known) == 0; };
    const bool isOn = isText(onText_.c_str()) || isText("1");
    if (!isOn && !isText(offText_.c_str()) && !isText("0")) return false;
    value = isOn ? HOST_CONTROL_MAX : HOST_CONTROL_MIN;
    return true;
}

// The long form where it fits.
void CPluginControl_OnOff::GetName(int size, char* text) const {
    // A name may hold a long and a short form with a line break between them. For "Master
    // Bypass\nByp" and a size of 4, the 13 characters don't fit and "Byp" is given.
    const std::size_t lineEnd = name_.find('\n');
    const std::string longName = name_.substr(0, lineEnd);
    const bool fits = lineEnd == std::string::npos || static_cast<int>(longName.size()) < size;
    // A name without a line break counts as fitting, so lineEnd + 1 is used only where a break was
    // found; CopyHostText cuts a single name that is too long.
    CopyHostText(fits ? longName.c_str() : name_.c_str() + lineEnd + 1, text, size);
}

// Zero, the middle between the switch's two values, reads as off.
void CPluginControl_OnOff::GetValueText(int32_t value, char* text, int size) const {
    CopyHostText(value > 0 ? onText_.c_str() : offText_.c_str(), text, size);
}

CEffectProcess::~CEffectProcess() = default;

HostError CEffectProcess::Initialize() {
    // Room for a full queue, so that QueueMidi needn't allocate memory when messages arrive.
    midiQueue_.reserve(3 * CEffectMIDIOtherBufferedNode::MAX_EVENTS);
    isInitialized_ = true;
    return HOST_OK;
}
void CEffectProcess::GetViewRect(SHostRect* rect) {
    if (rect) *rect = {};
}
void CEffectProcess::SetViewPort(void* port) { port_ = port; }
HostError CEffectProcess::SetSampleRate(double rate) {
    sampleRate_ = rate;
    return HOST_OK;
}

// Chunks that the plug-in doesn't know hold nothing.
HostError CEffectProcess::GetChunkSize(int32_t, int32_t* size) {
    *size = 0;
    return HOST_OK;
}
HostError CEffectProcess::GetChunk(int32_t, SPlugInChunk*) { return HOST_OK; }
HostError CEffectProcess::SetChunk(int32_t, const SPlugInChunk*) { return HOST_OK; }
// A chunk that isn't known can't differ, so it doesn't count as a change.
HostError CEffectProcess::CompareChunk(const SPlugInChunk*, bool* isEqual) {
    *isEqual = true;
    return HOST_OK;
}

HostError CEffectProcess::GetLatency(int32_t* samples) {
    *samples = 0;
    return HOST_OK;
}

HostError CEffectProcess::OnControlValueChanged(int index, int32_t value) {
    if (index < 1 || index > static_cast<int>(controls_.size())) return HOST_BAD_ARGUMENT;
    CPluginControl& control = *controls_[index - 1];
    // Stored first, so that OnValueChanged already finds the new value in the control.
    control.SetCurrentValue(value);
    control.OnValueChanged(value);
    return HOST_OK;
}

CPlugInView* CEffectProcess::CreateView() { return new CPlugInView; }

// The place in the list decides the number: the first control becomes 1. Another order would give
// the host other controls under the same numbers.
void CEffectProcess::AddControl(std::unique_ptr<CPluginControl> control) {
    controls_.push_back(std::move(control));
}
// The first chunk that is recorded is the one whose ID the host gets.
void CEffectProcess::RecordChunk(int32_t id, const char* name) { chunks_.emplace_back(id, name); }
// Only tells the host and leaves the control itself alone. Values that are set before Initialize
// are not reported.
void CEffectProcess::SetControlValue(int index, int32_t value) {
    if (isInitialized_ && host_) host_->SetControl(index, value);
}
void CEffectProcess::TouchControl(int index) {
    if (isInitialized_ && host_) host_->TouchControl(index);
}
void CEffectProcess::ReleaseControl(int index) {
    if (isInitialized_ && host_) host_->ReleaseControl(index);
}

HostError CEffectProcessMIDI::SetUpMIDI() { return host_ ? host_->RegisterMidi() : HOST_FAILED; }
bool CEffectProcessMIDI::ShutDownMIDI() { return true; }

HostError CEffectMIDINode::Register() {
    return GetHost() ? GetHost()->RegisterMidiNode(name_.c_str(), isInput_) : HOST_FAILED;
}

// Empties the queue into the buffer and returns the number of events. Six queued bytes give two
// events, the second EVENT_SIZE behind the first; all of them carry the same position.
int CEffectMIDIOtherBufferedNode::FetchEvents() {
    std::vector<unsigned char>& queue = GetQueue();
    const int count = static_cast<int>(queue.size()) / 3;
    for (int i = 0; i < count; ++i) {
        char* event = buffer_ + HEADER_SIZE + i * EVENT_SIZE;
        // Clears the bytes that the copies below leave out, such as byte 3 between the message and
        // the position.
        std::memset(event, 0, EVENT_SIZE);
        std::memcpy(event, &queue[3 * i], 3);
        std::memcpy(event + 4, &position_, sizeof position_);
    }
    queue.clear();
    return count;
}

// Without a host the message is dropped. The last argument is not used.
void CEffectMIDIRTASBufferedOutputNode::Send(const unsigned char* message, int length, int) {
    if (GetHost()) GetHost()->SendMidi(message, length);
}
