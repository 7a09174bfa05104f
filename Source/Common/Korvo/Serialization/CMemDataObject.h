// A keyed stream in memory, for state that is captured and replayed inside the process. It remembers the kind
// of each value: what was written as an int can't be read as a float. It can be written whole into any other
// stream, a document included, and comes back with its kinds.
//
//     CMemDataObject state;
//     state.WriteObject("window", window);
//     ...
//     state.ReadObject("window", window);
#pragma once

#include "Korvo/Serialization/CDataBuffer.h"
#include "Korvo/Serialization/TBufferTable.h"

namespace Korvo::Serialization {

class CMemDataObject : public TBufferTable<CDataBuffer>, public virtual ISerializable {
public:
    // An object that can't write itself leaves its key absent.
    bool WriteObject(const char* key, const ISerialize& object) override;

    bool Serialize(IWriteDataStream& stream) const override;
    bool DeSerialize(const IReadDataStream& stream) override;
};

} // namespace Korvo::Serialization
