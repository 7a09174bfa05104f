#include "Korvo/Serialization/CXmlDocHolder.h"

#include <tinyxml.h>

namespace Korvo::Serialization {

namespace {

// Texts keep their white space. The setting belongs to the whole process, so others may change it too.
bool KeepWhiteSpace() {
    if (TiXmlBase::IsWhiteSpaceCondensed()) TiXmlBase::SetCondenseWhiteSpace(false);
    return true;
}

// While the library is loaded: later, several threads read the setting.
[[maybe_unused]] const bool isKeptFromTheStart = KeepWhiteSpace();

} // namespace

CXmlDocHolder::CXmlDocHolder() {
    KeepWhiteSpace();
    ForgetDocument();
}
CXmlDocHolder::~CXmlDocHolder() = default;

void CXmlDocHolder::ForgetDocument() {
    document_ = std::make_unique<TiXmlDocument>();
    document_->SetTabSize(0); // nobody asks for rows and columns
}

} // namespace Korvo::Serialization
