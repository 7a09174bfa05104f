// What the display driver offers to windows with OpenGL, and what it is asked to draw.
#pragma once

#include <string>
#include <vector>

namespace OpenGLDriver {

// Pixel formats have 0, 2 or 4 samples for each pixel, but never more than this. For tests of what happens on
// other displays; it starts with 4.
__attribute__((visibility("default"))) void LimitSamples(int most);

// While on, the calling thread's calls that draw or change a matrix are kept: "glVertex3f 0 0.5 1". They need
// no context for that. Everything else can be read back with glGet.
__attribute__((visibility("default"))) void LogCalls(bool on);
__attribute__((visibility("default"))) std::vector<std::string> TakeCallLog(); // those since the last time

} // namespace OpenGLDriver
