// For as long as it lives, the run-time library of this thread reads and writes numbers with a decimal point.
// Element handlers run inside one, those of collection items that are made later included.
#pragma once

#include <clocale>
#include <locale.h>

namespace Korvo::SkinEngine {

class CClassicNumbers {
public:
    CClassicNumbers() : classic_(newlocale(LC_ALL_MASK, "C", nullptr)), previous_(uselocale(classic_)) {}
    ~CClassicNumbers() {
        uselocale(previous_);
        freelocale(classic_);
    }
    CClassicNumbers(const CClassicNumbers&) = delete;
    CClassicNumbers& operator=(const CClassicNumbers&) = delete;

private:
    locale_t classic_;
    locale_t previous_;
};

} // namespace Korvo::SkinEngine
