// Base classes that carry a member, so that it is constructed before the other bases of the class and
// destroyed after them. N tells several holders of one type apart.
#pragma once

#include <utility>

namespace Korvo::Core {

template <class T, int N = 0>
class THolder {
public:
    virtual ~THolder() = default;

protected:
    T held_;
};

// The same for a member whose constructor takes something.
template <class T, int N = 0>
class TRefHolder {
public:
    template <class... TArguments>
    explicit TRefHolder(TArguments&&... arguments) : held_(std::forward<TArguments>(arguments)...) {}
    virtual ~TRefHolder() = default;

protected:
    T held_;
};

} // namespace Korvo::Core
