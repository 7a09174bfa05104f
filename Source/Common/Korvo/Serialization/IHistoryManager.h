// Undo and redo over snapshots of an object's whole state. The events fire when undo or redo becomes possible
// or impossible.
#pragma once

#include "Korvo/Core/IEventProvider.h"

namespace Korvo::Serialization {

class IHistoryManager {
public:
    virtual bool CanRedo() const = 0;
    virtual bool CanUndo() const = 0;
    virtual void Redo() = 0;
    virtual void Undo() = 0;
    virtual void TakeSnapshot() = 0;
    virtual void UpdateCurrentSnapshot() = 0;
    virtual void Clear() = 0;
    virtual Core::IEventProvider& GetRedoStateEventProvider() = 0;
    virtual Core::IEventProvider& GetUndoStateEventProvider() = 0;
    virtual ~IHistoryManager() = default;
};

} // namespace Korvo::Serialization
