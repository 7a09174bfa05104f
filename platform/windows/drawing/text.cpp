// Drawing and measuring of texts.
#include "codepage.h"
#include "drawing.h"
#include "freetype.h"
#include "typeface.h"

#include <array>
#include <cmath>
#include <cstring>
#include <string>
#include <type_traits>

using namespace Gdi;

namespace {

int GetWidth(const Typeface& typeface, const std::string& text) {
    int width = 0;
    for (CodePage::CharacterReader character(text); character.Next();) {
        width += typeface.GetAdvance(character.code);
    }
    return width;
}

// Each channel from that of `below` to that of `above`, by strength / 255; the alpha is 0, as of all text.
uint32_t Mix(uint32_t below, uint32_t above, uint32_t strength) {
    const uint32_t rest = 255 - strength;
    uint32_t redBlue = (below & 0xFF00FF) * rest + (above & 0xFF00FF) * strength + 0x800080;
    uint32_t green = (below >> 8 & 0xFF) * rest + (above >> 8 & 0xFF) * strength + 0x80;
    redBlue = (redBlue + (redBlue >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
    green = (green + (green >> 8)) & 0xFF00;
    return redBlue | green;
}

// Draws one line of text whose upper left corner lies at a point, about which it is rotated.
class TextLine {
public:
    TextLine(DeviceContext& context, const std::string& text, POINT corner)
        : context_(context),
          surface_(context.GetSurface()),
          typeface_(context.state.font->GetTypeface()),
          text_(text),
          width_(GetWidth(typeface_, text)),
          x_(Limit(int64_t(corner.x) + context.state.origin.x)),
          y_(Limit(int64_t(corner.y) + context.state.origin.y)) {}

    // `underlined` is the character that a "&" marked, or -1.
    void Draw(int underlined) {
        const DrawingState& state = context_.state;
        if (state.backgroundMode == OPAQUE) {
            FillBox(0, width_, 0, typeface_.GetHeight(), WordFromColour(state.backgroundColour));
        }
        const uint32_t colour = WordFromColour(state.textColour);
        int position = 0;
        for (CodePage::CharacterReader character(text_); character.Next();) {
            const int advance = typeface_.GetAdvance(character.code);
            DrawGlyph(character.code, position, colour);
            if (static_cast<int>(character.begin) == underlined) {
                FillBox(position, position + advance, typeface_.GetAscent() + 1, typeface_.GetAscent() + 2,
                        colour);
            }
            position += advance;
        }
        const LOGFONTA& description = state.font->description;
        for (const auto& [isWanted, stroke] :
             {std::make_pair(description.lfUnderline, typeface_.GetUnderline()),
              std::make_pair(description.lfStrikeOut, typeface_.GetStrikeOut())}) {
            if (isWanted) {
                FillBox(0, width_, stroke.top, stroke.top + stroke.thickness, colour);
            }
        }
    }

private:
    struct Place {
        double x, y;
    };

    // From pixels along the line and below its upper edge to device coordinates.
    Place GetPlace(double along, double below) const {
        const double cosine = typeface_.GetCosine(), sine = typeface_.GetSine();
        return {x_ + along * cosine + below * sine, y_ - along * sine + below * cosine};
    }

    void DrawGlyph(char32_t character, int position, uint32_t colour) {
        const Place place = GetPlace(position, typeface_.GetAscent());
        int right = static_cast<int>(std::floor(place.x * 4 + 0.5)),
            up = static_cast<int>(std::floor(-place.y * 4 + 0.5));
        const int quartersRight = right & 3, quartersUp = up & 3;
        right = (right - quartersRight) / 4;
        up = (up - quartersUp) / 4;
        DrawCoverage(typeface_.GetGlyph(character, quartersRight, quartersUp), right, -up, colour);
    }

    void DrawCoverage(const Coverage& coverage, int x, int y, uint32_t colour) {
        const int left = x + coverage.left, top = y - coverage.top;
        const RECT area = {left, top, left + coverage.width, top + coverage.height};
        ForEachPart(context_, area, [&](const RECT& part) {
            for (int row = part.top; row < part.bottom; ++row) {
                const int first = (row - top) * coverage.width + part.left - left;
                CoverRow(part.left, row, part.right - part.left, &coverage.values[static_cast<size_t>(first)],
                         colour);
            }
        });
    }

    void CoverRow(int x, int y, int width, const BYTE* strengths, uint32_t colour) {
        ChangePixels(*surface_.pixels, x + surface_.origin.x, y + surface_.origin.y, width,
                     [=](uint32_t* words, int done, int count) {
                         for (int i = 0; i < count; ++i) {
                             if (const uint32_t strength = strengths[done + i]) {
                                 words[i] = Mix(words[i], colour, strength);
                             }
                         }
                     });
    }

    // A box along the text, for backgrounds and strokes.
    void FillBox(int begin, int end, int top, int bottom, uint32_t colour) {
        const std::array<Place, 4> corners = {GetPlace(begin, top), GetPlace(end, top), GetPlace(end, bottom),
                                              GetPlace(begin, bottom)};
        RECT bounds = {LONG(LIMIT), LONG(LIMIT), -LONG(LIMIT), -LONG(LIMIT)};
        for (const Place& corner : corners) {
            bounds.left = std::min(bounds.left, static_cast<LONG>(std::floor(corner.x)));
            bounds.top = std::min(bounds.top, static_cast<LONG>(std::floor(corner.y)));
            bounds.right = std::max(bounds.right, static_cast<LONG>(std::ceil(corner.x)));
            bounds.bottom = std::max(bounds.bottom, static_cast<LONG>(std::ceil(corner.y)));
        }
        if (typeface_.IsTilted()) {
            FillTilted(corners, Intersect(bounds, context_.GetDrawable().GetBounds()), colour);
        } else {
            Fill(context_, bounds, colour);
        }
    }

    void FillTilted(const std::array<Place, 4>& corners, const RECT& bounds, uint32_t colour) {
        if (IsEmpty(bounds)) {
            return;
        }
        Coverage coverage;
        coverage.width = bounds.right - bounds.left;
        coverage.height = bounds.bottom - bounds.top;
        coverage.values.resize(static_cast<size_t>(coverage.width) * static_cast<size_t>(coverage.height));

        // In 64ths of a pixel, upwards from the lower left corner.
        FT_Vector points[4];
        for (size_t i = 0; i < 4; ++i) {
            points[i] = {std::lround((corners[i].x - bounds.left) * 64),
                         std::lround((bounds.bottom - corners[i].y) * 64)};
        }
        // Some versions of FreeType have signed numbers here, some unsigned ones.
        using Tag = std::remove_pointer_t<decltype(FT_Outline::tags)>;
        using Index = std::remove_pointer_t<decltype(FT_Outline::contours)>;
        Tag tags[] = {FT_CURVE_TAG_ON, FT_CURVE_TAG_ON, FT_CURVE_TAG_ON, FT_CURVE_TAG_ON};
        Index contourEnds[] = {3};
        FT_Outline outline = {1, 4, points, tags, contourEnds, 0};
        FT_Bitmap bitmap = {};
        bitmap.rows = static_cast<unsigned>(coverage.height);
        bitmap.width = static_cast<unsigned>(coverage.width);
        bitmap.pitch = coverage.width;
        bitmap.buffer = coverage.values.data();
        bitmap.num_grays = 256;
        bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
        {
            FreeType& freeType = GetFreeType();
            const std::lock_guard lock(freeType.lock);
            FT_Outline_Get_Bitmap(freeType.library, &outline, &bitmap);
        }
        DrawCoverage(coverage, bounds.left, bounds.top, colour);
    }

    DeviceContext& context_;
    const DeviceContext::Surface surface_;
    const Typeface& typeface_;
    const std::string& text_;
    const int width_;
    const int x_, y_;
};

struct Line {
    std::string text;
    int underlined = -1;
};

// Takes out the "&" that mark the next character.
Line MakeLine(const std::string& text, UINT format) {
    if (format & DT_NOPREFIX) {
        return {text};
    }
    Line line;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '&') {
            if (++i == text.size()) {
                break;
            }
            if (text[i] != '&') {
                line.underlined = static_cast<int>(line.text.size());
            }
        }
        line.text += text[i];
    }
    return line;
}

// How much of a word fits, at least one character.
size_t FindBreak(const Typeface& typeface, const std::string& word, int limit) {
    int width = 0;
    for (CodePage::CharacterReader character(word); character.Next();) {
        width += typeface.GetAdvance(character.code);
        if (width > limit && character.begin > 0) {
            return character.begin;
        }
    }
    return word.size();
}

// Adds the lines that a paragraph needs to stay within a width. Words are only broken when the format says
// so, and the spaces at a break show nowhere.
void BreakIntoLines(const Typeface& typeface, const std::string& paragraph, int limit, UINT format,
                    std::vector<Line>& lines) {
    const auto findWordEnd = [&paragraph](size_t from) {
        return std::min(paragraph.find(' ', paragraph.find_first_not_of(' ', from)), paragraph.size());
    };
    size_t begin = 0;
    do {
        // A line takes words for as long as they fit; at least one.
        size_t end = findWordEnd(begin), next;
        while ((next = paragraph.find_first_not_of(' ', end)) != std::string::npos) {
            const size_t nextEnd = findWordEnd(next);
            if (GetWidth(typeface, MakeLine(paragraph.substr(begin, nextEnd - begin), format).text) > limit) {
                break;
            }
            end = nextEnd;
        }
        if (format & DT_EDITCONTROL) {
            const size_t fitting = begin + FindBreak(typeface, paragraph.substr(begin, end - begin), limit);
            if (fitting < end) {
                next = end = fitting;
            }
        }
        lines.push_back(MakeLine(paragraph.substr(begin, end - begin), format));
        begin = next;
    } while (begin != std::string::npos);
}

std::vector<Line> GetLines(const Typeface& typeface, const std::string& text, int limit, UINT format) {
    if (format & DT_SINGLELINE) {
        return {MakeLine(text, format)};
    }
    std::vector<Line> lines;
    for (size_t begin = 0; begin < text.size();) {
        const size_t end = std::min(text.find_first_of("\r\n", begin), text.size());
        const std::string paragraph = text.substr(begin, end - begin);
        if (format & DT_WORDBREAK) {
            BreakIntoLines(typeface, paragraph, limit, format, lines);
        } else {
            lines.push_back(MakeLine(paragraph, format));
        }
        begin = end + (text.compare(end, 2, "\r\n") == 0 ? 2 : 1);
    }
    for (Line& line : lines) {
        line.text = CodePage::MakeReadable(line.text, text);
    }
    return lines;
}

} // namespace

