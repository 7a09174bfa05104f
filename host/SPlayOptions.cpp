#include "host/SPlayOptions.h"

#include "host/CHostLibrary.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>

namespace {

double ToNumber(const std::string& option, const std::string& text, double min, double max) {
    double number = 0;
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    if (result.ec != std::errc() || result.ptr != end || !(number >= min && number <= max))
        throw CHostFailure(option + " takes a number from " + std::to_string(std::lround(min)) + " to " +
                           std::to_string(std::lround(max)));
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

} // namespace

SPlayOptions SPlayOptions::Parse(int count, const char* const* words) {
    SPlayOptions options;
    double time = 0;
    for (int i = 0; i < count; ++i) {
        const std::string word = words[i];
        if (word.substr(0, 2) != "--") {
            if (!options.library.empty())
                throw CHostFailure("One library at a time: " + options.library + " or " + word);
            options.library = word;
            continue;
        }
        if (word == "--list") {
            options.lists = true;
            continue;
        }
        const char* const known[] = {"--input", "--output", "--tail", "--rate", "--block",
                                     "--set",   "--at",     "--midi", "--load", "--save"};
        if (std::find(std::begin(known), std::end(known), word) == std::end(known))
            throw CHostFailure("There is no option " + word);
        if (++i == count || !*words[i]) throw CHostFailure(word + " needs something behind it");
        const std::string value = words[i];
        if (word == "--input") options.input = value;
        if (word == "--output") options.output = value;
        if (word == "--load") options.load = value;
        if (word == "--save") options.save = value;
        if (word == "--tail") options.tail = ToNumber(word, value, 0, 86400);
        if (word == "--rate") options.rate = ToNumber(word, value, 1000, 768000);
        if (word == "--block") options.block = static_cast<int>(ToNumber(word, value, 1, 1 << 20));
        if (word == "--at") time = ToNumber(word, value, 0, 86400);
        if (word == "--midi") options.actions.push_back({time, "", "", ToMidi(value)});
        if (word == "--set") {
            const std::size_t equals = value.find('=');
            if (equals == std::string::npos || equals == 0)
                throw CHostFailure("--set takes a control and a text: \"NAME=TEXT\"");
            options.actions.push_back({time, value.substr(0, equals), value.substr(equals + 1), {}});
        }
    }
    if (options.library.empty()) throw CHostFailure("Which library? tessel-host --help tells more");
    if (count == 1) options.lists = true;
    std::stable_sort(options.actions.begin(), options.actions.end(),
                     [](const SAction& a, const SAction& b) { return a.time < b.time; });
    return options;
}

const char* SPlayOptions::GetHelp() {
    return "tessel-host [options] LIBRARY\n"
           "\n"
           "  --list              what the plug-in is, and its controls (also without any option)\n"
           "  --input FILE        the sound to play; its rate is the host's\n"
           "  --output FILE       what comes back, as a 32-bit float WAV\n"
           "  --tail SECONDS      goes on with silence after the input\n"
           "  --rate HZ           the rate without an input file (44100)\n"
           "  --block N           samples in a block (512)\n"
           "  --set \"NAME=TEXT\"   sets a control, by name or number, to the text that it would show\n"
           "  --midi \"B4 07 40\"   a MIDI message to the plug-in\n"
           "  --at SECONDS        the options --set and --midi after it act at that time\n"
           "  --load FILE         restores the plug-in's state before playing\n"
           "  --save FILE         saves it afterwards\n";
}
