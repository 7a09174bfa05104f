/*
 * Follows several source collections at once: the item count is the smallest of theirs, and one
 * removed source brings it to zero. A source reports before and after its count changes; the first
 * report disconnects items that are about to lose theirs, the second creates or removes items
 * through the base class.
 */
#include "Korvo/SkinEngine/Collections/CForEachSkinCollection.h"

#include <algorithm>
#include <utility>

namespace Korvo::SkinEngine {

CForEachSkinCollection::~CForEachSkinCollection() { CForEachSkinCollection::Disconnect(); }

bool CForEachSkinCollection::AddSource(const char* id, DataModel::IConstCollection& source) {
    sources_.emplace_back(*this, id, source);
    OnSourceCountChanged();
    return true;
}

void CForEachSkinCollection::RemoveSource(const char* id) {
    const auto source = std::find_if(sources_.begin(), sources_.end(), [id](const SSource& candidate) {
        return candidate.collection && candidate.id == id;
    });
    if (source == sources_.end()) return;
    source->changed.Leave();
    source->changing.Leave();
    // The entry stays with a null collection, which counts as zero items, so the items go now and
    // none come back while it is there.
    source->collection = nullptr;
    OnSourceCountChanged();
}

void CForEachSkinCollection::Disconnect() {
    CSkinCollectionBase::Disconnect();
    sources_.clear();
}

// With a source "bands" and the item name "item_id", item 2 gets the variable bands_item_id with
// the value "bands[2]".
void CForEachSkinCollection::AddItemVariables(Containers::CNamedAttributes& variables, int index) {
    for (const SSource& source : sources_) {
        Core::CCharString name(source.id);
        name.Append("_", false);
        name.Append(GetItemName(), false);
        variables.SetValue(name, MakeItemId(source.id, index));
    }
}

// Nothing of an item may stay connected to an item of a source that is about to go.
void CForEachSkinCollection::OnSourceCountChanging(int newCount) {
    wholeItems_ = std::min(wholeItems_, newCount);
    for (int i = newCount; i < GetCount(); ++i)
        if (ISkinCollectionItem* item = GetItem(i)) item->Disconnect();
}

void CForEachSkinCollection::OnSourceCountChanged() {
    int count = sources_.empty() ? 0 : INT_MAX;
    for (const SSource& source : sources_)
        count = std::min(count, source.collection ? source.collection->GetCount() : 0);
    // The source may have got new items at once, for those that went.
    ChangeCount(std::min(count, std::exchange(wholeItems_, INT_MAX)));
    // If a source of 5 announces 3 but has 5 again afterwards, the count first drops to 3 and then
    // returns to 5, so the disconnected items 3 and 4 are built anew.
    ChangeCount(count);
}

} // namespace Korvo::SkinEngine
