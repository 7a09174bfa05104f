/*
 * Checks the XML store from both sides: the exact text that it writes, and what it makes of texts
 * from elsewhere, from edited documents to random damage. Most checks go through the small
 * helpers, which turn an object into text, load a text, or fetch one string. Loading from memory
 * and loading from a file are tested separately, since a file with damage is refused where a text
 * may still give what comes before the damage. Files are written under /tmp and removed at the end
 * of the test.
 */
#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/Serialization/CXmlDataObject.h"
#include "Korvo/Serialization/NumberText.h"
#include "TestState.h"

#include <nativefile.h>

#include <sys/resource.h>

#include <gtest/gtest.h>

#include <cmath>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <limits>
#include <random>

using namespace Korvo;
using namespace Korvo::Serialization;
namespace fs = std::filesystem;

namespace {

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    // A file that can't be opened gives an empty string, not an error.
    return {std::istreambuf_iterator<char>(file), {}};
}

std::string ToText(const CXmlDataObject& object) {
    char* text = nullptr;
    object.SaveToString(text);
    const std::unique_ptr<char[]> owner(text);
    // The returned string is built before the owner releases the array, so it is a copy that stays
    // valid.
    return text;
}

std::string GetString(const IReadDataStream& stream, const char* key) {
    Core::CCharString text;
    // Tells a key that can't be read from one that holds an empty text.
    return ReadText(stream, key, text) ? static_cast<const char*>(text) : "(absent)";
}

bool Load(CXmlDataObject& object, const std::string& text) {
    // The length goes along, so a text with zero bytes in it reaches the parser whole.
    return object.LoadFromBuffer(text.data(), static_cast<int>(text.size()));
}

} // namespace

TEST(XmlDataObject, WritesTheStoredForm) {
    CXmlDataObject xml("Preset");
    CDataBuffer buffer;
    buffer.SetInt(5);
    xml.WriteInt("moved", 1);
    xml.WriteObject("Item0", buffer);
    xml.WriteFloat("float", 0.1f);
    xml.WriteDouble("double", 0.1);
    xml.WriteDouble("large", 1e20);
    xml.WriteString("empty", "");
    xml.WriteObject("nothing", CMemDataObject());
    // Writing a key again removes the old value and appends the new one, which is why "moved"
    // comes last in the text though it was written first.
    xml.WriteInt("moved", -2);
    // A float gets 11 significant digits and a double 20, which shows that 0.1 is not stored
    // exactly. An empty CMemDataObject still writes its count of 0.
    EXPECT_EQ(ToText(xml), "<?xml ?><Preset><Item0><type>2</type><value>BQAAAA==</value></Item0>"
                           "<float>0.10000000149</float><double>0.10000000000000000555</double>"
                           "<large>1e+20</large><empty></empty><nothing><ItemsCount>0</ItemsCount></nothing>"
                           "<moved>-2</moved></Preset>");
}

TEST(XmlDataObject, ReadsWhatAWindowsBuildSaved) {
    for (const char* name : {"windows.preset", "marked.preset"}) {
        for (bool fromFile : {true, false}) {
            SCOPED_TRACE(std::string(name) + (fromFile ? " from the file" : " from memory"));
            const fs::path path = fs::path(TEST_FIXTURES) / name;
            CXmlDataObject xml("Root");
            ASSERT_TRUE(fromFile ? xml.LoadFile(NativeFile::GetWindowsPath(path.string()).c_str())
                                 : Load(xml, ReadFile(path)));
            EXPECT_EQ(GetString(xml, "name"), "Caf\xE9 \x80 d'\xE9t\xE9");
            EXPECT_EQ(GetString(xml, "last"), "\xB5\xE9");
            float gain = 0;
            double tiny = 0, loud = 0;
            bool enabled = false;
            EXPECT_TRUE(xml.ReadFloat("gain", gain) && xml.ReadDouble("tiny", tiny) &&
                        xml.ReadDouble("loud", loud) && xml.ReadBool("enabled", enabled));
            EXPECT_EQ(gain, -12.5f);
            EXPECT_EQ(tiny, 1e-5);
            EXPECT_TRUE(std::isinf(loud));
            EXPECT_TRUE(enabled);
            // A single line feed between the lines is asked for just when loading from the file.
            if (fromFile) {
                EXPECT_EQ(GetString(xml, "notes"), "first line\nsecond line");
            }
            struct SNested : IDeSerialize {
                bool DeSerialize(const IReadDataStream& stream) override {
                    // Both keys have to be there with an empty text, as GetString would return
                    // "(absent)" otherwise. The result of this function becomes that of
                    // ReadObject.
                    return stream.ReadInt("count", count) && GetString(stream, "empty") == "" &&
                           GetString(stream, "none") == "";
                }
                int count = 0;
            } nested;
            EXPECT_TRUE(xml.ReadObject("nested", nested));
            EXPECT_EQ(nested.count, -3);
        }
    }
}

