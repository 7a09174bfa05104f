// What authors of skins are told about their mistakes.
#include "SkinFixture.h"

namespace {

// Skins with mistakes are loaded here and the text of the messages is compared, mostly to the
// letter. A message that comes twice, or names the wrong line, therefore fails a test.
class Messages : public SkinTest {
protected:
    // Everything that isn't said about each broken skin.
    std::string Say(const std::string& content) {
        // The result is ignored on purpose, as some of these skins open with a warning and others
        // don't open at all.
        TryLoad(content);
        Clock::Step(200);
        Settle(); // items of collections tell theirs later
        std::string text = GetMessages();
        // The headings and the closing fatal error are cut out, so that the tables hold just what
        // is particular to each mistake. One occurrence of each is removed; a second one would
        // stay in the text and fail the comparison.
        for (const char* common :
             {"There were errors while parsing the skin:\n", "- error: Fatal error: skin parsing failed\n",
              "There were warnings while parsing the skin:\n"})
            if (const auto found = text.find(common); found != std::string::npos)
                text.erase(found, std::strlen(common));
        return text;
    }
};

} // namespace

TEST_F(Messages, NameTheElementAndItsPlaceOnce) {
    // The height of 62 divides by 31 images of 2 pixels each, but not by 30, so the same strip
    // serves both the correct and the faulty knob.
    WriteImage("strip.png", {4, 62}, 0);
    // The faulty element is put on the second line of its own file, so the message has to tell the
    // line in the included file apart from the line of its use in the skin.
    folder.Write("parts/knob.xml", "<TEMPLATE id='KNOB'>\n<PARAM_TEXT param_id='$value$'/></TEMPLATE>");
    const struct {
        const char *content, *messages;
    } cases[] = {
        {"<REPEAT count='3'>\n<PARAM_TEXT/>\n<TEXT value='a'/></REPEAT>",
         "- error: PARAM_TEXT: missing param_id attribute. (skin.xml, line 2)\n"},
        {"<DEFINE><VALUE base_type='PARAM_TEXT'/></DEFINE>\n<VALUE/>",
         "- error: VALUE: missing param_id attribute. (skin.xml, line 2)\n"},
        {"<COLLECTION id='c' count='2'>\n<PARAM_TEXT param_id='typo'/><TEXT value='a'/></COLLECTION>",
         "- error: typo: Unknown identifier (object does not exist). (skin.xml, line 2)\n"},
        {"<MODEL><COLLECTION id='c' count='2'><PARAM id='$item_id$.p'/>\n"
         "<PARAM_LINK from='typo' to='$item_id$.p'/></COLLECTION></MODEL>",
         "- error: typo: Unknown identifier (object does not exist). (skin.xml, line 2)\n"},
        {"<INCLUDE file='parts\\knob.xml'/>\n<KNOB value='typo'/>\n<TEXT value='a'/>",
         "- error: typo: Unknown identifier (object does not exist). (parts/knob.xml, line 2, used in "
         "skin.xml, line 2)\n"},
        {"<TEXT value='a'/>\n<PARAM_TEXT\n  param_id='typo'\n/>",
         "- error: typo: Unknown identifier (object does not exist). (skin.xml, line 2)\n"},
        {"<IMAGE image='typo.png'/>\n<IMAGE/>",
         "- warning: 'typo.png': could not load image. (skin.xml, line 1)\n"},
        {"<PARAM id='p'/><IMAGE_PARAM_KNOB param_id='p' image='strip.png' images_count='31'/>\n"
         "<IMAGE_PARAM_KNOB param_id='p' image='strip.png' images_count='30'/>",
         "- warning: A film strip of 62 pixels can't hold 30 images of the same size: see images_count. "
         "(skin.xml, line 2)\n"},
        {"<IMAGE_GROUP_BOX image='img/typo.png'/>",
         "- warning: 'img/typo_top.png': could not load image, nor the others of the frame. (skin.xml, line "
         "1)\n"},
        {"<PARAM id='p' type='enumeration' enum_values='Off,On'/><PARAM_TEXT param_id='p'/>",
         "- warning: enum_values: write ; between the names, no commas. (skin.xml, line 1)\n"},
        {"<TEXT value='\xE6\x97\xA5'/>",
         "- warning: 1: 'value' has letters that skins can't show (skin.xml)\n"},
        {"<PARAM id='p'/>\n<PERSISTENT_OBJECTS object_ids='p;typo'/>",
         "- warning: typo: cannot make object persistent (already persistent or unknown object). (skin.xml, "
         "line 2)\n"},
        {"<VARIABLE id='a'/>\n<VARIABLE id='a'/>",
         "- warning: a variable already in use. New definition will overwrite previous one. (skin.xml, line "
         "2)\n"},
        {"<TEMPLATE id='A'>\n<A/></TEMPLATE>\n<A/>", "- warning: Recursion detected: 'A has been recursively "
                                                     "instantiated more than 256 times. (skin.xml, "
                                                     "line 2, used in skin.xml, line 3)\n"},
        {"<TEMPLATE id='IN'>\n<VARIABLE/></TEMPLATE>\n<TEMPLATE id='OUT'><COLLECTION id='c'><IN/>"
         "</COLLECTION></TEMPLATE>\n<OUT/>",
         "- error: mandatory id for VARIABLE attribute empty or missing (skin.xml, line 2, used in skin.xml, "
         "line 3, used in skin.xml, line 4)\n"},
    };
    // The whole text is compared, so any additional message counts as a failure too.
    for (const auto& c : cases)
        EXPECT_EQ(Say(c.content), c.messages) << c.content;

    // These are none.
    Load("<FORMULA_CURVE id='c' formula='x'/><CURVE_GRAPH curve_id='c' pen_style='dash'/>"
         "<STRING id='\xE6\x97\xA5'/><TEXT string_id='\xE6\x97\xA5'/>");
    EXPECT_EQ(GetMessages(), "");

    // A collection that grows later tells it then.
    Name("c.count");
    // A find is used below and not a full comparison, because what this first load reports isn't
    // the point; the place must be named for the items added afterwards.
    Load("<COLLECTION id='c'>\n<PARAM_TEXT/></COLLECTION>");
    Set("c.count", 2);
    Clock::Step(200);
    Settle();
    EXPECT_NE(GetMessages().find("PARAM_TEXT: missing param_id attribute. (skin.xml, line 2)"),
              std::string::npos);
}

