#include "host/CHostInstance.h"

#include "platform/hostkit/hostengine.h"

#include <algorithm>
#include <atomic>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>

namespace {

constexpr int TextSize = 256;

// The engine knows instances by numbers that fit into 32 bits.
std::mutex instancesLock;
std::map<uint32_t, CHostInstance*> instances;
uint32_t lastReference = 0;

// The number that a control's text begins with, such as "1.5 kHz" or "12 000". Not a number for a name.
double ReadNumber(std::string text) {
    text.erase(std::remove(text.begin(), text.end(), ' '), text.end());
    const char* start = text.c_str() + (text[0] == '+');
    double number = 0;
    const auto result = std::from_chars(start, text.c_str() + text.size(), number);
    if (result.ec != std::errc()) return std::numeric_limits<double>::quiet_NaN();
    return *result.ptr == 'k' || *result.ptr == 'K' ? number * 1000 : number;
}

} // namespace

CHostInstance::CHostInstance(const CHostLibrary& library, const SHostSettings& settings)
    : settings_(settings) {
    const SPlugInType type = library.GetPlugIn().GetType(0);
    if (settings_.inputs < 0) settings_.inputs = type.inputs;
    if (settings_.outputs < 0) settings_.outputs = type.outputs;
    {
        std::lock_guard<std::mutex> lock(instancesLock);
        reference_ = ++lastReference;
    }
    ownedEffect_.reset(library.GetPlugIn().CreateEffect(0));
    effect_ = ownedEffect_.get();
    if (!effect_) throw CHostFailure("The plug-in can't make an instance");
    effect_->SetHost(this, reference_, settings_.inputs, settings_.outputs);
    effect_->SetSampleRate(settings_.rate);
    const HostError controls = effect_->CreateControls();
    if (controls != HOST_OK && controls != settings_.midi)
        throw CHostFailure("The plug-in can't make its controls (error " + std::to_string(controls) + ")");
    if (effect_->Initialize() != HOST_OK) throw CHostFailure("The plug-in can't start");
    std::lock_guard<std::mutex> lock(instancesLock); // only now: one that fails has no destructor
    instances[reference_] = this;
}

CHostInstance::~CHostInstance() {
    if (editorWindow_) ShowEditor(nullptr);
    std::lock_guard<std::mutex> lock(instancesLock);
    instances.erase(reference_);
}

void CHostInstance::SetSampleRate(double rate) {
    settings_.rate = rate;
    effect_->SetSampleRate(rate);
}

std::string CHostInstance::GetControlName(int index) const {
    char name[TextSize] = "";
    effect_->GetControlName(index, name, sizeof name);
    return name;
}

std::string CHostInstance::GetControlText(int index) const {
    char text[TextSize] = "";
    int32_t value = 0;
    if (effect_->GetControlValue(index, value) == HOST_OK)
        effect_->GetControlText(index, value, text, sizeof text);
    return text;
}

std::string CHostInstance::GetControlChoices(int index) const {
    constexpr int MostListed = 32;
    constexpr double Lowest = HOST_CONTROL_MIN, Highest = HOST_CONTROL_MAX;
    const int steps = GetControlSteps(index);
    const bool isList = steps > 1 && steps <= MostListed;
    const int last = isList ? steps - 1 : 1;
    std::string choices;
    for (int i = 0; i <= last; ++i) {
        char text[TextSize] = "";
        const double value = Lowest + i * ((Highest - Lowest) / last);
        effect_->GetControlText(index, static_cast<int32_t>(std::llround(value)), text, sizeof text);
        choices += (i == 0 ? "" : isList ? ", " : " to ") + std::string(text);
    }
    return choices;
}

int32_t CHostInstance::GetControlDefault(int index) const {
    int32_t value = 0;
    effect_->GetControlDefault(index, value);
    return value;
}

int CHostInstance::GetControlSteps(int index) const {
    int steps = -1;
    effect_->GetControlSteps(index, steps);
    return steps;
}

int CHostInstance::FindControl(const std::string& nameOrNumber) const {
    for (int i = 1; i <= GetControlCount(); ++i)
        if (GetControlName(i) == nameOrNumber) return i;
    if (nameOrNumber.find_first_not_of("0123456789") != std::string::npos || nameOrNumber.size() > 6)
        return 0;
    const int number = std::atoi(nameOrNumber.c_str());
    return number <= GetControlCount() ? number : 0;
}

void CHostInstance::MoveControl(int index, int32_t value) {
    effect_->ControlValueChanged(index, value);
    for (CHostInstance* follower : followers_)
        follower->MoveControl(index, value);
}

bool CHostInstance::TakesText(int index, const std::string& text) const {
    int32_t value;
    if (effect_->GetControlValueFromText(index, text.c_str(), value) != HOST_OK) return false;
    // Plug-ins bring numbers into the control's range without a word.
    if (value != HOST_CONTROL_MIN && value != HOST_CONTROL_MAX) return true;
    char end[TextSize] = "";
    effect_->GetControlText(index, value, end, sizeof end);
    const double beyond = ReadNumber(text) - ReadNumber(end);
    return !(value == HOST_CONTROL_MAX ? beyond > 0 : beyond < 0);
}

