// An invoker whose thread is the test's own: Invoke runs a command at once, InvokeAsync queues it until the
// test runs the queue. Other threads may post to it.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/System/IThreadInvoker.h"

#include <list>
#include <mutex>

class ManualThreadInvoker : public virtual Korvo::System::IThreadInvoker {
public:
    bool Invoke(Korvo::Core::ICommand* command, bool deleteCommand) override {
        const Command held(command, deleteCommand);
        command->Execute();
        return true;
    }
    bool InvokeAsync(Korvo::Core::ICommand* command, bool deleteCommand) override {
        std::lock_guard<std::mutex> lock(lock_);
        queue_.emplace_back(command, deleteCommand);
        return true;
    }

    // Runs what is queued now, in order; what that posts waits for the next call. Answers how many ran.
    int RunQueue() {
        std::list<Command> commands;
        {
            std::lock_guard<std::mutex> lock(lock_);
            commands.swap(queue_);
        }
        for (Command& command : commands)
            command.Get()->Execute();
        return static_cast<int>(commands.size());
    }
    int GetQueueLength() const {
        std::lock_guard<std::mutex> lock(lock_);
        return static_cast<int>(queue_.size());
    }

private:
    using Command = Korvo::Core::TOwnership<Korvo::Core::ICommand>;

    mutable std::mutex lock_;
    std::list<Command> queue_;
};
