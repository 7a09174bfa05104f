// The connections that the objects of one model have made by identifier. Items of collections come and go
// while the skin runs: when an object leaves the dictionary, whatever is connected to it lets go of it while
// it still lives. The model owns this object, and disconnects it when it disconnects everything itself.
#pragma once

#include "Korvo/Core/TCommand.h"
#include "Korvo/SkinEngine/ConnectCommands.h"

#include <memory>
#include <unordered_map>

namespace Korvo::SkinEngine {

class CModelConnections : public virtual Core::IDisconnect {
public:
    explicit CModelConnections(ISkinDynamicObjectsDictionary& objects); // in which the commands look
    ~CModelConnections() override;

    void Add(std::unique_ptr<IConnectCommand> connected);
    void Disconnect() override; // forgets them all

private:
    using TEntry = ISkinDynamicObjectsDictionary::Entry;
    void OnEntryRemoved(const TEntry& entry);

    ISkinDynamicObjectsDictionary* objects_;
    std::unordered_multimap<const Runtime::IDynamicObject*, std::unique_ptr<IConnectCommand>> connections_;
    Core::TArgCommand<CModelConnections, const TEntry&> entryRemoved_{this,
                                                                      &CModelConnections::OnEntryRemoved};
};

} // namespace Korvo::SkinEngine