bool CHostInstance::MoveControlToText(int index, const std::string& text) {
    int32_t value;
    if (effect_->GetControlValueFromText(index, text.c_str(), value) != HOST_OK) return false;
    MoveControl(index, value);
    return true;
}

void CHostInstance::QueueMidi(const unsigned char message[3]) {
    std::lock_guard<std::mutex> lock(logLock_);
    midiInput_.push_back({message[0], message[1], message[2]});
}

void CHostInstance::Render(float** inputs, float** outputs, int samples) {
    std::vector<std::array<unsigned char, 3>> messages;
    {
        std::lock_guard<std::mutex> lock(logLock_);
        messages.swap(midiInput_);
    }
    for (const auto& message : messages)
        effect_->QueueMidi(message.data());
    for (int i = 0; i < settings_.outputs; ++i)
        std::memset(outputs[i], 0, sizeof(float) * samples);
    effect_->Render(inputs, outputs, samples);
}

std::string CHostInstance::SaveState() {
    const int32_t id = effect_->GetChunkId();
    int32_t size = 0;
    if (effect_->GetChunkSize(id, size) != HOST_OK || size <= HOST_CHUNK_HEADER) return {};
    std::vector<char> bytes(size + 1); // one more, so that the text ends whatever the plug-in wrote
    auto& chunk = *reinterpret_cast<SPlugInChunk*>(bytes.data());
    chunk.size = size;
    chunk.id = id;
    return effect_->GetChunk(id, chunk) == HOST_OK ? chunk.data : std::string();
}

namespace {

std::vector<char> MakeStateChunk(int32_t id, const std::string& text) {
    const int32_t size = HOST_CHUNK_HEADER + static_cast<int32_t>(text.size()) + 1;
    std::vector<char> bytes(std::max<std::size_t>(size, sizeof(SPlugInChunk)));
    auto& chunk = *reinterpret_cast<SPlugInChunk*>(bytes.data());
    chunk.size = size;
    chunk.id = id;
    std::memcpy(bytes.data() + HOST_CHUNK_HEADER, text.data(), text.size());
    return bytes;
}

} // namespace

bool CHostInstance::LoadState(const std::string& text) {
    const std::vector<char> chunk = MakeStateChunk(effect_->GetChunkId(), text);
    const auto& header = reinterpret_cast<const SPlugInChunk&>(*chunk.data());
    return effect_->SetChunk(header.id, header) == HOST_OK;
}

bool CHostInstance::IsStateEqual(const std::string& text) {
    const std::vector<char> chunk = MakeStateChunk(effect_->GetChunkId(), text);
    bool isEqual = false;
    return effect_->CompareChunk(reinterpret_cast<const SPlugInChunk&>(*chunk.data()), isEqual) == HOST_OK &&
           isEqual;
}

void CHostInstance::ShowEditor(void* nativeWindow, SHostPoint portOrigin) {
    editorWindow_ = nativeWindow;
    portOrigin_ = portOrigin;
    SHostEngine engine = {};
    engine.user = this;
    engine.getNativeWindow = [](void* user) {
        return static_cast<HWND>(static_cast<CHostInstance*>(user)->editorWindow_);
    };
    engine.getPortOrigin = [](void* user, void*, SHostPoint* origin) {
        *origin = static_cast<CHostInstance*>(user)->portOrigin_;
    };
    engine.resizeWindow = [](void*, uint32_t reference) {
        std::lock_guard<std::mutex> lock(instancesLock);
        const auto instance = instances.find(reference);
        if (instance != instances.end()) ++instance->second->resizeRequests_;
    };
    SetHostEngine(&engine);
    effect_->SetViewPort(nativeWindow ? &port_ : nullptr);
}

void CHostInstance::SetControl(int index, int32_t value) {
    Log({SControlEvent::Write, index, value, std::this_thread::get_id()});
    if (settings_.echoesAtOnce) {
        MoveControl(index, value);
        return;
    }
    std::lock_guard<std::mutex> lock(logLock_);
    toEcho_.emplace_back(index, value);
}

void CHostInstance::Echo() {
    std::vector<std::pair<int, int32_t>> values;
    {
        std::lock_guard<std::mutex> lock(logLock_);
        values.swap(toEcho_);
    }
    for (const auto& [index, value] : values)
        MoveControl(index, value);
}

void CHostInstance::SendMidi(const unsigned char* message, int length) {
    std::array<unsigned char, 3> event{};
    std::memcpy(event.data(), message, std::min(length, 3));
    std::lock_guard<std::mutex> lock(logLock_);
    midiOutput_.push_back(event);
}

HostError CHostInstance::RegisterMidiNode(const char*, bool isInput) {
    return (isInput ? settings_.acceptsMidiInput : settings_.acceptsMidiOutput) ? HOST_OK : HOST_FAILED;
}

void CHostInstance::Log(const SControlEvent& event) {
    if (!settings_.logsControls) return;
    std::lock_guard<std::mutex> lock(logLock_);
    controlEvents_.push_back(event);
}

std::vector<CHostInstance::SControlEvent> CHostInstance::TakeControlEvents() {
    std::lock_guard<std::mutex> lock(logLock_);
    return std::move(controlEvents_);
}

std::vector<std::array<unsigned char, 3>> CHostInstance::TakeMidiOutput() {
    std::lock_guard<std::mutex> lock(logLock_);
    return std::move(midiOutput_);
}
