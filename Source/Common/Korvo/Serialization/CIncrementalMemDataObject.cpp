#include "Korvo/Serialization/CIncrementalMemDataObject.h"

namespace Korvo::Serialization {

void CIncrementalMemDataObject::ForgetPrevious() {
    previous_ = nullptr;
    isUnchanged_ = false;
}

void CIncrementalMemDataObject::Restart() {
    Clear();
    isUnchanged_ = previous_;
}

bool CIncrementalMemDataObject::WriteObject(const char* key, const ISerialize& object) {
    Remove(key);
    CBuffer previous = FindPrevious(key);
    auto buffer = std::make_shared<CIncrementalDataBuffer>();
    bool isUnchanged = false;
    const bool result = buffer->SetObject(object, previous.get(), isUnchanged);
    isUnchanged_ = isUnchanged_ && isUnchanged;
    if (!result) return false;
    values_[key] = isUnchanged ? std::move(previous) : std::move(buffer);
    return true;
}

} // namespace Korvo::Serialization
