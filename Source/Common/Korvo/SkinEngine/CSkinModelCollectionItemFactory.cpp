/*
 * Plays recorded content into a new model for each item, through a fresh parser and model factory,
 * and keeps the items by index. A slot is null until its item is built and again once it is
 * removed. Slots are added before CreateItem needs them and dropped after RemoveItem has emptied
 * them, which is why BeginResize acts on growth only and EndResize on shrinking only.
 */
#include "Korvo/SkinEngine/CSkinModelCollectionItemFactory.h"

#include "Korvo/CoreUtilities/TDestroyAdapter.h"
#include "Korvo/SkinEngine/CLookupLog.h"
#include "Korvo/SkinEngine/Collections/CItemLimits.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"

namespace Korvo::SkinEngine {

CSkinModelCollectionItemFactory::CSkinModelCollectionItemFactory(ISkinModel& owner,
                                                                 std::unique_ptr<IParsedTemplate> content,
                                                                 CSkinParser& parser)
    : owner_(owner), content_(std::move(content)), removed_(owner.GetThreadInvoker()) {
    parser.GetPublicState().Serialize(position_);
}

void CSkinModelCollectionItemFactory::BeginResize(int difference) {
    if (difference > 0) items_.resize(items_.size() + difference);
}

void CSkinModelCollectionItemFactory::EndResize(int difference) {
    if (difference < 0) items_.resize(items_.size() + difference);
}

void CSkinModelCollectionItemFactory::RemoveItem(int index) {
    // Moving out leaves the slot null, so removing an item that CreateItem has already dropped
    // ends at the next check.
    std::unique_ptr<CSkinModelCollectionItem> item = std::move(items_[index]);
    if (!item) return;
    // Models that have imported its objects, perhaps on another thread, don't learn that it has gone.
    if (item->WasExposed())
        owner_.AdoptObject(new CoreUtilities::TDestroyAdapter<CSkinModelCollectionItem>(item.release()));
    else
        removed_.Add(std::move(item));
}

ISkinCollectionItem* CSkinModelCollectionItemFactory::GetItem(int index) { return items_[index].get(); }

void CSkinModelCollectionItemFactory::CreateItem(int index,
                                                 const Containers::IConstNamedAttributes& variables) {
    // Nobody would read what is wrong with one of the items: the first pass has seen their content.
    struct CSilentLog : Core::IMessageLog {
        void Log(int, const char*, int) override {}
    } log;
    const int refusals = CItemLimits::GetRefusals();
    auto item = std::make_unique<CSkinModelCollectionItem>(owner_);
    // Items may have items themselves: this spares the stack.
    const auto parser = std::make_unique<CSkinParser>(&log);
    parser->GetPublicState().DeSerialize(position_);
    const auto factory = std::make_unique<CSkinModelFactory>(&log, parser.get(), &item->GetModel(), &owner_);
    const CLookupLog lookupLog(owner_.GetObjects(), *parser);
    factory->OnModelStart(Containers::CNamedAttributes());
    parser->SetLimits(CItemLimits::GetContentLeft());
    delete content_->Instantiate(variables, &parser->GetElementHandler());
    // Has to precede OnModelEnd: collections inside the item get their counts there, and their
    // items draw on the same remainder.
    CItemLimits::GetContentLeft() = parser->GetLimits();
    if (!parser->IsExceeded()) factory->OnModelEnd();
    items_[index] = std::move(item);
    // Refusals that rise from 2 to 3, say, mean that a nested item was refused, so this one goes
    // too although its own parser kept within the limits.
    if (!parser->IsExceeded() && CItemLimits::GetRefusals() == refusals) return;
    items_[index]->Disconnect(); // a part of it is missing
    RemoveItem(index);
}

} // namespace Korvo::SkinEngine
