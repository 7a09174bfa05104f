#include "Korvo/Core/TCommand.h"
#include "Korvo/CoreUtilities/CMemMessageLog.h"
#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/SkinEngine/Reader/CSkinParser.h"
#include "SkinFolder.h"
#include "tests/Support/CommaLocale.h"

#include <gtest/gtest.h>

#include <chrono>
#include <list>
#include <map>
#include <random>

using namespace Korvo;
using namespace Korvo::SkinEngine;

namespace {

// Writes down what the handlers of the elements A to D get: "A{x=1}[ B[] ]".
class SkinParser : public testing::Test {
protected:
    std::string Parse(const std::string& content, bool expected = true) {
        return ParseText("<ROOT>" + content + "</ROOT>", expected);
    }
    std::string ParseText(const std::string& text, bool expected = true,
                          const std::string& name = "skin.xml") {
        const std::string path = folder.Write(name, text);
        log.ClearAll();
        output.clear();
        parser.ClearElementHandlers();
        parser.RegisterPreprocessorElements();
        parser.SetRootElementName("ROOT");
        parser.RegisterStartHandler("ROOT", new CAccept);
        for (const char* name : {"A", "B", "C", "D"}) {
            parser.RegisterStartHandler(name, new CStart(*this, name));
            parser.RegisterEndHandler(name, new CEnd(*this));
        }
        EXPECT_EQ(parser.ParseFile(path.c_str()), expected) << GetLog();
        return output;
    }
    std::string GetLog() const {
        std::string text;
        for (const auto& entry : log.GetEntries())
            text += std::to_string(entry.type) + " " +
                    WithoutPlace(static_cast<const char*>(entry.text), "skin.xml") + "\n";
        return text;
    }

    SkinFolder folder;
    CoreUtilities::CMemMessageLog log;
    CSkinParser parser{&log};
    std::string output;

private:
    struct CAccept : CSkinParser::IStartCommand {
        bool Execute(const Containers::IConstNamedAttributes&) override { return true; }
    };
    struct CStart : CSkinParser::IStartCommand {
        CStart(SkinParser& owner, const char* elementName) : test(owner), name(elementName) {}
        bool Execute(const Containers::IConstNamedAttributes& attributes) override {
            test.output += name;
            std::map<std::string, std::string> sorted;
            const std::unique_ptr<Containers::IConstValueIterator<const char*>> names(
                attributes.CreateNamesIterator());
            for (names->First(); !names->IsEnd(); names->Next())
                sorted[names->GetValue()] = attributes.GetValue(names->GetValue());
            for (const auto& [key, value] : sorted)
                test.output += "{" + key + "=" + value + "}";
            test.output += "[";
            return true;
        }
        SkinParser& test;
        const char* name;
    };
    struct CEnd : CSkinParser::IEndCommand {
        explicit CEnd(SkinParser& owner) : test(owner) {}
        bool Execute() override {
            test.output += "]";
            return true;
        }
        SkinParser& test;
    };
};

} // namespace

