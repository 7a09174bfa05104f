// Copying, stretching and blending of pictures.
#include "blending.h"
#include "drawing.h"

#include <cmath>

using namespace Gdi;

namespace {

struct Placement {
    int x, y, width, height;
    bool isMirrored = false, isFlipped = false; // left to right, top to bottom
};

// A negative size reaches from its corner to the left or up. Makes it positive, with the corner at the other
// end, and says whether it had to.
bool TurnRound(int& corner, int& size) {
    const bool isNegative = size < 0;
    size = std::abs(Limit(size));
    if (isNegative) {
        corner = Limit(int64_t(corner) - size + 1);
    }
    return isNegative;
}

// How much of each source pixel goes into each target pixel along one axis.
class AxisWeights {
public:
    struct Entry {
        int first = 0; // the source pixel that `weights` starts with; none when that is empty
        std::vector<uint32_t> weights;
        double total = 0;
    };

    struct Source {
        int first, size; // may reach beyond the pixels that there are
        int available;
        bool isMirrored;
    };

    // The target has `size` pixels, of which those from `begin` to before `end` are wanted.
    AxisWeights(int size, int begin, int end, const Source& source, bool average)
        : entries_(static_cast<size_t>(end - begin)) {
        // In units in which a source pixel is `size` long and a target pixel `source.size`.
        for (int i = begin; i < end; ++i) {
            Entry& entry = entries_[static_cast<size_t>(i - begin)];
            const int64_t left = int64_t(source.isMirrored ? size - 1 - i : i) * source.size;
            const int64_t right = left + source.size;
            if (!average) {
                const int nearest = source.first + static_cast<int>((left + right) / 2 / size);
                if (nearest >= 0 && nearest < source.available) {
                    entry = {nearest, {1}, 1};
                }
                continue;
            }
            const int64_t last =
                std::min<int64_t>(source.available - source.first, (right + size - 1) / size);
            for (int64_t pixel = std::max<int64_t>(-source.first, left / size); pixel < last; ++pixel) {
                if (entry.weights.empty()) {
                    entry.first = static_cast<int>(source.first + pixel);
                }
                entry.weights.push_back(static_cast<uint32_t>(std::min(right, (pixel + 1) * size) -
                                                              std::max(left, pixel * size)));
                entry.total += entry.weights.back();
            }
        }
    }

    const Entry& operator[](int i) const { return entries_[static_cast<size_t>(i)]; }

    // The source pixels that are needed: from the first to before the second.
    std::pair<int, int> GetRange() const {
        std::pair<int, int> range = {0, 0};
        for (const Entry& entry : entries_) {
            const int end = entry.first + static_cast<int>(entry.weights.size());
            if (entry.first != end) {
                range = range.second
                            ? std::pair(std::min(range.first, entry.first), std::max(range.second, end))
                            : std::pair(entry.first, end);
            }
        }
        return range;
    }

private:
    std::vector<Entry> entries_;
};

// Gives the rows of a source picture, scaled to the size of the target.
class ScaledRows {
public:
    // `wanted` is the part of the target that will be asked for, relative to its corner.
    ScaledRows(const Pixels& pixels, const Placement& source, int width, int height, const RECT& wanted,
               bool average)
        : pixels_(pixels),
          wanted_(wanted),
          columns_(width, wanted.left, wanted.right,
                   {source.x, source.width, pixels.width, source.isMirrored}, average),
          rows_(height, wanted.top, wanted.bottom, {source.y, source.height, pixels.height, source.isFlipped},
                average),
          range_(columns_.GetRange()),
          row_(static_cast<size_t>(range_.second - range_.first)),
          sums_(static_cast<size_t>(wanted.right - wanted.left) * 4),
          totals_(sums_.size()),
          result_(static_cast<size_t>(wanted.right - wanted.left)) {}

    // The wanted part of a row; none when it lies outside the source.
    const uint32_t* GetRow(int y) {
        const AxisWeights::Entry& row = rows_[y - wanted_.top];
        if (row.weights.empty()) {
            return nullptr;
        }
        std::fill(totals_.begin(), totals_.end(), 0);
        for (size_t i = 0; i < row.weights.size(); ++i) {
            SumColumns(row.first + static_cast<int>(i));
            for (size_t j = 0; j < totals_.size(); ++j) {
                totals_[j] += sums_[j] * row.weights[i];
            }
        }
        for (int x = 0; x < wanted_.right - wanted_.left; ++x) {
            uint32_t word = 0;
            const double total = columns_[x].total * row.total;
            for (int channel = 0; channel < 4 && total > 0; ++channel) {
                word |= static_cast<uint32_t>(totals_[static_cast<size_t>(x * 4 + channel)] / total + 0.5)
                        << channel * 8;
            }
            result_[static_cast<size_t>(x)] = word;
        }
        return result_.data();
    }

