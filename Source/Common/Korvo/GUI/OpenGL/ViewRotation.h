// Rotations of the 3-D view: by angles about the x, the y and then the z axis, in radians.
#pragma once

#include <array>

namespace Korvo::GUI::OpenGL {

using C3DVector = std::array<float, 3>; // x, y, z

// 16 values, as glMultMatrixf and glGetFloatv pass them. The rows of the rotation are its columns there: the
// view turns the other way round than its angles.
using C3DMatrix = std::array<float, 16>;

C3DMatrix MakeRotationMatrix(const C3DVector& angles);
C3DVector GetRotationAngles(const C3DMatrix& matrix);

} // namespace Korvo::GUI::OpenGL