TEST_F(SkinParser, ExpandsThePreprocessor) {
    folder.Write("parts/more.xml",
                 "<MORE><A x='$name$'/><VARIABLE id='seen' value='yes' override='true'/></MORE>");
    const struct {
        const char *content, *output;
    } cases[] = {
        {"<A x='1'><B/></A>text<!-- A --><C/>", "A{x=1}[B[]]C[]"},
        {"<E><A/></E>", "A[]"},
        // variables
        {"<VARIABLE id='a' value='1'/><VARIABLE id='b' formula='$a$+1/2'/><A x='$a$$b$' y='x$c$a$' "
         "z='100$'/>",
         "A{x=11.5}{y=x$c1}{z=100$}[]"},
        {"<VARIABLE id='a' formula='1/3'/><VARIABLE id='b' formula='100000*100000'/><A x='$a$' y='$b$'/>",
         "A{x=0.33333334327}{y=10000000000}[]"},
        {"<VARIABLE id='a' formula='1/3/10000'/><VARIABLE id='b' formula='10^20'/><VARIABLE id='c' "
         "formula='$a$*3*$b$/10^16'/><A x='$a$' y='$b$' z='$c$'/><REPEAT count='$a$'><B/></REPEAT>",
         "A{x=0.000033333333704}{y=100000002004087734272}{z=1}[]"},
        {"<A><LOCAL_VARIABLE id='l' value='1'/><B x='$l$'/></A><C x='$l$'/>", "A[B{x=1}[]]C{x=$l$}[]"},
        // repeats
        {"<REPEAT count='5/2' start='1'><A x='$index$'/></REPEAT>", "A{x=1}[]A{x=2}[]"},
        {"<REPEAT index_list='a;;b' index_name='i'><A x='$i$'/></REPEAT>", "A{x=a}[]A{x=}[]A{x=b}[]"},
        {"<REPEAT count='2' index_name='i'><REPEAT count='2' index_name='j'><A "
         "x='$i$$j$'/></REPEAT></REPEAT>",
         "A{x=00}[]A{x=01}[]A{x=10}[]A{x=11}[]"},
        {"<REPEAT count='-1'><A/></REPEAT><REPEAT count='2000000000'></REPEAT>", ""},
        // definitions
        {"<DEFINE><BIG base_type='A' x='1' y='2'/><BIGGER base_type='BIG' x='3'/></DEFINE><BIG "
         "y='5'><B/></BIG><BIGGER/>"
         "<UNDEFINE><BIGGER/></UNDEFINE><BIGGER/>",
         "A{base_type=A}{x=1}{y=5}[B[]]A{base_type=BIG}{x=3}{y=2}[]"},
        // templates
        {"<TEMPLATE id='PANEL' title='none'><A><B "
         "x='$title$'/><TEMPLATE_INNER_CONTENT><D/></TEMPLATE_INNER_CONTENT><C/></A><D/></TEMPLATE>"
         "<PANEL title='Gain'><D/></PANEL><PANEL/>",
         "A[B{x=Gain}[]D[]C[]]D[]A[B{x=none}[]C[]]D[]"},
        {"<TEMPLATE id='T'><A/></TEMPLATE><T><B/></T>", "A[]B[]"},
        {"<TEMPLATE id='T'><REPEAT "
         "count='2'><A/></REPEAT><B><TEMPLATE_INNER_CONTENT/></B></TEMPLATE><T><C/></T><D/>",
         "A[]A[]B[C[]]D[]"},
        {"<TEMPLATE id='T'><LOCAL_VARIABLE id='l' value='1'/><TEMPLATE_INNER_CONTENT/><A "
         "x='$l$'/></TEMPLATE><T><B x='$l$'/></T><C x='$l$'/>",
         "B{x=1}[]A{x=1}[]C{x=$l$}[]"},
        {"<TEMPLATE id='IN'><A><TEMPLATE_INNER_CONTENT/></A></TEMPLATE><TEMPLATE "
         "id='OUT'><IN><B/><TEMPLATE_INNER_CONTENT/></IN></TEMPLATE>"
         "<OUT><C/></OUT><D/>",
         "A[B[]C[]]D[]"},
        // other files
        {"<VARIABLE id='name' value='n'/><INCLUDE file='parts/more.xml'/><INCLUDE_ONCE "
         "file='PARTS\\more.xml'/>"
         "<INCLUDE_ONCE file='PARTS\\more.xml'/><B x='$seen$'/>",
         "A{x=n}[]A{x=n}[]B{x=yes}[]"},
        {"<SCRIPT src='x.js'/><A/>", "A[]"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Parse(c.content), c.output) << c.content << "\n" << GetLog();
}

TEST_F(SkinParser, SaysWhatIsWrongAndGoesOn) {
    folder.Write("broken.xml", "<E><B><LOCAL_VARIABLE id='l' value='1'/><DEFINE><X base_type='A'></DEFINE>");
    const struct {
        const char *text, *message, *output;
    } cases[] = {
        {"<OTHER><A/></OTHER>", "0 Invalid file: root element must be 'ROOT'", "A[]"},
        {"<ROOT><ROOT><B/></ROOT><A/></ROOT>", "0 Invalid file: 'ROOT' is reserved for root element",
         "B[]A[]"},
        {"<ROOT><DEFINE><A base_type='B'/></DEFINE><A/></ROOT>",
         "0 A: you cannot redefine reserved elements. Please choose another name for your definition", "A[]"},
        {"<ROOT><DEFINE><DEFINE/><X base_type='A'/></DEFINE><X/></ROOT>", "0 DEFINE: you cannot redefine",
         "A{base_type=A}[]"},
        {"<ROOT><DEFINE><X base_type='Y'/><Y base_type='X'/></DEFINE><X/><A/></ROOT>",
         "this definition is based on itself.", "A[]"},
        {"<ROOT><INCLUDE file='none.xml'/><A/></ROOT>", "/none.xml: file does not exist", "A[]"},
        {"<ROOT><INCLUDE/><A/></ROOT>", "0 INCLUDE: missing file attribute.", "A[]"},
        {"<ROOT><INCLUDE file='broken.xml'/><A x='$l$'/></ROOT>", "0 Fatal error line 1: ", "B[]A{x=$l$}[]"},
        {"<ROOT><INCLUDE file='skin.xml'/></ROOT>", "0 Invalid file: 'ROOT' is reserved for root element",
         ""},
        {"<ROOT><VARIABLE value='1'/><A/></ROOT>", "0 mandatory id for VARIABLE attribute empty or missing",
         "A[]"},
        {"<ROOT><VARIABLE id='v' formula='1+'/><A x='$v$'/></ROOT>", "0 v:'1+' is an invalid formula.",
         "A{x=$v$}[]"},
        {"<ROOT>\n<REPEAT count='x'><B/></REPEAT><A/></ROOT>", "0 Line 2:'x' is an invalid formula.", "A[]"},
        {"<ROOT><TEMPLATE><B/></TEMPLATE><A/></ROOT>", "0 id attribute missing in template definition.",
         "A[]"},
        {"<ROOT><TEMPLATE id='T'><A/></TEMPLATE><TEMPLATE id='T'><B/></TEMPLATE><T/></ROOT>",
         "0 'T': template already defined.", "A[]"},
        {"<ROOT><TEMPLATE id='T'><T/></TEMPLATE><T/><A/></ROOT>",
         "1 Recursion detected: 'T has been recursively instantiated", "A[]"},
        {"<ROOT><TEMPLATE id='T'><TEMPLATE_INNER_CONTENT/><T/></TEMPLATE><T/><A/></ROOT>",
         "1 Recursion detected: 'T", "A[]"},
        {"<ROOT><TEMPLATE id='T'><T/><T/></TEMPLATE><T/><T/><A/></ROOT>", "1 Recursion detected: 'T", "A[]"},
        {"<ROOT><SCRIPT/><A/></ROOT>", "0 SCRIPT: missing mandatory src attribute.", "A[]"},
        {"<ROOT><A/>\n<B></ROOT>", "0 Fatal error line 2: ", "A[]B["},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ParseText(c.text, false), c.output) << c.text;
        EXPECT_NE(GetLog().find(c.message), std::string::npos) << c.text << "\n" << GetLog();
    }
    EXPECT_EQ(Parse("<A/>"), "A[]") << "nothing of a broken file stays";
    EXPECT_EQ(ParseText("<!DOCTYPE ROOT [<!ENTITY e SYSTEM 'more.xml'>]>\n<ROOT>&e;<A/></ROOT>"), "A[]");
    EXPECT_EQ(GetLog().find("1 2: 'more.xml': external entities are not read. ("), 0u) << GetLog();
    EXPECT_FALSE(parser.ParseFile("Z:\\no\\such.xml"));
}

