#include "Korvo/SkinEngine/Elements/CSkinUICollectionItemFactory.h"

#include "Korvo/CoreUtilities/CMemMessageLog.h"
#include "Korvo/GUI/IChildCreate.h"
#include "Korvo/Layout/IGroupLayoutCell.h"
#include "Korvo/SkinEngine/Builder/ReportSkinParseErrors.h"
#include "Korvo/SkinEngine/CLookupLog.h"
#include "Korvo/SkinEngine/Collections/CItemLimits.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Reader/CClassicNumbers.h"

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

void CSkinUICollectionItemFactory::CreateItem(int index, const Containers::IConstNamedAttributes& variables) {
    // While the skin is loaded its own log is read. Later nobody reads that.
    ISkinDynamicObjectsDictionary& objects = host_.GetModel().GetObjects();
    CoreUtilities::CMemMessageLog mistakes;
    Core::IMessageLog* log = *openList_ ? objects.GetMessageLog() : nullptr;
    if (!log) log = &mistakes;
    const CClassicNumbers numbers;
    const int refusals = CItemLimits::GetRefusals();
    items_[index] = std::make_unique<CSkinUICollectionItem>(host_);
    ISkinUI& skinUI = items_[index]->GetSkinUI();
    skinUI.SetRefreshPriority(host_.GetRefreshPriority());

    // Items may have items themselves: this spares the stack.
    const auto parser = std::make_unique<CSkinParser>(log);
    const CLookupLog lookupLog(objects, *parser, log);
    parser->GetPublicState().DeSerialize(position_);
    const auto handler = std::make_unique<CSkinUIElementsHandler>(skinUI, *parser, *log, resources_, &host_);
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
    } else if (mistakes.GetCount(0) > 0) {
        Report(mistakes);
    }
}

class CSkinUICollectionItemFactory::CReport : public Core::ICommand {
public:
    explicit CReport(std::shared_ptr<CoreUtilities::CMemMessageLog> log) : log_(std::move(log)) {}
    void Execute() override {
        CoreUtilities::CMemMessageLog shown = std::exchange(*log_, {});
        ReportSkinParseErrors(nullptr, shown, true, true);
    }

private:
    std::shared_ptr<CoreUtilities::CMemMessageLog> log_;
};

// Once the thread is back in its message loop: the host may close the skin while a message is shown.
void CSkinUICollectionItemFactory::Report(const CoreUtilities::CMemMessageLog& log) {
    if (mistakes_->GetEntries().empty())
        host_.GetModel().GetThreadInvoker()->InvokeAsync(new CReport(mistakes_), true);
    for (const auto& entry : log.GetEntries())
        mistakes_->Log(entry.type, entry.text, entry.level);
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
