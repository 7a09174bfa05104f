// FOREACH: an item for each item of its sources, as long as all of them have one.
#pragma once

#include "Korvo/Core/TCommand.h"
#include "Korvo/SkinEngine/Collections/CSkinCollectionBase.h"

#include <climits>
#include <vector>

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
        Core::CCharString id;
        DataModel::IConstCollection* collection; // null once removed
    };

    void AddItemVariables(Containers::CNamedAttributes& variables, int index) override;
    void Leave(SSource& source);
    void OnSourceCountChanging(int newCount);
    void OnSourceCountChanged();

    std::vector<SSource> sources_;
    int wholeItems_ = INT_MAX; // those after them have been disconnected
    Core::TArgCommand<CForEachSkinCollection, int> changing_{this,
                                                             &CForEachSkinCollection::OnSourceCountChanging};
    Core::TCommand<CForEachSkinCollection> changed_{this, &CForEachSkinCollection::OnSourceCountChanged};
};

} // namespace Korvo::SkinEngine
