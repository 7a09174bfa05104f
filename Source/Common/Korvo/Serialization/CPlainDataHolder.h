// One typed value of any kind but objects: what the buffers of the memory data object and of the undo
// snapshots share.
#pragma once

#include "Korvo/Serialization/IDataHolder.h"

#include <memory>

namespace Korvo::Serialization {

// The numbers are part of stored data.
enum EDataType : int {
    DataTypeEmpty = -1,
    DataTypeObject = 0,
    DataTypeBool = 1,
    DataTypeInt = 2,
    DataTypeFloat = 3,
    DataTypeDouble = 4,
    DataTypeString = 5,
    DataTypeData = 6
};

class CPlainDataHolder : public virtual IDataHolder {
public:
    bool GetData(char*& data, int& size) const override;
    bool GetString(char*& text) const override;
    bool GetDouble(double& value) const override;
    bool GetFloat(float& value) const override;
    bool GetInt(int& value) const override;
    bool GetBool(bool& value) const override;

    bool SetData(const char* data, int size) override;
    bool SetString(const char* text) override;
    bool SetDouble(const double& value) override;
    bool SetFloat(const float& value) override;
    bool SetInt(const int& value) override;
    bool SetBool(const bool& value) override;

    // False for a value of another kind. A NaN equals nothing.
    virtual bool EqualsData(const char* data, int size) const;
    virtual bool EqualsString(const char* text) const;
    virtual bool EqualsDouble(const double& value) const;
    virtual bool EqualsFloat(const float& value) const;
    virtual bool EqualsInt(const int& value) const;
    virtual bool EqualsBool(const bool& value) const;

    // Frees the value; its type stays.
    virtual void Clear();

protected:
    bool Store(EDataType type, const void* bytes, int size);

    int size_ = 0; // in bytes; a text's terminator counts
    int type_ = DataTypeEmpty;
    std::unique_ptr<char[]> bytes_;

private:
    template <class T>
    bool GetNumber(EDataType type, T& value) const;
    template <class T>
    bool EqualsNumber(EDataType type, const T& value) const;
};

} // namespace Korvo::Serialization
