#include "typeface.h"

#include "codepage.h"
#include "fontfiles.h"
#include "freetype.h"
#include "gdiobjects.h"
#include "memorylimit.h"

#include <malloc.h>

#include <cmath>
#include <cstdlib>
#include <cstring>

namespace Gdi {

namespace {

constexpr int DEFAULT_HEIGHT = 16; // of a line, when the description leaves it open
constexpr int LARGEST = 2000;      // pixels; larger ones are drawn as large as this
constexpr size_t KEPT = 64;

MemoryLimit glyphLimit(256 << 20, 64 * 64); // texts of usual sizes can always be read

int RoundUp(double value) { return static_cast<int>(std::ceil(value)); }
int Round(double value) { return static_cast<int>(std::lround(value)); }

// Typefaces that were used lately: the same few descriptions come again and again.
struct Cache {
    struct Entry {
        LOGFONTA description;
        std::shared_ptr<const Typeface> typeface;
    };
    std::mutex lock;
    std::vector<Entry> entries; // the latest one last
    int generation = 0;
};

Cache& GetCache() {
    static Cache& cache = *new Cache;
    return cache;
}

bool IsBold(const LOGFONTA& description) { return description.lfWeight > 550; }

// The memory of all fonts has an end: a small file can claim megabytes for each size that it is used in. What
// doesn't fit becomes empty boxes.
class FontMemory {
public:
    FT_Memory Get() { return &functions_; }

private:
    static constexpr size_t LIMIT = 512 << 20;

    static void* Allocate(FT_Memory memory, long size) { return Resize(memory, 0, size, nullptr); }
    static void Free(FT_Memory memory, void* block) {
        static_cast<FontMemory*>(memory->user)->taken_ -= malloc_usable_size(block);
        std::free(block);
    }
    static void* Resize(FT_Memory memory, long, long size, void* block) {
        size_t& taken = static_cast<FontMemory*>(memory->user)->taken_;
        const size_t others = taken - malloc_usable_size(block);
        void* const resized = others + static_cast<size_t>(size) > LIMIT
                                  ? nullptr
                                  : std::realloc(block, static_cast<size_t>(size));
        if (resized) {
            taken = others + malloc_usable_size(resized);
        }
        return resized;
    }

