// Lines, rectangles and single pixels.
#include "drawing.h"

using namespace Gdi;

namespace {

constexpr uint32_t OPAQUE_ALPHA = 0xFF000000u;

// Lengths of the strokes and gaps in pixels, in turn.
struct DashPattern {
    // Zero stands for a solid line. Otherwise the number is even, so that a pattern ends with a
    // gap and can start again with a stroke.
    int count;
    int lengths[6];
};
// Indexed by the style of the pen, which must therefore lie between PS_SOLID (0) and PS_DASHDOTDOT
// (4).
constexpr DashPattern DASH_PATTERNS[] = {
    {0, {}}, {2, {18, 6}}, {2, {3, 3}}, {4, {9, 6, 3, 6}}, {6, {9, 3, 3, 3, 3, 3}}};

// Draws with the context's pen; the pattern goes on from one line to the next.
class LineDrawer {
public:
    // Pattern and colours are taken once, so a change of pen or background colour needs a new
    // drawer. The state is held by reference, because Draw moves its dash position on.
    explicit LineDrawer(DeviceContext& context)
        : context_(context),
          state_(context.state),
          pattern_(DASH_PATTERNS[state_.pen->description.lopnStyle]),
          stroke_(WordFromColour(state_.pen->description.lopnColor) | OPAQUE_ALPHA),
          gap_(WordFromColour(state_.backgroundColour) | OPAQUE_ALPHA) {}

    // Without the pixel at the end; logical coordinates.
    void Draw(POINT from, POINT to) {
        const int64_t x = int64_t(from.x) + state_.origin.x, y = int64_t(from.y) + state_.origin.y;
        const int64_t dx = int64_t(to.x) - from.x, dy = int64_t(to.y) - from.y;
        // Both ends are worked out in 64 bits and must be within the limit, which keeps the later
        // casts to int exact. Otherwise the whole line is left out, and the dash position stays
        // where it was.
        for (const int64_t value : {x, y, x + dx, y + dy}) {
            if (value < -LIMIT || value > LIMIT) {
                return;
            }
        }
        // Also the number of pixels, as the line has one for each step along its longer axis and
        // leaves out the end.
        const int64_t length = std::max(std::abs(dx), std::abs(dy));
        // Solid horizontal and vertical lines are plain rectangles. A line of no length comes here
        // too if solid and fills nothing; a dashed one goes to DrawSloped, whose loop then never
        // runs and so never divides by zero.
        if (pattern_.count == 0 && (dx == 0 || dy == 0)) {
            FillStraight(static_cast<int>(x), static_cast<int>(y), static_cast<int>(dx),
                         static_cast<int>(dy));
        } else if (std::abs(dy) > std::abs(dx)) {
            DrawSloped(y, x, dy, dx, true);
        } else {
            DrawSloped(x, y, dx, dy, false);
        }
        // With strokes of 18 and gaps of 6 a line of 30 pixels moves the position from 0 to 6, so
        // the next line begins with the remaining 12 pixels of a stroke.
        state_.dashPosition = static_cast<int>((state_.dashPosition + length) % GetPeriod());
    }

private:
    int GetPeriod() const {
        int period = 0;
        for (int i = 0; i < pattern_.count; ++i) {
            period += pattern_.lengths[i];
        }
        // Solid lines have no lengths to add up, and a period of 0 could not be divided by.
        return std::max(period, 1);
    }

    void FillStraight(int x, int y, int dx, int dy) {
        // Towards the left or top the first pixel is the last of the rectangle.
        const int left = dx < 0 ? x + dx + 1 : x, top = dy < 0 ? y + dy + 1 : y;
        // The line is one pixel thick across its direction. From x = 10 with dx = -4 the rectangle
        // reaches from 7 to before 11, which covers the start and leaves out the end at 6.
        Fill(context_, {left, top, left + (dy ? 1 : std::abs(dx)), top + (dx ? 1 : std::abs(dy))}, stroke_);
    }

