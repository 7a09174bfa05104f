#include "Korvo/SkinEngine/COpenUrlFunctionWrapperCommand.h"

#include <shellapi.h>

#include <cstring>

namespace Korvo::SkinEngine {

bool IsLiteralAddress(const char* text) {
    const std::size_t length = std::strlen(text);
    return length >= 2 && text[0] == '\'' && text[length - 1] == '\'';
}

void COpenUrlFunctionWrapperCommand::Execute() {
    if (address_) ShellExecuteA(nullptr, "open", address_->GetValue(), nullptr, nullptr, SW_SHOWNORMAL);
}

} // namespace Korvo::SkinEngine