    FT_MemoryRec_ functions_ = {this, Allocate, Free, Resize};
    size_t taken_ = 0; // guarded by the lock of FreeType
};

} // namespace

FreeType& GetFreeType() {
    static FreeType& freeType = []() -> FreeType& {
        FreeType& made = *new FreeType;
        // Without the properties that the environment may ask for: widths depend on them.
        FT_New_Library((new FontMemory)->Get(), &made.library);
        FT_Add_Default_Modules(made.library);
        return made;
    }();
    return freeType;
}

std::shared_ptr<const Typeface> Typeface::Find(const LOGFONTA& description) {
    LOGFONTA key = description;
    // What follows the name's end is left to chance.
    std::memset(key.lfFaceName, 0, sizeof(key.lfFaceName));
    std::memcpy(key.lfFaceName, description.lfFaceName, std::strlen(description.lfFaceName));

    Cache& cache = GetCache();
    const std::lock_guard lock(cache.lock);
    if (cache.generation != GetFontGeneration()) {
        cache.generation = GetFontGeneration();
        cache.entries.clear();
    }
    const auto found =
        std::find_if(cache.entries.begin(), cache.entries.end(), [&](const Cache::Entry& entry) {
            return std::memcmp(&entry.description, &key, sizeof(key)) == 0;
        });
    if (found != cache.entries.end()) {
        std::rotate(found, found + 1, cache.entries.end());
    } else {
        if (cache.entries.size() == KEPT) {
            cache.entries.erase(cache.entries.begin());
        }
        cache.entries.push_back({key, std::make_shared<Typeface>(key)});
    }
    return cache.entries.back().typeface;
}

Typeface::Typeface(const LOGFONTA& description) : isSmooth_(description.lfQuality != NONANTIALIASED_QUALITY) {
    const int tenths = (description.lfEscapement % 3600 + 3600) % 3600;
    isTilted_ = tenths % 900 != 0;
    const double angle = tenths * 3.141592653589793 / 1800;
    cosine_ = isTilted_ ? std::cos(angle) : std::round(std::cos(angle));
    sine_ = isTilted_ ? std::sin(angle) : std::round(std::sin(angle));
    for (std::atomic<int>& advance : advances_) {
        advance = UNKNOWN;
    }
    glyphs_ = std::vector<std::atomic<const Coverage*>>(isTilted_ ? 256 * 16 : 256);

    const FontFile file =
        FindFontFile(description.lfFaceName, IsBold(description), description.lfItalic != 0);
    FreeType& freeType = GetFreeType();
    const std::lock_guard lock(freeType.lock);
    if (file.path.empty() || FT_New_Face(freeType.library, file.path.c_str(), file.index, &face_)) {
        face_ = nullptr;
        return;
    }
    isSymbolic_ = FT_Select_Charmap(face_, FT_ENCODING_UNICODE) != 0 &&
                  FT_Select_Charmap(face_, FT_ENCODING_MS_SYMBOL) == 0;
    isSlanted_ = description.lfItalic && !(face_->style_flags & FT_STYLE_FLAG_ITALIC);
    Measure(description);
    if (IsBold(description) && !(face_->style_flags & FT_STYLE_FLAG_BOLD)) {
        extraWeight_ = std::max(64, face_->size->metrics.y_ppem * 64 / 24);
    }
}

Typeface::~Typeface() {
    for (const std::atomic<const Coverage*>& glyph : glyphs_) {
        delete glyph.load();
    }
    const std::lock_guard lock(GetFreeType().lock);
    FT_Done_Face(face_);
}

void Typeface::Measure(const LOGFONTA& description) {
    const double units = face_->units_per_EM;
    double above = face_->ascender, below = -face_->descender;
    double averageWidth = units / 2, strikeOutTop = units / 4, strikeOutSize = units / 20;
    if (const auto table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face_, FT_SFNT_OS2))) {
        if (table->usWinAscent + table->usWinDescent > 0) {
            above = table->usWinAscent;
            below = table->usWinDescent;
        }
        averageWidth = table->xAvgCharWidth > 0 ? table->xAvgCharWidth : averageWidth;
        strikeOutTop = table->yStrikeoutPosition;
        strikeOutSize = table->yStrikeoutSize;
    }

    if (above + below <= 0) {
        above = units; // a broken file
    }

    const int64_t asked = description.lfHeight ? int64_t(description.lfHeight) : DEFAULT_HEIGHT;
    const int height = static_cast<int>(std::min<int64_t>(std::abs(asked), LARGEST));
    const int size = asked < 0 ? height : std::clamp(Round(height * units / (above + below)), 1, LARGEST);
    const int width =
        description.lfWidth
            ? std::clamp<int>(Round(std::abs(double(description.lfWidth)) * units / averageWidth), 1, LARGEST)
            : size;
    FT_Set_Pixel_Sizes(face_, static_cast<FT_UInt>(width), static_cast<FT_UInt>(size));

    const double scale = size / units;
    ascent_ = asked < 0 ? RoundUp(above * scale) : std::min(height, Round(above * scale));
    height_ = asked < 0 ? ascent_ + RoundUp(below * scale) : height;
    const int thickness = std::max(1, Round(face_->underline_thickness * scale));
    const double underlineTop = -face_->underline_position - face_->underline_thickness / 2.0;
    underline_ = {std::min(ascent_ + std::max(1, Round(underlineTop * scale)), height_ - thickness),
                  thickness};
    strikeOut_ = {ascent_ - Round(strikeOutTop * scale), std::max(1, Round(strikeOutSize * scale))};
}

void Typeface::Load(char32_t character, int flags) const {
    const FT_ULong code = character >= 256 ? character
                          : isSymbolic_    ? 0xF000u | character
                                           : CodePage::ToUnicode(static_cast<char>(character));
    const int target = isSmooth_ ? FT_LOAD_TARGET_NORMAL : FT_LOAD_TARGET_MONO;
    if (FT_Load_Glyph(face_, FT_Get_Char_Index(face_, code), FT_LOAD_NO_BITMAP | target | flags)) {
        FT_Load_Glyph(face_, 0, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING);
    }
}

