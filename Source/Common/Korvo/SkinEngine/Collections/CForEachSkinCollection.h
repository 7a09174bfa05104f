// FOREACH: an item for each item of its sources, as long as all of them have one.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/SkinEngine/Collections/CSkinCollectionBase.h"

#include <climits>
#include <list>

namespace Korvo::SkinEngine {

class CForEachSkinCollection : public CSkinCollectionBase {
public:
    using CSkinCollectionBase::CSkinCollectionBase;
    ~CForEachSkinCollection() override;

    bool AddSource(const char* id, DataModel::IConstCollection& source);
    void RemoveSource(const char* id); // one that is about to go: nothing has items without it
    void Disconnect() override;

private:
    struct SSource {
        SSource(CForEachSkinCollection& owner, const char* name, DataModel::IConstCollection& source)
            : id(name),
              collection(&source),
              changed(source.GetCountChangedEvents(), &owner, &CForEachSkinCollection::OnSourceCountChanged),
              changing(source.GetCountChangingEvents(), &owner,
                       &CForEachSkinCollection::OnSourceCountChanging) {}
        Core::CCharString id;
        DataModel::IConstCollection* collection; // null once removed
        Core::TReaction<CForEachSkinCollection> changed;
        Core::TReaction<CForEachSkinCollection, int> changing;
    };

    void AddItemVariables(Containers::CNamedAttributes& variables, int index) override;
    void OnSourceCountChanging(int newCount);
    void OnSourceCountChanged();

    std::list<SSource> sources_;
    int wholeItems_ = INT_MAX; // those after them have been disconnected
};

} // namespace Korvo::SkinEngine
