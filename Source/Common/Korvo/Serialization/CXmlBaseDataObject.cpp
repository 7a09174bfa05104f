#include "Korvo/Serialization/CXmlBaseDataObject.h"

#include "Korvo/Serialization/Base64.h"
#include "Korvo/Serialization/NumberText.h"

#include <tinyxml.h>

#include <cctype>
#include <memory>

namespace Korvo::Serialization {

namespace {

constexpr int FloatDigits = 11;
constexpr int DoubleDigits = 20;

bool IsNameStart(unsigned char character) {
    return std::isalpha(character) || character == '_' || character > 126;
}
bool IsNamePart(unsigned char character) {
    return IsNameStart(character) || std::isdigit(character) || character == '-' || character == '.' ||
           character == ':';
}

// The element's name for a key. Keys may come from files that users write, and hold what no element's name
// may: such characters are written as "_x20_", without which the document couldn't be read back.
std::string MakeElementName(const char* key) {
    std::string name;
    for (const char* character = key; *character; ++character) {
        const bool isLegal = character == key ? IsNameStart(*character) : IsNamePart(*character);
        if (isLegal) {
            name += *character;
            continue;
        }
        char code[8];
        std::snprintf(code, sizeof code, "_x%02X_", static_cast<unsigned char>(*character));
        name += code;
    }
    return name.empty() ? "_x_" : name;
}

} // namespace

void CXmlBaseDataObject::SetElement(TiXmlElement* element) {
    element_ = element;
    index_.clear();
    searches_ = 0;
}

TiXmlElement* CXmlBaseDataObject::FindElement(const char* name) const {
    constexpr int SearchesBeforeIndex = 32;
    if (!element_) return nullptr;
    if (++searches_ < SearchesBeforeIndex) return element_->FirstChildElement(name);
    if (index_.empty())
        for (TiXmlElement* child = element_->FirstChildElement(); child; child = child->NextSiblingElement())
            index_.emplace(child->Value(), child);
    const auto entry = index_.find(name);
    return entry == index_.end() ? nullptr : entry->second;
}

TiXmlElement* CXmlBaseDataObject::FindChild(const char* key) const {
    if (TiXmlElement* child = FindElement(key)) return child;
    const std::string name = MakeElementName(key);
    return name == key ? nullptr : FindElement(name.c_str());
}

bool CXmlBaseDataObject::Remove(const char* key) {
    if (!element_) return false;
    TiXmlElement* child = FindChild(key);
    if (!child) return true;
    element_->RemoveChild(child);
    index_.clear();
    return true;
}

void CXmlBaseDataObject::Clear() {
    if (element_) element_->Clear();
    index_.clear();
}

TiXmlElement* CXmlBaseDataObject::AddChild(const char* key) {
    if (!Remove(key)) return nullptr;
    auto child = std::make_unique<TiXmlElement>(MakeElementName(key).c_str());
    TiXmlElement* added = child.get();
    element_->LinkEndChild(child.release());
    if (!index_.empty()) index_.emplace(added->Value(), added);
    return added;
}

const char* CXmlBaseDataObject::GetText(const char* key) const {
    const TiXmlElement* child = FindChild(key);
    const TiXmlNode* first = child ? child->FirstChild() : nullptr;
    return first && first->ToText() ? first->Value() : nullptr;
}

bool CXmlBaseDataObject::ReadObject(const char* key, IDeSerialize& object) const {
    TiXmlElement* child = FindChild(key);
    return child && object.DeSerialize(CXmlBaseDataObject(child));
}

bool CXmlBaseDataObject::ReadData(const char* key, char*& data, int& size) const {
    if (!Exists(key)) return false;
    size = 0;
    data = Base64::Decode(GetText(key), size);
    return true;
}

bool CXmlBaseDataObject::ReadString(const char* key, char*& text) const {
    if (!Exists(key)) return false;
    const char* value = GetText(key);
    text = Core::DuplicateText(value ? value : "");
    return true;
}

template <class T>
bool CXmlBaseDataObject::ReadNumber(const char* key, T& value) const {
    const char* text = GetText(key);
    if (!text) return false;
    ParseNumber(text, value);
    return true;
}

bool CXmlBaseDataObject::ReadDouble(const char* key, double& value) const { return ReadNumber(key, value); }
bool CXmlBaseDataObject::ReadFloat(const char* key, float& value) const { return ReadNumber(key, value); }
bool CXmlBaseDataObject::ReadInt(const char* key, int& value) const { return ReadNumber(key, value); }
bool CXmlBaseDataObject::ReadBool(const char* key, bool& value) const { return ReadNumber(key, value); }

bool CXmlBaseDataObject::WriteObject(const char* key, const ISerialize& object) {
    TiXmlElement* child = AddChild(key);
    if (!child) return false;
    CXmlBaseDataObject view(child);
    return object.Serialize(view);
}

bool CXmlBaseDataObject::WriteData(const char* key, const char* data, int size) {
    const std::unique_ptr<char[]> text(Base64::Encode(data, data ? size : 0));
    return WriteString(key, text.get());
}

bool CXmlBaseDataObject::WriteString(const char* key, const char* text) {
    const std::string copy(text ? text : ""); // the text may be the one that is replaced
    TiXmlElement* child = AddChild(key);
    if (!child) return false;
    child->LinkEndChild(new TiXmlText(copy.c_str()));
    return true;
}

bool CXmlBaseDataObject::WriteDouble(const char* key, const double& value) {
    return WriteString(key, FormatNumber(value, DoubleDigits).c_str());
}
bool CXmlBaseDataObject::WriteFloat(const char* key, const float& value) {
    return WriteString(key, FormatNumber(value, FloatDigits).c_str());
}
bool CXmlBaseDataObject::WriteInt(const char* key, const int& value) {
    return WriteString(key, FormatNumber(value).c_str());
}
bool CXmlBaseDataObject::WriteBool(const char* key, const bool& value) {
    return WriteString(key, value ? "1" : "0");
}

} // namespace Korvo::Serialization