int Typeface::MeasureAdvance(char32_t character) const {
    // Line ends and their like have no width.
    if (!face_ || (character < ' ' && character != '\t')) {
        return 0;
    }
    Load(character == '\t' ? ' ' : character, 0);
    return static_cast<int>((face_->glyph->metrics.horiAdvance + extraWeight_ + 32) >> 6);
}

int Typeface::GetAdvance(char32_t character) const {
    if (character < 256 && advances_[character] != UNKNOWN) {
        return advances_[character];
    }
    const std::lock_guard lock(GetFreeType().lock);
    if (character < 256) {
        return advances_[character] = MeasureAdvance(character);
    }
    const auto [found, isNew] = foreignAdvances_.emplace(character, UNKNOWN);
    if (isNew) {
        found->second = MeasureAdvance(character);
    }
    return found->second;
}

const Coverage& Typeface::GetGlyph(char32_t character, int quartersRight, int quartersUp) const {
    const int quarters = quartersRight + 4 * quartersUp;
    std::atomic<const Coverage*>* const cached =
        character < 256 ? &glyphs_[character + 256 * static_cast<size_t>(quarters)] : nullptr;
    if (const Coverage* glyph = cached ? cached->load() : nullptr) {
        return *glyph;
    }
    const std::lock_guard lock(GetFreeType().lock);
    if (!cached) {
        const auto [found, isNew] = foreignGlyphs_.try_emplace({character, quarters});
        if (isNew) {
            found->second = Render(character, quartersRight, quartersUp);
        }
        return found->second;
    }
    if (!*cached) {
        *cached = new Coverage(Render(character, quartersRight, quartersUp));
    }
    return **cached;
}

Coverage Typeface::Render(char32_t character, int quartersRight, int quartersUp) const {
    Coverage glyph;
    if (!face_ || character <= ' ') {
        return glyph;
    }
    Load(character, isTilted_ ? FT_LOAD_NO_HINTING : 0);
    FT_GlyphSlot slot = face_->glyph;
    if (extraWeight_) {
        FT_Outline_EmboldenXY(&slot->outline, extraWeight_, 0);
    }
    if (isSlanted_) {
        const FT_Matrix slant = {0x10000, 0x3666, 0, 0x10000};
        FT_Outline_Transform(&slot->outline, &slant);
    }
    const FT_Fixed cosine = std::lround(cosine_ * 0x10000), sine = std::lround(sine_ * 0x10000);
    const FT_Matrix rotation = {cosine, -sine, sine, cosine};
    FT_Outline_Transform(&slot->outline, &rotation);
    FT_Outline_Translate(&slot->outline, quartersRight * 16, quartersUp * 16);
    FT_BBox box;
    FT_Outline_Get_CBox(&slot->outline, &box);
    const int64_t width = (box.xMax - box.xMin) / 64 + 1, height = (box.yMax - box.yMin) / 64 + 1;
    glyph.share = glyphLimit.Take(width * height);
    if (!glyph.share) {
        return glyph;
    }
    if (FT_Render_Glyph(slot, isSmooth_ ? FT_RENDER_MODE_NORMAL : FT_RENDER_MODE_MONO)) {
        return glyph;
    }
    const FT_Bitmap& bitmap = slot->bitmap;
    glyph.left = slot->bitmap_left;
    glyph.top = slot->bitmap_top;
    glyph.width = static_cast<int>(bitmap.width);
    glyph.height = static_cast<int>(bitmap.rows);
    glyph.values.reserve(size_t(bitmap.width) * bitmap.rows);
    for (int y = 0; y < glyph.height; ++y) {
        const BYTE* row = bitmap.buffer + y * bitmap.pitch;
        for (int x = 0; x < glyph.width; ++x) {
            glyph.values.push_back(isSmooth_ ? row[x] : row[x / 8] & (0x80 >> x % 8) ? 255 : 0);
        }
    }
    return glyph;
}

const Typeface& Font::GetTypeface() {
    std::call_once(found_, [this] { typeface_ = Typeface::Find(description); });
    return *typeface_;
}

} // namespace Gdi