TEST(XmlDataObject, ReadsDocumentsThatWereEditedAsUtf8) {
    // Either the byte order mark or the declaration is enough to have the text taken as UTF-8. The
    // two bytes C3 A9 then come out as the single byte E9.
    for (const char* start : {"\xEF\xBB\xBF<r>", "<?xml version=\"1.0\" encoding=\"UTF-8\"?><r>"}) {
        CXmlDataObject xml("Root");
        ASSERT_TRUE(Load(xml, std::string(start) + "<a>caf\xC3\xA9</a></r>"));
        EXPECT_EQ(GetString(xml, "a"), "caf\xE9");
    }
}

TEST(XmlDataObject, KeepsAnyKeyAndAnyText) {
    // Each text serves as key and as value. Many can't be the name of an element as they are, such
    // as "0" or the empty one, so keys have to be escaped. "My Model" and "My_x20_Model" must stay
    // two different keys although the second looks like an escaped form of the first.
    const char* texts[] = {"My Model", "My_x20_Model", "0",   "caf\xE9", "a<b>&\"'", "_x20_",
                           "-",        "\x01",         "_x_", "x:y.z-1", "&#x41;",   ""};
    CXmlDataObject xml("Root");
    for (const char* text : texts)
        xml.WriteString(text, text);
    CXmlDataObject read("Root");
    ASSERT_TRUE(Load(read, ToText(xml)));
    for (const char* text : texts)
        EXPECT_EQ(GetString(read, text), text);
}

// A curve that a model builds up from hundreds of others once cost a user the whole state around it.
TEST(XmlDataObject, CanBeLoadedHoweverDeepAnObjectGoes) {
    struct CDeep : ISerialize {
        int levels;
        explicit CDeep(int count) : levels(count) {}
        bool Serialize(IWriteDataStream& stream) const override {
            return stream.WriteInt("levels", levels) &&
                   (levels == 0 || stream.WriteObject("inner", CDeep(levels - 1)));
        }
    };
    // With 997 levels the innermost number is the 1000th element in a row: the root, 998 objects
    // and the number itself. One more level and WriteObject fails. What is left must still load,
    // together with the key that is written afterwards.
    for (int levels : {997, 998, 1500}) {
        CXmlDataObject xml("Root"), read("Root");
        EXPECT_EQ(xml.WriteObject("deep", CDeep(levels)), levels < 998);
        xml.WriteString("after", "there");
        ASSERT_TRUE(Load(read, ToText(xml))) << levels;
        EXPECT_EQ(GetString(read, "after"), "there");
    }
}

TEST(XmlDataObject, RewritesTheFirstOfEqualKeys) {
    CXmlDataObject xml("Root");
    ASSERT_TRUE(Load(xml, "<r><k>1</k><k>2</k></r>"));
    for (bool isLong : {false, true}) { // many keys are found in another way
        SCOPED_TRACE(isLong);
        EXPECT_EQ(GetString(xml, "k"), "1");
        // Removes the first "k" and appends the 3 behind the second. So the 2 is read next, and
        // the 3 once that is removed.
        xml.WriteInt("k", 3);
        EXPECT_EQ(GetString(xml, "k"), "2");
        xml.Remove("k");
        EXPECT_EQ(GetString(xml, "k"), "3");
        xml.Remove("k");
        EXPECT_FALSE(xml.Exists("k"));
        std::string text = "<r><k>1</k><k>2</k>";
        for (int i = 0; i < 50; ++i)
            text += "<i" + std::to_string(i) + ">" + std::to_string(i) + "</i" + std::to_string(i) + ">";
        // Ends the first round by loading 52 elements, with which the second round repeats the
        // same checks.
        ASSERT_TRUE(Load(xml, text + "</r>"));
        for (int i = 0; i < 50; ++i)
            EXPECT_EQ(GetString(xml, ("i" + std::to_string(i)).c_str()), std::to_string(i));
    }
}

