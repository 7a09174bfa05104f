#include "gdihandles.h"
#include "TestBitmap.h"

#include <gtest/gtest.h>
#include <nativefile.h>
#include <unistd.h>

#include <cmath>
#include <cstring>
#include <fstream>

namespace {

struct SelectedFont {
    SelectedFont(HDC dc, const char* face, int height, int tenthsOfADegree = 0,
                 BYTE quality = ANTIALIASED_QUALITY)
        : dc(dc) {
        LOGFONTA description = {};
        description.lfHeight = height;
        description.lfWeight = FW_NORMAL;
        description.lfEscapement = description.lfOrientation = tenthsOfADegree;
        description.lfQuality = quality;
        std::strcpy(description.lfFaceName, face);
        previous = SelectObject(dc, CreateFontIndirectA(&description));
    }
    ~SelectedFont() { DeleteObject(SelectObject(dc, previous)); }
    const HDC dc;
    HGDIOBJ previous;
};

SIZE Measure(HDC dc, const char* text) {
    SIZE size = {-1, -1};
    EXPECT_TRUE(GetTextExtentPoint32A(dc, text, static_cast<int>(std::strlen(text)), &size));
    return size;
}

void Write(HDC dc, int x, int y, const char* text) {
    EXPECT_TRUE(TextOutA(dc, x, y, text, static_cast<int>(std::strlen(text))));
}

// The smallest rectangle around all pixels that aren't 0xFF000000.
RECT FindInk(TestBitmap& bitmap) {
    RECT ink = {bitmap.width, bitmap.height, 0, 0};
    for (int y = 0; y < bitmap.height; ++y) {
        for (int x = 0; x < bitmap.width; ++x) {
            if (bitmap.At(x, y) != 0xFF000000u) {
                ink = {std::min(ink.left, x), std::min(ink.top, y), std::max(ink.right, x + 1),
                       std::max(ink.bottom, y + 1)};
            }
        }
    }
    return ink;
}

} // namespace

// Names of files that the code page can't express, alone and behind a folder that it can.
TEST(Text, ShowsForeignNames) {
    const TestBitmap bitmap(1, 1);
    const SelectedFont font(bitmap.dc, "Arial", -100);
    const LONG name = Measure(font.dc, "\u0410\u0412").cx, umlaut = Measure(font.dc, "\xFC").cx;
    EXPECT_EQ(name, Measure(font.dc, "AB").cx); // they look the same
    EXPECT_EQ(Measure(font.dc, "\xFC\\\u0410\u0412").cx, name + umlaut + Measure(font.dc, "\\").cx);
    EXPECT_EQ(Measure(font.dc, "\u00FC\u0410\u0412").cx, name + umlaut);
    EXPECT_EQ(Measure(font.dc, "\xC3\xBC").cx, Measure(font.dc, "\xC3").cx + Measure(font.dc, "\xBC").cx);
}

TEST(Text, HasTheWidthsOfTheWindowsFaces) {
    const struct {
        const char* face;
        int width; // of "Wi" in thousandths of the character height
    } cases[] = {{"Arial", 1166},       {"ARIAL", 1166},   {"Times New Roman", 1222},
                 {"Courier New", 1200}, {"Verdana", 1263}, {"No such face at all", 1166}};
    const TestBitmap bitmap(1, 1);
    for (const auto& c : cases) {
        const SelectedFont font(bitmap.dc, c.face, -1000);
        EXPECT_NEAR(c.width, Measure(bitmap.dc, "Wi").cx, 4) << c.face;
    }
}

TEST(Text, TakesTheHeightAsCellOrCharacters) {
    const TestBitmap bitmap(1, 1);
    for (int height = 8; height < 60; ++height) {
        const SelectedFont font(bitmap.dc, "Arial", height);
        EXPECT_EQ(height, Measure(bitmap.dc, "x").cy);
    }
    const SelectedFont characters(bitmap.dc, "Arial", -20);
    EXPECT_EQ(24, Measure(bitmap.dc, "x").cy);
    const SelectedFont unspecified(bitmap.dc, "Arial", 0);
    EXPECT_EQ(16, Measure(bitmap.dc, "x").cy);
    EXPECT_EQ(0, Measure(bitmap.dc, "").cx);
    EXPECT_EQ(0, Measure(bitmap.dc, "").cy);

    LOGFONTA asked = {};
    GetObjectA(GetCurrentObject(bitmap.dc, OBJ_FONT), sizeof(asked), &asked);
    EXPECT_EQ(0, asked.lfHeight);
    EXPECT_STREQ("Arial", asked.lfFaceName);
}

