// Owns the XML document behind a data object.
#pragma once

#include <memory>

class TiXmlDocument;

namespace Korvo::Serialization {

class CXmlDocHolder {
protected:
    CXmlDocHolder();
    ~CXmlDocHolder();

    void ForgetDocument(); // an empty one takes its place

    std::unique_ptr<TiXmlDocument> document_;
};

} // namespace Korvo::Serialization
