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

    void First();
    void Last();
    void Next();
    void Previous();
    bool IsEnd() const { return isEnd_; }
    void SetEnd();

private:
    const CCharString* source_;
    char delimiter_;
    int position_ = 0;  // of the delimiter that bounds the token on the side of travel
    int direction_ = 0; // 1 forward, -1 backward, 0 after the end
    bool isEnd_ = false;
};

} // namespace Korvo::Core
