// Who is connected to the objects of a model by identifier. Items of collections come and go while the skin
// runs: when an object leaves the model, whatever is connected to it lets go of it while it still lives.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/SkinEngine/Model/ConnectCommands.h"

#include <list>
#include <memory>
#include <unordered_map>
#include <vector>

namespace Korvo::SkinEngine {

class CModelConnections {
    using TCommands = std::list<IConnectCommand*>;

public:
    // The connections that one file or item has made. The model of the objects that are connected owns it,
    // and disconnects it before them.
    class CGroup : public virtual Core::IDisconnect {
    public:
        explicit CGroup(CModelConnections& connections) : connections_(&connections) {}
        ~CGroup() override { CGroup::Disconnect(); }

        void Add(std::unique_ptr<IConnectCommand> connected);
        void Disconnect() override; // forgets them

    private:
        struct SConnection {
            std::unique_ptr<IConnectCommand> command;
            TCommands::iterator place; // while the command has an object
        };
        CModelConnections* connections_;
        std::vector<SConnection> group_;
    };

    explicit CModelConnections(ISkinDynamicObjectsDictionary& objects) // which outlive this object
        : entryRemoved_(objects.GetEntryRemovedEvents(), this, &CModelConnections::OnEntryRemoved) {}

private:
    using TEntry = ISkinDynamicObjectsDictionary::Entry;
    void OnEntryRemoved(const TEntry& entry);

    std::unordered_map<const Runtime::IDynamicObject*, TCommands> connected_;
    Core::TReaction<CModelConnections, const TEntry&> entryRemoved_;
};

} // namespace Korvo::SkinEngine
