#include "Korvo/Math/FunctionLimits.h"

#include "Korvo/Serialization/IDataStream.h"

namespace Korvo::Math {

namespace {

// Every part of a function opens two or three levels of its own when it is written. This stream only counts
// them, and doesn't look into any more of them once there are too many.
class CCountingStream : public virtual Serialization::IWriteDataStream {
public:
    explicit CCountingStream(int maxObjects) : maxObjects_(maxObjects) {}
    int GetCount() const { return isWithin_ ? objects_ : -1; }

    bool WriteObject(const char*, const Serialization::ISerialize& object) override {
        isWithin_ = isWithin_ && ++objects_ <= maxObjects_ && depth_ < MaxDepth;
        if (!isWithin_) return false;
        ++depth_;
        object.Serialize(*this);
        --depth_;
        return isWithin_;
    }
    bool WriteData(const char*, const char*, int) override { return isWithin_; }
    bool WriteString(const char*, const char*) override { return isWithin_; }
    bool WriteDouble(const char*, const double&) override { return isWithin_; }
    bool WriteFloat(const char*, const float&) override { return isWithin_; }
    bool WriteInt(const char*, const int&) override { return isWithin_; }
    bool WriteBool(const char*, const bool&) override { return isWithin_; }

private:
    static constexpr int MaxDepth = 2000;

    int maxObjects_;
    int objects_ = 0;
    int depth_ = 0;
    bool isWithin_ = true;
};

} // namespace

bool IsWithinLimits(const Serialization::ISerialize& function, int maxObjects) {
    return CountObjects(function, maxObjects) >= 0;
}

int CountObjects(const Serialization::ISerialize& function, int maxObjects) {
    CCountingStream stream(maxObjects);
    function.Serialize(stream);
    return stream.GetCount();
}

} // namespace Korvo::Math
