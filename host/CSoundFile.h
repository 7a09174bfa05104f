// Sound from and into files, all channels interleaved.
#pragma once

#include <memory>
#include <string>

typedef struct sf_private_tag SNDFILE;

class CSoundReader {
public:
    explicit CSoundReader(const std::string& path); // throws CHostFailure
    int GetRate() const { return rate_; }
    int GetChannels() const { return channels_; }
    int Read(float* samples, int frames); // answers how many there were

private:
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file_;
    int rate_, channels_;
};

// A WAV of 32-bit floats. It gets its name only when it is complete: whatever stood there before stays until
// then.
class CSoundWriter {
public:
    CSoundWriter(const std::string& path, int rate, int channels); // throws CHostFailure
    ~CSoundWriter();
    void Write(const float* samples, int frames);
    void Finish();

private:
    std::string path_, temporary_;
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file_;
};