TEST_F(Messages, NameTheAttributeThatNamesNoObject) {
    const struct {
        const char *element, *attribute; // which may be misspelt, or empty
    } cases[] = {
        {"IMAGE_PARAM_KNOB", "param_id"},
        {"PARAM_TEXT_CONTROL", "param_id"},
        {"IMAGE_PARAM_METER", "param_id"},
        {"RULER", "param_info_id"},
        {"CURVE_GRAPH", "curve_id"},
        {"CURVE_XSCALE", "curve_id"},
        {"SURFACE_COLORMAP_2DPLOT", "surface_id"},
        {"TEXT_FIELD", "string_id"},
        {"IMAGE_ACTION_BUTTON", "action_id"},
    };
    for (const auto& c : cases) {
        const std::string element = c.element, attribute = c.attribute;
        for (const char* end : {"s='typo'/>", "=''/>"})
            EXPECT_EQ(Say("\n<" + element + " " + attribute + end),
                      "- error: " + element + ": missing " + attribute + " attribute. (skin.xml, line 2)\n");
    }
    EXPECT_EQ(Say("<TEXT string_id=''/>"),
              "- error: TEXT: missing string_id attribute. (skin.xml, line 1)\n");
    EXPECT_EQ(Say("<INVISIBLE_ACTION_BUTTON action=''/>"),
              "- error: INVISIBLE_ACTION_BUTTON: missing action attribute. (skin.xml, line 1)\n");
}

// The skin stays, and many items with the same mistake tell it once, also those that come later.
TEST_F(Messages, OfItemsComeInABoxOfTheirOwn) {
    for (const char* id : {"c.count", "c[1].in[19].p"})
        Name(id);
    // Two outer items with 20 inner ones make 40 copies of each mistake, of which one may be told.
    // The inner collection names its item "in", so $in$ gives identifiers like c[1].in[19].p.
    // Outside a collection, LOAD_FONT without a file keeps the whole skin from opening.
    const std::string collections = "<COLLECTION id='c' count='2'>\n<COLLECTION id='$item_id$.in' "
                                    "item_name='in' count='20'><LOAD_FONT/><IMAGE image='typo.png'/>"
                                    "<PARAM id='$in$.p'/></COLLECTION></COLLECTION>",
                      font = "- error: Cannot load font. \"file\" attribute missing. (skin.xml, line 2)\n",
                      image = "- warning: 'typo.png': could not load image. (skin.xml, line 2)\n",
                      errors = "There were errors while parsing the skin:\n";
    // The second round makes sure that a skin opened again tells its mistakes again: what has been
    // said is forgotten with the skin it belonged to.
    for (int opened = 0; opened < 2; ++opened) {
        Load(collections);
        EXPECT_EQ(GetMessages(), "There were warnings while parsing the skin:\n" + image + errors + font);
        // This is the last parameter of the last item, so the faulty font and image didn't stop
        // the rest from being made.
        EXPECT_TRUE(Has("c[1].in[19].p"));
        // Three more outer items repeat both mistakes another 60 times, and none of it may be
        // reported.
        Set("c.count", 5);
        EXPECT_EQ(GetMessages(), "");
    }
    // A skin that can't be shown has one box for all.
    EXPECT_FALSE(TryLoad(collections + "<TEXT string_id='typo'/>"));
    // The messages of the items come last, after the fatal error, but under the same single
    // heading.
    EXPECT_EQ(GetMessages(),
              errors + image +
                  "- error: typo: Unknown identifier (object does not exist). (skin.xml, line 2)\n"
                  "- error: Fatal error: skin parsing failed\n" +
                  font);
}

