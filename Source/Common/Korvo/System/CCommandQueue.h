// Commands that wait for their thread, in the order in which they were posted. Any thread appends; the lock
// is never held while a command runs or is deleted.
#pragma once

#include "Korvo/Core/ICommand.h"
#include "Korvo/Core/TOwnership.h"
#include "Korvo/System/CCriticalSection.h"
#include "Korvo/System/CEvent.h"
#include "Korvo/System/CWaitableEvent.h"

#include <exception>
#include <list>

namespace Korvo::System {

class CCommandQueue {
public:
    // Kept by the thread that waits for its command.
    struct SCompletion {
        CEvent ended;
        bool hasRun = false;      // false when the command was discarded
        std::exception_ptr error; // what the command threw, for the waiting thread
    };

    // The event, if any, is set with each command that is appended.
    explicit CCommandQueue(CWaitableEvent* wake = nullptr) : wake_(wake) {}
    ~CCommandQueue() { Discard(); }
    CCommandQueue(const CCommandQueue&) = delete;
    CCommandQueue& operator=(const CCommandQueue&) = delete;

    void Append(Core::ICommand* command, bool deleteCommand, SCompletion* completion = nullptr);
    // Runs the first command, deletes it when it is owned, then releases whoever waits for it. False when
    // there was none. Throws what a command threw that nobody waits for.
    bool RunFirst();
    // Deletes what is owned without running it, and releases whoever waits.
    void Discard();

private:
    struct SItem {
        SItem(Core::ICommand* queued, bool owned, SCompletion* waiting)
            : command(queued, owned), completion(waiting) {}
        ~SItem();
        Core::TOwnership<Core::ICommand> command;
        SCompletion* completion;
    };

    CCriticalSection lock_;
    std::list<SItem> items_;
    CWaitableEvent* wake_;
};

} // namespace Korvo::System