// With a template for the elements of such a file, a skin could carry them away.
TEST_F(SkinParser, IncludesNothingThatIsHiddenFromIt) {
    for (const char* file :
         {".config/private.xml", ".local/share/recent.xml", ".local/share/skins/parts/a.xml",
          ".local/skins/parts/a.xml", ".local/state/recent.xml", ".cache/recent.xml",
          ".cache/skins/parts/a.xml", ".dots/skins/parts/a.xml", "parts/a.xml"})
        folder.Write(file, "<A/>");
    std::filesystem::create_directory(folder.root / "Downloads");
    std::filesystem::create_symlink("../.config", folder.root / "Downloads/parts");
    std::filesystem::create_symlink(".dots/skins", folder.root / "skins");
    const struct {
        const char *skin, *file;
        bool isRead;
    } cases[] = {
        {"Downloads/skin.xml", "../.config/private.xml", false},
        {"Downloads/skin.xml", "parts/private.xml", false},
        {"Downloads/skin.xml", "../parts/a.xml", true},
        {"skin.xml", ".config/private.xml", false},
        {".local/share/skins/dark/skin.xml", "../parts/a.xml", true},
        {".local/share/skins/skin.xml", "parts/a.xml", true},
        {".local/share/skins/dark/skin.xml", "../../recent.xml", false},
        {".local/share/dark/skin.xml", "../recent.xml", false},
        {".local/skin.xml", "share/recent.xml", false},
        {".local/skins/skin.xml", "../share/recent.xml", false},
        {".local/skins/skin.xml", "parts/a.xml", true},
        {".local/state/skin.xml", "recent.xml", false},
        {".cache/skin.xml", "recent.xml", false},
        {".cache/skins/skin.xml", "../recent.xml", false},
        {".cache/skins/skin.xml", "parts/a.xml", true},
        {"skins/skin.xml", "parts/a.xml", true},
        {"skins/dark/skin.xml", "../parts/a.xml", true},
    };
    for (const auto& [skin, file, isRead] : cases) {
        const std::string text = "<ROOT><INCLUDE file='" + std::string(file) + "'/></ROOT>";
        EXPECT_EQ(ParseText(text, isRead, skin), isRead ? "A[]" : "") << skin << ' ' << file;
        EXPECT_EQ(GetLog().find("hidden") != std::string::npos, !isRead) << GetLog();
    }
}

