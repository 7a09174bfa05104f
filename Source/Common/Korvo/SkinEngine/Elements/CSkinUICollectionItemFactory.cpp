#include "Korvo/SkinEngine/Elements/CSkinUICollectionItemFactory.h"

#include "Korvo/CoreUtilities/CMemMessageLog.h"
#include "Korvo/GUI/IChildCreate.h"
#include "Korvo/Layout/IGroupLayoutCell.h"
#include "Korvo/SkinEngine/CLookupLog.h"
#include "Korvo/SkinEngine/Collections/CItemLimits.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"

#include <utility>

namespace Korvo::SkinEngine {

CSkinUICollectionItemFactory::CSkinUICollectionItemFactory(std::unique_ptr<IParsedTemplate> content,
                                                           CSkinUIElementsHandler& handler)
    : host_(handler.GetParentSkinUI() ? *handler.GetParentSkinUI() : handler.GetSkinUI()),
      content_(std::move(content)),
      resources_(handler.GetResources()),
      openList_(handler.GetOpenList()),
      states_{handler.CaptureHandlerState()},
      removed_(host_.GetModel().GetThreadInvoker()) {
    handler.GetParser().GetPublicState().Serialize(position_);
}

// The container lays out once for all items.
void CSkinUICollectionItemFactory::BeginResize(int difference) {
    if (Layout::IGroupLayoutCell* container = states_[0].cell) {
        wasLayoutEnabled_ = container->IsLayoutEnabled();
        container->EnableLayout(false);
    }
    if (difference <= 0) return;
    items_.resize(items_.size() + difference);
    states_.resize(states_.size() + difference);
}

void CSkinUICollectionItemFactory::EndResize(int difference) {
    if (difference < 0) {
        items_.resize(items_.size() + difference);
        states_.resize(states_.size() + difference);
    }
    if (states_[0].cell) states_[0].cell->EnableLayout(wasLayoutEnabled_);
}

namespace {

// To the skin's log, which are all but errors. They say already where they come from.
void MoveRemarks(CoreUtilities::CMemMessageLog& messages, Core::IMessageLog& skinLog) {
    const TSkinPlace none;
    CPlacedLog log(none, &skinLog);
    for (const auto& entry : messages.GetEntries())
        if (entry.type != 0) log.Log(entry.type, entry.text, entry.level);
    messages.Clear(1);
    messages.Clear(2);
}

} // namespace

void CSkinUICollectionItemFactory::CreateItem(int index, const Containers::IConstNamedAttributes& variables) {
    // A skin that is being loaded has a log, in which errors refuse it: those of wrong identifiers, since all
    // objects share them. The item's other errors are told apart from that. Later nobody reads the skin's
    // log.
    ISkinDynamicObjectsDictionary& objects = host_.GetModel().GetObjects();
    Core::IMessageLog* const skinLog = *openList_ ? objects.GetMessageLog() : nullptr;
    CoreUtilities::CMemMessageLog mistakes;
    const int refusals = CItemLimits::GetRefusals();
    items_[index] = std::make_unique<CSkinUICollectionItem>(host_);
    ISkinUI& skinUI = items_[index]->GetSkinUI();
    skinUI.SetRefreshPriority(host_.GetRefreshPriority());

    // Items may have items themselves: this spares the stack.
    const auto parser = std::make_unique<CSkinParser>(&mistakes);
    const CLookupLog lookupLog(objects, *parser, skinLog ? skinLog : &mistakes);
    parser->GetPublicState().DeSerialize(position_);
    const auto handler =
        std::make_unique<CSkinUIElementsHandler>(skinUI, *parser, mistakes, resources_, &host_);
    handler->RegisterElements(GetAllElements());
    handler->SetOpenList(openList_);
    handler->SetHandlerState(states_[index]);
    handler->GetModelFactory().OnModelStart(Containers::CNamedAttributes());
    parser->SetLimits(CItemLimits::GetContentLeft());
    delete content_->Instantiate(variables, &parser->GetElementHandler());
    CItemLimits::GetContentLeft() = parser->GetLimits();
    // The next item follows what stands in the file, whatever collections in this one add and remove.
    states_[index + 1] = handler->CaptureHandlerState();
    if (!parser->IsExceeded()) handler->BuildWidgets();

    if (parser->IsExceeded() || CItemLimits::GetRefusals() != refusals) {
        items_[index]->Disconnect(); // a part of it is missing
        RemoveItem(index);
    }
    if (skinLog) MoveRemarks(mistakes, *skinLog);
    if (mistakes.GetCount(0) > 0) host_.ReportItem(mistakes);
}

void CSkinUICollectionItemFactory::RemoveItem(int index) {
    std::unique_ptr<CSkinUICollectionItem> item = std::move(items_[index]);
    if (!item) return;
    if (ISkinWidgetOpenList* list = *openList_)
        item->GetSkinUI().ForEachLoadedObject(
            [list](GUI::ICreatableWidget& widget) { list->RemoveWidgetToOpen(widget); });
    removed_.Add(std::move(item));
}

} // namespace Korvo::SkinEngine
