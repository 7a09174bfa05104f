// The whole process in a locale with a decimal comma, as a host may leave it.
#pragma once

#include <clocale>
#include <cstdlib>
#include <stdexcept>
#include <string>

class CommaLocale {
public:
    // "ps_AF.UTF-8" has a decimal point of two bytes.
    explicit CommaLocale(const char* name = "de_DE.UTF-8")
        : name_(name), previous_(std::setlocale(LC_ALL, nullptr)) {
        setenv("LOCPATH", TEST_LOCALES, 1);
        if (!std::setlocale(LC_ALL, name)) throw std::runtime_error("The test's locale is missing");
    }
    ~CommaLocale() { std::setlocale(LC_ALL, previous_.c_str()); }
    CommaLocale(const CommaLocale&) = delete;
    CommaLocale& operator=(const CommaLocale&) = delete;

    bool IsInForce() const { return std::setlocale(LC_ALL, nullptr) == name_; }

private:
    std::string name_, previous_;
};