    // The axis on which the line is longer is the major one: y when it is steep. Each pixel follows from its
    // distance to the start alone, so that a clipped line covers the same pixels as a whole one.
    void DrawSloped(int64_t major, int64_t minor, int64_t dMajor, int64_t dMinor, bool isSteep) {
        const int step = dMajor < 0 ? -1 : 1;
        const int64_t length = std::abs(dMajor), slope = std::abs(dMinor);
        const auto surface = context_.GetSurface();
        for (const RECT& part : context_.GetDrawable().GetRectangles()) {
            const int64_t first = isSteep ? part.top : part.left;
            const int64_t last = (isSteep ? part.bottom : part.right) - 1;
            // `begin` and `end` are the steps at which the line is inside this part along the
            // major axis. Going left from 10 into a part whose last column is 7, it starts at step
            // 3.
            const int64_t begin = std::max<int64_t>(0, step > 0 ? first - major : major - last);
            const int64_t end = std::min(length, (step > 0 ? last - major : major - first) + 1);
            for (int64_t i = begin; i < end; ++i) {
                // Halfway between two pixels the upper or left one is taken.
                const int64_t offset = (2 * i * slope + length - (dMinor < 0 ? 0 : 1)) / (2 * length);
                // For dx = 4 and dy = 2 the offsets are 0, 0, 1, 1; for dy = -2 they are 0, 1, 1,
                // 2, subtracted. Step 1 is halfway in both cases and takes the upper pixel.
                const int u = static_cast<int>(major + i * step);
                const int v = static_cast<int>(minor + (dMinor < 0 ? -offset : offset));
                const POINT point = isSteep ? POINT{v, u} : POINT{u, v};
                // The range of steps limits the major axis alone, so the line may still be outside
                // the part along the other.
                if (point.x >= part.left && point.x < part.right && point.y >= part.top &&
                    point.y < part.bottom) {
                    Plot(surface, point, i);
                }
            }
        }
    }

    void Plot(const DeviceContext::Surface& surface, POINT point, int64_t distance) {
        uint32_t word = stroke_;
        if (pattern_.count != 0) {
            // The distance is counted from the start of the line, so clipping does not shift the
            // pattern. With lengths 18 and 6 a rest of 20 passes the stroke and ends 2 pixels into
            // the gap, at index 1. The search ends within the table because the rest is less than
            // the period.
            int rest = static_cast<int>((state_.dashPosition + distance) % GetPeriod());
            int i = 0;
            while (rest >= pattern_.lengths[i]) {
                rest -= pattern_.lengths[i++];
            }
            if (i % 2 == 1) {
                // A gap shows what was there before, or is painted in the background colour when
                // the mode is OPAQUE.
                if (state_.backgroundMode == TRANSPARENT) {
                    return;
                }
                word = gap_;
            }
        }
        WritePixels(*surface.pixels, point.x + surface.origin.x, point.y + surface.origin.y, 1, &word);
    }

    DeviceContext& context_;
    DrawingState& state_;
    const DashPattern& pattern_;
    const uint32_t stroke_, gap_;
};

// From logical coordinates to those of the pixels; false for what can't be drawn on.
bool FindPixel(DeviceContext& context, int& x, int& y) {
    // `x` and `y` are changed in place. The test has to come between the two shifts, since the
    // drawable region is in device coordinates and not in those of the pixels.
    x = Limit(int64_t(x) + context.state.origin.x);
    y = Limit(int64_t(y) + context.state.origin.y);
    const bool isDrawable = context.GetDrawable().Contains(x, y);
    const POINT origin = context.GetSurface().origin;
    x += origin.x;
    y += origin.y;
    return isDrawable;
}

COLORREF ReadColour(DeviceContext& context, int x, int y) {
    uint32_t word = 0;
    ReadPixels(*context.GetSurface().pixels, x, y, 1, &word);
    return ColourFromWord(word);
}

} // namespace

void Gdi::Fill(DeviceContext& context, const RECT& rectangle, uint32_t word) {
    const auto surface = context.GetSurface();
    ForEachPart(context, rectangle, [&](const RECT& part) {
        for (int y = part.top; y < part.bottom; ++y) {
            // The function ignores how far along the row it is, because each pixel gets the same
            // word.
            ChangePixels(*surface.pixels, part.left + surface.origin.x, y + surface.origin.y,
                         part.right - part.left,
                         [word](uint32_t* words, int, int count) { std::fill_n(words, count, word); });
        }
    });
}

