// Splits a text at one delimiter character: the iterator is itself the current token. k delimiters give k + 1
// tokens, empty ones included; an empty text gives none. The source must outlive the iterator.
//
//     CStringTokenIterator token(list, ';');
//     for (token.First(); !token.IsEnd(); token.Next())
//         Use(token);
#pragma once

#include "Korvo/Core/CCharString.h"

namespace Korvo::Core {

class CStringTokenIterator : public CCharString {
public:
    CStringTokenIterator(const CCharString& source, char delimiter);

    // Each may be followed by any other. Once the walk has run off either end, only First and Last start it
    // again.
    void First();
    void Last();
    void Next();
    void Previous();
    bool IsEnd() const { return isEnd_; }
    void SetEnd();

private:
    void SetToken(int start, int end);

    const CCharString* source_;
    char delimiter_;
    int start_ = -1; // of the token in the source; -1 before the walk has begun
    int end_ = -1;   // behind its last character
    bool isEnd_ = false;
};

} // namespace Korvo::Core
