#include "Korvo/Serialization/CIncrementalHistoryManager.h"

#include <iterator>

namespace Korvo::Serialization {

CIncrementalHistoryManager::CIncrementalHistoryManager(ISerializable* owner)
    : owner_(owner), current_(snapshots_.end()) {}

CIncrementalHistoryManager::~CIncrementalHistoryManager() { CIncrementalHistoryManager::Clear(); }

bool CIncrementalHistoryManager::CanUndo() const {
    return !snapshots_.empty() && current_ != snapshots_.begin();
}
bool CIncrementalHistoryManager::CanRedo() const {
    return !snapshots_.empty() && std::next(current_) != snapshots_.end();
}

void CIncrementalHistoryManager::TakeSnapshot() {
    const bool couldRedo = CanRedo();
    const bool couldUndo = CanUndo();
    if (!owner_) return;
    // The list keeps its elements in place, so that each can point to the one before it.
    Snapshots taken;
    taken.emplace_back(snapshots_.empty() ? nullptr : &*current_);
    owner_->Serialize(taken.back());
    if (taken.back().IsUnchanged()) return;

    if (!snapshots_.empty()) snapshots_.erase(std::next(current_), snapshots_.end());
    snapshots_.splice(snapshots_.end(), taken);
    current_ = std::prev(snapshots_.end());
    if (maxCount_ != -1 && static_cast<int>(snapshots_.size()) > maxCount_ && snapshots_.size() > 1) {
        std::next(snapshots_.begin())->ForgetPrevious();
        snapshots_.pop_front();
    }
    if (!couldUndo && CanUndo()) undoState_.Notify();
    if (couldRedo) redoState_.Notify();
}

void CIncrementalHistoryManager::UpdateCurrentSnapshot() {
    if (!owner_) return;
    if (snapshots_.empty()) {
        TakeSnapshot();
        return;
    }
    current_->Restart();
    owner_->Serialize(*current_);
}

void CIncrementalHistoryManager::Undo() {
    if (!CanUndo() || !owner_) return;
    const bool couldRedo = CanRedo();
    --current_;
    owner_->DeSerialize(*current_);
    if (!CanUndo()) undoState_.Notify();
    if (!couldRedo) redoState_.Notify();
}

void CIncrementalHistoryManager::Redo() {
    if (!CanRedo() || !owner_) return;
    const bool couldUndo = CanUndo();
    ++current_;
    owner_->DeSerialize(*current_);
    if (!CanRedo()) redoState_.Notify();
    if (!couldUndo) undoState_.Notify();
}

void CIncrementalHistoryManager::Clear() {
    const bool couldRedo = CanRedo();
    const bool couldUndo = CanUndo();
    snapshots_.clear();
    current_ = snapshots_.end();
    if (couldRedo) redoState_.Notify();
    if (couldUndo) undoState_.Notify();
}

} // namespace Korvo::Serialization
