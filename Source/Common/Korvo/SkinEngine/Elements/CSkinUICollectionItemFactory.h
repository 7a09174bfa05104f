// Makes the items of a collection that stands in a skin: plays its recorded content where the element stood,
// one item after the other.
#pragma once

#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"
#include "Korvo/SkinEngine/Collections/CRemovedItems.h"
#include "Korvo/SkinEngine/Elements/CSkinUICollectionItem.h"

namespace Korvo::SkinEngine {

class CSkinUICollectionItemFactory : public virtual ISkinCollectionItemFactory {
public:
    // The handler is that of the element, whose present place the items take.
    CSkinUICollectionItemFactory(std::unique_ptr<IParsedTemplate> content, CSkinUIElementsHandler& handler);

    int GetCount() const override { return static_cast<int>(items_.size()); }
    void BeginResize(int difference) override;
    void CreateItem(int index, const Containers::IConstNamedAttributes& variables) override;
    void RemoveItem(int index) override;
    ISkinCollectionItem* GetItem(int index) override { return items_[index].get(); }
    void EndResize(int difference) override;

private:
    ISkinUI& host_;
    std::unique_ptr<IParsedTemplate> content_;
    GUI::CResourcesManager& resources_;
    Serialization::CMemDataObject position_; // of the content in its file
    CSkinUIElementsHandler::TOpenList openList_;
    std::vector<std::unique_ptr<CSkinUICollectionItem>> items_;
    std::vector<CSkinUIElementsHandler::CHandlerState>
        states_; // where each item begins, and the next one would
    bool wasLayoutEnabled_ = false;
    CRemovedItems removed_;
};

} // namespace Korvo::SkinEngine
