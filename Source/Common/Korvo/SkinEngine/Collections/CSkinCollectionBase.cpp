/*
 * Keeps a wanted count and brings the item places in line with it. Count changes and a newly
 * attached factory both end in UpdateItems, which resizes in rounds until the two agree and then
 * notifies once. Items may change the count while they are made or removed; that only alters the
 * wanted count, and the running update picks it up.
 */
#include "Korvo/SkinEngine/Collections/CSkinCollectionBase.h"

#include "Korvo/SkinEngine/Collections/CItemLimits.h"

#include <algorithm>
#include <string>

namespace Korvo::SkinEngine {

CSkinCollectionBase::~CSkinCollectionBase() {
    // Set first, so that no items can be made while the count goes to zero.
    isDisconnected_ = true;
    ChangeCount(0);
}

void CSkinCollectionBase::SetItemFactory(std::unique_ptr<ISkinCollectionItemFactory> items) {
    items_ = std::move(items);
    UpdateItems();
}

ISkinCollectionItem* CSkinCollectionBase::GetItem(int index) {
    return items_ && index < items_->GetCount() ? items_->GetItem(index) : nullptr;
}

void CSkinCollectionBase::Disconnect() {
    isDisconnected_ = true;
    for (int i = 0; items_ && i < items_->GetCount(); ++i)
        if (ISkinCollectionItem* item = GetItem(i)) item->Disconnect();
}

void CSkinCollectionBase::SetPause(bool paused) {
    isPaused_ = paused;
    for (int i = 0; items_ && i < items_->GetCount(); ++i)
        if (ISkinCollectionItem* item = GetItem(i)) item->SetPause(paused);
}

void CSkinCollectionBase::ChangeCount(int count) {
    count = std::max(count, 0);
    if (count == count_) return;
    count_ = count;
    UpdateItems();
}

void CSkinCollectionBase::UpdateItems() {
    // Items that come or go may change the count themselves: the loop below sees to it.
    if (!items_ || isUpdating_ || items_->GetCount() == count_) return;
    isUpdating_ = true;
    {
        const CItemLimits limits;
        while (items_->GetCount() != count_)
            Resize();
    }
    isUpdating_ = false;
    changed_.Notify();
}

void CSkinCollectionBase::Resize() {
    const int before = items_->GetCount();
    const int allowed = isDisconnected_ ? 0 : CItemLimits::GetItemsLeft();
    // With 10 items, 50 wanted and 20 allowed, the count becomes 30. After a disconnect nothing is
    // allowed and the count falls back to the places there are, which isn't a refusal.
    if (count_ > before && count_ - before > allowed) {
        count_ = before + allowed;
        if (!isDisconnected_) CItemLimits::Refuse();
    }
    // A copy, because events and items may change count_ meanwhile; BeginResize and EndResize must
    // get the same difference.
    const int count = count_;
    if (count == before) return;
    changing_.Notify(count);
    items_->BeginResize(count - before);
    for (int i = before; i < std::min(count, count_); ++i)
        CreateItem(i);
    for (int i = count; i < before; ++i)
        if (ISkinCollectionItem* item = items_->GetItem(i)) item->Disconnect();
    for (int i = count; i < before; ++i)
        items_->RemoveItem(i);
    items_->EndResize(count - before);
}

void CSkinCollectionBase::CreateItem(int index) {
    const auto endHere = [&] {
        // Lowering the wanted count ends the loop in Resize, and the next round takes away the
        // places from here on. An item may have asked for even fewer, hence the minimum.
        count_ = std::min(count_, index);
        CItemLimits::Refuse();
    };
    if (CItemLimits::GetItemsLeft() == 0) return endHere(); // the items before it had too much in them
    CItemLimits::TakeItem();
    Containers::CNamedAttributes variables;
    variables.SetValue(itemName_, MakeItemId(id_, index));
    AddItemVariables(variables, index);
    items_->CreateItem(index, variables);
    ISkinCollectionItem* item = items_->GetItem(index);
    if (!item) return endHere();
    if (isPaused_) item->SetPause(true);
    if (isDisconnected_) item->Disconnect(); // something in it has done that
}

Core::CCharString CSkinCollectionBase::MakeItemId(const char* collectionId, int index) {
    return (std::string(collectionId) + "[" + std::to_string(index) + "]").c_str();
}

} // namespace Korvo::SkinEngine