// Layers of both depths are compared to find out which pixels a text covers, and how much.
TEST(Text, CoversTheSamePixelsInEveryDepthAndMarksThem) {
    TestBitmap colour(120, 40), strength(120, 40, 24);
    colour.Clear(0xFF000000u);
    for (const int angle : {0, 250}) {
        for (const int mode : {TRANSPARENT, OPAQUE}) {
            for (const TestBitmap* bitmap : {&colour, &strength}) {
                const SelectedFont font(bitmap->dc, "Tahoma", -13, angle);
                SetTextColor(bitmap->dc, RGB(255, 255, 255));
                SetBkColor(bitmap->dc, RGB(0, 0, 0));
                SetBkMode(bitmap->dc, mode);
                Write(bitmap->dc, angle ? 50 : 3, 20, "G\xB5,\xE4 \x80/W");
            }
        }
    }
    int touched = 0;
    for (int y = 0; y < 40; ++y) {
        for (int x = 0; x < 120; ++x) {
            const uint32_t word = colour.At(x, y);
            ASSERT_EQ(GetPixel(strength.dc, x, y), GetPixel(colour.dc, x, y));
            ASSERT_TRUE(word == 0xFF000000u || word <= 0x00FFFFFFu);
            touched += word <= 0x00FFFFFFu;
        }
    }
    EXPECT_GT(touched, 16 * 50) << "opaque text touches its whole box";
}

TEST(Text, IsRotatedAboutItsUpperLeftCorner) {
    constexpr double PI = 3.141592653589793;
    for (int angle = 0; angle < 360; angle += 15) {
        TestBitmap bitmap(200, 200);
        bitmap.Clear(0xFF000000u);
        const SelectedFont font(bitmap.dc, "Arial", 20, angle * 10);
        SetBkMode(bitmap.dc, OPAQUE);
        Write(bitmap.dc, 100, 100, "Rotate");
        const SIZE size = Measure(bitmap.dc, "Rotate");
        EXPECT_EQ(20, size.cy);
        // The corners of the box, each turned counter-clockwise.
        double left = 0, top = 0, right = 0, bottom = 0;
        for (const POINT corner : {POINT{size.cx, 0}, POINT{size.cx, size.cy}, POINT{0, size.cy}}) {
            const double x = corner.x * std::cos(angle * PI / 180) + corner.y * std::sin(angle * PI / 180);
            const double y = -corner.x * std::sin(angle * PI / 180) + corner.y * std::cos(angle * PI / 180);
            left = std::min(left, x);
            top = std::min(top, y);
            right = std::max(right, x);
            bottom = std::max(bottom, y);
        }
        const RECT ink = FindInk(bitmap);
        const double slack = angle % 90 ? 1.1 : 0.001;
        EXPECT_NEAR(100 + left, ink.left, slack) << angle;
        EXPECT_NEAR(100 + top, ink.top, slack) << angle;
        EXPECT_NEAR(100 + right, ink.right, slack) << angle;
        EXPECT_NEAR(100 + bottom, ink.bottom, slack) << angle;
    }
}

TEST(Text, SmoothsOnlyWhenAsked) {
    for (const BYTE quality :
         {DEFAULT_QUALITY, NONANTIALIASED_QUALITY, ANTIALIASED_QUALITY, CLEARTYPE_QUALITY}) {
        TestBitmap bitmap(60, 20);
        bitmap.Clear(0xFF000000u);
        const SelectedFont font(bitmap.dc, "Arial", -14, 0, quality);
        SetBkMode(bitmap.dc, TRANSPARENT);
        SetTextColor(bitmap.dc, RGB(255, 255, 255));
        Write(bitmap.dc, 0, 0, "Smooth");
        const std::string picture = bitmap.Show();
        EXPECT_NE(std::string::npos, picture.find('w'));
        EXPECT_EQ(quality == NONANTIALIASED_QUALITY, picture.find('?') == std::string::npos);
    }
}

