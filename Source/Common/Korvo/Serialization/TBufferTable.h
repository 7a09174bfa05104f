// Keys and the buffers that hold their values: what the memory streams have in common. A table may be written
// against an earlier one; plain values that are equal there are shared with it.
#pragma once

#include "Korvo/Serialization/IDataStream.h"

#include <memory>
#include <string>
#include <unordered_map>

namespace Korvo::Serialization {

template <class TBuffer>
class TBufferTable : public virtual IReadWriteDataStream {
public:
    virtual bool Exists(const char* key) const { return values_.count(key) > 0; }
    virtual bool Remove(const char* key) { // true also when there was none
        values_.erase(key);
        return true;
    }
    virtual void Clear() {
        values_.clear();
        isUnchanged_ = false;
    }

    bool WriteData(const char* key, const char* data, int size) override {
        return Write(key, &TBuffer::EqualsData, &TBuffer::SetData, data, size);
    }
    bool WriteString(const char* key, const char* text) override {
        return Write(key, &TBuffer::EqualsString, &TBuffer::SetString, text);
    }
    bool WriteDouble(const char* key, const double& value) override {
        return Write(key, &TBuffer::EqualsDouble, &TBuffer::SetDouble, value);
    }
    bool WriteFloat(const char* key, const float& value) override {
        return Write(key, &TBuffer::EqualsFloat, &TBuffer::SetFloat, value);
    }
    bool WriteInt(const char* key, const int& value) override {
        return Write(key, &TBuffer::EqualsInt, &TBuffer::SetInt, value);
    }
    bool WriteBool(const char* key, const bool& value) override {
        return Write(key, &TBuffer::EqualsBool, &TBuffer::SetBool, value);
    }

    // False for a value that was written as another kind.
    bool ReadObject(const char* key, IDeSerialize& object) const override {
        return Read(key, &TBuffer::GetObject, object);
    }
    bool ReadData(const char* key, char*& data, int& size) const override {
        return Read(key, &TBuffer::GetData, data, size);
    }
    bool ReadString(const char* key, char*& text) const override {
        return Read(key, &TBuffer::GetString, text);
    }
    bool ReadDouble(const char* key, double& value) const override {
        return Read(key, &TBuffer::GetDouble, value);
    }
    bool ReadFloat(const char* key, float& value) const override {
        return Read(key, &TBuffer::GetFloat, value);
    }
    bool ReadInt(const char* key, int& value) const override { return Read(key, &TBuffer::GetInt, value); }
    bool ReadBool(const char* key, bool& value) const override { return Read(key, &TBuffer::GetBool, value); }
    std::string GetAnyKey() const override { return values_.empty() ? "" : values_.begin()->first; }

protected:
    using CBuffer = std::shared_ptr<const TBuffer>;

    // The earlier table isn't owned.
    explicit TBufferTable(const TBufferTable* previous = nullptr)
        : previous_(previous), isUnchanged_(previous) {}

    // What the earlier table holds under the key, or null.
    CBuffer FindPrevious(const char* key) const {
        if (!previous_) return nullptr;
        const auto buffer = previous_->values_.find(key);
        return buffer == previous_->values_.end() ? nullptr : buffer->second;
    }

    const TBufferTable* previous_;
    bool isUnchanged_; // everything written so far was shared
    std::unordered_map<std::string, CBuffer> values_;

private:
    template <class TEquals, class TSet, class... TValue>
    bool Write(const char* key, TEquals equals, TSet set, TValue... value) {
        CBuffer buffer = FindPrevious(key);
        if (!buffer || !(*buffer.*equals)(value...)) {
            isUnchanged_ = false;
            auto changed = std::make_shared<TBuffer>();
            (*changed.*set)(value...);
            buffer = std::move(changed);
        }
        values_[key] = std::move(buffer);
        return true;
    }

    template <class TGet, class... TValue>
    bool Read(const char* key, TGet get, TValue&... value) const {
        const auto buffer = values_.find(key);
        return buffer != values_.end() && (*buffer->second.*get)(value...);
    }
};

} // namespace Korvo::Serialization