BOOL TextOutA(HDC dc, int x, int y, LPCSTR text, int length) {
    const auto context = Find<DeviceContext>(dc);
    if (!context || !text || length < 0) {
        return FALSE;
    }
    TextLine(*context, std::string(text, static_cast<size_t>(length)), {x, y}).Draw(-1);
    return TRUE;
}

BOOL GetTextExtentPoint32A(HDC dc, LPCSTR text, int length, LPSIZE size) {
    const auto context = Find<DeviceContext>(dc);
    if (!context || !text || length < 0 || !size) {
        return FALSE;
    }
    const Typeface& typeface = context->state.font->GetTypeface();
    *size = {GetWidth(typeface, std::string(text, static_cast<size_t>(length))),
             length ? typeface.GetHeight() : 0};
    return TRUE;
}

BOOL GetTextExtentExPointA(HDC dc, LPCSTR text, int length, int, int*, int* extents, LPSIZE size) {
    if (!GetTextExtentPoint32A(dc, text, length, size)) {
        return FALSE;
    }
    const Typeface& typeface = Find<DeviceContext>(dc)->state.font->GetTypeface();
    const std::string content(text, static_cast<size_t>(length));
    int width = 0;
    for (CodePage::CharacterReader character(content); character.Next();) {
        width += typeface.GetAdvance(character.code);
        std::fill(extents + character.begin, extents + character.end, width);
    }
    return TRUE;
}

