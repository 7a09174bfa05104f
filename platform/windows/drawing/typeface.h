// What a font description stands for: measures and pictures of glyphs. Shared by all fonts with the same
// description and by all threads.
#pragma once

#include "wingdi.h"

#include <array>
#include <atomic>
#include <map>
#include <memory>
#include <utility>
#include <vector>

struct FT_FaceRec_;

namespace Gdi {

// How much of each pixel is covered, 0 to 255, in rows from top to bottom.
struct Coverage {
    int left = 0; // of the origin's right
    int top = 0;  // above the origin
    int width = 0;
    int height = 0;
    std::vector<BYTE> values;
    std::shared_ptr<void> share; // of what all glyphs together may take
};

class Typeface {
public:
    static std::shared_ptr<const Typeface> Find(const LOGFONTA& description);
    explicit Typeface(const LOGFONTA& description);
    ~Typeface();

    // In pixels, as if the text weren't rotated.
    int GetAscent() const { return ascent_; }
    int GetHeight() const { return height_; } // of a line
    // Characters are those of CodePage::CharacterReader.
    int GetAdvance(char32_t character) const;

    struct Stroke {
        int top; // below the upper edge of the line
        int thickness;
    };
    Stroke GetUnderline() const { return underline_; }
    Stroke GetStrikeOut() const { return strikeOut_; }

    // The direction of the text, counter-clockwise.
    double GetCosine() const { return cosine_; }
    double GetSine() const { return sine_; }
    // Along neither axis; glyphs then lie between pixels.
    bool IsTilted() const { return isTilted_; }

    // Rotated about its origin on the base line, which lies quarters of a pixel right of and above a pixel's
    // corner; only tilted text has such quarters.
    const Coverage& GetGlyph(char32_t character, int quartersRight, int quartersUp) const;

private:
    static constexpr int UNKNOWN = -1;
    void Measure(const LOGFONTA& description);
    // The lock of FreeType must be held.
    void Load(char32_t character, int flags) const; // leaves the outline in the face's slot
    int MeasureAdvance(char32_t character) const;
    Coverage Render(char32_t character, int quartersRight, int quartersUp) const;

    FT_FaceRec_* face_ = nullptr; // none when no font is installed
    int ascent_ = 0, height_ = 0;
    Stroke underline_ = {}, strikeOut_ = {};
    double cosine_ = 1, sine_ = 0;
    bool isTilted_ = false;
    bool isSmooth_ = true;
    bool isSymbolic_ = false; // its characters lie in the private range
    int extraWeight_ = 0;     // in 64ths of a pixel, where the file has no bold face
    bool isSlanted_ = false;  // where it has no italic one
    mutable std::array<std::atomic<int>, 256> advances_;
    // By character, and by quarters when tilted.
    mutable std::vector<std::atomic<const Coverage*>> glyphs_;
    // Those that the code page lacks, which are rare; guarded by the lock of FreeType.
    mutable std::map<char32_t, int> foreignAdvances_;
    mutable std::map<std::pair<char32_t, int>, Coverage> foreignGlyphs_;
};

} // namespace Gdi
