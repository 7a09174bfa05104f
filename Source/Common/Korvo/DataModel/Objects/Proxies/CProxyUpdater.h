// How the source's thread asks a proxy to bring itself up to date. One request at a time waits in the queue
// of the owner's thread, since it publishes whatever is the latest when it runs; one that is still queued
// when the proxy goes does nothing.
#pragma once

#include "Korvo/Core/ICommand.h"
#include "Korvo/System/IThreadInvoker.h"

#include <atomic>
#include <memory>

namespace Korvo::DataModel {

class CProxyUpdater {
    // Outlives the updater for as long as a request is queued.
    struct SLink {
        Core::ICommand* update; // null once the proxy is gone; used on the owner's thread only
        std::atomic<bool> isQueued{false};
    };

public:
    // The command runs on the invoker's thread. Neither is owned.
    CProxyUpdater(System::IThreadInvoker& owner, Core::ICommand& update);
    ~CProxyUpdater(); // on the owner's thread
    CProxyUpdater(const CProxyUpdater&) = delete;
    CProxyUpdater& operator=(const CProxyUpdater&) = delete;

    void Request(); // on the source's thread

private:
    class CRequest;

    System::IThreadInvoker& owner_;
    std::shared_ptr<SLink> link_;
};

} // namespace Korvo::DataModel
