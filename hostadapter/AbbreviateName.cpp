#include "hostadapter/AbbreviateName.h"

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

namespace KorvoExt::RTASPlugin {

using Korvo::Core::CCharString;

namespace {

bool IsLower(char character) { return character >= 'a' && character <= 'z'; }
bool IsVowel(char character) { return character && std::strchr("aeiouy", character); }
bool IsPunctuation(char character) {
    return character && std::strchr("!\"#$%&'*+,-./:;<=>?@[\\]^_`{|}~", character); // parentheses stay
}

// Drops so many spaces, those behind the last words first.
std::string SqueezeSpaces(std::string name, int excess) {
    for (std::size_t i = name.size(); excess > 0 && i-- > 0;) {
        if (name[i] != ' ') continue;
        name.erase(i, 1);
        --excess;
    }
    return name;
}

std::vector<std::string> SplitWords(const std::string& name) {
    std::vector<std::string> words;
    for (std::size_t start = 0; start < name.size();) {
        const std::size_t end = std::min(name.find(' ', start), name.size());
        if (end > start) words.push_back(name.substr(start, end - start));
        start = end + 1;
    }
    return words;
}

// Drops characters from the end of the last word towards the start of the first, until the budget is used up.
// The test gets the word as it was before.
using TTest = std::function<bool(const std::string& word, std::size_t index)>;
void Drop(std::vector<std::string>& words, int& budget, const TTest& isDropped) {
    for (auto word = words.rbegin(); word != words.rend(); ++word) {
        const std::string before = *word;
        for (std::size_t i = before.size(); budget > 0 && i-- > 0;) {
            if (!isDropped(before, i)) continue;
            word->erase(i, 1);
            --budget;
        }
    }
}

// Small letters and punctuation: those in the middle first, then the one at the end. The first character
// stays.
void DropSmallLetters(std::vector<std::string>& words, int& budget) {
    const auto isSmall = [](char character) { return IsLower(character) || IsPunctuation(character); };
    for (auto word = words.rbegin(); word != words.rend(); ++word) {
        for (std::size_t i = word->size() - std::min<std::size_t>(word->size(), 1); budget > 0 && i-- > 1;) {
            if (!isSmall((*word)[i])) continue;
            word->erase(i, 1);
            --budget;
        }
        if (budget > 0 && word->size() > 1 && isSmall(word->back())) {
            word->pop_back();
            --budget;
        }
    }
}

} // namespace

CCharString AbbreviateName(int length, const char* text) {
    const std::string name(text);
    const int excess = static_cast<int>(name.size()) - length;
    if (excess < 0) return text;
    int budget = excess - static_cast<int>(std::count(name.begin(), name.end(), ' '));
    if (budget <= 0) return SqueezeSpaces(name, excess).c_str();

    std::vector<std::string> words = SplitWords(name);
    Drop(words, budget, [](const std::string& word, std::size_t i) { return IsPunctuation(word[i]); });
    Drop(words, budget, [](const std::string& word, std::size_t i) { return i > 0 && IsVowel(word[i]); });
    Drop(words, budget,
         [](const std::string& word, std::size_t i) { return i > 0 && word[i] == word[i - 1]; });
    DropSmallLetters(words, budget);
    std::string result;
    for (const std::string& word : words)
        result += word;
    if (budget > 0) result.resize(length);
    return result.c_str();
}

} // namespace KorvoExt::RTASPlugin
