#include "Korvo/Serialization/CDataBuffer.h"

#include "Korvo/Serialization/CMemDataObject.h"

#include <cstring>

namespace Korvo::Serialization {

CDataBuffer::CDataBuffer() = default;
CDataBuffer::~CDataBuffer() = default;

void CDataBuffer::Clear() {
    CPlainDataHolder::Clear();
    object_.reset();
}

bool CDataBuffer::SetObject(const ISerialize& object) {
    auto nested = std::make_unique<CMemDataObject>();
    const bool result = object.Serialize(*nested);
    Store(DataTypeObject, nullptr, 0);
    object_ = std::move(nested);
    return result;
}

bool CDataBuffer::GetObject(IDeSerialize& object) const {
    return type_ == DataTypeObject && object_ && object.DeSerialize(*object_);
}

bool CDataBuffer::Serialize(IWriteDataStream& stream) const {
    const bool hasType = stream.WriteInt("type", type_);
    const bool hasValue = type_ != DataTypeObject ? stream.WriteData("value", bytes_.get(), size_)
                                                  : object_ && stream.WriteObject("value", *object_);
    return hasType && hasValue;
}

bool CDataBuffer::DeSerialize(const IReadDataStream& stream) {
    Clear();
    const bool hasType = stream.ReadInt("type", type_);
    if (type_ == DataTypeObject) {
        auto nested = std::make_unique<CMemDataObject>();
        if (!stream.ReadObject("value", *nested)) return false;
        object_ = std::move(nested);
        return hasType;
    }
    char* bytes = nullptr;
    int size = 0;
    if (!stream.ReadData("value", bytes, size)) return false;
    bytes_.reset(bytes);
    size_ = bytes ? size : 0;
    // Whoever reads a text relies on its terminator.
    if (type_ == DataTypeString && bytes_ && (size_ == 0 || !std::memchr(bytes_.get(), 0, size_))) {
        std::unique_ptr<char[]> terminated(new char[size_ + 1]);
        std::memcpy(terminated.get(), bytes_.get(), size_);
        terminated[size_++] = 0;
        bytes_ = std::move(terminated);
    }
    return hasType;
}

} // namespace Korvo::Serialization
