// Texts in which '*' stands for any run of characters, such as "bands[*].gain". A text is compared with all
// of them at once: a skin may have thousands, and asks for every object that it makes.
#pragma once

#include <map>
#include <vector>

namespace Korvo::SkinEngine {

class CWildcardPatterns {
public:
    void Add(const char* pattern);
    // Whether the whole text matches one of them. True as well when that would take long to find out, which
    // only patterns that nobody needs can bring about.
    bool WildcardMatch(const char* text) const;

private:
    struct SNode { // the start that some patterns share
        std::map<char, int> next;
        bool isStar = false; // its last character
        bool isEnd = false;  // of a pattern
    };
    void Enter(int node, std::vector<int>& places) const;

    std::vector<SNode> nodes_ = std::vector<SNode>(1);
};

} // namespace Korvo::SkinEngine
