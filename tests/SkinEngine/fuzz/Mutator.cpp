#include "Mutator.h"

#include <algorithm>

namespace {

std::string Times(int count, const std::string& text) {
    std::string result;
    for (int i = 0; i < count; ++i)
        result += text;
    return result;
}

const std::vector<std::string>& GetHostileValues() {
    static const std::vector<std::string> values = {
        "",
        "-1",
        "0",
        "2147483647",
        "-2147483648",
        "99999999999999999999",
        "1e39",
        "-1e39",
        "nan",
        "*",
        "**********a",
        "$",
        "$x$",
        "true",
        "diff",
        "modify",
        Times(5000, ";"),
        Times(2000, "("),
        Times(2000, "-") + "1",
        Times(500, "(") + "x" + Times(500, ")"),
        Times(500, "room(") + "x" + Times(500, ")"),
        "volume" + Times(2000, "+volume"),
        "x+1",
        "2*x",
        "10^(x*x)",
        "1/0",
        "%n%s",
        "9999999999.9",
        Times(100000, "a"),
    };
    return values;
}

// These use up what one file may have, and with it most of the time that a file may take.
const std::vector<std::string>& GetHugeCounts() {
    static const std::vector<std::string> counts = {
        "<REPEAT count='2000000000'><PARAM id='p$index$' persistent='true'/></REPEAT>",
        "<COLLECTION id='many' count='2000000000'><PARAM id='$item_id$.p' persistent='true'/></COLLECTION>",
        "<COLLECTION id='a' count='100'><COLLECTION id='$item_id$.b' count='100'><COLLECTION "
        "id='$item_id$.c' count='100'><PARAM id='$item_id$.p' persistent='true'/></COLLECTION></COLLECTION>"
        "</COLLECTION>",
    };
    return counts;
}

// Alone, each would keep a careless reader busy for ever or make it fall over.
const std::vector<std::string>& GetTraps() {
    static const std::vector<std::string> traps = {
        "<INCLUDE file='%OWN%'/>",
        "<TEMPLATE id='T'><T/><T/></TEMPLATE><T/>",
        "<TEMPLATE id='T'><TEMPLATE_INNER_CONTENT/><T/></TEMPLATE><T><T/></T>",
        "<DEFINE><X base_type='Y'/><Y base_type='X'/></DEFINE><X/>",
        "<FOREACH id='self' collection_id='self'><PARAM id='$item_id$.p' persistent='true'/></FOREACH>",
        "<FOREACH id='f1' collection_id='f2;bands'/><FOREACH id='f2' collection_id='f1;bands'/>",
        "<PARAM id='u' max='1e9' persistent='true'/><PARAM id='v' max='1e9' persistent='true'/>"
        "<PARAM_LINK from='u' to='v' formula='x+1'/><PARAM_LINK from='v' to='u' formula='x+1'/>",
        "<PARAM id='u' max='1e9' persistent='true'/><PARAM id='v' max='1e9' persistent='true'/>"
        "<PARAM_CONNECTION id1='u' id2='v' mode='diff'/><PARAM_CONNECTION id1='v' id2='u' "
        "response_curve='exp'/>"
        "<PARAM_MULTI_LINK from='u;v;u' to='v;u' mux_function='-max'/>",
        "<PARAM_ANIMATOR id='an' param_id='an' persistent='true'/><PARAM_ANIMATOR id='a1' param_id='a2' "
        "persistent='true'/><PARAM_ANIMATOR id='a2' param_id='a1' persistent='true'/>",
        "<STRING id='s' default='ab' persistent='true'/><STRING_MULTI_LINK from='s;s' to='s'/>"
        "<STRING id='t' default='ab' persistent='true'/><STRING_MULTI_LINK from='s;t' to='t;s'/>",
        "<CURVE id='c' persistent='true'/><CURVE id='d' persistent='true'/><CURVE_MULTI_LINK from='c;d;c' "
        "to='d;c'/><CURVE_MULTI_LINK from='d;d' to='c'/>",
        "<FORMULA_CURVE id='g' formula='g(g(x))' persistent='true'/><FORMULA_PARAM id='h' formula='h+1' "
        "persistent='true'/>",
        "<FORMULA_CURVE id='g0' formula='g1(g1(x))' persistent='true'/><FORMULA_CURVE id='g1' "
        "formula='g2(g2(x))' persistent='true'/><FORMULA_CURVE id='g2' formula='g0(g0(x))'/>",
        "<CURVE_FROM_PARAM_OVER_TIME id='old' param_id='volume' duration_ms='2000000000' "
        "refresh_time_ms='-5' persistent='true'/>",
        "<REPEAT count='1000'><CURVE_FROM_PARAM_OVER_TIME id='old$index$' param_id='volume' "
        "duration_ms='2000000000' refresh_time_ms='1' persistent='true'/></REPEAT>",
        "<SURFACE_FROM_CURVE_OVER_TIME id='past' curve_id='again' persistent='true'/><FORMULA_CURVE "
        "id='again' formula='past(-1,x)+past(-2,x)' persistent='true'/>",
        "<CURVE_VALUE_PARAM id='here' curve_id='room' x_param_id='here' persistent='true'/>",
    };
    return traps;
}

} // namespace

