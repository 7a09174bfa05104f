// A keyed stream over one element of an XML document: each key is a child element that holds its value as
// text, or the keys of an object. Doesn't own the element. Views of nested objects live only during the
// call that reads or writes the object.
//
// Kinds aren't kept: any text reads as a string, and as a number as far as it is one.
#pragma once

#include "Korvo/Serialization/IDataStream.h"

#include <string>
#include <string_view>
#include <unordered_map>

class TiXmlElement;

namespace Korvo::Serialization {

class CXmlBaseDataObject : public virtual IReadWriteDataStream {
public:
    // Without an element every operation fails.
    explicit CXmlBaseDataObject(TiXmlElement* element = nullptr, int depth = 1)
        : element_(element), depth_(depth) {}

    virtual bool Exists(const char* key) const;
    virtual bool Remove(const char* key); // true also when there was none
    virtual void Clear();
    TiXmlElement* FindChild(const char* key) const;
    const char* GetText(const char* key) const; // null when there is none

    bool WriteObject(const char* key, const ISerialize& object) override;
    bool WriteData(const char* key, const char* data, int size) override;
    bool WriteString(const char* key, const char* text) override;
    bool WriteDouble(const char* key, const double& value) override;
    bool WriteFloat(const char* key, const float& value) override;
    bool WriteInt(const char* key, const int& value) override;
    bool WriteBool(const char* key, const bool& value) override;

    // Numbers that don't read leave the value as it was, and the result is still true.
    bool ReadObject(const char* key, IDeSerialize& object) const override;
    bool ReadData(const char* key, char*& data, int& size) const override;
    bool ReadString(const char* key, char*& text) const override;
    bool ReadDouble(const char* key, double& value) const override;
    bool ReadFloat(const char* key, float& value) const override;
    bool ReadInt(const char* key, int& value) const override;
    bool ReadBool(const char* key, bool& value) const override;
    std::string GetAnyKey() const override;

protected:
    void SetElement(TiXmlElement* element);

private:
    TiXmlElement* FindElement(const std::string& name) const;
    void RemoveElement(TiXmlElement* child);
    TiXmlElement* Append(const char* key);
    template <class T>
    bool ReadNumber(const char* key, T& value) const;

    TiXmlElement* element_;
    int depth_; // of the element in its document; the root's is 1
    // The first child of each name. Long lists are read and written key by key, so after some searches among
    // the elements this is made.
    mutable std::unordered_map<std::string_view, TiXmlElement*> children_;
    mutable bool isIndexed_ = false;
    mutable int searches_ = 0;
};

} // namespace Korvo::Serialization
