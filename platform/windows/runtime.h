// What Windows' run-time library has and the standard one lacks. There it stands in io.h, locale.h, stdio.h
// and stdlib.h.
#pragma once

#include "windef.h"

#include <cstdarg>
#include <cstddef>
#include <cstdio>

// --- Numbers as a given locale writes them, whatever the host has set ---

typedef struct __locale_struct* _locale_t;
WINDOWS_API _locale_t _create_locale(int category, const char* name);
// The length of the text that the next one writes.
WINDOWS_API int _vscprintf_l(const char* format, _locale_t locale, va_list arguments);
WINDOWS_API int _vsnprintf_l(char* text, size_t size, const char* format, _locale_t locale,
                             va_list arguments);
WINDOWS_API double _strtod_l(const char* text, char** end, _locale_t locale);

// --- Files ---

WINDOWS_API int _fileno(std::FILE* file);
// Returns 0 when all that was written is on the disk.
WINDOWS_API int _commit(int file);
