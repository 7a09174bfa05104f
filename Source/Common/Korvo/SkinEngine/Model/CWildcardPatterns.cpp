/*
 * Keeps all patterns in one tree, where equal starts share their nodes, and follows them together
 * through a text. Add makes a node for each character that isn't there yet; WildcardMatch moves a
 * set of reached nodes on by one character at a time. Past either ceiling the answer is yes, never
 * a wrong no.
 */
#include "Korvo/SkinEngine/Model/CWildcardPatterns.h"

#include <algorithm>

namespace Korvo::SkinEngine {

namespace {

constexpr std::size_t MaxNodes = 200000; // some 20 MB
constexpr std::size_t MaxEffort = 2000;  // a long identifier takes a tenth of that

} // namespace

void CWildcardPatterns::Add(const char* pattern) {
    if (nodes_.size() > MaxNodes) pattern = "*";
    int node = 0;
    for (; *pattern; ++pattern) {
        if (pattern[0] == '*' && pattern[1] == '*') continue; // one says the same
        const auto [next, isNew] = nodes_[node].next.try_emplace(*pattern, static_cast<int>(nodes_.size()));
        // Read before emplace_back, which may move the nodes.
        node = next->second;
        if (isNew) nodes_.emplace_back().isStar = *pattern == '*';
    }
    nodes_[node].isEnd = true;
}

void CWildcardPatterns::Enter(int node, std::vector<int>& places) const {
    if (std::find(places.begin(), places.end(), node) != places.end()) return;
    places.push_back(node);
    const auto star = nodes_[node].next.find('*'); // may stand for nothing
    if (star != nodes_[node].next.end()) Enter(star->second, places);
}

bool CWildcardPatterns::WildcardMatch(const char* text) const {
    std::vector<int> places, next; // where the patterns stand that match so far
    Enter(0, places);
    std::size_t effort = 0;
    for (; *text && !places.empty(); ++text) {
        // Enter searches the list for each place, hence the square: 10 places cost 100 a
        // character, and the 21st exceeds 2000.
        effort += places.size() * places.size();
        if (effort > MaxEffort) return true;
        next.clear();
        for (const int place : places) {
            const SNode& node = nodes_[place];
            // A star stays where it is and so takes in this character as well.
            if (node.isStar) Enter(place, next);
            const auto found = node.next.find(*text);
            if (found != node.next.end()) Enter(found->second, next);
        }
        places.swap(next);
    }
    return std::any_of(places.begin(), places.end(), [this](int place) { return nodes_[place].isEnd; });
}

} // namespace Korvo::SkinEngine
