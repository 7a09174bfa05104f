/*
 * Checks how Windows paths are turned into native ones, what may be read as a file, and how text
 * goes between the code page, UTF-8 and a terminal. The file tests work in a temporary folder that
 * the fixture makes and removes. They build Windows paths from it, let NativeFile translate these
 * back and compare what lies below the folder.
 */
#include "codepage.h"
#include "nativefile.h"
#include "wingdi.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

class Files : public testing::Test {
protected:
    Files() {
        // An array rather than a pointer, because mkdtemp writes the name it has found over the
        // X's.
        char folder[] = "/tmp/tessel-files-XXXXXX";
        root = mkdtemp(folder);
    }
    ~Files() override { fs::remove_all(root); }

    void Write(const std::string& name, const char* text) { std::ofstream(root / name) << text; }
    std::string WindowsPath(const std::string& name) {
        return NativeFile::GetWindowsPath(root.string()) + "\\" + name;
    }
    std::string Resolve(const std::string& name) {
        // Works on the text alone, so a ".." in the answer is kept and can be compared.
        return fs::path(NativeFile::GetNativePath(WindowsPath(name).c_str()))
            .lexically_relative(root)
            .string();
    }

    fs::path root;
};

TEST_F(Files, AreFoundAsOnWindows) {
    fs::create_directories(root / "Skins" / "Dark");
    Write("Skins/Dark/Knob.png", "");
    Write("Skins/caf\xC3\xA9.xml", "");  // as Linux writes it
    Write("Skins/\xE6\x97\xA5.xml", ""); // not in the code page
    Write("Skins/raw\xE9.xml", "");      // as a Windows disk was copied
    // Ends in the byte 9A. In the code page 9A and 8A are the small and the capital form of one
    // letter, but here they belong to two different characters.
    Write("\xE3\x81\x9A.xml", "");
    const struct {
        const char* windowsName;
        // Folders that exist keep their ".." after them, as in "Dark/../Dark". Those that don't
        // exist, such as "none", are cancelled out by it.
        const char* nativeName;
    } cases[] = {
        {"Skins\\Dark\\Knob.png", "Skins/Dark/Knob.png"},
        {"skins\\DARK\\knob.PNG", "Skins/Dark/Knob.png"},
        {"skins/dark\\knob.png", "Skins/Dark/Knob.png"},
        {"skins\\dark\\..\\dark\\knob.png", "Skins/Dark/../Dark/Knob.png"},
        {"skins\\caf\xE9.xml", "Skins/caf\xC3\xA9.xml"},
        {"skins\\CAF\xC9.XML", "Skins/caf\xC3\xA9.xml"},
        {"skins\\caf\xC3\xA9.xml", "Skins/caf\xC3\xA9.xml"},
        {"skins\\\xE6\x97\xA5.xml", "Skins/\xE6\x97\xA5.xml"},
        {"skins\\raw\xE9.xml", "Skins/raw\xE9.xml"},
        {"none\\deep\\..\\..\\skins\\dark", "Skins/Dark"},
        // Differs from the file that is there in a byte that would be a letter's case in the code page.
        {"\xE3\x81\x8A.xml", "\xE3\x81\x8A.xml"},
        {"skins\\new\\Gr\xF6\xDF"
         "e.xml",
         "Skins/new/Gr\xC3\xB6\xC3\x9F"
         "e.xml"}, // where it will be made
    };
    for (const auto& c : cases)
        EXPECT_EQ(Resolve(c.windowsName), c.nativeName) << c.windowsName;
    EXPECT_EQ(_access(WindowsPath("SKINS").c_str(), 0), 0);
    EXPECT_NE(_access(WindowsPath("skin").c_str(), 0), 0);
    for (const char* drive : {"Z:\\", "Z:"})
        EXPECT_EQ(NativeFile::GetNativePath(drive), "/");
    EXPECT_EQ(NativeFile::GetNativePath(nullptr), "");
}

TEST_F(Files, AreNothingElse) {
    // Opening a pipe for reading waits for a writer, so a reader that doesn't look at the kind of
    // file first would hang here.
    ASSERT_EQ(mkfifo((root / "pipe").c_str(), 0600), 0);
    for (const std::string& path : {WindowsPath("pipe"), std::string("Z:\\dev\\zero"), WindowsPath(""),
                                    std::string("Z:\\proc\\self\\pagemap")}) { // a file without end
        EXPECT_TRUE(NativeFile::Read(path.c_str(), 1 << 30).empty()) << path;
        EXPECT_EQ(AddFontResourceExA(path.c_str(), 0, nullptr), 0) << path;
    }
}

TEST(CodePage, GoesToUtf8AndBack) {
    std::string all;
    // Zero is left out. Every other byte, even one without a character in the code page, must
    // survive the way there and back.
    for (int i = 1; i < 256; ++i)
        all += static_cast<char>(i);
    EXPECT_EQ(CodePage::FromUtf8(CodePage::ToUtf8(all)), all);
    EXPECT_EQ(CodePage::ToUtf8("\x80 \xB5"), "\xE2\x82\xAC \xC2\xB5");
    EXPECT_EQ(CodePage::ToUtf8("\xB5 \u0416.xml \U0001F3B5"), "\u00B5 \u0416.xml \U0001F3B5");
    // The first two are cut short and the third is an overlong zero. The last is correct UTF-8,
    // but its character isn't in the code page.
    for (const char* bad : {"\xE9", "\xC3", "\xC0\x80", "\xE6\x97\xA5"})
        EXPECT_FALSE(CodePage::FromUtf8(bad)) << bad;
}

// A picture's name may tell it to paste a command, in all the ways in which a control character can be
// written.
TEST(CodePage, GivesATerminalNoOrders) {
    EXPECT_EQ(CodePage::ToTerminal("Gr\xF6\xDF"
                                   "e.png Gr\u00F6\u00DFe.png \u65E5 \x80\tone\ntwo"),
              "Gr\u00F6\u00DFe.png Gr\u00F6\u00DFe.png \u65E5 \u20AC\tone\ntwo");
    // The final four marks stand for the carriage return, 7F, 90 and the pair C2 9B, which is one
    // control character in UTF-8.
    EXPECT_EQ(CodePage::ToTerminal("\x1B]52;c;cm0=\x07 \r\x7F\x90\xC2\x9B"), "?]52;c;cm0=? ????");
    // An overlong form of the escape character. It isn't valid UTF-8, so its three bytes are read
    // as characters of the code page.
    EXPECT_EQ(CodePage::ToTerminal("\xE0\x80\x9B"), "\u00E0\u20AC\u203A");
}
