// Makes the items of a collection in a model: plays the recorded content into a model of the item's own.
#pragma once

#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/SkinEngine/Collections/CRemovedItems.h"
#include "Korvo/SkinEngine/CSkinModelCollectionItem.h"
#include "Korvo/SkinEngine/Reader/CSkinParser.h"

namespace Korvo::SkinEngine {

class CSkinModelCollectionItemFactory : public virtual ISkinCollectionItemFactory {
public:
    // The items' objects join the owner. The parser is the one that recorded the content: file names in it
    // mean what they mean there.
    CSkinModelCollectionItemFactory(ISkinModel& owner, std::unique_ptr<IParsedTemplate> content,
                                    CSkinParser& parser);

    int GetCount() const override { return static_cast<int>(items_.size()); }
    void BeginResize(int difference) override;
    void CreateItem(int index, const Containers::IConstNamedAttributes& variables) override;
    void RemoveItem(int index) override;
    ISkinCollectionItem* GetItem(int index) override;
    void EndResize(int difference) override;

private:
    ISkinModel& owner_;
    std::unique_ptr<IParsedTemplate> content_;
    Serialization::CMemDataObject position_; // of the content in its file
    std::vector<std::unique_ptr<CSkinModelCollectionItem>> items_;
    CRemovedItems removed_;
};

} // namespace Korvo::SkinEngine
