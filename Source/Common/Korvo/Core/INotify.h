// Whoever listens to an event.
#pragma once

namespace Korvo::Core {

class INotify {
public:
    virtual void Notify() const = 0;
    virtual ~INotify() = default;
};

// A listener that is told something.
template <class A>
class TIArgNotify {
public:
    virtual void Notify(A argument) const = 0;
    virtual ~TIArgNotify() = default;
};

} // namespace Korvo::Core
