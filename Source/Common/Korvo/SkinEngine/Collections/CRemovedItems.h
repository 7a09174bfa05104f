// Keeps the items that a collection has removed until the thread is back in its message loop: an item may
// have lowered the count itself, in the middle of one of its own events. They are disconnected already.
#pragma once

#include "Korvo/SkinEngine/Collections/ISkinCollectionItem.h"
#include "Korvo/System/IThreadInvoker.h"

#include <memory>
#include <vector>

namespace Korvo::SkinEngine {

class CRemovedItems {
public:
    // Without an invoker the items live as long as this object.
    explicit CRemovedItems(System::IThreadInvoker* invoker);
    void Add(std::unique_ptr<ISkinCollectionItem> item);

private:
    class CDelete;
    using TItems = std::vector<std::unique_ptr<ISkinCollectionItem>>;

    System::IThreadInvoker* invoker_;
    std::shared_ptr<TItems> items_;
};

} // namespace Korvo::SkinEngine
