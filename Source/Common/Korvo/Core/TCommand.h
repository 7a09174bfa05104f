// Calls of member functions as commands. Those without a result can be registered as listeners too. No
// command owns its target or outlives it; an argument that is a reference must stay valid until the call.
//
//     TCommand<CMeter> refresh(this, &CMeter::Refresh);
//     level.GetValueChangedEventProvider().AddListener(refresh);
#pragma once

#include "Korvo/Core/ICommand.h"
#include "Korvo/Core/INotify.h"

namespace Korvo::Core {

template <class T>
class TCommand : public virtual ICommand, public virtual INotify {
public:
    using Method = void (T::*)();
    TCommand(T* target, Method method) : method_(method), target_(target) {}
    void Execute() override { (target_->*method_)(); }
    void Notify() const override { (target_->*method_)(); }

private:
    Method method_;
    T* target_;
};

template <class T>
class TConstCommand : public virtual ICommand, public virtual INotify {
public:
    using Method = void (T::*)() const;
    TConstCommand(const T* target, Method method) : method_(method), target_(target) {}
    void Execute() override { (target_->*method_)(); }
    void Notify() const override { (target_->*method_)(); }

private:
    Method method_;
    const T* target_;
};

template <class T, class A>
class TArgCommand : public virtual TIArgCommand<A>, public virtual TIArgNotify<A> {
public:
    using Method = void (T::*)(A);
    TArgCommand(T* target, Method method) : method_(method), target_(target) {}
    void Execute(A argument) override { (target_->*method_)(argument); }
    void Notify(A argument) const override { (target_->*method_)(argument); }

private:
    Method method_;
    T* target_;
};

template <class T, class A>
class TConstArgCommand : public virtual TIArgCommand<A>, public virtual TIArgNotify<A> {
public:
    using Method = void (T::*)(A) const;
    TConstArgCommand(const T* target, Method method) : method_(method), target_(target) {}
    void Execute(A argument) override { (target_->*method_)(argument); }
    void Notify(A argument) const override { (target_->*method_)(argument); }

private:
    Method method_;
    const T* target_;
};

// An argument command together with the argument to pass. A is what its Execute takes.
template <class TWrappedCommand, class A>
class TArgCommandWrapper : public virtual ICommand, public virtual INotify {
public:
    TArgCommandWrapper(const TWrappedCommand& command, A argument) : command_(command), argument_(argument) {}
    void Execute() override { command_.Execute(argument_); }
    void Notify() const override { command_.Notify(argument_); }

private:
    TWrappedCommand command_;
    A argument_;
};

template <class T, class R>
class TReturnCommand : public virtual TIReturnCommand<R> {
public:
    using Method = R (T::*)();
    TReturnCommand(T* target, Method method) : method_(method), target_(target) {}
    R Execute() override { return (target_->*method_)(); }

private:
    Method method_;
    T* target_;
};

template <class T, class R, class A>
class TArgReturnCommand : public virtual TIArgReturnCommand<R, A> {
public:
    using Method = R (T::*)(A);
    TArgReturnCommand(T* target, Method method) : method_(method), target_(target) {}
    R Execute(A argument) override { return (target_->*method_)(argument); }

private:
    Method method_;
    T* target_;
};

} // namespace Korvo::Core