TEST(XmlDataObject, ReadsNumbersAsFarAsTheyGo) {
    CXmlDataObject xml("Root");
    // Both numbers start at 7, so a 7 in the table means that the text gave no usable number and
    // the variable was left alone. The read returns true even then, as the key is there. "1e400"
    // is too large for a double, but as an integer it ends at the "e" and gives 1. "99999999999"
    // fits a double and not an int, and "0,5" ends at the comma.
    const struct {
        const char* text;
        double number;
        int integer;
    } cases[] = {{" 12abc", 12, 12},
                 {"+3", 3, 3},
                 {"abc", 7, 7},
                 {"1e400", 7, 1},
                 {"1e-400", 0, 1},
                 {"-0.5", -0.5, 0},
                 {"99999999999", 99999999999.0, 7},
                 {"0,5", 0, 0},
                 {"-1.#INF", -std::numeric_limits<double>::infinity(), -1},
                 {"nan", 7, 7},
                 {"-1.#IND", 7, -1}};
    for (const auto& c : cases) {
        double number = 7;
        int integer = 7;
        xml.WriteString("key", c.text);
        EXPECT_TRUE(xml.ReadDouble("key", number) && xml.ReadInt("key", integer));
        EXPECT_EQ(number, c.number) << c.text;
        EXPECT_EQ(integer, c.integer) << c.text;
    }
    bool flag = true;
    xml.WriteString("key", "2");
    EXPECT_TRUE(xml.ReadBool("key", flag));
    EXPECT_TRUE(flag);
    char* data = nullptr;
    int size = 99;
    xml.WriteString("key", "abc"); // not a multiple of four
    // Text that can't be decoded counts as an empty block: the read succeeds and resets the size
    // from 99 to 0.
    EXPECT_TRUE(xml.ReadData("key", data, size));
    EXPECT_EQ(data, nullptr);
    EXPECT_EQ(size, 0);
}

TEST(XmlDataObject, AFailedSaveLeavesTheOldFileAsItWas) {
    // An array rather than a pointer to a literal, because mkdtemp writes the final name into it.
    char folder[] = "/tmp/tessel-save-XXXXXX";
    const fs::path root = mkdtemp(folder);
    const std::string path = NativeFile::GetWindowsPath((root / "global.pref").string());
    CXmlDataObject xml("GlobalSettings");
    xml.WriteString("skin", "old");
    ASSERT_TRUE(xml.SaveFile(path.c_str()));
    const std::string saved = ReadFile(root / "global.pref");

    // Far more than the 20000 bytes that are allowed below, so the save has to break off in the
    // middle.
    xml.WriteString("skin", std::string(100000, 'x').c_str());
    // As on a full disk: writes beyond this size fail.
    std::signal(SIGXFSZ, SIG_IGN);
    // Without ignoring the signal, the first write beyond the limit would end the process instead
    // of returning an error. Just the soft limit is lowered, so it can be raised again afterwards.
    rlimit previous, small;
    getrlimit(RLIMIT_FSIZE, &previous);
    small = previous;
    small.rlim_cur = 20000;
    setrlimit(RLIMIT_FSIZE, &small);
    EXPECT_FALSE(xml.SaveFile(path.c_str()));
    // Put back before anything else is written, since the limit holds for the whole process.
    setrlimit(RLIMIT_FSIZE, &previous);
    EXPECT_EQ(ReadFile(root / "global.pref"), saved);
    EXPECT_EQ(std::distance(fs::directory_iterator(root), fs::directory_iterator()), 1)
        << "nothing else is left";

    // Uses the saved file as if it were a folder, so the new file can't be created. The object
    // itself is still good after both failures, as the next save shows.
    EXPECT_FALSE(xml.SaveFile((path + "\\x.pref").c_str()));
    EXPECT_TRUE(xml.SaveFile(path.c_str()));
    EXPECT_TRUE(xml.LoadFile(path.c_str()));
    fs::remove_all(root);
}

TEST(XmlDataObject, LoadsTextsUpToTheDamageAndFilesNotAtAll) {
    // Damage inside a root that is closed still lets a text load, with the values before the
    // damage, while the same content in a file is refused. When the root isn't closed, both fail.
    // "<r/>" loads but has no "a", so the -1 stays.
    const struct {
        const char* text;
        bool fromText, fromFile;
        int a; // -1 when it can't be read
    } cases[] = {
        {"<r><a>1</a></r>", true, true, 1},
        {"<r><a>1</a></r> <s></s>", true, true, 1},
        {"<r><a>1</a><b></c></r>", true, false, 1},
        {"<r><a>1</a><b>&#x41</b><c>;</c></r>", true, false, 1},
        {"<r><a>1</a>", false, false, -1},
        {"<r><a>1</a></r", false, false, -1},
        {"no xml", false, false, -1},
        {"", false, false, -1},
        {"<r/>", true, true, -1},
    };
    // The process id keeps test runs that go on at the same time from sharing the file.
    const std::string path = "/tmp/tessel-load-" + std::to_string(getpid());
    for (const auto& c : cases) {
        SCOPED_TRACE(c.text);
        CXmlDataObject xml("Root");
        EXPECT_EQ(Load(xml, c.text), c.fromText);
        int a = -1;
        xml.ReadInt("a", a);
        EXPECT_EQ(a, c.a);
        if (!c.fromText) {
            // After a failed load the object has no root to write to and refuses new values.
            EXPECT_FALSE(xml.WriteInt("a", 1));
        }
        // The temporary stream is closed at the end of the statement, so LoadFile finds the whole
        // text on disk.
        std::ofstream(path) << c.text;
        EXPECT_EQ(xml.LoadFile(NativeFile::GetWindowsPath(path).c_str()), c.fromFile);
    }
    fs::remove(path);
}

