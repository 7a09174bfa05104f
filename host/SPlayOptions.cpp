#include "host/SPlayOptions.h"

#include "host/CHostFailure.h"
#include "host/CSoundFile.h"

#include <windows.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <cstring>

namespace {

double ToNumber(const std::string& option, const std::string& text, double min, double max,
                bool isWhole = false) {
    double number = 0;
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    if (result.ec != std::errc() || result.ptr != end || !(number >= min && number <= max) ||
        (isWhole && number != std::floor(number)))
        throw CHostFailure(option + " takes a " + (isWhole ? "whole " : "") + "number from " +
                           std::to_string(std::lround(min)) + " to " + std::to_string(std::lround(max)));
    return number;
}

// "B4 07 40": bytes in hexadecimal form, three for each message.
std::vector<std::array<unsigned char, 3>> ToMidi(const std::string& text) {
    std::vector<unsigned char> bytes;
    const char* position = text.data();
    const char* end = position + text.size();
    while (position != end) {
        if (*position == ' ') {
            ++position;
            continue;
        }
        unsigned char byte;
        const auto result = std::from_chars(position, std::min(position + 2, end), byte, 16);
        if (result.ec != std::errc() || (result.ptr != end && *result.ptr != ' ')) break;
        bytes.push_back(byte);
        position = result.ptr;
    }
    bool isValid = position == end && !bytes.empty() && bytes.size() % 3 == 0;
    for (std::size_t i = 0; i < bytes.size(); ++i)
        isValid &= (bytes[i] >= 0x80) == (i % 3 == 0); // only a message's first byte has the highest bit
    if (!isValid) throw CHostFailure("--midi takes messages of three bytes, such as \"B4 07 40\"");
    std::vector<std::array<unsigned char, 3>> messages(bytes.size() / 3);
    std::memcpy(messages.data(), bytes.data(), bytes.size());
    return messages;
}

// "10,20" and the like: as many numbers as there are places.
void ToPlaces(const std::string& option, const std::string& text, std::initializer_list<int*> places) {
    const char* position = text.data();
    const char* end = position + text.size();
    bool isValid = true;
    for (int* place : places) {
        if (place != *places.begin()) isValid &= position != end && *position++ == ',';
        const auto result = std::from_chars(position, end, *place);
        isValid &= result.ec == std::errc();
        position = result.ptr;
    }
    if (!isValid || position != end)
        throw CHostFailure(option + " takes " + std::to_string(places.size()) + " numbers, such as " +
                           (places.size() == 2 ? "10,20" : "10,20,30,40"));
}

// A character, or the name of a key.
SPlayOptions::SGesture ToKey(const std::string& text) {
    const struct {
        const char* name;
        int key;
    } names[] = {{"Enter", VK_RETURN}, {"Escape", VK_ESCAPE}, {"Tab", VK_TAB},       {"Space", VK_SPACE},
                 {"Up", VK_UP},        {"Down", VK_DOWN},     {"Left", VK_LEFT},     {"Right", VK_RIGHT},
                 {"PageUp", VK_PRIOR}, {"PageDown", VK_NEXT}, {"Delete", VK_DELETE}, {"Backspace", VK_BACK}};
    SPlayOptions::SGesture gesture{SPlayOptions::SGesture::Key};
    for (const auto& name : names)
        if (text == name.name) gesture.key = name.key;
    if (!gesture.key && text.size() == 1) {
        gesture.key = std::toupper(static_cast<unsigned char>(text[0]));
        gesture.character = text[0];
    }
    if (!gesture.key) throw CHostFailure("--key takes a character or the name of a key, such as Enter");
    return gesture;
}

} // namespace

bool SPlayOptions::NeedsEditor() const {
    return showsEditor || !picture.empty() ||
           std::any_of(actions.begin(), actions.end(),
                       [](const SAction& action) { return !action.gestures.empty(); });
}

