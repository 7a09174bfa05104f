// What the collections of a skin or model file share: a live count, and the items that follow it. Whoever
// reads the file creates a collection at the start of its element and attaches the item factory, with the
// recorded content, at its end.
#pragma once

#include "Korvo/Containers/CNamedAttributes.h"
#include "Korvo/Core/TArgEventProvider.h"
#include "Korvo/DataModel/ICollection.h"
#include "Korvo/SkinEngine/Collections/ISkinCollectionItem.h"

#include <memory>

namespace Korvo::SkinEngine {

class CSkinCollectionBase : public virtual DataModel::IConstCollection,
                            public virtual DataModel::IDisconnectAndPause {
public:
    explicit CSkinCollectionBase(const char* id) : id_(id) {}
    ~CSkinCollectionBase() override; // with all items
    CSkinCollectionBase(const CSkinCollectionBase&) = delete;
    CSkinCollectionBase& operator=(const CSkinCollectionBase&) = delete;

    // The variable that tells the content which item it is for: "bands[2]".
    void SetItemName(const char* name) { itemName_ = name; }
    const char* GetItemName() const { return itemName_; }
    void SetItemFactory(std::unique_ptr<ISkinCollectionItemFactory> items);

    int GetCount() const override { return count_; }
    Core::TIArgEventProvider<int>& GetCountChangingEvents() override { return changing_; }
    Core::IEventProvider& GetCountChangedEvents() override { return changed_; }
    // The items stay, without their objects; no new ones are made any more.
    void Disconnect() override;
    void SetPause(bool paused) override;

protected:
    // Creates or removes items. The count ends up lower when there would be too many.
    void ChangeCount(int count);
    ISkinCollectionItem* GetItem(int index); // may be null
    virtual void AddItemVariables(Containers::CNamedAttributes&, int) {}
    static Core::CCharString MakeItemId(const char* collectionId, int index);

private:
    void UpdateItems();
    void Resize();
    void CreateItem(int index);

    Core::CCharString id_, itemName_{"item_id"};
    int count_ = 0;
    std::unique_ptr<ISkinCollectionItemFactory> items_;
    bool isUpdating_ = false;
    bool isPaused_ = false;
    bool isDisconnected_ = false;
    Core::TArgEventProvider<int> changing_;
    Core::CEventProvider changed_;
};

} // namespace Korvo::SkinEngine
