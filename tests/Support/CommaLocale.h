// The whole process in a locale with a decimal comma, as a host may leave it.
#pragma once

#include <clocale>
#include <cstdlib>
#include <cstring>
#include <stdexcept>
#include <string>

class CommaLocale {
public:
    CommaLocale() : previous_(std::setlocale(LC_ALL, nullptr)) {
        setenv("LOCPATH", TEST_LOCALES, 1);
        if (!std::setlocale(LC_ALL, Name)) throw std::runtime_error("The test's locale is missing");
    }
    ~CommaLocale() { std::setlocale(LC_ALL, previous_.c_str()); }
    CommaLocale(const CommaLocale&) = delete;
    CommaLocale& operator=(const CommaLocale&) = delete;

    bool IsInForce() const { return std::strcmp(std::setlocale(LC_ALL, nullptr), Name) == 0; }

private:
    static constexpr const char* Name = "de_DE.UTF-8";
    std::string previous_;
};
