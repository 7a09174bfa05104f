// Random numbers for programs that surprise; good enough for a joke, for nothing else. Each thread has its
// own.
#pragma once

namespace Korvo::Audio::Plugin {

void InitRandomGenerator();          // from the processor time that was used so far
float RandomFloat(float a, float b); // both included

} // namespace Korvo::Audio::Plugin
