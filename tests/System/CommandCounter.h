// A command that counts its runs, may do something on each, and tells when it is deleted.
#pragma once

#include "Korvo/Core/ICommand.h"

#include <atomic>
#include <functional>

class CommandCounter : public virtual Korvo::Core::ICommand {
public:
    explicit CommandCounter(std::function<void()> action = nullptr, std::atomic<int>* deleted = nullptr)
        : action_(std::move(action)), deleted_(deleted) {}
    ~CommandCounter() override {
        if (deleted_) ++*deleted_;
    }
    void Execute() override {
        ++runs;
        if (action_) action_();
    }

    std::atomic<int> runs{0};

private:
    std::function<void()> action_;
    std::atomic<int>* deleted_;
};

// Removes a timer without deleting its command.
template <class TProvider>
void RemoveTimer(TProvider& provider, Korvo::Core::ICommand& command) {
    Korvo::Core::ICommand* pointer = &command;
    provider.RemoveTimer(pointer, false);
}