BOOL MoveToEx(HDC dc, int x, int y, LPPOINT previous) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return FALSE;
    }
    if (previous) {
        *previous = context->state.position;
    }
    context->state.position = {x, y};
    // LineTo does not do this, so a chain of lines carries its dashes round the corners until the
    // next move.
    context->state.dashPosition = 0;
    return TRUE;
}

BOOL LineTo(HDC dc, int x, int y) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return FALSE;
    }
    LineDrawer(*context).Draw(context->state.position, {x, y});
    // The pixel at the end was not drawn; the next LineTo starts with it. The position moves even
    // when the line was too far out to be drawn.
    context->state.position = {x, y};
    return TRUE;
}

BOOL Polyline(HDC dc, const POINT* points, int count) {
    const auto context = Find<DeviceContext>(dc);
    if (!context || !points || count < 2) {
        return FALSE;
    }
    // The pattern starts afresh but then runs on through the points. The current position is
    // neither used nor changed.
    context->state.dashPosition = 0;
    LineDrawer drawer(*context);
    for (int i = 1; i < count; ++i) {
        drawer.Draw(points[i - 1], points[i]);
    }
    return TRUE;
}

BOOL Rectangle(HDC dc, int left, int top, int right, int bottom) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return FALSE;
    }
    // Nothing to draw counts as success.
    if (left == right || top == bottom) {
        return TRUE;
    }
    const DrawingState& state = context->state;
    const RECT outer = GetDeviceRectangle(state, left, top, right, bottom);
    if (!state.brush->IsNull()) {
        // The filling leaves out the outermost pixels, which belong to the outline drawn
        // afterwards.
        Fill(*context, {outer.left + 1, outer.top + 1, outer.right - 1, outer.bottom - 1},
             WordFromColour(state.brush->description.lbColor) | OPAQUE_ALPHA);
    }
    // These stay in logical coordinates because Draw adds the origin itself. Right and bottom are
    // excluded, so a rectangle from (0, 0) to (10, 5) has its last corner pixel at (9, 4). Corners
    // given in reverse order are sorted.
    const LONG x1 = std::min(left, right), y1 = std::min(top, bottom);
    const LONG x2 = std::max(left, right) - 1, y2 = std::max(top, bottom) - 1;
    // With a single pixel the corners coincide, and lines of no length would draw nothing.
    if (x1 == x2 && y1 == y2) {
        Fill(*context, outer, WordFromColour(state.pen->description.lopnColor) | OPAQUE_ALPHA);
        return TRUE;
    }
    // Each side leaves out its last pixel and the next side begins with it, so returning to the
    // first corner closes the outline.
    const POINT corners[] = {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}, {x1, y1}};
    return Polyline(dc, corners, 5);
}

int FillRect(HDC dc, const RECT* rectangle, HBRUSH brush) {
    const auto context = Find<DeviceContext>(dc);
    const auto filling = Find<Brush>(brush);
    if (!context || !rectangle || !filling) {
        return FALSE;
    }
    // A null brush or an empty rectangle draws nothing and still succeeds; a handle that is not a
    // brush has failed above.
    if (!filling->IsNull() && !IsEmpty(*rectangle)) {
        Fill(*context,
             GetDeviceRectangle(context->state, rectangle->left, rectangle->top, rectangle->right,
                                rectangle->bottom),
             WordFromColour(filling->description.lbColor) | OPAQUE_ALPHA);
    }
    return TRUE;
}

COLORREF GetPixel(HDC dc, int x, int y) {
    const auto context = Find<DeviceContext>(dc);
    // FindPixel must run first, as it turns `x` and `y` into the pixel coordinates that ReadColour
    // needs. Pixels that can't be drawn on can't be read either.
    return context && FindPixel(*context, x, y) ? ReadColour(*context, x, y) : CLR_INVALID;
}

COLORREF SetPixel(HDC dc, int x, int y, COLORREF colour) {
    const auto context = Find<DeviceContext>(dc);
    if (!context || !FindPixel(*context, x, y)) {
        return CLR_INVALID;
    }
    const uint32_t word = WordFromColour(colour) | OPAQUE_ALPHA;
    // The coordinates are those of the pixels by now, so neither origin is added again.
    WritePixels(*context->GetSurface().pixels, x, y, 1, &word);
    return ReadColour(*context, x, y); // what the depth of the target made of it
}
