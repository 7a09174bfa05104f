/*
 * Maps keys to the child elements of one XML element. Writers of plain values make a text and pass
 * it to WriteString, where Append puts a new child in place of the old one; readers look theirs up
 * with FindChild. Lookups scan the children at first and use an index later, so code that adds or
 * removes children must keep the index in step. Nested objects are handled through a view of their
 * own.
 */
#include "Korvo/Serialization/CXmlBaseDataObject.h"

#include "Korvo/Core/CCharString.h"
#include "Korvo/Serialization/Base64.h"
#include "Korvo/Serialization/NumberText.h"
#include "Korvo/Serialization/XmlNames.h"
#include "Korvo/Serialization/XmlOutline.h"

#include <tinyxml.h>

#include <memory>

namespace Korvo::Serialization {

namespace {

const char* GetTextOf(const TiXmlElement* element) {
    // Only the first child counts, and only if it is a text; an element that is empty or begins
    // with another element gives null.
    const TiXmlNode* child = element ? element->FirstChild() : nullptr;
    return child && child->ToText() ? child->Value() : nullptr;
}

} // namespace

void CXmlBaseDataObject::SetElement(TiXmlElement* element) {
    element_ = element;
    // The index points to children of the previous element, so it can't outlive the change.
    children_.clear();
    isIndexed_ = false;
    searches_ = 0;
}

TiXmlElement* CXmlBaseDataObject::FindElement(const std::string& name) const {
    constexpr int SearchesWithoutIndex = 16;
    if (!element_) return nullptr;
    if (!isIndexed_) {
        // Searches 1 to 16 scan the children; the 17th builds the index. A FindChild that misses
        // the first name uses up two of them.
        if (++searches_ <= SearchesWithoutIndex) return element_->FirstChildElement(name);
        for (auto* child = element_->FirstChildElement(); child; child = child->NextSiblingElement())
            children_.emplace(child->ValueStr(), child);
        isIndexed_ = true;
    }
    const auto child = children_.find(name);
    return child == children_.end() ? nullptr : child->second;
}

TiXmlElement* CXmlBaseDataObject::FindChild(const char* key) const {
    // The converted name goes first; the key as it stands is tried only if that finds nothing.
    TiXmlElement* child = FindElement(MakeXmlName(key));
    return child ? child : FindElement(key);
}

const char* CXmlBaseDataObject::GetText(const char* key) const { return GetTextOf(FindChild(key)); }

bool CXmlBaseDataObject::Exists(const char* key) const { return FindChild(key); }

bool CXmlBaseDataObject::Remove(const char* key) {
    RemoveElement(FindChild(key));
    return element_;
}

void CXmlBaseDataObject::RemoveElement(TiXmlElement* child) {
    if (!child) return;
    if (isIndexed_) {
        // The next child of the same name becomes the first and inherits the entry. All this comes
        // before RemoveChild, which deletes the element and with it the name that the entry's key
        // views.
        TiXmlElement* next = child->NextSiblingElement(child->ValueStr());
        children_.erase(child->ValueStr());
        if (next) children_.emplace(next->ValueStr(), next);
    }
    element_->RemoveChild(child);
}

void CXmlBaseDataObject::Clear() {
    if (!element_) return;
    element_->Clear();
    // The indexed children have just been deleted; setting the same element again drops the index.
    SetElement(element_);
}

// A new child in the place of the old one.
TiXmlElement* CXmlBaseDataObject::Append(const char* key) {
    if (!element_) return nullptr;
    const std::string name = MakeXmlName(key);
    RemoveElement(FindElement(name));
    auto* child = new TiXmlElement(name);
    // The parent takes ownership. A key that is written again moves to the end of the children.
    element_->LinkEndChild(child);
    if (isIndexed_) children_.emplace(child->ValueStr(), child);
    return child;
}

bool CXmlBaseDataObject::WriteObject(const char* key, const ISerialize& object) {
    TiXmlElement* child = Append(key);
    // A document that went deeper could not be loaded any more.
    if (!child || depth_ + 1 >= MaxXmlDepth) return false;
    // The view carries the child's depth, so objects inside it meet the same limit: from a root at
    // 1, its objects are at 2 and theirs at 3.
    CXmlBaseDataObject view(child, depth_ + 1);
    return object.Serialize(view);
}

bool CXmlBaseDataObject::WriteString(const char* key, const char* text) {
    const std::string copy(text ? text : ""); // the text may be the one that is replaced
    TiXmlElement* child = Append(key);
    if (!child) return false;
    child->LinkEndChild(new TiXmlText(copy));
    return true;
}

bool CXmlBaseDataObject::WriteData(const char* key, const char* data, int size) {
    const std::unique_ptr<char[]> text(Base64::Encode(data, data ? size : 0));
    return WriteString(key, text.get());
}

// Enough digits for a float to read back as it was, and more than enough for a double.
bool CXmlBaseDataObject::WriteDouble(const char* key, const double& value) {
    return WriteString(key, FormatNumber(value, 20).c_str());
}

bool CXmlBaseDataObject::WriteFloat(const char* key, const float& value) {
    return WriteString(key, FormatNumber(value, 11).c_str());
}

bool CXmlBaseDataObject::WriteInt(const char* key, const int& value) {
    return WriteString(key, FormatNumber(value).c_str());
}

bool CXmlBaseDataObject::WriteBool(const char* key, const bool& value) {
    return WriteString(key, value ? "1" : "0");
}

bool CXmlBaseDataObject::ReadObject(const char* key, IDeSerialize& object) const {
    TiXmlElement* child = FindChild(key);
    // The depth stays at its default here, since only WriteObject looks at it.
    return child && object.DeSerialize(CXmlBaseDataObject(child));
}

bool CXmlBaseDataObject::ReadData(const char* key, char*& data, int& size) const {
    const TiXmlElement* child = FindChild(key);
    if (!child) return false;
    size = 0;
    data = Base64::Decode(GetTextOf(child), size);
    return true;
}

bool CXmlBaseDataObject::ReadString(const char* key, char*& text) const {
    const TiXmlElement* child = FindChild(key);
    if (!child) return false;
    const char* value = GetTextOf(child);
    // An element without text reads as an empty string; only a missing element gives false.
    text = Core::DuplicateText(value ? value : "");
    return true;
}

template <class T>
bool CXmlBaseDataObject::ReadNumber(const char* key, T& value) const {
    // Unlike in ReadString, an element without text counts as missing, and the value stays as it
    // was.
    const char* text = GetText(key);
    if (text) ParseNumber(text, value);
    return text;
}
bool CXmlBaseDataObject::ReadDouble(const char* key, double& value) const { return ReadNumber(key, value); }
bool CXmlBaseDataObject::ReadFloat(const char* key, float& value) const { return ReadNumber(key, value); }
bool CXmlBaseDataObject::ReadInt(const char* key, int& value) const { return ReadNumber(key, value); }
bool CXmlBaseDataObject::ReadBool(const char* key, bool& value) const { return ReadNumber(key, value); }

std::string CXmlBaseDataObject::GetAnyKey() const {
    const TiXmlElement* child = element_ ? element_->FirstChildElement() : nullptr;
    return child ? ReadXmlName(child->ValueStr()) : "";
}

} // namespace Korvo::Serialization