    bool HasColumn(int x) const { return !columns_[x].weights.empty(); }

private:
    // Neighbouring target rows often share a source row.
    void SumColumns(int y) {
        if (y == summed_) {
            return;
        }
        summed_ = y;
        ReadPixels(pixels_, range_.first, y, range_.second - range_.first, row_.data());
        for (int x = 0; x < wanted_.right - wanted_.left; ++x) {
            const AxisWeights::Entry& column = columns_[x];
            double channels[4] = {};
            for (size_t i = 0; i < column.weights.size(); ++i) {
                const uint32_t word = row_[static_cast<size_t>(column.first - range_.first) + i];
                for (int channel = 0; channel < 4; ++channel) {
                    channels[channel] += double(word >> channel * 8 & 0xFF) * column.weights[i];
                }
            }
            std::copy(channels, channels + 4, sums_.begin() + x * 4);
        }
    }

    const Pixels& pixels_;
    const RECT wanted_;
    const AxisWeights columns_, rows_;
    const std::pair<int, int> range_; // of the source columns
    std::vector<uint32_t> row_;       // those of the source row that was read last
    std::vector<double> sums_;        // what its pixels give to each target pixel
    std::vector<double> totals_;      // the same over all source rows of a target row
    std::vector<uint32_t> result_;
    int summed_ = -1;
};

// Where pixels go: `combine(target, source, count)` brings each stretch of a row together.
template <class Combine>
struct Target {
    DeviceContext& context;
    const Combine& combine;

    // Device coordinates.
    void CombineRow(int x, int y, int count, const uint32_t* words) {
        const auto surface = context.GetSurface();
        ChangePixels(*surface.pixels, x + surface.origin.x, y + surface.origin.y, count,
                     [&](uint32_t* changed, int done, int size) { combine(changed, words + done, size); });
    }
};

// `area` is the whole target in device coordinates, `source` the part of the pixels that fills it.
template <class Combine>
void TransferScaled(Target<Combine> target, const RECT& area, const Pixels& pixels, const Placement& source) {
    ForEachPart(target.context, area, [&](const RECT& part) {
        const RECT wanted = {part.left - area.left, part.top - area.top, part.right - area.left,
                             part.bottom - area.top};
        ScaledRows rows(pixels, source, area.right - area.left, area.bottom - area.top, wanted,
                        target.context.state.stretchMode == HALFTONE);
        int left = 0, right = wanted.right - wanted.left;
        while (left < right && !rows.HasColumn(left)) {
            ++left;
        }
        while (left < right && !rows.HasColumn(right - 1)) {
            --right;
        }
        for (int y = wanted.top; y < wanted.bottom; ++y) {
            if (const uint32_t* words = left < right ? rows.GetRow(y) : nullptr) {
                target.CombineRow(part.left + left, y + area.top, right - left, words + left);
            }
        }
    });
}

// The pixel (0, 0) goes to `corner`, in device coordinates; only those in `area` are taken.
template <class Combine>
void TransferUnscaled(Target<Combine> target, const RECT& area, const Pixels& pixels, POINT corner) {
    std::vector<uint32_t> converted;
    ForEachPart(target.context, area, [&](const RECT& part) {
        const int count = part.right - part.left;
        for (int y = part.top; y < part.bottom; ++y) {
            const uint32_t* words;
            if (pixels.depth == 32) {
                words = pixels.GetWords(part.left - corner.x, y - corner.y);
            } else {
                converted.resize(static_cast<size_t>(count));
                ReadPixels(pixels, part.left - corner.x, y - corner.y, count, converted.data());
                words = converted.data();
            }
            target.CombineRow(part.left, y, count, words);
        }
    });
}

template <class Combine>
void Transfer(DeviceContext& to, Placement target, DeviceContext& from, Placement source,
              const Combine& combine) {
    source.isMirrored = TurnRound(target.x, target.width) != TurnRound(source.x, source.width);
    source.isFlipped = TurnRound(target.y, target.height) != TurnRound(source.y, source.height);
    const bool isSourceEmpty = !from.IsOnWindow() && from.state.bitmap->isPlaceholder;
    if (isSourceEmpty || !target.width || !target.height || !source.width || !source.height) {
        return;
    }
    const RECT area = GetDeviceRectangle(to.state, target.x, target.y, int64_t(target.x) + target.width,
                                         int64_t(target.y) + target.height);
    const auto surface = from.GetSurface();
    const Pixels& pixels = *surface.pixels;
    const int x = Limit(int64_t(source.x) + from.state.origin.x + surface.origin.x);
    const int y = Limit(int64_t(source.y) + from.state.origin.y + surface.origin.y);
    if (source.width != target.width || source.height != target.height || source.isMirrored ||
        source.isFlipped) {
        source.x = x;
        source.y = y;
        TransferScaled(Target<Combine>{to, combine}, area, pixels, source);
        return;
    }
    const POINT corner = {area.left - x, area.top - y};
    const RECT covered =
        Intersect(area, {corner.x, corner.y, corner.x + pixels.width, corner.y + pixels.height});
    if (IsEmpty(covered)) {
        return;
    }
    if (pixels.top != to.GetSurface().pixels->top) {
        TransferUnscaled(Target<Combine>{to, combine}, covered, pixels, corner);
        return;
    }
    // What is copied onto itself must be read before it is written.
    const int width = covered.right - covered.left, height = covered.bottom - covered.top;
    std::vector<uint32_t> words(static_cast<size_t>(width) * static_cast<size_t>(height));
    Pixels copy;
    copy.top = reinterpret_cast<BYTE*>(words.data());
    copy.stride = ptrdiff_t(width) * 4;
    copy.depth = 32;
    for (int row = 0; row < height; ++row) {
        ReadPixels(pixels, covered.left - corner.x, covered.top - corner.y + row, width,
                   copy.GetWords(0, row));
    }
    TransferUnscaled(Target<Combine>{to, combine}, covered, copy, {covered.left, covered.top});
}

void Copy(uint32_t* target, const uint32_t* source, int count) { std::copy_n(source, count, target); }

} // namespace

