#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/CStringTokenIterator.h"
#include "tests/Support/CommaLocale.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

using namespace Korvo::Core;

TEST(CharString, FormatsIntoTheRoomThatWasMade) {
    CCharString text;
    EXPECT_STREQ(text, "");
    text.Reserve(50, true);
    EXPECT_STREQ(text.GetTextAt(0), "");
    EXPECT_EQ(text.GetCapacity(), 52);
    text.Format("band%d", 3);
    EXPECT_EQ(text, "band3");
    EXPECT_EQ(text.GetSize(), 6);
    EXPECT_EQ(text.GetCapacity(), 52);
    text.Format("%s%s%0300d", static_cast<const char*>(text), "!",
                1); // larger than its room, and made of itself
    EXPECT_EQ(text.GetLength(), 306);
    text.Reserve(1, true);
    EXPECT_EQ(text.GetLength(), 306);
}

TEST(CharString, TakesPartsOfItself) {
    CCharString text("abcd");
    text = text;
    text.Append(text, false);
    EXPECT_EQ(text, "abcdabcd");
    text.Insert(text.GetTextAt(6), 1);
    EXPECT_EQ(text, "acdbcdabcd");
    text.Assign(text.GetTextAt(7), true);
    EXPECT_EQ(text, "bcd");
    text.Mid(text, 1, 99);
    EXPECT_EQ(text, "cd");
    text.Attach(text.Detach());
    EXPECT_EQ(text, "cd");
}

TEST(CharString, SearchesAndReplaces) {
    CCharString text("abab");
    EXPECT_EQ(text.Find("b", 2), 3);
    EXPECT_EQ(text.Find("b", 4), -1);
    EXPECT_EQ(text.ReverseFind('a', -1), 2);
    EXPECT_EQ(text.ReverseFind('a', 1), 0);
    const struct {
        const char *text, *pattern, *replacement;
        int count;
        const char* result;
    } cases[] = {{"aaaa", "aa", "b", 2, "bb"},
                 {"x", "x", "", 1, ""},
                 {"a-b-c", "-", "--", 2, "a--b--c"},
                 {"abc", "x", "y", 0, "abc"},
                 {"abc", "", "y", 0, "abc"}};
    for (const auto& c : cases) {
        CCharString replaced(c.text);
        EXPECT_EQ(replaced.Replace(c.pattern, c.replacement), c.count);
        EXPECT_EQ(replaced, c.result);
    }
    text.Truncate(2, true);
    EXPECT_EQ(text, "ab");
    text.Truncate(-3, true);
    EXPECT_EQ(text, "");
    EXPECT_TRUE(CCharString("z") < CCharString("\xE9"));
    EXPECT_TRUE(CCharString("B") < CCharString("a"));
    EXPECT_EQ(CCharStringHash()("ab"), 583u);
    EXPECT_EQ(CCharStringHash()("\xE9"), static_cast<unsigned>(-23));
}

TEST(CharString, ReadsDecimalNumbersOnly) {
    const struct {
        const char* text;
        bool isNumber;
        double value;
    } cases[] = {{" 12.5 dB", true, 12.5}, {"-.5e1", true, -5}, {"+3", true, 3},    {"0x10", true, 0},
                 {"", false, 0},           {"nan", false, 0},   {"inf", false, 0},  {"-Infinity", false, 0},
                 {"dB", false, 0},         {"+-3", false, 0},   {"1e999", false, 0}};
    for (const auto& c : cases) {
        double value = 99;
        EXPECT_EQ(CCharString(c.text).ToDouble(value), c.isNumber) << c.text;
        if (c.isNumber) {
            EXPECT_EQ(value, c.value) << c.text;
        } else {
            EXPECT_EQ(value, 0) << c.text;
        }
    }
}

TEST(CharString, WritesAndReadsNumbersAlikeInEveryLocale) {
    const CommaLocale comma;
    CCharString text;
    text.Format("%.2f", 1.5);
    EXPECT_EQ(text, "1.50");
    double value = 99;
    EXPECT_FALSE(CCharString("1.5e999").ToDouble(value)) << value;
}

