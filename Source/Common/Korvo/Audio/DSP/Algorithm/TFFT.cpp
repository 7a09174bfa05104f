#include "Korvo/Audio/DSP/Algorithm/TFFT.h"

#include <cmath>

namespace Korvo::Audio::DSP::Algorithm {

template <class T>
void TFFT<T>::CNumbers::SetCount(int count) {
    re.resize(static_cast<std::size_t>(count));
    im.resize(static_cast<std::size_t>(count));
}

template <class T>
void TFFT<T>::CNumbers::SetPoint(int index, double number, int length) {
    const double angle = 2 * 3.14159265358979323846 * number / length;
    re[static_cast<std::size_t>(index)] = std::cos(angle);
    im[static_cast<std::size_t>(index)] = std::sin(angle);
}

template <class T>
void TFFT<T>::SetCount(int length) {
    if (length == length_) return;
    length_ = length;
    const int half = length / 2;
    rows_ = 1;
    while (rows_ * rows_ < half)
        rows_ *= 2;
    columns_ = half / rows_;

    circle_.SetCount(rows_);
    for (int i = 0; i < rows_; ++i)
        circle_.SetPoint(i, i, rows_);
    turns_.SetCount(half);
    for (int i = 0; i < half; ++i)
        turns_.SetPoint(i, static_cast<double>(i / columns_) * (i % columns_), half);
    halfCircle_.SetCount(half / 2 + 1);
    for (int i = 0; i <= half / 2; ++i)
        halfCircle_.SetPoint(i, i, length);
    numbers_.SetCount(half);
    scratch_.SetCount(half);
}

template <class T>
void TFFT<T>::RealForward(T* samples) {
    GetSpectrumKernels().transform({length_, rows_, columns_, circle_.Get(), turns_.Get(), halfCircle_.Get(),
                                    numbers_.Get(), scratch_.Get()},
                                   samples);
}

template class TFFT<double>;

} // namespace Korvo::Audio::DSP::Algorithm
