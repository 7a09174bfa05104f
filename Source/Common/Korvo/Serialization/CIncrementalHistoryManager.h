// Undo and redo over incremental snapshots of an owner's state, on the owner's thread.
//
//     CIncrementalHistoryManager history(&state);
//     history.TakeSnapshot(); // the state to come back to
//     state.gain = 3;
//     history.TakeSnapshot();
//     history.Undo();
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Serialization/CIncrementalMemDataObject.h"
#include "Korvo/Serialization/IHistoryManager.h"

#include <list>

namespace Korvo::Serialization {

class CIncrementalHistoryManager : public virtual IHistoryManager {
public:
    // The owner isn't owned; without one nothing is recorded.
    explicit CIncrementalHistoryManager(ISerializable* owner);
    ~CIncrementalHistoryManager() override;

    // -1 for no limit. Beyond it the oldest steps are forgotten.
    void SetMaxCount(int count) { maxCount_ = count; }

    bool CanRedo() const override;
    bool CanUndo() const override;
    void Redo() override;
    void Undo() override;
    // Adds a step when the state has changed since the current one, and gives up the steps that could be
    // redone.
    void TakeSnapshot() override;
    // Puts the state in the place of the current step.
    void UpdateCurrentSnapshot() override;
    void Clear() override;
    Core::IEventProvider& GetRedoStateEventProvider() override { return redoState_; }
    Core::IEventProvider& GetUndoStateEventProvider() override { return undoState_; }

private:
    using Snapshots = std::list<CIncrementalMemDataObject>;

    ISerializable* owner_;
    Snapshots snapshots_;         // from the oldest to the newest
    Snapshots::iterator current_; // the end when there is none
    int maxCount_ = -1;
    Core::CEventProvider undoState_;
    Core::CEventProvider redoState_;
};

} // namespace Korvo::Serialization
