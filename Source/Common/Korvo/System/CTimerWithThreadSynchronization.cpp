#include "Korvo/System/CTimerWithThreadSynchronization.h"

#include "Korvo/System/CCriticalSection.h"

namespace Korvo::System {

namespace {

constexpr int MostDroppedTicks = 16;

} // namespace

// What a timer and its posted deliveries share: they may outlive the timer, and its provider too.
struct CTimerWithThreadSynchronization::SLink {
    CCriticalSection lock;
    Core::ICommand* command; // null once removed
    bool isDelivered = true;
    int dropped = 0;

    explicit SLink(Core::ICommand* target) : command(target) {}

    // Says whether this tick is to be posted.
    bool Admit() {
        Core::CAutoLock held(lock);
        if (!isDelivered && dropped < MostDroppedTicks) {
            ++dropped;
            return false;
        }
        isDelivered = false;
        dropped = 0;
        return true;
    }
    Core::ICommand* Deliver() {
        Core::CAutoLock held(lock);
        isDelivered = true;
        return command;
    }
    void Cut() {
        Core::CAutoLock held(lock);
        command = nullptr;
    }
};

// Runs on the thread that gets the ticks.
class CTimerWithThreadSynchronization::CDelivery : public virtual Core::ICommand {
public:
    explicit CDelivery(std::shared_ptr<SLink> link) : link_(std::move(link)) {}
    void Execute() override {
        if (Core::ICommand* command = link_->Deliver()) command->Execute();
    }

private:
    std::shared_ptr<SLink> link_;
};

// Runs on the provider's thread.
class CTimerWithThreadSynchronization::CThreadSyncCommandAdapter : public virtual Core::ICommand {
public:
    CThreadSyncCommandAdapter(Core::ICommand* command, IThreadInvoker& invoker)
        : link_(std::make_shared<SLink>(command)), invoker_(invoker) {}
    ~CThreadSyncCommandAdapter() override { link_->Cut(); }
    void Execute() override {
        if (link_->Admit()) invoker_.InvokeAsync(new CDelivery(link_), true);
    }

private:
    std::shared_ptr<SLink> link_;
    IThreadInvoker& invoker_;
};

CTimerWithThreadSynchronization::~CTimerWithThreadSynchronization() {
    for (const auto& [command, adapter] : adapters_)
        Remove(adapter);
}

void CTimerWithThreadSynchronization::AddTimer(int milliseconds, Core::ICommand* command) {
    if (!command) return;
    CThreadSyncCommandAdapter*& adapter = adapters_[command];
    if (!adapter) adapter = new CThreadSyncCommandAdapter(command, invoker_);
    provider_.AddTimer(milliseconds, adapter);
}

void CTimerWithThreadSynchronization::RemoveTimer(Core::ICommand*& command, bool deleteCommand) {
    const auto found = adapters_.find(command);
    if (found != adapters_.end()) {
        CThreadSyncCommandAdapter* adapter = found->second;
        adapters_.erase(found);
        Remove(adapter);
    }
    if (!deleteCommand) return;
    delete command;
    command = nullptr;
}

void CTimerWithThreadSynchronization::Remove(CThreadSyncCommandAdapter* adapter) {
    Core::ICommand* tick = adapter;
    provider_.RemoveTimer(tick, true);
}

} // namespace Korvo::System
