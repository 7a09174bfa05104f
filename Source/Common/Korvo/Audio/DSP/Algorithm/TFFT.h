// Forward Fourier transform of real samples, for lengths that are a power of two, 4 or more. Without scaling,
//
//     R[k] = sum of a[j] cos(2 pi j k / n),  I[k] = sum of a[j] sin(2 pi j k / n)
//
// and the result takes the place of the samples: R[0], R[n / 2], R[1], I[1], R[2], I[2], ...
#pragma once

#include "Korvo/Audio/DSP/Algorithm/SpectrumKernels.h"
#include "Korvo/Audio/DSP/Algorithm/TWorkVector.h"
#include "Korvo/Containers/IVector.h"

#include <memory>

namespace Korvo::Audio::DSP::Algorithm {

template <class T>
class TFFT : public virtual Containers::ICount {
public:
    int GetCount() const override { return length_; }
    void SetCount(int length) override; // computes the tables, so that a transform allocates nothing
    void RealForward(T* samples);

private:
    struct CNumbers {
        TWorkVector<T> re, im;

        void SetCount(int count);
        void SetPoint(int index, double number, int length); // of `length` points on the unit circle
        CComplexNumbers Get() { return {re.data(), im.data()}; }
    };

    // What transforms of one length have in common; see CTransform.
    struct CTables {
        explicit CTables(int length);

        int rows = 1;
        int columns;
        CNumbers circle, turns, halfCircle;
    };

    int length_ = 0;
    std::shared_ptr<CTables> tables_; // shared
    CNumbers numbers_;
};

} // namespace Korvo::Audio::DSP::Algorithm
