// None of the attributes that a skin's author writes may be passed over.
#include "AttributeCases.h"
#include "tests/SkinEngine/Elements/SkinFixture.h"

#include "Korvo/SkinEngine/Elements/ElementFamilies.h"

#include <algorithm>
#include <map>
#include <set>
#include <sstream>

namespace {

using TWords = std::set<std::string>;

TWords SplitWords(const std::string& text) {
    std::istringstream stream(text);
    // Splits at white space. A set drops repeated words and keeps them sorted, and an empty text
    // gives no words.
    return {std::istream_iterator<std::string>(stream), {}};
}

// What isn't black in a picture.
struct SLook {
    explicit SLook(const Picture& picture) : pixels(picture.pixels) {
        for (size_t i = 0; i < pixels.size(); ++i) {
            // The top byte is cleared in the stored pixel, so it plays no part when two looks are
            // compared later.
            if (!(pixels[i] &= 0xFFFFFF)) continue;
            const int x = static_cast<int>(i) % picture.width, y = static_cast<int>(i) / picture.width;
            left = std::min(left, x), right = std::max(right, x);
            top = std::min(top, y), bottom = std::max(bottom, y);
            red += pixels[i] >> 16, green += pixels[i] >> 8 & 0xFF, blue += pixels[i] & 0xFF;
        }
        sum = red + green + blue;
    }
    std::vector<uint32_t> pixels;
    // The edges start the wrong way round, so that the first pixel replaces them all. In a black
    // picture they stay like this, and AddChanges returns before it uses them.
    int left = 9999, right = -1, top = 9999, bottom = -1;
    double red = 0, green = 0, blue = 0, sum = 0;
};

// In the place of "@", and instead of those of the same names that the element has.
std::string PutAttributes(std::string element, const std::string& attributes) {
    // The element must contain an "@", or the replacement at the end throws. The search starts at
    // the tag around it, so equal names in tags before that one are left alone.
    const size_t start = element.rfind('<', element.find('@'));
    // Each "='" marks an attribute, whose name reaches back to the blank before it. With
    // "height='40'" the search is for " height='" in the element.
    for (size_t end = 0; (end = attributes.find("='", end)) != std::string::npos; end += 2) {
        const size_t name = attributes.rfind(' ', end) + 1; // 0 for the first one
        const size_t former = element.find(" " + attributes.substr(name, end - name) + "='", start);
        // Also true when nothing is found, as npos is larger than any position.
        if (former > element.find('@')) continue;
        // From the blank before the name up to the second quote, so " height='20'" goes as a
        // whole.
        element.erase(former, element.find('\'', element.find('\'', former) + 1) + 1 - former);
    }
    return element.replace(element.find('@'), 1, attributes);
}

void AddChanges(TWords& words, const std::string& prefix, const SLook& usual, const SLook& now) {
    const auto add = [&](const char* word, bool isTrue) {
        if (isTrue) words.insert(prefix + word);
    };
    add("other", now.pixels != usual.pixels);
    add("gone", usual.sum > 0 && now.sum == 0);
    add("new", usual.sum == 0 && now.sum > 0);
    // Without any lit pixel there are no edges to compare, and the shares of the colours would be
    // divided by zero.
    if (usual.sum == 0 || now.sum == 0) return;
    // Twice the shift of the middle. If the edges go from 10 and 20 to 10 and 24, this is 34 - 30
    // = 4, so the picture counts as moved to the right as well as wider. One that grows equally on
    // both sides counts just as wider.
    const int x = now.left + now.right - usual.left - usual.right;
    const int y = now.top + now.bottom - usual.top - usual.bottom;
    const int width = now.right - now.left - usual.right + usual.left;
    const int height = now.bottom - now.top - usual.bottom + usual.top;
    add("left", x < 0), add("right", x > 0), add("up", y < 0), add("down", y > 0);
    add("narrower", width < 0), add("wider", width > 0), add("shorter", height < 0),
        add("taller", height > 0);
    add("darker", now.sum < usual.sum), add("brighter", now.sum > usual.sum);
    // Compares the share of the colour in the light, not its amount, so plain dimming doesn't
    // count. From grey to pure red the share goes from a third to 1. The margin of 0.02 absorbs
    // rounding.
    add("red", now.red / now.sum > usual.red / usual.sum + 0.02);
    add("green", now.green / now.sum > usual.green / usual.sum + 0.02);
    add("blue", now.blue / now.sum > usual.blue / usual.sum + 0.02);
}

class AttributesTest : public SkinTest {
protected:
    AttributesTest() {
        MoveWindow(frame, 100, 100, outside.x + 1, outside.y + 1, TRUE); // of which many pictures are taken
        WriteStrip("strip.png", {20, 20}, 5);
        WriteStrip("strip_hover.png", {20, 20}, 5);
        WriteImage("red.png", {20, 20}, 0xFF0000);
        WriteImage("black.png", {20, 20}, 0);
        WriteImage("grey.png", {20, 20}, 0x404040);
        WriteImage("track.png", {10, 60}, 0x404040);
        WriteImage("track_selected.png", {10, 60}, 0x00FF00);
        WriteImage("flat.png", {60, 10}, 0x404040);
        WriteImage("thumb.png", {6, 6}, 0x0000FF);
        const std::filesystem::path font(TEST_FIXTURES
                                         "/../../../../data/common/Skins/fonts/TesselSans-Bold.otf");
        std::filesystem::copy(font.lexically_normal(), folder.root);
    }

