#include "Korvo/SkinEngine/Model/CModelConnections.h"

#include <utility>

namespace Korvo::SkinEngine {

void CModelConnections::OnEntryRemoved(const TEntry& entry) {
    // Letting go changes values, which may remove more: one at a time.
    for (auto found = connected_.find(entry.object); found != connected_.end();
         found = connected_.find(entry.object)) {
        IConnectCommand* command = found->second.front();
        found->second.pop_front();
        if (found->second.empty()) connected_.erase(found);
        command->Disconnect();
    }
}

void CModelConnections::CGroup::Add(std::unique_ptr<IConnectCommand> connected) {
    if (!connected->GetEntry()) return;
    if (!connections_) { // what was connected so far has disconnected the whole item
        connected->Disconnect();
        return;
    }
    TCommands& commands = connections_->connected_[connected->GetEntry()];
    commands.push_back(connected.get());
    group_.push_back({std::move(connected), std::prev(commands.end())});
}

void CModelConnections::CGroup::Disconnect() {
    for (const SConnection& connection : std::exchange(group_, {})) {
        if (!connection.command->GetEntry()) continue;
        const auto commands = connections_->connected_.find(connection.command->GetEntry());
        commands->second.erase(connection.place);
        if (commands->second.empty()) connections_->connected_.erase(commands);
    }
    connections_ = nullptr;
}

} // namespace Korvo::SkinEngine
