// A keyed data stream over one element of an XML document: each key is a child element, a value its text, an
// object a level of elements of its own. A view: doesn't own the element, and those made for nested objects
// live only during the nested call. Without an element every operation fails.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Serialization/IDataStream.h"

#include <unordered_map>

class TiXmlElement;

namespace Korvo::Serialization {

class CXmlBaseDataObject : public virtual IReadWriteDataStream {
public:
    explicit CXmlBaseDataObject(TiXmlElement* element = nullptr) : element_(element) {}

    bool Exists(const char* key) const { return FindChild(key); }
    bool Remove(const char* key); // the first of that name
    void Clear();
    TiXmlElement* FindChild(const char* key) const;
    const char* GetText(const char* key) const;

    bool ReadObject(const char* key, IDeSerialize& object) const override;
    bool ReadData(const char* key, char*& data, int& size) const override;
    bool ReadString(const char* key, char*& text) const override;
    // True whenever the key has a text. One that is no number leaves the value as it is.
    bool ReadDouble(const char* key, double& value) const override;
    bool ReadFloat(const char* key, float& value) const override;
    bool ReadInt(const char* key, int& value) const override;
    bool ReadBool(const char* key, bool& value) const override;

    // A key that is written again moves to the end.
    bool WriteObject(const char* key, const ISerialize& object) override;
    bool WriteData(const char* key, const char* data, int size) override;
    bool WriteString(const char* key, const char* text) override;
    bool WriteDouble(const char* key, const double& value) override;
    bool WriteFloat(const char* key, const float& value) override;
    bool WriteInt(const char* key, const int& value) override;
    bool WriteBool(const char* key, const bool& value) override;

protected:
    void SetElement(TiXmlElement* element);

private:
    TiXmlElement* AddChild(const char* key);
    TiXmlElement* FindElement(const char* name) const;
    template <class T>
    bool ReadNumber(const char* key, T& value) const;

    TiXmlElement* element_;
    // Long lists are read key by key. After a number of searches among many elements the first of each name
    // is looked up here.
    using TIndex =
        std::unordered_map<Core::CCharString, TiXmlElement*, Core::CCharStringHash, Core::CCharStringEquals>;
    mutable TIndex index_;
    mutable int searches_ = 0;
};

} // namespace Korvo::Serialization
