#include "Korvo/System/CCommandQueue.h"

namespace Korvo::System {

// The waiting thread may free whatever the command refers to as soon as it is released.
CCommandQueue::SItem::~SItem() {
    command.Reset(nullptr, true);
    if (completion) completion->ended.Set();
}

void CCommandQueue::Append(Core::ICommand* command, bool deleteCommand, SCompletion* completion) {
    Core::CAutoLock lock(lock_);
    items_.emplace_back(command, deleteCommand, completion);
    // Within the lock: without it the command may have run already, and the queue may be gone.
    if (wake_) wake_->Set();
}

bool CCommandQueue::RunFirst() {
    std::list<SItem> first;
    {
        Core::CAutoLock lock(lock_);
        if (items_.empty()) return false;
        first.splice(first.begin(), items_, items_.begin());
    }
    SItem& item = first.front();
    try {
        item.command.Get()->Execute();
    } catch (...) {
        if (!item.completion) throw;
        item.completion->error = std::current_exception();
    }
    if (item.completion) item.completion->hasRun = true;
    return true;
}

void CCommandQueue::Discard() {
    std::list<SItem> discarded;
    Core::CAutoLock lock(lock_);
    discarded.swap(items_);
}

} // namespace Korvo::System
