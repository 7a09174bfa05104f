/*
 * Prepares the tables and work space for a transform of n real samples and leaves the arithmetic
 * to the spectrum kernels. SetCount has to come before RealForward, which reads the tables; these
 * are shared by length, while the work numbers belong to each instance.
 */
#include "Korvo/Audio/DSP/Algorithm/TFFT.h"

#include "Korvo/Audio/DSP/Algorithm/GetSharedTables.h"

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
TFFT<T>::CTables::CTables(int length) {
    const int half = length / 2;
    // The smallest power of two whose square reaches half: length 32 gives 4 rows by 4 columns,
    // length 16 gives 4 by 2.
    while (rows * rows < half)
        rows *= 2;
    columns = half / rows;

    circle.SetCount(rows);
    for (int i = 0; i < rows; ++i)
        circle.SetPoint(i, i, rows);
    turns.SetCount(half);
    // Index i means row i / columns and column i % columns; the angle is their product in steps of
    // 1 / half of a circle.
    for (int i = 0; i < half; ++i)
        turns.SetPoint(i, static_cast<double>(i / columns) * (i % columns), half);
    halfCircle.SetCount(half / 2 + 1);
    // Runs from 0 to a quarter turn with both ends, so length 16 gives 5 points.
    for (int i = 0; i <= half / 2; ++i)
        halfCircle.SetPoint(i, i, length);
}

template <class T>
void TFFT<T>::SetCount(int length) {
    if (length == length_) return;
    length_ = length;
    tables_ = GetSharedTables<CTables>(length);
    numbers_.SetCount(length / 2);
}

template <class T>
void TFFT<T>::RealForward(T* samples) {
    GetSpectrumKernels().transform({length_, tables_->rows, tables_->columns, tables_->circle.Get(),
                                    tables_->turns.Get(), tables_->halfCircle.Get(), numbers_.Get()},
                                   samples);
}

template class TFFT<double>;

} // namespace Korvo::Audio::DSP::Algorithm
