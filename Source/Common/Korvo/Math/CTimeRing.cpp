/*
 * Keeps times in a ring whose capacity is a power of two, so that any position becomes a slot by
 * masking. Add moves on to the next slot and, once the ring is full, overwrites the oldest time.
 * Find goes the other way, from an offset to two neighbouring slots, starting at a guess made from
 * the mean rate that Add maintains. SetCapacity comes before the first Add, and Fits after
 * DeSerialize.
 */
#include "Korvo/Math/CTimeRing.h"

#include "Korvo/Serialization/TStdContainerSerializer.h"

#include <algorithm>

namespace Korvo::Math {

int CTimeRing::SetCapacity(unsigned count) {
    count = std::min(count, MaxCapacity);
    // A count of 5 goes through 1, 2 and 4 to 8; a count of 1 gets 2 slots.
    unsigned capacity = count == 1 ? 2 : 1;
    while (capacity < count)
        capacity *= 2;
    times_ = std::vector<float>(capacity); // gives the old storage back
    mask_ = static_cast<int>(capacity) - 1;
    // The first Add steps from -1 to slot 0.
    currentIndex_ = -1;
    pointsCount_ = 0;
    return static_cast<int>(capacity);
}

void CTimeRing::Clear() {
    times_.clear();
    currentIndex_ = mask_ = pointsCount_ = 0;
}

int CTimeRing::Add(float time) {
    // Only NaN differs from itself. The first point has no predecessor to be compared with, so NaN
    // is caught here.
    if (times_.empty() || time != time) return -1;
    if (pointsCount_ > 0 && !(time > times_[currentIndex_])) return -1;
    currentIndex_ = (currentIndex_ + 1) & mask_;
    pointsCount_ = std::min(pointsCount_ + 1, mask_ + 1);
    times_[currentIndex_] = time;
    if (pointsCount_ >= 2) {
        // With 4 slots, all full, and the newest in slot 1, this is (1 - 4 + 1) & 3 = 2, the slot
        // after the newest.
        const int oldest = (currentIndex_ - pointsCount_ + 1) & mask_;
        // Counts gaps, not points: times 0, 1, 2, 3 give 3 / 3 = 1. The divisor is above 0 because
        // times grow.
        pointsPerSecond_ = static_cast<float>(pointsCount_ - 1) / (time - times_[oldest]);
    }
    return currentIndex_;
}

void CTimeRing::ShiftOrigin(float seconds) {
    for (float& time : times_)
        time -= seconds;
}

std::optional<CTimeRing::Place> CTimeRing::Find(float offset) const {
    if (pointsCount_ == 0) return std::nullopt;
    if (offset >= 0.0f) return Place{currentIndex_, currentIndex_, 0.0f};
    if (pointsCount_ == 1) return std::nullopt;
    const auto timeAt = [this](int position) { return times_[position & mask_]; };
    const float target = times_[currentIndex_] + offset;

    // Positions run from the oldest point to the newest, in slots modulo the capacity. For evenly spaced
    // points the estimate is the right one or its neighbour.
    const int oldest = currentIndex_ - pointsCount_ + 1;
    // Ends one before the newest, so that position + 1 is still a point.
    const int last = currentIndex_ - 1;
    const float estimate = std::min(0.0f, pointsPerSecond_ * offset + 0.5f); // 0 when stored data made it NaN
    // Limited before the cast, because converting a float outside the range of int is undefined.
    const int steps = static_cast<int>(std::max(static_cast<float>(-pointsCount_), estimate));
    int position = std::clamp(currentIndex_ + steps, oldest, last);
    while (position < last && target > timeAt(position))
        ++position;
    // Stops strictly before the target. For times 0, 1, 2, 3 and offset -1.5 the target is 1.5;
    // the guess is position 2, this steps back to 1, and the fraction is 0.5.
    while (position >= oldest && timeAt(position) >= target)
        --position;
    if (position < oldest) return std::nullopt;
    const float before = timeAt(position);
    const float fraction = (target - before) / (timeAt(position + 1) - before);
    return Place{position & mask_, (position + 1) & mask_, fraction};
}

// Counts slots back from the newest. With 8 slots, the newest in slot 1 and 3 points, slot 7 is 2
// back and valid, slot 6 is 3 back and not.
bool CTimeRing::IsValidSlot(int slot) const { return ((currentIndex_ - slot) & mask_) < pointsCount_; }

bool CTimeRing::Serialize(Serialization::IWriteDataStream& stream) const {
    bool result = stream.WriteObject("times", Serialization::TStdContainerSerializer("time", times_));
    result &= stream.WriteInt("currentIndex", currentIndex_);
    result &= stream.WriteInt("mask", mask_);
    result &= stream.WriteInt("pointsCount", pointsCount_);
    result &= stream.WriteFloat("duration", duration_);
    result &= stream.WriteFloat("pointsPerSecond", pointsPerSecond_);
    return result;
}

bool CTimeRing::DeSerialize(const Serialization::IReadDataStream& stream) {
    Clear();
    Serialization::TStdContainerDeSerializer times("time", times_);
    bool result = stream.ReadObject("times", times);
    result &= stream.ReadInt("currentIndex", currentIndex_);
    result &= stream.ReadInt("mask", mask_);
    result &= stream.ReadInt("pointsCount", pointsCount_);
    result &= stream.ReadFloat("duration", duration_);
    result &= stream.ReadFloat("pointsPerSecond", pointsPerSecond_);
    return result;
}

bool CTimeRing::Fits(std::size_t slotsCount) const {
    const std::size_t capacity = times_.size();
    // Masked indexes stay inside the storage only if mask_ matches a power-of-two capacity; an
    // index of -1 must go with zero points.
    return capacity == slotsCount && capacity >= 2 && (capacity & (capacity - 1)) == 0 &&
           mask_ == static_cast<int>(capacity) - 1 && currentIndex_ >= -1 && currentIndex_ <= mask_ &&
           pointsCount_ >= 0 && pointsCount_ <= mask_ + 1 && (pointsCount_ == 0) == (currentIndex_ == -1);
}

} // namespace Korvo::Math
