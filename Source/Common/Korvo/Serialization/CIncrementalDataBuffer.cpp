#include "Korvo/Serialization/CIncrementalDataBuffer.h"

#include "Korvo/Serialization/CIncrementalMemDataObject.h"

namespace Korvo::Serialization {

CIncrementalDataBuffer::CIncrementalDataBuffer() = default;
CIncrementalDataBuffer::~CIncrementalDataBuffer() = default;

void CIncrementalDataBuffer::Clear() {
    CPlainDataHolder::Clear();
    object_.reset();
}

bool CIncrementalDataBuffer::SetObject(const ISerialize& object) {
    bool isUnchanged;
    return SetObject(object, nullptr, isUnchanged);
}

bool CIncrementalDataBuffer::SetObject(const ISerialize& object, const CIncrementalDataBuffer* previous,
                                       bool& isUnchanged) {
    auto snapshot = std::make_unique<CIncrementalMemDataObject>(previous ? previous->object_.get() : nullptr);
    const bool result = object.Serialize(*snapshot);
    isUnchanged = snapshot->IsUnchanged();
    snapshot->ForgetPrevious(); // which may be gone before this one
    Store(DataTypeObject, nullptr, 0);
    object_ = std::move(snapshot);
    return result;
}

bool CIncrementalDataBuffer::GetObject(IDeSerialize& object) const {
    return object_ && object.DeSerialize(*object_);
}

} // namespace Korvo::Serialization
