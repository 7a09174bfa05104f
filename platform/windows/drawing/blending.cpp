/*
 * Blends a row of premultiplied pixels onto another with SSE2, four at a time. Each group first
 * tries two shortcuts, leaving the target as it is or overwriting it; otherwise its channels are
 * widened to 16 bits, the upper pixels are weakened if need be, and what shows of the lower ones
 * is added. Up to three leftover pixels take the same path through padded copies. Rows need no
 * alignment, and a count of zero changes nothing.
 */
#include "blending.h"

#include <algorithm>
#include <emmintrin.h>

namespace Gdi {

namespace {

// Eight channels times factors / 255, rounded to nearest: 257 / 65536 is 1 / 255.
__m128i ScaleChannels(__m128i channels, __m128i factors) {
    // Even 255 * 255 + 128 = 65153 fits in an unsigned 16-bit lane. For 128 and 128 the sum is
    // 16512, and the high half of 16512 * 257 is 64.
    const __m128i product = _mm_add_epi16(_mm_mullo_epi16(channels, factors), _mm_set1_epi16(128));
    return _mm_mulhi_epu16(product, _mm_set1_epi16(257));
}

// What shows of the pixels below two others, whose channels are given.
__m128i GetTransparency(__m128i channels) {
    constexpr int ALPHA = _MM_SHUFFLE(3, 3, 3, 3);
    return _mm_sub_epi16(_mm_set1_epi16(255),
                         _mm_shufflehi_epi16(_mm_shufflelo_epi16(channels, ALPHA), ALPHA));
}

bool IsEverywhere(__m128i pixels, uint32_t word) {
    return _mm_movemask_epi8(_mm_cmpeq_epi32(pixels, _mm_set1_epi32(static_cast<int>(word)))) == 0xFFFF;
}

} // namespace

void BlendRow(uint32_t* target, const uint32_t* source, int count, uint32_t strength, bool isOpaque) {
    const uint32_t added = isOpaque ? 0xFF000000u : 0;
    const __m128i zero = _mm_setzero_si128();
    const __m128i strengths = _mm_set1_epi16(static_cast<short>(strength));
    const __m128i alphas = _mm_set1_epi32(static_cast<int>(0xFF000000u));
    const auto blendFour = [&](uint32_t* lower, const uint32_t* upper) {
        __m128i* const place = reinterpret_cast<__m128i*>(lower);
        __m128i above = _mm_loadu_si128(reinterpret_cast<const __m128i*>(upper));
        // Must come before the tests below: with `isOpaque` a zero word counts as opaque black,
        // not as nothing.
        above = _mm_or_si128(above, _mm_set1_epi32(static_cast<int>(added)));
        // Skins consist mostly of pixels that are wholly there or not there at all.
        if (IsEverywhere(above, 0)) {
            return;
        }
        if (strength == 255 && IsEverywhere(_mm_and_si128(above, alphas), 0xFF000000u)) {
            _mm_storeu_si128(place, above);
            return;
        }
        const __m128i below = _mm_loadu_si128(place);
        __m128i left = _mm_unpacklo_epi8(above, zero), right = _mm_unpackhi_epi8(above, zero);
        if (strength < 255) {
            left = ScaleChannels(left, strengths);
            right = ScaleChannels(right, strengths);
        }
        const __m128i shown =
            _mm_packus_epi16(ScaleChannels(_mm_unpacklo_epi8(below, zero), GetTransparency(left)),
                             ScaleChannels(_mm_unpackhi_epi8(below, zero), GetTransparency(right)));
        // Saturation stops a colour larger than its alpha from wrapping round: 200 with alpha 100
        // over 255 makes 200 + 155, stored as 255.
        _mm_storeu_si128(place, _mm_adds_epu8(_mm_packus_epi16(left, right), shown));
    };
    int i = 0;
    for (; i + 4 <= count; i += 4) {
        blendFour(target + i, source + i);
    }
    if (i < count) {
        uint32_t lower[4] = {}, upper[4] = {};
        std::copy(target + i, target + count, lower);
        std::copy(source + i, source + count, upper);
        blendFour(lower, upper);
        // The padding may have been blended as well, so just the real pixels go back.
        std::copy_n(lower, count - i, target + i);
    }
}

} // namespace Gdi