TEST(Text, BreaksIntoLines) {
    const struct {
        const char* text;
        UINT format;
        int limit; // this and the rest count characters of the same width
        int width, lines;
    } cases[] = {
        {"", DT_WORDBREAK, 9, 0, 0},
        {"one two", 0, 3, 7, 1},
        {"one two", DT_SINGLELINE | DT_WORDBREAK, 3, 7, 1},
        {"one two three", DT_WORDBREAK, 7, 7, 2},
        {"one two three", DT_WORDBREAK, 6, 5, 3},
        {"one  two", DT_WORDBREAK, 4, 3, 2},    // the spaces at the break are gone
        {"a longest b", DT_WORDBREAK, 0, 7, 3}, // a word is never broken, but widens the text
        {"a longest b", DT_WORDBREAK | DT_EDITCONTROL, 3, 3, 4}, // unless that is asked for
        {"a\r\nbc\n\ndef\r", 0, 0, 3, 4},
        {"J\u00F6rg\n\u041C", 0, 0, 4, 2}, // each line reads as the whole
        {"&File && &Exit", 0, 99, 11, 1},
        {"&File && &Exit", DT_NOPREFIX, 99, 14, 1},
    };
    const TestBitmap bitmap(1, 1);
    const SelectedFont font(bitmap.dc, "Courier New", 15);
    const int advance = Measure(bitmap.dc, "x").cx;
    for (const auto& c : cases) {
        RECT rectangle = {100, 50, 100 + c.limit * advance, 50};
        EXPECT_EQ(c.lines * 15, DrawTextA(bitmap.dc, c.text, -1, &rectangle, c.format | DT_CALCRECT))
            << c.text;
        EXPECT_EQ(100, rectangle.left);
        EXPECT_EQ(100 + c.width * advance, rectangle.right) << c.text;
        EXPECT_EQ(50 + c.lines * 15, rectangle.bottom) << c.text;
    }
}

TEST(Text, IsAlignedAndClippedInItsRectangle) {
    const struct {
        UINT format;
        int left, top;
    } cases[] = {
        {DT_SINGLELINE, 10, 5},
        {DT_SINGLELINE | DT_CENTER | DT_VCENTER, 40, 20},
        {DT_SINGLELINE | DT_RIGHT | DT_BOTTOM, 70, 35},
        {DT_RIGHT | DT_BOTTOM, 70, 5}, // the lower edge needs a single line
    };
    for (const auto& c : cases) {
        TestBitmap bitmap(120, 60);
        bitmap.Clear(0xFF000000u);
        const SelectedFont font(bitmap.dc, "Courier New", 15);
        const int width = Measure(bitmap.dc, "ABCD").cx;
        RECT rectangle = {10, 5, 10 + 60 + width, 50};
        DrawTextA(bitmap.dc, "ABCD", -1, &rectangle, c.format);
        const RECT ink = FindInk(bitmap); // the opaque box
        EXPECT_EQ(c.left, ink.left);
        EXPECT_EQ(c.top, ink.top);
        EXPECT_EQ(c.left + width, ink.right);
        EXPECT_EQ(c.top + 15, ink.bottom);

        bitmap.Clear(0xFF000000u);
        rectangle = {10, 5, 20, 12};
        DrawTextA(bitmap.dc, "ABCD", -1, &rectangle, c.format);
        const RECT cut = FindInk(bitmap);
        EXPECT_TRUE(cut.left >= 10 && cut.top >= 5 && cut.right <= 20 && cut.bottom <= 12);
        RECT clip;
        GetClipBox(bitmap.dc, &clip);
        EXPECT_EQ(120, clip.right);
    }
}

// A skin with the alphabet in some hundred sizes would fill the memory. Small texts can still be read then.
TEST(Text, LargeOnesTogetherHaveAnEnd) {
    const auto isDrawn = [](int size, int x, int y) {
        TestBitmap bitmap(20, 20);
        const SelectedFont font(bitmap.dc, "Arial", -size);
        SetBkMode(bitmap.dc, TRANSPARENT);
        SetTextColor(bitmap.dc, 0xFFFFFF);
        Write(bitmap.dc, x, y, "MWOQ@");
        return bitmap.Show().find_first_not_of("./") != std::string::npos;
    };
    int drawn = 0;
    for (int size = 1900; size < 1960; ++size) {
        drawn += isDrawn(size, -200, -1000); // inside the M
    }
    EXPECT_GT(drawn, 10);
    EXPECT_LT(drawn, 50);
    EXPECT_TRUE(isDrawn(20, 0, 0));
}

