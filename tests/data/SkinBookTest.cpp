// The book about making skins against the program: whatever an element reads or publishes stands on the
// book's pages, and nothing else does. Its examples use nothing else either.
#include "Korvo/GUI/CResourcesManager.h"
#include "tests/SkinEngine/Elements/SkinFixture.h"

#include <fstream>
#include <regex>
#include <sstream>

using namespace Korvo;
using namespace Korvo::SkinEngine;

namespace {

using TNames = std::set<std::string>;

// Answers "id" with a new name, every other attribute with the same text, and remembers what it was asked
// for.
class CCuriousAttributes : public Containers::INamedAttributes {
public:
    explicit CCuriousAttributes(const char* answer) : answer_(answer) {
        // An id of its own for each object lets AskTheProgram tell by the beginning of a name who
        // published it.
        static int number = 0;
        id = "curious" + std::to_string(++number);
    }
    const char* GetValue(const char* name) const override {
        // Noted before anything is decided, so a name counts as read even when the answer is null.
        asked.insert(name);
        const std::string_view text(name);
        if (text == "id") return id.c_str();
        // Only the answer "x" is given as a formula. With "1", "true", "vertical" and "OpenUrl"
        // the formula is reported as absent, so an element is built both with one and without.
        const bool hidesOthers = text == "formula" && answer_ && *answer_ != 'x';
        return hidesOthers ? nullptr : answer_;
    }
    Containers::IConstValueIterator<const char*>* CreateNamesIterator() const override {
        // This set stays empty, so whoever walks through the attributes finds none; what counts is
        // the lookup by name.
        return none_.CreateNamesIterator();
    }
    Containers::IConstValueIterator<const char*>* CreateValuesIterator() const override {
        return none_.CreateValuesIterator();
    }
    void SetValue(const char*, const char*) override {}
    void Remove(const char*) override {}
    void Clear() override {}

    std::string id;
    mutable TNames asked;

private:
    const char* answer_;
    Containers::CNamedAttributes none_;
};

struct SElement {
    TNames attributes, published;
};
using TElements = std::map<std::string, SElement>;

std::filesystem::path GetData() {
    return std::filesystem::path(TEST_FIXTURES "/../../../data").lexically_normal();
}

std::string ReadFile(const std::filesystem::path& path) {
    std::ostringstream text;
    text << std::ifstream(path).rdbuf();
    return text.str();
}

// As HTML, without the examples.
std::string ReadPages() {
    // The quotes keep a path with spaces in one piece for the shell. A script that fails to print
    // leaves the text empty, and then every element of the program is reported as not in the book.
    const std::string command =
        "python3 '" + (GetData().parent_path() / "scripts/make-skin-book.py").string() + "' --text";
    const std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command.c_str(), "r"), pclose);
    std::string text;
    // An int, because EOF has to differ from every character.
    for (int letter; (letter = fgetc(output.get())) != EOF;)
        text += static_cast<char>(letter);
    return text;
}

// The first column of the tables of a class.
TNames ReadTables(const std::string& text, const std::string& kind) {
    TNames names;
    // "[^]" matches line breaks too, which a dot does not, and the lazy star stops at the first
    // closing tag. A cell may hold several names, with a dot in front or a star at the end: "x, y"
    // gives two.
    const std::regex table("<table class=\"" + kind + "\">([^]*?)</table>"),
        row("<tr[^>]*>\\s*<td>([^<]*)</td>"), name("[a-z.][\\w.*]*");
    for (std::sregex_iterator found(text.begin(), text.end(), table), end; found != end; ++found) {
        // Copied, since a regex iterator refers to the string that it goes through and would be
        // left dangling by a temporary.
        const std::string rows = (*found)[1];
        for (std::sregex_iterator cell(rows.begin(), rows.end(), row); cell != end; ++cell) {
            const std::string list = (*cell)[1];
            for (std::sregex_iterator word(list.begin(), list.end(), name); word != end; ++word)
                names.insert(word->str());
        }
    }
    return names;
}

// Groups of attributes, each with what stands before their names.
using TGroups = std::vector<std::pair<std::string, std::string>>;

// "It also takes: Place and size, Positions of values with x_, y_", each a link to its group.
TGroups ReadGroups(const std::string& section) {
    // The dot doesn't cross a line break, so the sentence has to stand on one line. A link's text
    // reaches up to the next link, which makes the prefixes named after it belong to it.
    static const std::regex line("It also takes: (.*)</p>"), link("<a href=\"#(\\w+)\">([^]*?)(?=<a |$)"),
        prefix("<code>(\\w+)</code>");
    TGroups groups;
    std::smatch also;
    if (!std::regex_search(section, also, line)) return groups;
    const std::string links = also[1];
    for (std::sregex_iterator found(links.begin(), links.end(), link), end; found != end; ++found) {
        const std::string told = (*found)[2];
        std::sregex_iterator before(told.begin(), told.end(), prefix);
        // "Positions of values with x_, y_" gives two entries for that group, "x_" and "y_".
        // Without a prefix, or where the text says "with and without", the group's names also
        // count as they are.
        if (before == end || told.find("with and without") != std::string::npos)
            groups.emplace_back((*found)[1], "");
        for (; before != end; ++before)
            groups.emplace_back((*found)[1], (*before)[1]);
    }
    return groups;
}

