#include "host/CTerminalOutput.h"

#include <codepage.h>

std::streamsize CTerminalOutput::xsputn(const char* text, std::streamsize length) {
    const std::string clean = CodePage::ToTerminal(std::string(text, length));
    const auto cleanLength = static_cast<std::streamsize>(clean.size());
    return target_->sputn(clean.data(), cleanLength) == cleanLength ? length : 0;
}

int CTerminalOutput::overflow(int character) {
    if (character == traits_type::eof()) return 0;
    const char text = static_cast<char>(character);
    return xsputn(&text, 1) == 1 ? traits_type::not_eof(character) : traits_type::eof();
}