TEST_F(SkinParser, RecordsContentForLater) {
    struct CRecord : CSkinParser::IStartCommand {
        explicit CRecord(CSkinParser& owner) : parser(owner) {}
        bool Execute(const Containers::IConstNamedAttributes&) override {
            parser.StartRecording(7);
            parser.StartRecording(8);
            return true;
        }
        CSkinParser& parser;
    };
    struct CKeep : CSkinParser::IEndCommand {
        CKeep(CSkinParser& owner, std::unique_ptr<IParsedTemplate>& target)
            : parser(owner), content(target) {}
        bool Execute() override {
            intptr_t value = 0;
            content.reset(parser.EndRecording(&value));
            return value == 7;
        }
        CSkinParser& parser;
        std::unique_ptr<IParsedTemplate>& content;
    };
    Parse("");
    std::unique_ptr<IParsedTemplate> content;
    parser.RegisterStartHandler("LIST", new CRecord(parser));
    parser.RegisterEndHandler("LIST", new CKeep(parser, content));
    parser.GetVariables().SetValue("v", "1");
    const std::string path = folder.Write(
        "list.xml",
        "<ROOT><TEMPLATE id='T'><B/></TEMPLATE><LIST><A x='$v$$item$'><T/></A></LIST><C/></ROOT>");
    EXPECT_TRUE(parser.ParseFile(path.c_str())) << GetLog();
    EXPECT_EQ(output, "C[]");
    ASSERT_TRUE(content);
    parser.SetRootElementName(""); // what is played again has no root
    Containers::CNamedAttributes parameters;
    for (const char* item : {"a", "b"}) {
        parameters.SetValue("item", item);
        EXPECT_EQ(content->Instantiate(parameters, &parser.GetElementHandler()), nullptr);
    }
    EXPECT_EQ(output, "C[]A{x=1a}[B[]]A{x=1b}[B[]]");
}

TEST_F(SkinParser, TemplatesAndDefinitionsCanBeSaved) {
    Containers::CNamedAttributes attributes;
    attributes.SetValue("id", "PANEL");
    attributes.SetValue("title", "none");
    CTemplateParser recorder("TEMPLATE", nullptr, nullptr), restored("TEMPLATE", nullptr, nullptr);
    recorder.StartTemplate(attributes);
    attributes.SetValue("id", "$title$");
    recorder.RecordStart("A", attributes);
    recorder.RecordStart("B", Containers::CNamedAttributes());
    recorder.RecordEnd("B");
    recorder.RecordEnd("A");
    recorder.EndTemplate();
    attributes.SetValue("base_type", "A");
    CDefineParser definitions(nullptr), restoredDefinitions(nullptr);
    definitions.Define("KNOB", attributes);

    Serialization::CMemDataObject templates, defined;
    EXPECT_TRUE(dynamic_cast<Serialization::ISerializable&>(recorder.GetTemplatesMap()).Serialize(templates));
    EXPECT_TRUE(
        dynamic_cast<Serialization::ISerializable&>(restored.GetTemplatesMap()).DeSerialize(templates));
    EXPECT_TRUE(definitions.Serialize(defined));
    EXPECT_TRUE(restoredDefinitions.DeSerialize(defined));

    Parse("");
    parser.SetRootElementName("");
    IParsedTemplate* panel = restored.GetTemplatesMap().Find("PANEL");
    ASSERT_TRUE(panel);
    panel->Instantiate(Containers::CNamedAttributes(), &parser.GetElementHandler());
    EXPECT_EQ(output, "A{id=none}{title=none}[B[]]");
    Containers::CNamedAttributes element;
    EXPECT_STREQ(restoredDefinitions.Resolve("KNOB", element), "A");
    EXPECT_STREQ(element.GetValue("title"), "none");
}