TEST_F(Messages, SayWhenAPathIsNoFile) {
    folder.Write("parts/knob.xml", "");
    // The empty path gives the folder itself and "parts" a folder inside it, which exists because
    // a file was written there. Both exist on disk, yet neither can be read as a skin.
    for (const char* path : {"", "parts"}) {
        EXPECT_FALSE(LoadFile(NativeFile::GetWindowsPath((folder.root / path).string())));
        EXPECT_NE(GetMessages().find("this is no skin file"), std::string::npos) << path;
    }
}

TEST_F(Messages, OfTheFirstPassAreMistakesOnly) {
    // Opening the skin twice also catches messages that would appear only from the second time on.
    for (int opened = 0; opened < 2; ++opened) {
        TryLoad("<TEXT value='a'/>", "show_info='true'");
        const std::string messages = GetMessages();
        EXPECT_EQ(messages.find("unknown tag"), std::string::npos) << messages;
    }
}

// Whoever uses the skin would get a box each time.
TEST_F(Messages, TakeTheNameOfAnyMaker) {
    // Letters that earn a warning in the value of a TEXT must pass silently in the name and the
    // author.
    Load("<TEXT value='a'/>", "name='\u591C' author='\u0418\u0432\u0430\u043D'");
    EXPECT_EQ(GetMessages(), "");
}

TEST_F(Messages, SayWhereElementsAreUnknown) {
    // Unknown elements don't keep the skin from opening, since Load has to succeed here. The
    // second one stands inside a collection, whose items must name their place as well.
    Load("<TXT/>\n<COLLECTION id='c' count='2'><IMG/></COLLECTION>", "show_info='true'");
    const std::string messages = GetMessages();
    for (const char* place :
         {"'TXT': unknown tag (skin.xml, line 1)\n", "'IMG': unknown tag (skin.xml, line 2)\n"})
        EXPECT_NE(messages.find(place), std::string::npos) << messages;
}

// The button of a box that is higher than the screen is out of reach.
TEST_F(Messages, FitTheScreen) {
    std::string deep = "<TEXT string_id='typo'/>";
    // Each round wraps everything so far in another template and uses it at once, so the mistake
    // ends up four templates deep and its chain of uses grows with every level.
    for (const char* id : {"A", "B", "C", "D"})
        deep = "<TEMPLATE id='" + std::string(id) + "'>" + deep + "</TEMPLATE><" + id + "/>";
    const std::string manyDeep = "<TEMPLATE id='ALL'>" + deep + "</TEMPLATE>\n";
    std::string uses;
    // Each use has a line of its own, so the 15 messages differ in their place and can't be merged
    // into one as repeated.
    for (int i = 0; i < 15; ++i)
        uses += "<ALL/>\n";
    for (const std::string& content : {std::string("<TEMPLATE id='A'>\n<A/></TEMPLATE>\n\n<A/>"), uses,
                                       "<TEXT string_id='" + std::string(30000, 'x') + "'/>"}) {
        // The uses alone would be unknown elements, so the definition of ALL is put in front of
        // them. The three skins are long in different ways: by recursion, by many deep chains, and
        // by a single identifier of 30000 letters.
        const std::string messages = Say(content == uses ? manyDeep + uses : content);
        EXPECT_LT(messages.size(), 2200u) << messages;
        // Shortening mustn't cost the author the most useful part, the place of the mistake.
        EXPECT_NE(messages.find("skin.xml, line "), std::string::npos) << messages;
    }
}
