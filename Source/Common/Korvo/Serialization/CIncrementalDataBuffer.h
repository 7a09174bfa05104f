// One value of a snapshot. It never changes once it is stored, since several snapshots may hold it.
#pragma once

#include "Korvo/Serialization/CPlainDataHolder.h"

namespace Korvo::Serialization {

class CIncrementalMemDataObject;

class CIncrementalDataBuffer : public CPlainDataHolder {
public:
    CIncrementalDataBuffer();
    ~CIncrementalDataBuffer() override;

    bool GetObject(IDeSerialize& object) const override;
    bool SetObject(const ISerialize& object) override;
    // Writes the object against the value that its key had before, which may be null. `isUnchanged` says
    // whether that one will do.
    bool SetObject(const ISerialize& object, const CIncrementalDataBuffer* previous, bool& isUnchanged);
    void Clear() override;

private:
    std::unique_ptr<CIncrementalMemDataObject> object_;
};

} // namespace Korvo::Serialization
