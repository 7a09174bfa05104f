/*
 * Keeps one value as a block of bytes with a type and a size. The setters all go through Store,
 * and the getters compare the type before they copy anything out. Numbers share GetNumber, which
 * also wants the exact size; texts and blocks are handed out as new[] copies.
 */
#include "Korvo/Serialization/CPlainDataHolder.h"

#include <cstring>

namespace Korvo::Serialization {

void CPlainDataHolder::Clear() {
    bytes_.reset();
    size_ = 0;
}

bool CPlainDataHolder::Store(EDataType type, const void* bytes, int size) {
    // The bytes may be those that are held.
    std::unique_ptr<char[]> copy;
    // Null bytes or a size of 0 or less leave no block, but the type is still set: a null text is
    // held as a text.
    if (bytes && size > 0) {
        copy.reset(new char[size]);
        std::memcpy(copy.get(), bytes, size);
    }
    // Has to come before the fields are set, since it resets size_ and bytes_.
    Clear();
    type_ = type;
    size_ = copy ? size : 0;
    bytes_ = std::move(copy);
    return true;
}

bool CPlainDataHolder::SetData(const char* data, int size) { return Store(DataTypeData, data, size); }
bool CPlainDataHolder::SetString(const char* text) {
    // The terminator is stored too: "abc" takes 4 bytes. GetString can therefore copy the block as
    // it is, and EqualsString can use strcmp on it.
    return Store(DataTypeString, text, text ? static_cast<int>(std::strlen(text)) + 1 : 0);
}
bool CPlainDataHolder::SetDouble(const double& value) { return Store(DataTypeDouble, &value, sizeof value); }
bool CPlainDataHolder::SetFloat(const float& value) { return Store(DataTypeFloat, &value, sizeof value); }
bool CPlainDataHolder::SetInt(const int& value) { return Store(DataTypeInt, &value, sizeof value); }
bool CPlainDataHolder::SetBool(const bool& value) { return Store(DataTypeBool, &value, sizeof value); }

bool CPlainDataHolder::GetData(char*& data, int& size) const {
    if (type_ != DataTypeData) return false;
    data = nullptr;
    size = size_;
    // A value without a block is read as null and size 0, with true as the answer.
    if (!bytes_) return true;
    data = new char[size_];
    std::memcpy(data, bytes_.get(), size_);
    return true;
}

bool CPlainDataHolder::GetString(char*& text) const {
    if (type_ != DataTypeString) return false;
    text = nullptr;
    if (!bytes_) return true;
    text = new char[size_];
    std::memcpy(text, bytes_.get(), size_);
    return true;
}

template <class T>
bool CPlainDataHolder::GetNumber(EDataType type, T& value) const {
    if (type_ != type || size_ != sizeof(T) || !bytes_) return false;
    std::memcpy(&value, bytes_.get(), sizeof(T));
    return true;
}

bool CPlainDataHolder::GetDouble(double& value) const { return GetNumber(DataTypeDouble, value); }
bool CPlainDataHolder::GetFloat(float& value) const { return GetNumber(DataTypeFloat, value); }
bool CPlainDataHolder::GetInt(int& value) const { return GetNumber(DataTypeInt, value); }
bool CPlainDataHolder::GetBool(bool& value) const {
    // A byte from a file may be neither 0 nor 1.
    char byte = 0;
    // Read through a char, because a bool with any other bit pattern would be undefined behaviour.
    if (!GetNumber(DataTypeBool, byte)) return false;
    value = byte != 0;
    return true;
}

bool CPlainDataHolder::EqualsData(const char* data, int size) const {
    if (type_ != DataTypeData) return false;
    if (!data || size <= 0) return !bytes_; // stored without a block
    // The sizes are compared first, so memcmp stays within the block. Without a block size_ is 0,
    // which can't match the positive size here.
    return size == size_ && std::memcmp(data, bytes_.get(), size) == 0;
}

bool CPlainDataHolder::EqualsString(const char* text) const {
    if (type_ != DataTypeString) return false;
    // Null equals only null: an empty text has a block of one byte and differs from it.
    if (!text || !bytes_) return !text && !bytes_;
    return std::strcmp(text, bytes_.get()) == 0;
}

template <class T>
bool CPlainDataHolder::EqualsNumber(EDataType type, const T& value) const {
    T held{};
    return GetNumber(type, held) && held == value;
}

bool CPlainDataHolder::EqualsDouble(const double& value) const { return EqualsNumber(DataTypeDouble, value); }
bool CPlainDataHolder::EqualsFloat(const float& value) const { return EqualsNumber(DataTypeFloat, value); }
bool CPlainDataHolder::EqualsInt(const int& value) const { return EqualsNumber(DataTypeInt, value); }
bool CPlainDataHolder::EqualsBool(const bool& value) const {
    bool held = false;
    return GetBool(held) && held == value;
}

} // namespace Korvo::Serialization
