// A snapshot of an object's state, written against the snapshot before it: what didn't change is shared with
// that one instead of stored again, so a step of the undo history costs only what changed.
#pragma once

#include "Korvo/Serialization/CIncrementalDataBuffer.h"
#include "Korvo/Serialization/TBufferTable.h"

namespace Korvo::Serialization {

class CIncrementalMemDataObject : public TBufferTable<CIncrementalDataBuffer> {
public:
    // The previous snapshot isn't owned; it is used only while this one is written.
    explicit CIncrementalMemDataObject(const CIncrementalMemDataObject* previous = nullptr)
        : TBufferTable(previous) {}

    // Whether everything written so far equals what the previous snapshot holds.
    bool IsUnchanged() const { return isUnchanged_; }
    void ForgetPrevious();
    void Restart(); // empty, to be written again

    // An object that can't write itself leaves its key absent.
    bool WriteObject(const char* key, const ISerialize& object) override;
};

} // namespace Korvo::Serialization
