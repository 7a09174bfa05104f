#include "host/CSoundFile.h"

#include "host/CHostLibrary.h"

#include <sndfile.h>
#include <unistd.h>

#include <cstdio>

CSoundReader::CSoundReader(const std::string& path) : file_(nullptr, sf_close) {
    SF_INFO info = {};
    file_.reset(sf_open(path.c_str(), SFM_READ, &info));
    if (!file_) throw CHostFailure("Can't read the sound " + path + ": " + sf_strerror(nullptr));
    rate_ = info.samplerate;
    channels_ = info.channels;
}

int CSoundReader::Read(float* samples, int frames) {
    return static_cast<int>(sf_readf_float(file_.get(), samples, frames));
}

CSoundWriter::CSoundWriter(const std::string& path, int rate, int channels)
    : path_(path), temporary_(path + "." + std::to_string(getpid()) + ".part"), file_(nullptr, sf_close) {
    SF_INFO info = {};
    info.samplerate = rate;
    info.channels = channels;
    info.format = SF_FORMAT_WAV | SF_FORMAT_FLOAT;
    file_.reset(sf_open(temporary_.c_str(), SFM_WRITE, &info));
    if (!file_) throw CHostFailure("Can't write the sound " + path + ": " + sf_strerror(nullptr));
    sf_command(file_.get(), SFC_SET_ADD_PEAK_CHUNK, nullptr,
               SF_FALSE); // holds the time: the same sound gives the same file
}

CSoundWriter::~CSoundWriter() {
    if (file_) std::remove(temporary_.c_str());
}

void CSoundWriter::Write(const float* samples, int frames) {
    if (sf_writef_float(file_.get(), samples, frames) != frames)
        throw CHostFailure("Can't write the sound " + path_ + ": " + sf_strerror(file_.get()));
}

void CSoundWriter::Finish() {
    const bool isWritten =
        sf_close(file_.release()) == 0 && std::rename(temporary_.c_str(), path_.c_str()) == 0;
    if (isWritten) return;
    std::remove(temporary_.c_str());
    throw CHostFailure("Can't write the sound " + path_);
}
