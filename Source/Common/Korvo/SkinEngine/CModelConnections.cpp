#include "Korvo/SkinEngine/CModelConnections.h"

namespace Korvo::SkinEngine {

CModelConnections::CModelConnections(ISkinDynamicObjectsDictionary& objects) : objects_(&objects) {
    objects_->GetEntryRemovedEvents().AddListener(entryRemoved_);
}

CModelConnections::~CModelConnections() { CModelConnections::Disconnect(); }

void CModelConnections::Add(std::unique_ptr<IConnectCommand> connected) {
    const Runtime::IDynamicObject* entry = connected->GetEntry();
    connections_.emplace(entry, std::move(connected));
}

void CModelConnections::Disconnect() {
    if (!objects_) return;
    objects_->GetEntryRemovedEvents().RemoveListener(&entryRemoved_);
    objects_ = nullptr;
    connections_.clear();
}

void CModelConnections::OnEntryRemoved(const TEntry& entry) {
    // Letting go changes values, which may remove more.
    std::vector<std::unique_ptr<IConnectCommand>> ended;
    const auto [first, last] = connections_.equal_range(entry.object);
    for (auto it = first; it != last; ++it)
        ended.push_back(std::move(it->second));
    connections_.erase(first, last);
    for (const auto& connection : ended)
        connection->Disconnect();
}

} // namespace Korvo::SkinEngine