TEST_F(SkinParser, FindsTheMostSpecificPicture) {
    struct CFind : CSkinParser::IStartCommand {
        CFind(CSkinParser& owner, std::string& target) : parser(owner), found(target) {}
        bool Execute(const Containers::IConstNamedAttributes& attributes) override {
            CSkinFiles::TParts parts(1), suffixes(2);
            parts[0] = "image";
            suffixes[0] = "_mouse";
            suffixes[1] = "_mask";
            const std::unique_ptr<char[]> path(parser.FindFilePathAttribute(attributes, parts, suffixes));
            const std::string text = path ? path.get() : "none";
            found += text.substr(text.rfind('\\') + 1) + " ";
            return true;
        }
        CSkinParser& parser;
        std::string& found;
    };
    folder.Write("img/knob_mouse.png", "");
    folder.Write("img/fader_mask.png", "");
    Parse("");
    std::string found;
    parser.RegisterStartHandler("FIND", new CFind(parser, found));
    const std::string path = folder.Write(
        "find.xml",
        "<ROOT><FIND image_mouse_mask='any.png' image='img/knob.png'/><FIND image='img/fader.png'/>"
        "<FIND image='img/knob.png'/><FIND image_mouse='img/fader.png'/><FIND/></ROOT>");
    EXPECT_TRUE(parser.ParseFile(path.c_str())) << GetLog();
    EXPECT_EQ(found, "any.png fader_mask.png none fader_mask.png none ");
}

TEST_F(SkinParser, ReadsTextsAsTheCodePageAndNumbersWithAPoint) {
    const CommaLocale comma;
    EXPECT_EQ(Parse("<VARIABLE id='v' formula='0.5*3'/><A x='$v$ \xC2\xB5s \xE2\x82\xAC \xE6\x97\xA5'/>"),
              "A{x=1.5 \xB5s \x80 ?}[]");
    EXPECT_TRUE(comma.IsInForce());
}

// Skins come from anybody.
TEST_F(SkinParser, NoFileTakesLongOrMuch) {
    std::string deep, wide, bomb = "<!DOCTYPE ROOT [<!ENTITY e0 'xxxxxxxxxx'>",
                            doubling = "<ROOT><VARIABLE id='v' value='xxxxxxxxxx'/>", nested, longEntity,
                            alike;
    for (int i = 0; i < 100000; ++i) {
        deep += "<A>";
        wide += "<E/>";
    }
    for (int i = 1; i < 10; ++i) {
        const std::string previous = "&e" + std::to_string(i - 1) + ";";
        bomb += "<!ENTITY e" + std::to_string(i) + " '";
        for (int j = 0; j < 10; ++j)
            bomb += previous;
        bomb += "'>";
    }
    for (int i = 0; i < 900; ++i)
        longEntity += "&e;";
    for (int i = 0; i < 100; ++i)
        doubling += "<VARIABLE id='v' value='$v$$v$' override='true'/>";
    for (int i = 0; i < 1 << 14; ++i) {
        if (i > 0) alike += ";";
        for (int bit = 0; bit < 14; ++bit)
            alike += i >> bit & 1 ? "af" : "ba"; // the same to a hash that adds up characters
    }
    for (int i = 0; i < 12; ++i)
        nested += "<REPEAT count='1000' index_name='i" + std::to_string(i) + "'>";
    nested += "<A/>";
    for (int i = 0; i < 12; ++i)
        nested += "</REPEAT>";
    const struct {
        const char* name;
        std::string text;
    } cases[] = {
        {"deep", "<ROOT>" + deep},
        {"wide", "<ROOT>" + wide + wide + wide + "</ROOT>"},
        {"entities", bomb + "]><ROOT><A x='&e9;'/></ROOT>"},
        {"a long entity", "<!DOCTYPE ROOT [<!ENTITY e '" + std::string(1 << 20, 'x') + "'>]><ROOT><A x='" +
                              longEntity + "'/></ROOT>"},
        {"a file that includes itself", "<ROOT><INCLUDE file='skin.xml'/><INCLUDE file='skin.xml'/></ROOT>"},
        {"an outside entity", "<!DOCTYPE ROOT [<!ENTITY e SYSTEM 'file:///dev/zero'>]><ROOT>&e;<B></ROOT>"},
        {"doubled texts", doubling + "<A x='$v$'/><B></ROOT>"},
        {"repeats", "<ROOT>" + nested + "</ROOT>"},
        {"names that are alike",
         "<ROOT><REPEAT index_list='" + alike + "'><VARIABLE id='$index$' value='1'/></REPEAT><B></ROOT>"},
        {"templates that use others",
         "<ROOT><TEMPLATE id='T0'><A/></TEMPLATE><TEMPLATE id='T1'><T0/><T0/><T2/></TEMPLATE>"
         "<TEMPLATE id='T2'><T1/><T1/></TEMPLATE><T2/></ROOT>"},
    };
    for (const auto& c : cases) {
        const auto start = std::chrono::steady_clock::now();
        ParseText(c.text, false);
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(30))
            << c.name; // under a sanitizer on a busy machine
        EXPECT_LT(output.size(), 100u << 20) << c.name;
    }
}