// Small files that claim more faces than there are, or megabytes for each size.
TEST(Text, GreedyFontsHaveAnEnd) {
    std::ifstream original("/usr/share/fonts/truetype/liberation/LiberationSans-Regular.ttf");
    std::string font((std::istreambuf_iterator<char>(original)), {});
    const std::string path = testing::TempDir() + "greedy" + std::to_string(getpid()) + ".ttf";
    const std::string windowsPath = NativeFile::GetWindowsPath(path);
    const auto add = [&](const std::string& content) {
        std::ofstream(path) << content;
        return AddFontResourceExA(windowsPath.c_str(), FR_PRIVATE, nullptr);
    };
    const auto toBytes = [](size_t number) {
        return std::string{char(number >> 24), char(number >> 16), char(number >> 8), char(number)};
    };
    // A collection, all of whose faces are the same: the font's own list of tables has moved to the end.
    std::string collection = "ttcf" + toBytes(0x10000) + toBytes(70);
    for (int i = 0; i < 70; ++i) {
        collection += toBytes(font.size());
    }
    EXPECT_EQ(add(collection + font.substr(collection.size()) + font.substr(0, 12 + 16 * size_t(font[5]))),
              64);
    RemoveFontResourceExA(windowsPath.c_str(), FR_PRIVATE, nullptr);

    const auto* entry = reinterpret_cast<const unsigned char*>(&font[font.find("maxp") + 8]);
    const size_t table = static_cast<size_t>(entry[1] << 16 | entry[2] << 8 | entry[3]);
    font.replace(table + 16, 10, 10, '\xFF'); // what its programs need
    ASSERT_EQ(add(font), 1);
    const TestBitmap bitmap(1, 1);
    std::vector<HGDIOBJ> replaced;
    LOGFONTA description = {};
    std::strcpy(description.lfFaceName, "Liberation Sans");
    int read = 0;
    for (description.lfHeight = -300; description.lfHeight < 0; ++description.lfHeight) {
        replaced.push_back(SelectObject(bitmap.dc, CreateFontIndirectA(&description)));
        read += Measure(bitmap.dc, "W").cx > Measure(bitmap.dc, "i").cx; // no empty boxes
    }
    EXPECT_GT(read, 50);
    EXPECT_LT(read, 250);
    for (; !replaced.empty(); replaced.pop_back()) {
        DeleteObject(SelectObject(bitmap.dc, replaced.back()));
    }
    RemoveFontResourceExA(windowsPath.c_str(), FR_PRIVATE, nullptr);
    std::remove(path.c_str());
    const SelectedFont usual(bitmap.dc, "Arial", -20);
    EXPECT_GT(Measure(bitmap.dc, "W").cx, 10);
}

TEST(Text, FindsTheFacesOfAddedFiles) {
    const char* file = "Z:\\usr\\share\\fonts\\truetype\\dejavu\\DejaVuSansMono-Bold.ttf";
    const TestBitmap bitmap(1, 1);
    const auto isFound = [&] {
        const SelectedFont font(bitmap.dc, "dejavu sans mono bold", -100);
        return Measure(bitmap.dc, "i").cx == Measure(bitmap.dc, "W").cx;
    };
    EXPECT_FALSE(isFound());
    EXPECT_EQ(1, AddFontResourceExA(file, FR_PRIVATE, nullptr));
    EXPECT_EQ(1, AddFontResourceExA(file, FR_PRIVATE, nullptr));
    EXPECT_TRUE(isFound());
    EXPECT_TRUE(RemoveFontResourceExA(file, FR_PRIVATE, nullptr));
    EXPECT_TRUE(isFound()) << "it was added twice";
    EXPECT_TRUE(RemoveFontResourceExA(file, FR_PRIVATE, nullptr));
    EXPECT_FALSE(isFound());
    EXPECT_FALSE(RemoveFontResourceExA(file, FR_PRIVATE, nullptr));
    EXPECT_EQ(0, AddFontResourceExA("Z:\\no\\such\\font.ttf", FR_PRIVATE, nullptr));
}