// "image*" is whatever begins so.
bool Covers(const std::string& pattern, const std::string& name) {
    const std::size_t star = pattern.find('*');
    // For "image*" the first five characters are compared, so it covers "image" itself and
    // "image_x". A name shorter than that doesn't match. Without a star the whole name has to be
    // equal.
    return star == std::string::npos ? name == pattern : name.compare(0, star, pattern, 0, star) == 0;
}
bool Covers(const TNames& patterns, const std::string& name) {
    return std::any_of(patterns.begin(), patterns.end(),
                       [&](const std::string& pattern) { return Covers(pattern, name); });
}

// Both ways: empty when everything that is there is told, and nothing else.
std::string Compare(const TNames& known, const TNames& told) {
    // The told names may be patterns, the known ones are plain. "image*" is satisfied by a single
    // known name, and covers as many as there are.
    std::string difference;
    for (const std::string& name : known)
        if (!Covers(told, name)) difference += "missing: " + name + "\n";
    for (const std::string& pattern : told)
        if (std::none_of(known.begin(), known.end(),
                         [&](const std::string& name) { return Covers(pattern, name); }))
            difference += "not there: " + pattern + "\n";
    return difference;
}

class SkinBook : public SkinTest {
protected:
    // What the pages say of each element, with the groups of attributes to which they lead.
    TElements ReadTheBook() {
        // An entry as read from a page, with its links to groups not yet followed.
        struct SEntry : SElement {
            TGroups also;
        };
        std::map<std::string, SEntry> elements, groups;
        const std::string text = ReadPages();
        const std::regex section("<section class=\"(element|group)\" id=\"(\\w+)\">([^]*?)</section>");
        for (std::sregex_iterator found(text.begin(), text.end(), section), end; found != end; ++found) {
            SEntry& read = ((*found)[1] == "group" ? groups : elements)[(*found)[2]];
            const std::string content = (*found)[3];
            read.attributes = ReadTables(content, "attributes");
            read.published = ReadTables(content, "published");
            read.also = ReadGroups(content);
        }

        // Follows the links into the groups and their own groups, adding up the prefixes: "a_"
        // outside and "b_" inside make "a_b_" before a name. It is a std::function so that it can
        // call itself. Groups must not lead back to themselves, or this would not end.
        const std::function<void(SElement&, const TGroups&, const std::string&)> add =
            [&](SElement& element, const TGroups& also, const std::string& outer) {
                for (const auto& [name, prefix] : also) {
                    const auto group = groups.find(name);
                    if (group == groups.end()) {
                        ADD_FAILURE() << "The book has no group " << name;
                        continue;
                    }
                    const std::string start = outer + prefix;
                    for (const std::string& attribute : group->second.attributes)
                        element.attributes.insert(start + attribute);
                    // The prefix goes behind the dot: ".value" with "x_" becomes ".x_value".
                    for (const std::string& property : group->second.published)
                        element.published.insert("." + start + property.substr(1));
                    add(element, group->second.also, start);
                }
            };
        TElements result;
        // The assignment keeps just the names and drops the links, and gives back the element in
        // the result, which add then fills.
        for (const auto& [name, element] : elements)
            add(result[name] = element, element.also, "");
        return result;
    }

