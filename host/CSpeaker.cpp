#include "host/CSpeaker.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <thread>

namespace {

// Samples that wait: few enough for a knob to be heard at once.
constexpr int DeviceBlock = 1024, Waiting = 2 * DeviceBlock;

} // namespace

CSpeaker::CSpeaker(double rate, int channels) : rate_(rate), channels_(channels) {
    hasAudio_ = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (!hasAudio_ || SDL_GetNumAudioDevices(0) == 0) return; // trying all the same would fill the terminal
    SDL_AudioSpec wanted = {};
    wanted.freq = static_cast<int>(std::lround(rate));
    wanted.format = AUDIO_F32SYS;
    wanted.channels = static_cast<Uint8>(std::min(channels, 255));
    wanted.samples = DeviceBlock;
    device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0); // which converts what it can't play
    if (device_) SDL_PauseAudioDevice(device_, 0);
}

CSpeaker::~CSpeaker() {
    if (device_) SDL_CloseAudioDevice(device_);
    if (hasAudio_) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void CSpeaker::Play(const float* samples, int count) {
    const auto isPlaying = [this] {
        return device_ && SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_PLAYING; // it may be unplugged
    };
    if (isPlaying()) {
        const auto frame = static_cast<Uint32>(sizeof(float) * channels_);
        SDL_QueueAudio(device_, samples, count * frame);
        while (SDL_GetQueuedAudioSize(device_) > Waiting * frame && isPlaying())
            SDL_Delay(1);
        due_ = CClock::now();
        return;
    }
    due_ += std::chrono::duration_cast<CClock::duration>(std::chrono::duration<double>(count / rate_));
    std::this_thread::sleep_until(due_);
}