int DrawTextA(HDC dc, LPCSTR text, int length, LPRECT rectangle, UINT format) {
    const auto context = Find<DeviceContext>(dc);
    if (!context || !text || !rectangle) {
        return 0;
    }
    const std::string content(text, length < 0 ? std::strlen(text) : static_cast<size_t>(length));
    const Typeface& typeface = context->state.font->GetTypeface();
    const RECT area = {Limit(rectangle->left), Limit(rectangle->top), Limit(rectangle->right),
                       Limit(rectangle->bottom)};
    const int limit = area.right - area.left;
    const std::vector<Line> lines =
        content.empty() ? std::vector<Line>() : GetLines(typeface, content, limit, format);
    const int height = static_cast<int>(lines.size()) * typeface.GetHeight();
    if (format & DT_CALCRECT) {
        int width = 0;
        for (const Line& line : lines) {
            width = std::max(width, GetWidth(typeface, line.text));
        }
        rectangle->right = area.left + width;
        rectangle->bottom = area.top + height;
        return height;
    }

    int y = area.top;
    if (format & DT_SINGLELINE) {
        const int rest = area.bottom - area.top - height;
        y += format & DT_BOTTOM ? rest : format & DT_VCENTER ? rest / 2 : 0;
    }
    const std::optional<Region> clip = context->state.clip;
    if (!(format & DT_NOCLIP)) {
        IntersectClipRect(dc, area.left, area.top, area.right, area.bottom);
    }
    for (const Line& line : lines) {
        const int rest = limit - GetWidth(typeface, line.text);
        const int x = area.left + (format & DT_RIGHT ? rest : format & DT_CENTER ? rest / 2 : 0);
        TextLine(*context, line.text, {x, y}).Draw(line.underlined);
        y += typeface.GetHeight();
    }
    context->state.clip = clip;
    context->InvalidateDrawable();
    return y - area.top;
}