std::vector<Mutator::Span> Mutator::FindValues(const std::string& text) {
    std::vector<Span> values;
    for (std::size_t start = text.find("=\""); start != std::string::npos; start = text.find("=\"", start)) {
        start += 2;
        const std::size_t end = text.find('"', start);
        if (end == std::string::npos) break;
        values.push_back({start, end - start});
        start = end;
    }
    return values;
}

std::vector<Mutator::Span> Mutator::FindElements(const std::string& text) {
    std::vector<Span> elements;
    for (std::size_t end = text.find("/>"); end != std::string::npos; end = text.find("/>", end + 1)) {
        const std::size_t start = text.rfind('<', end);
        if (start != std::string::npos) elements.push_back({start, end + 2 - start});
    }
    return elements;
}

std::string Mutator::Make(unsigned number) {
    using TChange = void (Mutator::*)(std::string&);
    // The more often in the list, the more often in the files.
    static const std::vector<TChange> changes = {
        &Mutator::Repeat,     &Mutator::Nest,       &Mutator::InsertTrap,
        &Mutator::InsertTrap, &Mutator::ConfuseIds, &Mutator::SetHostileValue,
        &Mutator::ConfuseIds, &Mutator::Repeat,     &Mutator::SetHostileValue,
    };
    static const std::vector<TChange> damages = {&Mutator::CutOff, &Mutator::Remove, &Mutator::ChangeBytes,
                                                 &Mutator::AddEntities};

    random_.seed(number);
    std::string text = text_;
    if (Pick(4) > 0) Thin(text);
    if (number % 1500 == 1) Insert(text, PickOf(GetHugeCounts()));
    for (int i = Pick(3); i >= 0; --i)
        (this->*PickOf(changes))(text);
    // Most of these can't be read to their end.
    if (Pick(5) == 0) (this->*PickOf(damages))(text);
    return text;
}

// Small files are read faster, and each has other things left to go wrong.
void Mutator::Thin(std::string& text) {
    std::string thinned;
    std::size_t copied = 0;
    for (const Span element : FindElements(text)) {
        if (Pick(2) == 0) continue;
        thinned.append(text, copied, element.start - copied);
        copied = element.start + element.length;
    }
    text = thinned.append(text, copied, std::string::npos);
}

void Mutator::CutOff(std::string& text) {
    text.resize(static_cast<std::size_t>(Pick(static_cast<int>(text.size()))));
}

void Mutator::Remove(std::string& text) {
    text.erase(static_cast<std::size_t>(Pick(static_cast<int>(text.size()))),
               static_cast<std::size_t>(Pick(200)));
}

void Mutator::ChangeBytes(std::string& text) {
    for (int i = Pick(5); i >= 0; --i)
        text[static_cast<std::size_t>(Pick(static_cast<int>(text.size())))] = static_cast<char>(Pick(256));
}

void Mutator::Repeat(std::string& text) {
    const std::vector<Span> elements = FindElements(text);
    if (elements.empty()) return;
    const Span element = PickOf(elements);
    text.insert(element.start, Times(1 + Pick(300), text.substr(element.start, element.length)));
}

void Mutator::Nest(std::string& text) {
    const std::vector<Span> elements = FindElements(text);
    if (elements.empty()) return;
    const Span element = PickOf(elements);
    const std::string open = text.substr(element.start, element.length - 2) + ">";
    const std::string name = open.substr(1, open.find_first_of(" >\n") - 1);
    const int depth = 1 + Pick(2000);
    text.replace(element.start, element.length, Times(depth, open) + Times(depth, "</" + name + ">"));
}

void Mutator::SetHostileValue(std::string& text) {
    const std::vector<Span> values = FindValues(text);
    if (values.empty()) return;
    const Span value = PickOf(values);
    text.replace(value.start, value.length, PickOf(GetHostileValues()));
}

// An element refers to another one, or to itself, or to a setting of one of them.
void Mutator::ConfuseIds(std::string& text) {
    static const std::vector<std::string> settings = {".reverse", ".enabled", ".mode",
                                                      ".paused",  ".count",   ".refresh_time_ms"};
    const std::vector<Span> values = FindValues(text);
    if (values.empty()) return;
    const Span source = PickOf(values), target = PickOf(values);
    std::string id = text.substr(source.start, source.length);
    if (Pick(3) == 0) id += PickOf(settings);
    text.replace(target.start, target.length, id);
}

void Mutator::Insert(std::string& text, const std::string& element) {
    const std::vector<Span> elements = FindElements(text);
    if (!elements.empty()) text.insert(PickOf(elements).start, element);
}

void Mutator::InsertTrap(std::string& text) {
    std::string trap = PickOf(GetTraps());
    const std::size_t own = trap.find("%OWN%");
    if (own != std::string::npos) trap.replace(own, 5, ownName_);
    Insert(text, trap);
}

void Mutator::AddEntities(std::string& text) {
    std::string entities = "<!DOCTYPE MODEL [<!ENTITY e0 'xxxxxxxxxx'>";
    for (int i = 1; i < 10; ++i)
        entities +=
            "<!ENTITY e" + std::to_string(i) + " '" + Times(10, "&e" + std::to_string(i - 1) + ";") + "'>";
    const std::size_t start = text.find("<MODEL");
    if (start == std::string::npos) return;
    text.insert(start, entities + "]>");
    const std::vector<Span> values = FindValues(text.substr(start));
    if (!values.empty()) text.insert(start + PickOf(values).start, "&e" + std::to_string(Pick(10)) + ";");
}