BOOL BitBlt(HDC target, int x, int y, int width, int height, HDC source, int sourceX, int sourceY,
            DWORD operation) {
    return StretchBlt(target, x, y, width, height, source, sourceX, sourceY, width, height, operation);
}

BOOL StretchBlt(HDC target, int x, int y, int width, int height, HDC source, int sourceX, int sourceY,
                int sourceWidth, int sourceHeight, DWORD operation) {
    const auto to = Find<DeviceContext>(target);
    const auto from = Find<DeviceContext>(source);
    if (!to || !from || operation != SRCCOPY) {
        return FALSE;
    }
    Transfer(*to, {x, y, width, height}, *from, {sourceX, sourceY, sourceWidth, sourceHeight}, Copy);
    return TRUE;
}

BOOL AlphaBlend(HDC target, int x, int y, int width, int height, HDC source, int sourceX, int sourceY,
                int sourceWidth, int sourceHeight, BLENDFUNCTION function) {
    const auto to = Find<DeviceContext>(target);
    const auto from = Find<DeviceContext>(source);
    if (!to || !from || function.BlendOp != AC_SRC_OVER || width < 0 || height < 0) {
        return FALSE;
    }
    const auto surface = from->GetSurface();
    const int64_t left = int64_t(sourceX) + from->state.origin.x + surface.origin.x;
    const int64_t top = int64_t(sourceY) + from->state.origin.y + surface.origin.y;
    if (left < 0 || top < 0 || sourceWidth < 0 || sourceHeight < 0 ||
        left + sourceWidth > surface.pixels->width || top + sourceHeight > surface.pixels->height) {
        return FALSE;
    }
    const Placement area = {x, y, width, height}, part = {sourceX, sourceY, sourceWidth, sourceHeight};
    const uint32_t strength = function.SourceConstantAlpha;
    const bool isOpaque = !(function.AlphaFormat & AC_SRC_ALPHA);
    Transfer(*to, area, *from, part, [=](uint32_t* changed, const uint32_t* words, int count) {
        BlendRow(changed, words, count, strength, isOpaque);
    });
    return TRUE;
}
