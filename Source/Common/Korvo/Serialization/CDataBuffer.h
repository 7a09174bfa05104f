// The value that a memory data object keeps under a key. Can be written into any stream together with its
// kind.
#pragma once

#include "Korvo/Serialization/CPlainDataHolder.h"

namespace Korvo::Serialization {

class CMemDataObject;

class CDataBuffer : public CPlainDataHolder, public virtual ISerializable {
public:
    static const char* ClassId() { return "{E39EF26D-BED5-40a7-8E3F-F563B4FC5CCE}"; }

    CDataBuffer();
    ~CDataBuffer() override;

    bool GetObject(IDeSerialize& object) const override;
    bool SetObject(const ISerialize& object) override;
    void Clear() override;

    bool Serialize(IWriteDataStream& stream) const override;
    bool DeSerialize(const IReadDataStream& stream) override;

private:
    std::unique_ptr<CMemDataObject> object_; // for objects, in place of the bytes
};

} // namespace Korvo::Serialization
