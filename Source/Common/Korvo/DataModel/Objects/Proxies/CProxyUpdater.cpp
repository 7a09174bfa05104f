#include "Korvo/DataModel/Objects/Proxies/CProxyUpdater.h"

namespace Korvo::DataModel {

class CProxyUpdater::CRequest : public Core::ICommand {
public:
    explicit CRequest(std::shared_ptr<SLink> link) : link_(std::move(link)) {}
    // A queue that is given up deletes its commands without running them; later ones are wanted all the same.
    ~CRequest() override {
        if (link_) link_->isQueued = false;
    }
    void Execute() override {
        const std::shared_ptr<SLink> link = std::move(link_);
        // Before the values are read: a change from now on needs a request of its own.
        link->isQueued = false;
        if (link->update) link->update->Execute();
    }

private:
    std::shared_ptr<SLink> link_; // null once it ran
};

CProxyUpdater::CProxyUpdater(System::IThreadInvoker& owner, Core::ICommand& update)
    : owner_(owner), link_(std::make_shared<SLink>()) {
    link_->update = &update;
}

CProxyUpdater::~CProxyUpdater() { link_->update = nullptr; }

void CProxyUpdater::Request() {
    if (!link_->isQueued.exchange(true)) owner_.InvokeAsync(new CRequest(link_), true);
}

} // namespace Korvo::DataModel
