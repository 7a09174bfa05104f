#include "runtime.h"

#include <locale.h>
#include <stdlib.h>
#include <unistd.h>

_locale_t _create_locale(int, const char* name) { return newlocale(LC_ALL_MASK, name, nullptr); }

int _vscprintf_l(const char* format, _locale_t locale, va_list arguments) {
    return _vsnprintf_l(nullptr, 0, format, locale, arguments);
}

int _vsnprintf_l(char* text, size_t size, const char* format, _locale_t locale, va_list arguments) {
    const locale_t previous = uselocale(locale); // of this thread
    const int length = std::vsnprintf(text, size, format, arguments);
    uselocale(previous);
    return length;
}

double _strtod_l(const char* text, char** end, _locale_t locale) { return strtod_l(text, end, locale); }

int _fileno(std::FILE* file) { return fileno(file); }

int _commit(int file) { return fsync(file); }