SPlayOptions SPlayOptions::Parse(int count, const char* const* words) {
    SPlayOptions options;
    double time = 0;
    for (int i = 0; i < count; ++i) {
        const std::string word = words[i];
        if (word[0] != '-') {
            if (!options.library.empty())
                throw CHostFailure("One library at a time: " + options.library + " or " + word);
            options.library = word;
            continue;
        }
        if (word == "--list") {
            options.lists = true;
            continue;
        }
        if (word == "--editor") {
            options.showsEditor = true;
            continue;
        }
        const char* const known[] = {"--input", "--output", "--tail", "--rate",    "--block",
                                     "--set",   "--at",     "--midi", "--load",    "--save",
                                     "--click", "--drag",   "--key",  "--picture", "--skin"};
        if (std::find(std::begin(known), std::end(known), word) == std::end(known))
            throw CHostFailure("There is no option " + word);
        if (++i == count || !*words[i]) throw CHostFailure(word + " needs something behind it");
        const std::string value = words[i];
        if (word == "--input") options.input = value;
        if (word == "--output") options.output = value;
        if (word == "--load") options.load = value;
        if (word == "--save") options.save = value;
        if (word == "--tail") options.tail = ToNumber(word, value, 0, 86400);
        if (word == "--rate") options.rate = ToNumber(word, value, 1000, HighestRate);
        if (word == "--block") options.block = static_cast<int>(ToNumber(word, value, 1, 1 << 20, true));
        if (word == "--at") time = ToNumber(word, value, 0, 86400);
        if (word == "--picture") options.picture = value;
        if (word == "--skin") options.skin = value;
        if (word == "--midi") options.actions.push_back({time, "", "", ToMidi(value), {}});
        if (word == "--key") options.actions.push_back({time, "", "", {}, {ToKey(value)}});
        if (word == "--click" || word == "--drag") {
            SGesture gesture{word == "--click" ? SGesture::Click : SGesture::Drag};
            if (gesture.kind == SGesture::Click)
                ToPlaces(word, value, {&gesture.x, &gesture.y});
            else
                ToPlaces(word, value, {&gesture.x, &gesture.y, &gesture.toX, &gesture.toY});
            options.actions.push_back({time, "", "", {}, {gesture}});
        }
        if (word == "--set") {
            const std::size_t equals = value.find('=');
            if (equals == std::string::npos || equals == 0)
                throw CHostFailure("--set takes a control and a text: \"NAME=TEXT\"");
            options.actions.push_back({time, value.substr(0, equals), value.substr(equals + 1), {}, {}});
        }
    }
    if (options.library.empty()) throw CHostFailure("Which library? tessel-host --help tells more");
    if (options.showsEditor && !options.output.empty())
        throw CHostFailure("--editor lets the sound be heard: leave out --output");
    if (!options.skin.empty() && !options.NeedsEditor())
        throw CHostFailure("--skin shows nothing by itself: add --editor, or --picture FILE");
    if (count == 1) options.lists = true;
    std::stable_sort(options.actions.begin(), options.actions.end(),
                     [](const SAction& a, const SAction& b) { return a.time < b.time; });
    return options;
}

const char* SPlayOptions::GetHelp() {
    return "tessel-host [options] LIBRARY\n"
           "\n"
           "  --list              what the plug-in is, and its controls at the end (also without any "
           "option)\n"
           "  --input FILE        the sound to play; its rate is the host's\n"
           "  --output FILE       what comes back, as a 32-bit float WAV\n"
           "  --tail SECONDS      goes on with silence after the input\n"
           "  --rate HZ           the rate without an input file (44100)\n"
           "  --block N           samples in a block (512)\n"
           "  --set \"NAME=TEXT\"   sets a control, by name or number, to the text that it would show\n"
           "  --midi \"B4 07 40\"   a MIDI message to the plug-in\n"
           "  --editor            opens the editor in a window and lets the sound be heard, in a loop,\n"
           "                      until you close it\n"
           "  --picture FILE      what the editor shows at the end, as a PNG; needs no display\n"
           "  --skin FILE         dresses the editor in this skin\n"
           "  --click X,Y         clicks there in the editor\n"
           "  --drag X,Y,X2,Y2    drags from there to the second place\n"
           "  --key KEY           presses a key: a character, or Enter, Escape, Tab, Up and so on\n"
           "  --at SECONDS        what is set, sent or pressed by the options after it comes at that time\n"
           "  --load FILE         restores the plug-in's state before playing\n"
           "  --save FILE         saves it afterwards; with --editor, goes on with what the file holds\n";
}
