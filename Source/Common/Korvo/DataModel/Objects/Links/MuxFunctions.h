// How a multiple link makes one number of the values of its sources.
#pragma once

#include "Korvo/Containers/IIterator.h"
#include "Korvo/Core/TValue.h"

#include <vector>

namespace Korvo::DataModel::Objects {

using IMuxValues = Containers::IConstIterator<Core::TIConstValue<float>>;
using TMuxFunction = float (*)(IMuxValues& values);

// 0 over no values.
float MuxMax(IMuxValues& values);
float MuxMin(IMuxValues& values);
float MuxMean(IMuxValues& values);
float MuxNegMax(IMuxValues& values);
float MuxNegMin(IMuxValues& values);
float MuxNegMean(IMuxValues& values);

// 1 when each value and the next one compare as the name says, else 0.
float MuxAscending(IMuxValues& values);
float MuxNonDescending(IMuxValues& values);
float MuxDescending(IMuxValues& values);
float MuxNonAscending(IMuxValues& values);
float MuxAllEqual(IMuxValues& values);

// 0 whatever the values: for a group of switches of which at most one may be on.
float MuxZero(IMuxValues& values);

// The function that skins call by a name such as "max" or "<="; MuxMean for any other text, null included.
TMuxFunction FindMuxFunction(const char* name);

// A list of numbers to walk over.
class CMuxValues : public IMuxValues {
public:
    explicit CMuxValues(std::vector<float> values) : values_(std::move(values)) {}

    bool IsEnd() const override { return index_ >= values_.size(); }
    void SetEnd() override { index_ = values_.size(); }
    void First() override { MoveTo(0); }
    void Next() override { MoveTo(index_ + 1); }
    const Core::TIConstValue<float>& GetCurrent() const override { return current_; }

private:
    void MoveTo(std::size_t index) {
        index_ = index;
        if (!IsEnd()) current_.SetValue(values_[index_]);
    }

    std::vector<float> values_;
    std::size_t index_ = 0;
    Core::TValue<float> current_;
};

} // namespace Korvo::DataModel::Objects
