// Actions that call a member function of an object that isn't theirs: at once, or a little later on the
// thread of an invoker, when what triggered them is over.
//
//     TActionWrapper about(this, &CEditor::DisplayAbout, "About");
//     TConstAsyncActionWrapper undo(&history, &IHistoryManager::Undo, "Undo", invoker);
//     undo.EnableWhile(&IHistoryManager::CanUndo, history.GetUndoStateEventProvider());
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Objects/CAction.h"
#include "Korvo/System/IThreadInvoker.h"

namespace Korvo::DataModel::Objects {

template <class T>
class TActionWrapper : public CAction {
public:
    using Method = void (T::*)();
    TActionWrapper(T* owner, Method run, const char* name)
        : TActionWrapper(owner, new Core::TCommand<T>(owner, run), name) {}

    // The events tell when the condition may have changed. They must outlive the action.
    void EnableWhile(bool (T::*condition)() const, Core::IEventProvider& events) {
        condition_ = condition;
        follow_.Follow(events);
        Follow();
    }

protected:
    TActionWrapper(T* owner, Core::ICommand* command, const char* name)
        : CAction(command, true), owner_(owner) {
        GetInfo().SetName(name);
    }

private:
    void Follow() { Enable((owner_->*condition_)()); }

    T* owner_;
    bool (T::*condition_)() const = nullptr;
    Core::TReaction<TActionWrapper> follow_{this, &TActionWrapper::Follow};
};

template <class T>
class TConstAsyncActionWrapper : public TActionWrapper<T> {
public:
    using typename TActionWrapper<T>::Method;
    TConstAsyncActionWrapper(T* owner, Method run, const char* name, System::IThreadInvoker& invoker)
        : TActionWrapper<T>(owner, new CPost(owner, run, invoker), name) {}

private:
    // What was posted runs even when the action is gone by then.
    class CPost : public virtual Core::ICommand {
    public:
        CPost(T* owner, Method run, System::IThreadInvoker& invoker)
            : owner_(owner), run_(run), invoker_(invoker) {}
        void Execute() override { invoker_.InvokeAsync(new Core::TCommand<T>(owner_, run_), true); }

    private:
        T* owner_;
        Method run_;
        System::IThreadInvoker& invoker_;
    };
};

} // namespace Korvo::DataModel::Objects
