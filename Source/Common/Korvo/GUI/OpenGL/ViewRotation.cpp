#include "Korvo/GUI/OpenGL/ViewRotation.h"

#include <cmath>

namespace Korvo::GUI::OpenGL {

C3DMatrix MakeRotationMatrix(const C3DVector& angles) {
    const float sx = std::sin(angles[0]), cx = std::cos(angles[0]);
    const float sy = std::sin(angles[1]), cy = std::cos(angles[1]);
    const float sz = std::sin(angles[2]), cz = std::cos(angles[2]);
    return {cz * cy,
            cz * sy * sx - sz * cx,
            cz * sy * cx + sz * sx,
            0, //
            sz * cy,
            sz * sy * sx + cz * cx,
            sz * sy * cx - cz * sx,
            0, //
            -sy,
            cy * sx,
            cy * cx,
            0, //
            0,
            0,
            0,
            1};
}

C3DVector GetRotationAngles(const C3DMatrix& matrix) {
    const float sineY = -matrix[8]; // rounded, it may leave the range of a sine
    if (std::abs(sineY) >= 1) {
        // Looking along the axis, x and z turn the same way: all of it goes into x.
        const float sign = std::copysign(1.0f, sineY);
        return {std::atan2(matrix[1] * sign, matrix[2] * sign), std::asin(sign), 0};
    }
    return {std::atan2(matrix[9], matrix[10]), std::asin(sineY), std::atan2(matrix[4], matrix[0])};
}

} // namespace Korvo::GUI::OpenGL
