// What the display driver offers to windows with OpenGL.
#pragma once

namespace OpenGLDriver {

// Pixel formats have 0, 2 or 4 samples for each pixel, but never more than this. For tests of what happens on
// other displays; it starts with 4.
__attribute__((visibility("default"))) void LimitSamples(int most);

} // namespace OpenGLDriver
