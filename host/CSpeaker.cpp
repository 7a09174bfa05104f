#include "host/CSpeaker.h"

#include <alsa/asoundlib.h>
#include <dlfcn.h>
#include <pulse/introspect.h>
#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <thread>

namespace {

// The least that the device takes at once. Two blocks more wait for it: few enough for a knob to be heard at
// once, enough for a busy machine.
constexpr double BlockSeconds = 0.02;
constexpr int MostChannels = 8;
constexpr std::chrono::seconds BetweenTries(2);

// A power of two, as sound systems like it.
Uint16 GetDeviceBlock(double rate) {
    int samples = 32;
    while (samples < rate * BlockSeconds)
        samples *= 2;
    return static_cast<Uint16>(samples);
}

// Without a device, ALSA would fill the terminal with what it has looked for.
void KeepStill(const char*, int, const char*, int, const char*, ...) {}

} // namespace

// SDL asks PulseAudio for the names of its default devices, and crashes when there are none: the names are
// null then. It finds this function before PulseAudio's own, and gets empty ones.
extern "C" __attribute__((visibility("default"))) pa_operation*
pa_context_get_server_info(pa_context* server, pa_server_info_cb_t answer, void* data) {
    struct SQuestion {
        pa_server_info_cb_t answer;
        void* data;
    };
    static const auto ask = reinterpret_cast<decltype(&pa_context_get_server_info)>(
        dlsym(RTLD_NEXT, "pa_context_get_server_info"));
    const auto passOn = [](pa_context* context, const pa_server_info* info, void* data) {
        const std::unique_ptr<SQuestion> question(static_cast<SQuestion*>(data));
        pa_server_info named = info ? *info : pa_server_info{};
        for (const char** name : {&named.default_sink_name, &named.default_source_name})
            if (!*name) *name = "";
        question->answer(context, &named, question->data);
    };
    return ask(server, passOn, new SQuestion{answer, data});
}

CSpeaker::CSpeaker(double rate, int channels, std::ostream& log)
    : rate_(rate),
      channels_(channels),
      heard_(channels > MostChannels ? 2 : channels),
      log_(log),
      due_(CClock::now()) {
    Open();
}

CSpeaker::~CSpeaker() { Close(); }

// The sound system is started anew each time: another one may have come since. Only its own part of SDL: the
// viewer's thread starts and ends others meanwhile.
void CSpeaker::Open() {
    Close();
    snd_lib_error_set_handler(KeepStill);
    // The default device may be one that no list has, such as one of ~/.asoundrc.
    if (SDL_AudioInit(nullptr) == 0) {
        SDL_AudioSpec wanted = {};
        wanted.freq = static_cast<int>(std::lround(rate_));
        wanted.format = AUDIO_F32SYS;
        wanted.channels = static_cast<Uint8>(heard_);
        wanted.samples = GetDeviceBlock(rate_);
        device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0); // which converts what it can't play
        if (device_) SDL_PauseAudioDevice(device_, 0);
    }
    const std::string reason = device_ ? "" : SDL_GetError();
    if (!device_ && reason != reason_) log_ << "tessel-host: No sound is heard: " << reason << std::endl;
    reason_ = reason;
    nextTry_ = CClock::now() + BetweenTries;
}

void CSpeaker::Close() {
    if (device_) SDL_CloseAudioDevice(device_);
    device_ = 0;
    SDL_AudioQuit();
}

bool CSpeaker::IsPlaying() const {
    return device_ && SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_PLAYING; // it may be unplugged
}

void CSpeaker::Queue(const float* samples, int count) {
    if (heard_ < channels_) {
        heardSamples_.clear();
        for (int i = 0; i < count; ++i)
            heardSamples_.insert(heardSamples_.end(), samples + i * channels_,
                                 samples + i * channels_ + heard_);
        samples = heardSamples_.data();
    }
    SDL_QueueAudio(device_, samples, static_cast<Uint32>(count * heard_ * sizeof(float)));
}

void CSpeaker::Play(const float* samples, int count) {
    if (!isUrgent_) SDL_SetThreadPriority(SDL_THREAD_PRIORITY_TIME_CRITICAL);
    isUrgent_ = true;
    if (!IsPlaying() && CClock::now() >= nextTry_) Open();
    if (IsPlaying()) {
        const std::size_t waiting = 2 * GetDeviceBlock(rate_) * heard_ * sizeof(float);
        Queue(samples, count);
        while (SDL_GetQueuedAudioSize(device_) > waiting && IsPlaying())
            SDL_Delay(1);
        due_ = CClock::now();
        return;
    }
    due_ += std::chrono::duration_cast<CClock::duration>(std::chrono::duration<double>(count / rate_));
    std::this_thread::sleep_until(due_);
}
