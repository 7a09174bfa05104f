// The items of a skin collection: its recorded content, played once for each of them. Items of models hold
// model objects, those of skins widgets too.
#pragma once

#include "Korvo/Containers/INamedAttributes.h"
#include "Korvo/Containers/IVector.h"
#include "Korvo/DataModel/Objects/Links/IDisconnectAndPause.h"

namespace Korvo::SkinEngine {

// Disconnect takes the item's objects out of the models that they joined.
class ISkinCollectionItem : public virtual DataModel::IDisconnectAndPause {};

// Its count is that of the places for items.
class ISkinCollectionItemFactory : public virtual Containers::IConstCount {
public:
    // Before and after items are created or removed. The difference is that of the counts; places are added
    // before and taken away after.
    virtual void BeginResize(int difference) = 0;
    // The place stays empty when there is too much in the item.
    virtual void CreateItem(int index, const Containers::IConstNamedAttributes& variables) = 0;
    virtual void RemoveItem(int index) = 0;
    virtual ISkinCollectionItem* GetItem(int index) = 0; // null while its place is empty
    virtual void EndResize(int difference) = 0;
};

} // namespace Korvo::SkinEngine
