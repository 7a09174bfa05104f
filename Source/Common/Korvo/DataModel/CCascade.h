// A change travels from object to object, through links, formulas and whatever else follows others. Skins can
// tie them in circles, or so that each step causes two more. One change may therefore cause only so many
// others, and only so far away: what lies beyond keeps its value. The same holds for values that are read
// through others.
//
//     const CCascade step;
//     if (step.IsWithinLimits()) target->SetValue(source->GetValue());
#pragma once

#include "Korvo/Math/FunctionLimits.h"

namespace Korvo::DataModel {

class CCascade {
public:
    CCascade() {
        if (depth_++ == 0) {
            steps_ = 0;
            ++change_;
        }
        ++steps_;
    }
    ~CCascade() { --depth_; }
    CCascade(const CCascade&) = delete;
    CCascade& operator=(const CCascade&) = delete;

    bool IsWithinLimits() const { return depth_ <= MaxDepth && steps_ <= MaxSteps; }

    // The number of the change from outside that is under way on this thread; 0 without one. For whoever has
    // limits of its own on what one change may cause.
    static long long GetChange() { return depth_ > 0 ? change_ : 0; }

    // For steps that copy a function, which is the more work the larger it is. False when it is too large.
    static bool TakeFunction(const Serialization::ISerialize& function,
                             int maxObjects = Math::MaxFunctionObjects) {
        const int objects = Math::CountObjects(function, maxObjects);
        steps_ += (objects < 0 ? maxObjects : objects) / ObjectsPerStep;
        return objects >= 0;
    }

private:
    static constexpr int MaxDepth = 100;
    static constexpr int MaxSteps = 100000;
    static constexpr int ObjectsPerStep = 10;

    static inline thread_local int depth_ = 0;
    static inline thread_local int steps_ = 0; // since the change from outside
    static inline thread_local long long change_ = 0;
};

} // namespace Korvo::DataModel
