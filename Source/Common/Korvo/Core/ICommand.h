// Deferred calls: timers, thread invokers, message loops, skin element handlers and actions store and run
// them without knowing their targets.
#pragma once

namespace Korvo::Core {

class ICommand {
public:
    virtual void Execute() = 0;
    virtual ~ICommand() = default;
};

template <class A>
class TIArgCommand {
public:
    virtual void Execute(A argument) = 0;
    virtual ~TIArgCommand() = default;
};

template <class R>
class TIReturnCommand {
public:
    virtual R Execute() = 0;
    virtual ~TIReturnCommand() = default;
};

template <class R, class A>
class TIArgReturnCommand {
public:
    virtual R Execute(A argument) = 0;
    virtual ~TIArgReturnCommand() = default;
};

} // namespace Korvo::Core
