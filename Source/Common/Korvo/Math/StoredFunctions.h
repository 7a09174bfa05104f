// How function objects keep other function objects in stored data: with the identifier of their class, from
// which they are created again.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/Math/IFunction.h"
#include "Korvo/Serialization/CTypeSerializer.h"
#include "Korvo/Serialization/IDataStream.h"
#include "Korvo/Serialization/TRuntimeDeSerializer.h"
#include "Korvo/Serialization/TStdContainerSerializer.h"

#include <memory>
#include <vector>

namespace Korvo::Math {

inline bool WriteFunction(Serialization::IWriteDataStream& stream, const char* key,
                          const Serialization::ITypeSerializable* function) {
    return stream.WriteObject(key, Serialization::CTypeSerializer(function));
}

// False when there is none or it can't be created: then the holder keeps what it has.
template <class I>
bool ReadFunction(const Serialization::IReadDataStream& stream, const char* key,
                  Core::TOwnershipWithClone<I>& holder) {
    Serialization::TRuntimeDeSerializer<I> reader;
    if (!stream.ReadObject(key, reader) || !reader.Get()) return false;
    holder.Reset(reader.Get(), true);
    return true;
}

// Lists of functions, null where there is none. Reading answers false, and leaves `functions` alone, when any
// of them can't be created.
template <class TPointers>
bool WriteFunctions(Serialization::IWriteDataStream& stream, const char* key, const char* prefix,
                    const TPointers& functions) {
    std::vector<Serialization::CTypeSerializer> items;
    for (const auto& function : functions)
        items.emplace_back(function ? &*function : nullptr);
    return stream.WriteObject(key, Serialization::TStdContainerSerializer(prefix, items));
}

bool ReadFunctions(const Serialization::IReadDataStream& stream, const char* key, const char* prefix,
                   std::vector<std::unique_ptr<IFunction>>& functions);

} // namespace Korvo::Math
