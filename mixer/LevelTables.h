// Levels in dB for the meters of all bands, read from tables: a refresh converts dozens of them.
#pragma once

namespace PluginsFilters {

float GetLevelIndB(float level);        // -60 to 0
float GetLargestLevelIndB(float level); // -60 to +10

} // namespace PluginsFilters