// Whatever happened to a file or to the state in a project: it ends soon, in little memory, and in a usable
// object.
TEST(XmlDataObject, SurvivesDamage) {
    const TestState state = MakeTestState();
    CXmlDataObject saved("Preset");
    CMemDataObject memory;
    memory.WriteObject("state", state);
    saved.WriteObject("memory", memory);
    const std::string good[] = {ToText(saved), ReadFile(fs::path(TEST_FIXTURES) / "windows.preset")};

    // Loads a text and uses the result in full: reads it as a state, directly and through the
    // memory store, and writes it again. Results are ignored, since a damaged text may give
    // anything; what counts is that this ends without a crash.
    const auto check = [](const std::string& text, bool fromFile = false) {
        CXmlDataObject xml("Root");
        if (fromFile) {
            const std::string path = "/tmp/tessel-damaged-" + std::to_string(getpid());
            std::ofstream(path) << text;
            xml.LoadFile(NativeFile::GetWindowsPath(path).c_str());
            fs::remove(path);
        } else {
            Load(xml, text);
        }
        CMemDataObject read;
        xml.ReadObject("memory", read);
        TestState result;
        // Needed so that the nested object is read as well.
        result.inner = std::make_unique<TestState>();
        result.DeSerialize(xml);
        read.ReadObject("state", result);
        CXmlDataObject again("Root");
        again.WriteObject("memory", read);
        ToText(again);
    };

    // The fixed seed gives the same texts in each run, so a failure can be repeated.
    std::mt19937 random(1);
    const std::string pieces[] = {"<",
                                  ">",
                                  "/>",
                                  "</",
                                  "<!--",
                                  "<![CDATA[",
                                  "\"",
                                  "'",
                                  "&#x",
                                  "&#xFFFFFFF;",
                                  "<?xml encoding=\"UTF-8\"?>",
                                  std::string(1, '\0'),
                                  "\xEF\xBB\xBF",
                                  "999999999",
                                  "<a>"};
    for (int i = 0; i < 4000; ++i) {
        // The texts alternate and the way of loading changes after two, so each text goes 1000
        // times through a file and 1000 times through memory.
        std::string text = good[i % 2];
        for (int change = 0; change < 3; ++change) {
            const std::size_t position = random() % text.size();
            // Out of ten changes, on average one cuts the text off, three replace a byte, two
            // erase up to 29 bytes and four insert a piece.
            switch (random() % 10) {
            case 0:
                text.resize(position + 1);
                break;
            case 1:
            case 2:
            case 3:
                text[position] = static_cast<char>(random());
                break;
            case 4:
            case 5:
                text.erase(position, random() % 30);
                break;
            default:
                text.insert(position, pieces[random() % std::size(pieces)]);
            }
            // Erasing can take all that is left, and the next change would then divide by a size
            // of zero.
            if (text.empty()) text = "<";
        }
        check(text, i % 4 < 2);
    }

    std::string deep, hidden, wide = "<r><ItemsCount>60000</ItemsCount>";
    for (int i = 0; i < 1000000; ++i) {
        deep += "<a>";
        // The "/>" stands inside the quotes of an attribute, so these elements are as open as
        // those in "deep". A scan that overlooks quotes would count them as closed.
        hidden += "<a b=\"/>\">";
        if (i < 60000) wide += "<Item" + std::to_string(i) + "/>";
    }
    const auto start = std::chrono::steady_clock::now();
    std::string closed, attributes;
    for (int i = 0; i < 2000; ++i)
        closed += "</x>";
    for (int i = 0; i < 200000; ++i)
        attributes += " a" + std::to_string(i) + "=''";
    for (bool fromFile : {false, true}) {
        check(deep, fromFile);
        check(hidden + "</a></a>", fromFile);
        check("<r/>" + deep, fromFile);
        check(closed + deep, fromFile);
        // Here the start of a comment stands in the quotes of a declaration. A scan that takes it
        // for a real one would skip the million tags up to "-->".
        check("<?xml version=\"><!--\"?>" + deep + "--></a><r/>", fromFile);
        check("<r><?xml version=\"><!--\"?>" + deep + "--></r>", fromFile);
        check("<r>&#x<!--x;" + deep + "--></r>", fromFile);
        check("<r" + attributes + "/>", fromFile);
        check("<r><memory>" + wide + "</r></memory></r>", fromFile);
    }
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(20));
    rusage usage;
    // On Linux this is the peak of the whole process in kilobytes, so the limit is 1 GB and tests
    // that ran earlier in the same process count too.
    getrusage(RUSAGE_SELF, &usage);
    EXPECT_LT(usage.ru_maxrss, 1 << 20) << "kilobytes";
}
