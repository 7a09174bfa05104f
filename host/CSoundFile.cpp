#include "host/CSoundFile.h"

#include "host/CHostFailure.h"

#include <sndfile.h>

#include <algorithm>
#include <cerrno>
#include <cstring>

namespace {

// What went wrong. The system's own words need no "System error" before them.
std::string GetReason(SNDFILE* file) {
    constexpr char System[] = "System error : ";
    const std::string text = sf_strerror(file);
    return text.rfind(System, 0) == 0 ? text.substr(std::strlen(System)) : text;
}

} // namespace

CSoundReader::CSoundReader(const std::string& path) : path_(path), file_(nullptr, sf_close) {
    SF_INFO info = {};
    file_.reset(sf_open(path.c_str(), SFM_READ, &info));
    if (!file_) CheckReadable("sound", path); // the system says more clearly what is wrong
    if (!file_) throw CHostFailure("Can't read the sound " + path + ": " + GetReason(nullptr));
    if (info.samplerate > HighestRate)
        throw CHostFailure("The sound " + path + " has " + std::to_string(info.samplerate) +
                           " Hz, and the plug-ins take " + std::to_string(HighestRate) + " at most");
    if (info.channels > MostChannels)
        throw CHostFailure("The sound " + path + " has " + std::to_string(info.channels) +
                           " channels, and tessel-host takes " + std::to_string(MostChannels) + " at most");
    rate_ = info.samplerate;
    channels_ = info.channels;
    length_ = std::min<long long>(info.frames, 1LL << 48); // what nobody knows is the greatest number
}

int CSoundReader::Read(float* samples, int frames) {
    const int count = static_cast<int>(sf_readf_float(file_.get(), samples, frames));
    if (sf_error(file_.get())) // damaged in the middle
        throw CHostFailure("Can't read the sound " + path_ + ": " + GetReason(file_.get()));
    return count;
}

bool CSoundReader::Rewind() { return sf_seek(file_.get(), 0, SEEK_SET) == 0; }

CSoundWriter::CSoundWriter(const std::string& path, int rate, int channels, long long length)
    : path_(path), target_(path), file_(nullptr, sf_close) {
    constexpr long long MostBytes = 4'294'000'000; // a WAV counts them in 32 bits
    const bool isLong = length > MostBytes / static_cast<long long>(sizeof(float) * channels);
    SF_INFO info = {};
    info.samplerate = rate;
    info.channels = channels;
    info.format = (isLong ? SF_FORMAT_RF64 : SF_FORMAT_WAV) | SF_FORMAT_FLOAT;
    file_.reset(sf_open(target_.GetTemporaryPath().c_str(), SFM_WRITE, &info));
    if (!file_) throw CHostFailure("Can't write the sound " + path + ": " + GetReason(nullptr));
    // The peaks come with the time: without them the same sound gives the same file. An RF64 keeps them.
    sf_command(file_.get(), SFC_SET_ADD_PEAK_CHUNK, nullptr, SF_FALSE);
    if (isLong) sf_command(file_.get(), SFC_RF64_AUTO_DOWNGRADE, nullptr, SF_TRUE);
}

void CSoundWriter::Write(const float* samples, int frames) {
    if (sf_writef_float(file_.get(), samples, frames) != frames)
        throw CHostFailure("Can't write the sound " + path_ + ": " + GetReason(file_.get()));
}

void CSoundWriter::Finish() {
    if (sf_close(file_.release()) != 0 || !target_.Finish())
        throw CHostFailure("Can't write the sound " + path_ + ": " + std::strerror(errno));
}
