// The times of a ring buffer of points, for histories that are read back as a function of the time before the
// newest point. Whoever owns it keeps what belongs to each time in slots of the same number. Times only grow,
// and their unit is the owner's.
#pragma once

#include "Korvo/Serialization/IDataStream.h"

#include <optional>
#include <vector>

namespace Korvo::Math {

class CTimeRing {
public:
    // The slots on both sides of a moment, and how far it lies between them. Both are the same for the newest
    // point.
    struct Place {
        int before;
        int after;
        float fraction;
    };
    static constexpr unsigned MaxCapacity = 65536;

    // Forgets all points. The capacity becomes a power of two that holds `count` points, at most MaxCapacity;
    // answers it.
    int SetCapacity(unsigned count);
    void Clear(); // gives up the storage

    // The slot for a new point; -1 when the time is not newer than the newest or there is no storage.
    int Add(float time);
    // Lets the clock of the owner start again `seconds` later. Floats tell times of many hours apart only
    // coarsely, so owners that run on shift now and then, by whole seconds.
    void ShiftOrigin(float seconds);

    // Where the moment `offset` (below 0: in the past) lies; nothing at or before the oldest point.
    std::optional<Place> Find(float offset) const;
    bool IsValidSlot(int slot) const; // whether it holds a point

    float GetDuration() const { return duration_; }
    void SetDuration(float duration) { duration_ = duration; }

    bool Serialize(Serialization::IWriteDataStream& stream) const;
    // Whether all keys were there. What was read can only be used when it also fits the owner's slots.
    bool DeSerialize(const Serialization::IReadDataStream& stream);
    bool Fits(std::size_t slotsCount) const;

private:
    std::vector<float> times_;
    int currentIndex_ = 0; // slot of the newest point; -1 while a ring with storage is empty
    int mask_ = 0;         // capacity - 1
    int pointsCount_ = 0;
    float duration_ = 0.0f; // kept for the owner
    float pointsPerSecond_ = 0.0f;
};

} // namespace Korvo::Math
