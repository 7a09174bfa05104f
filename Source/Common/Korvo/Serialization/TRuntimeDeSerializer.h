// Creates an object from what CTypeSerializer wrote and reads it. I is the interface it is used through. The
// holder never deletes the object: it belongs to whoever takes it.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Runtime/CObjectsFactory.h"
#include "Korvo/Serialization/IDataStream.h"

#include <memory>

namespace Korvo::Serialization {

template <class I>
class TRuntimeDeSerializer : public virtual IDeSerialize {
public:
    I* Get() const { return object_; } // null after a failure, and for what was written as null

    bool DeSerialize(const IReadDataStream& stream) override {
        object_ = nullptr;
        bool isNull = false;
        if (!stream.ReadBool("isNull", isNull)) return false;
        if (isNull) return true;
        char* text = nullptr;
        if (!stream.ReadString("type", text)) return false;
        const std::unique_ptr<char[]> typeId(text);
        std::unique_ptr<I> object(typeId ? Runtime::CreateObject<I>(typeId.get()) : nullptr);
        if (!object || !stream.ReadObject("content", *object)) return false;
        object_ = object.release();
        return true;
    }

private:
    I* object_ = nullptr;
};

} // namespace Korvo::Serialization
