// Sound from and into files, all channels interleaved.
#pragma once

#include "host/CResultFile.h"

#include <memory>

typedef struct sf_private_tag SNDFILE;

constexpr int HighestRate = 768000; // in Hz
constexpr int MostChannels = 128;   // each, or each pair, takes an instance of the plug-in

class CSoundReader {
public:
    explicit CSoundReader(const std::string& path); // throws CHostFailure
    int GetRate() const { return rate_; }
    int GetChannels() const { return channels_; }
    long long GetLength() const { return length_; } // in frames; at most, where the sound comes from a pipe
    int Read(float* samples, int frames);           // answers how many there were; throws CHostFailure
    bool Rewind();                                  // false for what can't be read twice

private:
    std::string path_;
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file_;
    int rate_, channels_;
    long long length_;
};

// A WAV of 32-bit floats, there only when it is complete.
class CSoundWriter {
public:
    // Where more frames may come than a WAV can count, `length` says so: the file becomes an RF64 when they
    // do. Throws CHostFailure.
    CSoundWriter(const std::string& path, int rate, int channels, long long length = 0);
    void Write(const float* samples, int frames);
    void Finish();

private:
    std::string path_;
    CResultFile target_;
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file_;
};