    // All elements that the program knows: each one is built with attributes that tell what is read.
    TElements AskTheProgram() {
        Load("");
        CoreUtilities::CMemMessageLog log;
        CSkinParser parser(&log);
        CSkinUIFactory factory(window, log, parser, GUI::CResourcesManager::Instance());
        EXPECT_TRUE(factory.LoadSkin(folder.Write("empty.xml", "<SKIN/>").c_str()));
        // The handler is given elements one by one here, not a document with its root.
        parser.SetRootElementName("");
        ISkinModel& model = window.GetSkinUI().GetModel();
        // Exposes every name, as the empty skin refers to none that would ask for an object.
        model.GetExposure()->Add("*");
        // Has to live as long as elements are built, since it is what fills added_ through
        // OnAdded.
        const Core::TReaction<SkinBook, const TEntry&> listen(model.GetObjects().GetEntryAddedEvents(), this,
                                                              &SkinBook::OnAdded);

        TElements elements;
        const auto ask = [&](const std::string& name, const std::vector<const char*>& around) {
            SElement& element = elements[name];
            // What an element reads may depend on what it was told before, so it is built once for
            // each answer and the names of all rounds are put together. The null stands for
            // attributes that are absent.
            for (const char* answer :
                 {"x", "1", "true", "vertical", "OpenUrl", static_cast<const char*>(nullptr)}) {
                // The outer elements get a set of their own, with its own id, so what they read
                // and publish isn't put down to the element in question.
                CCuriousAttributes attributes(answer), none(nullptr);
                IParserElementHandler& player = parser.GetElementHandler();
                parser.SetLimits({100'000, 100'000}); // this is no single skin
                if (name == "SKIN") factory.Reset();
                for (const char* outer : around)
                    player.OnStartElement(outer, &none);
                player.OnStartElement(name.c_str(), &attributes);
                element.attributes.insert(attributes.asked.begin(), attributes.asked.end());
                // Takes the list and empties it for the next round. The dot is part of the
                // comparison, so "curious1" doesn't claim what "curious12" published; it is also
                // kept in the result, as in ".value".
                for (const std::string& id : std::exchange(added_, {}))
                    if (id.compare(0, attributes.id.size() + 1, attributes.id + ".") == 0)
                        element.published.insert(id.substr(attributes.id.size()));
                if (name == "SKIN") continue; // all others stand in the last one
                player.OnEndElement(name.c_str());
                for (const char* outer : around)
                    player.OnEndElement(outer);
            }
        };
        // Comes first because its end is not reported. The last round, the one without attributes,
        // leaves it open for the elements that follow.
        ask("SKIN", {});
        for (const std::string& name : parser.GetElementNames()) {
            if (name == "SKIN") continue;
            // Some elements are built inside another one: a row in its table, and "GRID_3D" or a
            // name that ends in "CURVES_3D" or "SURFACE_3D" in a 3D view.
            if (name == "TABLE_ROW")
                ask(name, {"TABLE"});
            else if (std::regex_match(name, std::regex("(GRID|.*CURVES|.*SURFACE)_3D")))
                ask(name, {"VIEW_3D"});
            else
                ask(name, {});
        }
        return elements;
    }

private:
    using TEntry = ISkinDynamicObjectsDictionary::Entry;

    void OnAdded(const TEntry& entry) {
        static const std::regex derived("\\.(info|default|min|max)$"); // which every value has
        // Drops names that end so, such as "curious7.value.min", since the book doesn't list them
        // for each property.
        if (!std::regex_search(entry.id, derived)) added_.push_back(entry.id);
    }

    std::vector<std::string> added_; // to the skin's model
};

} // namespace

TEST_F(SkinBook, TellsOfEveryElementWhatItReadsAndPublishes) {
    const TElements told = ReadTheBook();
    const TElements known = AskTheProgram();
    for (const auto& [name, element] : known) {
        const auto inBook = told.find(name);
        if (inBook == told.end()) {
            ADD_FAILURE() << name << " isn't in the book";
            continue;
        }
        // An empty text means that both sides agree; otherwise the message lists the names that
        // differ, with the side on which they are lacking.
        EXPECT_EQ(Compare(element.attributes, inBook->second.attributes), "") << "attributes of " << name;
        EXPECT_EQ(Compare(element.published, inBook->second.published), "") << "properties of " << name;
    }
    // The loop above goes by the program's elements, so those that are in the book alone need this
    // second one.
    for (const auto& element : told)
        EXPECT_TRUE(known.count(element.first)) << element.first << " stands only in the book";
}

// A word that nobody reads changes nothing, and nobody is told.
TEST_F(SkinBook, ItsExamplesUseOnlyWhatIsThere) {
    const TElements told = ReadTheBook();
    // Matches opening tags with names in capitals. The second group holds the attributes in one
    // piece, and a ">" within quotes doesn't end the tag. Closing tags don't match because of
    // their slash.
    const std::regex tag("<([A-Z][A-Z0-9_]*)((\\s+[\\w.]+\\s*=\\s*(\"[^\"]*\"|'[^']*'))*)\\s*/?>");
    const std::regex attribute("([\\w.]+)\\s*=\\s*(\"[^\"]*\"|'[^']*')");
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(GetData() / "common/Skins/Examples")) {
        if (file.path().extension() != ".xml") continue;
        const std::string text = ReadFile(file.path());
        for (std::sregex_iterator found(text.begin(), text.end(), tag), end; found != end; ++found) {
            const auto element = told.find((*found)[1]);
            // Those of a template are its own, and so is the name of whoever uses it.
            if (element == told.end() || element->first == "TEMPLATE") continue;
            const std::string attributes = (*found)[2];
            // Goes through the attributes of the tag one by one. Covers lets an entry like
            // "image*" in the book stand for the names that begin so.
            for (std::sregex_iterator name(attributes.begin(), attributes.end(), attribute); name != end;
                 ++name)
                EXPECT_TRUE(Covers(element->second.attributes, (*name)[1]))
                    << file.path().filename() << ": " << element->first << " has no " << (*name)[1];
        }
    }
}
