// A thread that runs one command and ends.
#pragma once

#include "Korvo/Core/ICommand.h"
#include "Korvo/Core/TOwnership.h"
#include "Korvo/System/CThread.h"

namespace Korvo::System {

class CCommandThread : public CThread {
public:
    // Owns the command.
    explicit CCommandThread(Core::ICommand* command)
        : CThread(&ThreadRoutine, this), command_(command, true) {}

private:
    static bool ThreadRoutine(void* thread) {
        if (thread) static_cast<CCommandThread*>(thread)->command_.Get()->Execute();
        return false;
    }

    Core::TOwnership<Core::ICommand> command_;
};

} // namespace Korvo::System