    // The element as it is, under the mouse, pressed, and when the mouse has left.
    using TLooks = std::map<std::string, SLook>;
    // Loads the element with the attributes in place and takes its pictures in a fixed order,
    // because each depends on what the mouse did before. The messages of the load are kept for
    // Observe.
    TLooks LoadElement(std::string element, const std::string& attributes) {
        element = PutAttributes(element, attributes);
        MoveTo(outside);
        GetMessages();
        // A whole SKIN is loaded from a file of its own; anything else is placed in the top left
        // corner of a small skin, where "middle" hits it.
        if (element.rfind("<SKIN", 0) == 0) {
            EXPECT_TRUE(LoadFile(folder.Write("skin.xml", element))) << GetMessages();
        } else {
            Load("<PARAM id='p' min='1' max='100' default='30' name='Level' unit='dB'/>"
                 "<PARAM id='i' type='integer' max='4' default='1'/><STRING id='s' default='Text'/>"
                 "<FORMULA_CURVE id='c' formula='x*x' x_max='1' y_max='1'/>"
                 "<FORMULA_SURFACE id='f' formula='x*y' x_max='1' y_max='1' z_max='1'/>"
                 "<COLUMN width='150' height='100' internal_v_align='top'><ROW width='150' "
                 "internal_h_align='left'>" +
                     element + "</ROW></COLUMN>",
                 "text_color='#FFFFFF' font_size='12'");
        }
        messages = GetMessages();
        TLooks looks;
        const auto look = [&](const char* name, HWND shown) {
            // With no window, as when no tooltip comes up, an empty picture stands in, so a
            // tooltip that appears is found as "tip-new".
            looks.emplace(name, shown ? Desktop::GetClientPicture(shown) : Picture());
        };
        look("", window.GetHandle());
        MoveTo(middle);
        look("hover-", window.GetHandle());
        if (element.find("TOOLTIP") != std::string::npos) {
            Wait(510);
            Wait(90);
            look("tip-", FindTip());
        }
        Press(middle);
        look("pushed-", window.GetHandle());
        Release();
        MoveTo(outside);
        look("left-", window.GetHandle());
        SetFocus(frame);
        return looks;
    }