TEST(StringTokenIterator, WalksBothWays) {
    const struct {
        const char *text, *tokens;
    } cases[] = {{"a;b", "[a][b]"}, {";", "[][]"},      {"a;", "[a][]"},
                 {"", ""},          {";;a", "[][][a]"}, {"abc", "[abc]"}};
    for (const auto& c : cases) {
        const CCharString source(c.text);
        CStringTokenIterator token(source, ';');
        std::string forwards, backwards;
        for (token.First(); !token.IsEnd(); token.Next())
            forwards += "[" + std::string(static_cast<const char*>(token)) + "]";
        for (token.Last(); !token.IsEnd(); token.Previous())
            backwards = "[" + std::string(static_cast<const char*>(token)) + "]" + backwards;
        EXPECT_EQ(forwards, c.tokens);
        EXPECT_EQ(backwards, c.tokens);
    }
    const CCharString source("a;b;c");
    CStringTokenIterator token(source, ';');
    token.First();
    token.Next();
    token.Previous();
    EXPECT_EQ(token, "a");
    token.SetEnd();
    token.Next();
    EXPECT_TRUE(token.IsEnd());
}

TEST(Paths, AreBroughtIntoOneForm) {
    const struct {
        const char *path, *normalized;
        bool isAbsolute;
    } cases[] = {{"C:/dir//sub/file.txt", "C:\\dir\\sub\\file.txt", true},
                 {"C:\\dir\\", "C:\\dir\\", true},
                 {"file.txt", "file.txt", false},
                 {"\\\\srv\\\\share", "\\\\srv\\share", true},
                 {"/a/b/c.xml", "\\a\\b\\c.xml", false},
                 {"\\dir\\file", "\\dir\\file", false},
                 {"..\\a\\.\\b", "..\\a\\.\\b", false},
                 {"C:\\", "C:\\", false}};
    for (const auto& c : cases) {
        CCharString path(c.path);
        EXPECT_EQ(path.IsAbsolutePath(), c.isAbsolute) << c.path;
        path.NormalizePath();
        EXPECT_EQ(path, c.normalized);
    }
}

TEST(Paths, AreTakenApart) {
    const struct {
        const char *path, *folder, *name, *title, *extension;
    } cases[] = {{"C:\\dir\\a.b.xml", "C:\\dir\\", "a.b.xml", "a.b", ".xml"},
                 {"C:\\my.dir\\file", "C:\\my.dir\\", "file", "file", ".dir\\file"},
                 {"C:\\dir\\.hidden", "C:\\dir\\", ".hidden", "", ".hidden"},
                 {"file", "", "file", "file", ""},
                 {"dir\\", "dir\\", "", "", ""}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.path);
        const CCharString path(c.path);
        const auto is = [](char* text, const char* expected) {
            const std::unique_ptr<char[]> owner(text);
            EXPECT_STREQ(text, expected);
        };
        is(path.GetDirectory(), c.folder);
        is(path.GetFileName(), c.name);
        is(path.GetFileTitle(), c.title);
        is(path.GetExtension(), c.extension);
    }
}

TEST(Paths, GoFromAbsoluteToRelativeAndBack) {
    CCharString path("C:\\Data/Skins\\a.xml");
    EXPECT_FALSE(path.MakeRelativePath("d:\\data"));
    EXPECT_EQ(path, "C:\\Data\\Skins\\a.xml");
    EXPECT_FALSE(path.MakeRelativePath("C:\\Dat"));
    EXPECT_TRUE(path.MakeRelativePath("c:\\data"));
    EXPECT_EQ(path, "Skins\\a.xml");
    EXPECT_TRUE(path.MakeAbsolutePath("C:\\Data\\"));
    EXPECT_EQ(path, "C:\\Data\\Skins\\a.xml");
    EXPECT_FALSE(path.MakeAbsolutePath("C:\\Data"));
    path.InsertBeforeExtension("_mouse");
    EXPECT_EQ(path, "C:\\Data\\Skins\\a_mouse.xml");
}
