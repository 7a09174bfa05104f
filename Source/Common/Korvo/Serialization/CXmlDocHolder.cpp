#include "Korvo/Serialization/CXmlDocHolder.h"

#include <tinyxml.h>

namespace Korvo::Serialization {

CXmlDocHolder::CXmlDocHolder() {
    // Texts keep their white space. The setting belongs to the whole process, so others may change it too.
    if (TiXmlBase::IsWhiteSpaceCondensed()) TiXmlBase::SetCondenseWhiteSpace(false);
    ForgetDocument();
}
CXmlDocHolder::~CXmlDocHolder() = default;

void CXmlDocHolder::ForgetDocument() {
    document_ = std::make_unique<TiXmlDocument>();
    document_->SetTabSize(0); // nobody asks for rows and columns
}

} // namespace Korvo::Serialization