    // What stands before the "=" of a change.
    std::string Observe(const std::string& name) {
        std::ostringstream text;
        // Three significant digits, so the table has to give its values rounded in the same way.
        text.precision(3);
        if (name[0] == '.') {
            MoveTo(middle);
            text << Get("e" + name);
        } else if (name == "drag" || name == "fine") { // where a drag by 12 pixels up and 6 to the right ends
            Set("p", 30);
            if (name == "fine") Desktop::PressKey(VK_SHIFT);
            // Ends at 15, -3, which is above the top edge, so the element has to follow the mouse
            // beyond the window.
            Drag(middle, {middle.x + 6, middle.y - 12});
            if (name == "fine") Desktop::ReleaseKey(VK_SHIFT);
            text << Get("p");
        } else if (name == "clicks") { // four of them, on the parameter "i"
            Set("i", 1);
            for (int i = 0; i < 4; ++i)
                Click(middle);
            text << Get("i");
        } else if (name == "typed") {
            Click(middle);
            Type("9");
            text << Get("p");
        } else if (name == "pointer") { // which changes with the second move over a widget
            MoveTo({middle.x, middle.y - 1});
            MoveTo(middle);
            text << Desktop::GetPointer().systemCursor;
        } else if (name == "messages") { // the kinds that the last load has shown
            // The order is fixed here, so a load with both kinds gives "warning;info;".
            for (const char* kind : {"warning", "info"})
                if (messages.find(std::string("- ") + kind) != std::string::npos) text << kind << ";";
        } else if (name == "priority") {
            text << window.GetSkinUI().GetRefreshPriority();
        } else if (name == "windows") {
            int count = 0;
            // Goes down from child to child, so this counts how deep the windows are nested, not
            // how many lie side by side.
            for (HWND child = GetWindow(window.GetHandle(), GW_CHILD); child;
                 child = GetWindow(child, GW_CHILD))
                ++count;
            text << count;
        } else {
            // A misspelt name in the table fails the test instead of passing unnoticed.
            ADD_FAILURE() << name;
        }
        return text.str();
    }

    std::string messages;
    static constexpr POINT outside = {159, 109}; // of the skin
    static constexpr POINT middle = {9, 9};      // of the smallest elements
};

} // namespace

TEST_F(AttributesTest, ChangeWhatTheySay) {
    std::string all;
    for (const auto getCases :
         {&GetWidgetCases, &GetImageCases, &GetTextCases, &GetGraphCases, &GetPadCases, &GetView3DCases}) {
        for (const SElementCases& element : getCases()) {
            all += element.element;
            // The names before "=" from all cases of the element. They are collected first, so one
            // load without attributes is enough to observe their usual values.
            std::map<std::string, std::string> usualValues;
            names.clear();
            for (const SAttributeCase& c : element.cases)
                for (const std::string& word : SplitWords(c.changes))
                    if (const size_t end = word.find('='); end != std::string::npos)
                        usualValues[word.substr(0, end)];
            // Published values have to be named before the element is loaded, as the load is what
            // they are taken from.
            for (const auto& [name, value] : usualValues)
                if (name[0] == '.') Name("e" + name);
            const TLooks usual = LoadElement(element.element, "");
            // The map is sorted and "." comes before the letters, so published values are read
            // before clicks and drags can change them.
            for (auto& [name, value] : usualValues)
                value = Observe(name);

            for (const SAttributeCase& c : element.cases) {
                // A fresh load for each case, so the actions of one case leave nothing behind for
                // the next.
                const TLooks looks = LoadElement(element.element, c.attributes);
                TWords changes;
                // Both loads must have taken the same pictures, or at() throws. The tooltip is the
                // one that depends on the element.
                for (const auto& [name, look] : looks)
                    AddChanges(changes, name, usual.at(name), look);
                std::string found;
                for (const std::string& word : changes)
                    found += word + " ";
                const std::string where = std::string(element.element) + "\n" + c.attributes + ": " + found;
                // Changes that aren't named are accepted as long as the case names at least one;
                // an empty case accepts none.
                EXPECT_TRUE(*c.changes || found.empty()) << where;
                for (const std::string& word : SplitWords(c.changes)) {
                    const size_t end = word.find('=');
                    if (end == std::string::npos) {
                        EXPECT_TRUE(changes.count(word)) << word << " expected\n" << where;
                        continue;
                    }
                    const std::string name = word.substr(0, end), value = word.substr(end + 1);
                    // The value has to be right and also different from the usual one, or the case
                    // would pass even if the attribute were ignored.
                    EXPECT_EQ(Observe(name), value) << word << " expected\n" << where;
                    EXPECT_NE(usualValues[name], value) << word << " without the attribute\n" << where;
                }
            }
        }
    }
    // A registered element without cases fails here. The blank after the name keeps a longer name
    // with the same beginning from counting for a shorter one.
    for (const Korvo::SkinEngine::SSkinElement& element : Korvo::SkinEngine::GetAllElements())
        EXPECT_NE(all.find("<" + std::string(element.name) + " "), std::string::npos) << element.name;
}
