// A snapshot of an object's state that is written against the one before it: a value equal to the previous
// snapshot's is shared with it instead of being stored again, and so are nested objects in which nothing
// changed. Used on one thread.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/TSharedData.h"
#include "Korvo/Serialization/CPlainDataHolder.h"
#include "Korvo/Serialization/IDataStream.h"

#include <unordered_map>

namespace Korvo::Serialization {

class CIncrementalMemDataObject;

class CIncrementalDataBuffer : public CPlainDataHolder {
public:
    CIncrementalDataBuffer();
    ~CIncrementalDataBuffer() override;

    bool GetObject(IDeSerialize& object) const override;
    bool SetObject(const ISerialize& object) override;
    // Writes the object against the one that `previous` holds, which may be null. Tells whether nothing
    // changed in it.
    bool SetObject(const ISerialize& object, const CIncrementalDataBuffer* previous, bool& isUnchanged);
    void Clear() override;

private:
    std::unique_ptr<CIncrementalMemDataObject> object_;
};

class CIncrementalMemDataObject : public virtual IReadWriteDataStream {
public:
    // The previous snapshot isn't owned and may be null. It is looked at only while this one is written.
    explicit CIncrementalMemDataObject(const CIncrementalMemDataObject* previous = nullptr);

    bool Exists(const char* key) const;
    void Clear();
    bool Remove(const char* key);

    // Whether there is a previous snapshot and everything written so far was equal to it. What was in it and
    // isn't written again doesn't count.
    bool IsUnchanged() const { return isUnchanged_; }
    bool HasPrevious() const { return previous_; }
    void ForgetPrevious();
    // Starts the snapshot anew against the same previous one.
    void Restart();

    bool ReadObject(const char* key, IDeSerialize& object) const override;
    bool ReadData(const char* key, char*& data, int& size) const override;
    bool ReadString(const char* key, char*& text) const override;
    bool ReadDouble(const char* key, double& value) const override;
    bool ReadFloat(const char* key, float& value) const override;
    bool ReadInt(const char* key, int& value) const override;
    bool ReadBool(const char* key, bool& value) const override;

    bool WriteObject(const char* key, const ISerialize& object) override;
    bool WriteData(const char* key, const char* data, int size) override;
    bool WriteString(const char* key, const char* text) override;
    bool WriteDouble(const char* key, const double& value) override;
    bool WriteFloat(const char* key, const float& value) override;
    bool WriteInt(const char* key, const int& value) override;
    bool WriteBool(const char* key, const bool& value) override;

private:
    using CSharedBuffer = Core::TSharedData<CIncrementalDataBuffer*>;
    // One counted reference.
    class CReference {
    public:
        explicit CReference(CIncrementalDataBuffer* buffer) : shared_(new CSharedBuffer(buffer)) {}
        CReference(const CReference& other) : shared_(other.shared_) { shared_->AddReference(); }
        CReference& operator=(const CReference&) = delete;
        ~CReference() { shared_->Release(); }
        CIncrementalDataBuffer& operator*() const { return *shared_->GetValue(); }

    private:
        CSharedBuffer* shared_;
    };

    const CReference* Find(const char* key) const;
    template <class TGet>
    bool Read(const char* key, TGet get) const;
    template <class TEquals, class TSet>
    bool Write(const char* key, TEquals equals, TSet set);

    const CIncrementalMemDataObject* previous_;
    std::unordered_map<Core::CCharString, CReference, Core::CCharStringHash, Core::CCharStringEquals> values_;
    bool isUnchanged_;

    friend class CIncrementalDataBuffer;
};

} // namespace Korvo::Serialization
