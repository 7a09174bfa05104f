// Standard containers of serializable items in keyed streams, in the same form as vectors.
#pragma once

#include "Korvo/Serialization/ItemStreams.h"

namespace Korvo::Serialization {

template <class TContainer>
class TStdContainerSerializer : public virtual ISerialize {
public:
    TStdContainerSerializer(const char* prefix, const TContainer& container)
        : prefix_(prefix), container_(container) {}

    bool Serialize(IWriteDataStream& stream) const override {
        bool result = stream.WriteInt(MakeCountKey(prefix_), static_cast<int>(container_.size()));
        int index = 0;
        for (const auto& item : container_)
            result &= WriteItem(stream, MakeItemKey(prefix_, index++), item);
        return result;
    }

private:
    const char* prefix_;
    const TContainer& container_;
};

// Appends the items up to the first that can't be read.
template <class TContainer>
class TStdContainerDeSerializer : public virtual IDeSerialize {
public:
    TStdContainerDeSerializer(const char* prefix, TContainer& container)
        : prefix_(prefix), container_(container) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        int count = 0;
        if (!stream.ReadInt(MakeCountKey(prefix_), count) || count < 0) return false;
        for (int i = 0; i < count; ++i) {
            container_.emplace_back();
            if (ReadItem(stream, MakeItemKey(prefix_, i), container_.back())) continue;
            container_.pop_back();
            return false;
        }
        return true;
    }

private:
    const char* prefix_;
    TContainer& container_;
};

} // namespace Korvo::Serialization
