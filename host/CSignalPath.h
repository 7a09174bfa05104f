// The way of a sound through a plug-in: from its file, or silence, through as many instances as it has groups
// of channels, and back together. One thread renders; the instances stand to others as CHostInstance says.
#pragma once

#include "host/CHostInstance.h"
#include "host/CSoundFile.h"
#include "host/SPlayOptions.h"

class CSignalPath {
public:
    // The library must outlive it; the reader is null for silence. Throws CHostFailure.
    CSignalPath(const CHostLibrary& library, std::unique_ptr<CSoundReader> reader,
                const SPlayOptions& options);

    // The others follow the first one's controls.
    const std::vector<std::unique_ptr<CHostInstance>>& GetInstances() const { return instances_; }
    double GetRate() const { return rate_; }
    long long GetTime(double seconds) const; // in samples
    long long GetLength() const;             // the same; at most
    int GetOutputChannels() const { return outputChannels_; }

    // The next samples of the file, and then of the silence that goes on after it. Answers how many there
    // were: 0 at the end.
    int Render(int wanted);
    // The same, but at the end it begins again.
    int RenderForEver(int wanted);
    const float* GetResult() const { return result_.data(); } // all channels interleaved

private:
    // Samples for each channel by itself, as plug-ins take them.
    struct SBlock {
        SBlock(int channels, int samples);
        std::vector<std::vector<float>> channels;
        std::vector<float*> pointers;
    };

    void RenderSource(int samples);

    std::unique_ptr<CSoundReader> reader_;
    const double rate_;
    const int inputs_, channels_;
    const long long tail_;
    long long tailLeft_;
    std::vector<std::unique_ptr<CHostInstance>> instances_;
    const int outputs_, outputChannels_;
    std::vector<float> source_, result_;
    SBlock in_, out_;
};
