// Keys as names of XML elements. A key that XML allows is its own name; in others, such as a bare index or
// the name of a model with blanks, each byte that can't stand there is written as "_x20_".
#pragma once

#include <string>

namespace Korvo::Serialization {

std::string MakeXmlName(const char* key);
std::string ReadXmlName(const std::string& name); // the key

} // namespace Korvo::Serialization
