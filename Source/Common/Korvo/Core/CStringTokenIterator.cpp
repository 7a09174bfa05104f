#include "Korvo/Core/CStringTokenIterator.h"

namespace Korvo::Core {

CStringTokenIterator::CStringTokenIterator(const CCharString& source, char delimiter)
    : source_(&source), delimiter_(delimiter) {}

void CStringTokenIterator::SetToken(int start, int end) {
    isEnd_ = false;
    start_ = start;
    end_ = end;
    source_->Mid(*this, start, end - 1);
}

void CStringTokenIterator::SetEnd() {
    Assign(nullptr, true);
    isEnd_ = true;
}

void CStringTokenIterator::First() {
    if (source_->GetLength() == 0) {
        SetEnd();
        return;
    }
    const int delimiter = source_->Find(delimiter_, 0);
    SetToken(0, delimiter < 0 ? source_->GetLength() : delimiter);
}

void CStringTokenIterator::Last() {
    if (source_->GetLength() == 0)
        SetEnd();
    else
        SetToken(source_->ReverseFind(delimiter_, -1) + 1, source_->GetLength());
}

void CStringTokenIterator::Next() {
    if (isEnd_) return;
    if (start_ < 0) {
        First();
        return;
    }
    if (end_ >= source_->GetLength()) {
        SetEnd();
        return;
    }
    const int start = end_ + 1;
    const int delimiter = source_->Find(delimiter_, start);
    SetToken(start, delimiter < 0 ? source_->GetLength() : delimiter);
}

void CStringTokenIterator::Previous() {
    if (isEnd_) return;
    if (start_ < 0) {
        Last();
        return;
    }
    if (start_ == 0) {
        SetEnd();
        return;
    }
    const int end = start_ - 1;
    SetToken(end == 0 ? 0 : source_->ReverseFind(delimiter_, end - 1) + 1, end);
}

} // namespace Korvo::Core
