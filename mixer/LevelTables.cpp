/*
 * Reads decibels from two tables, each built on its first use: one for levels up to 1, the other
 * for those above.
 */
#include "mixer/LevelTables.h"

#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/TLUTFunction.h"

namespace PluginsFilters {

using Korvo::Math::CLinearTable;
using namespace Korvo::Math::FunctionsLibrary;

float GetLevelIndB(float level) {
    static const CLinearTable table(2048, TodB, 0.001f, 1.0f);
    return table.Evaluate(level);
}

float GetLargestLevelIndB(float level) {
    // Ends at the square root of 10, about 3.162, which is +10 dB. A level of exactly 1 still goes
    // to the lower table.
    static const CLinearTable headroom(2048, TodB, 1.0f, Power(10.0f, 0.5f));
    return level > 1.0f ? headroom.Evaluate(level) : GetLevelIndB(level);
}

} // namespace PluginsFilters
