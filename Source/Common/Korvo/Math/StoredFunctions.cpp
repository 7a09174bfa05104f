/*
 * Rebuilds a list of function objects from stored data. Each item is created in a temporary
 * reader, and the caller's vector is cleared and filled only after the whole list has been read.
 */
#include "Korvo/Math/StoredFunctions.h"

namespace Korvo::Math {
namespace {

class CFunctionReader : public virtual Serialization::IDeSerialize {
public:
    std::unique_ptr<IFunction> function;

    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        Serialization::TRuntimeDeSerializer<IFunction> reader;
        const bool result = reader.DeSerialize(stream);
        // The pointer takes over whatever was created, also when reading it failed, so nothing is
        // left without an owner.
        function.reset(reader.Get());
        return result;
    }
};

} // namespace

bool ReadFunctions(const Serialization::IReadDataStream& stream, const char* key, const char* prefix,
                   std::vector<std::unique_ptr<IFunction>>& functions) {
    std::vector<CFunctionReader> items;
    Serialization::TStdContainerDeSerializer list(prefix, items);
    if (!stream.ReadObject(key, list)) return false;
    functions.clear();
    for (CFunctionReader& item : items)
        functions.push_back(std::move(item.function));
    return true;
}

} // namespace Korvo::Math
