// Where something lies inside a larger place. Skins and stored values know the numbers.
#pragma once

namespace Korvo::Core::Align {

enum EHAlign : int { HAlignLeft = 0, HAlignCenter = 1, HAlignRight = 2 };
enum EVAlign : int { VAlignTop = 0, VAlignCenter = 1, VAlignBottom = 2 };

} // namespace Korvo::Core::Align
