// COLLECTION and FOREACH: what stands in them is recorded, and built once for each item.
#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/Layout/CGroupLayoutCell.h"
#include "Korvo/Layout/CTableLayoutCell.h"
#include "Korvo/SkinEngine/Builder/LayoutCells.h"
#include "Korvo/SkinEngine/Collections/CSkinCollectionBase.h"
#include "Korvo/SkinEngine/Elements/CSkinUICollectionItemFactory.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"

namespace Korvo::SkinEngine {

using IAttributes = SSkinElement::IAttributes;

namespace {

// Marks the end of the items, however many there will be: what follows in the file, other collections too,
// comes behind and above it.
void AddEndMark(CSkinUIElementsHandler& handler) {
    const CSkinUIElementsHandler::CHandlerState& state = handler.GetState();
    // Directly in a table, outside a row, a row mark ends the items, and in the root table that
    // row is also handed to the skin. In any other cell a group cell that isn't displayed does the
    // same.
    if (state.cell && state.cell == state.table && !state.isInRow) {
        state.table->AddRowMark();
        if (handler.IsInRootTable()) handler.GetSkinUI().AdoptRootRow(*state.table->GetCurrentRow());
    } else if (state.cell) {
        auto mark = std::make_unique<Layout::CGroupLayoutCell>(Core::C2DPoint());
        mark->SetDisplay(false);
        Layout::CLayoutOptions options;
        options.SetMark();
        AddLayoutCell(handler, Containers::CNamedAttributes(), std::move(mark), options);
    }
    // Widgets need a mark as well as the layout: a hidden one goes into the light container, or
    // into a hidden window of its own when there is only a system container. With neither it is
    // dropped.
    auto mark = std::make_unique<GUI::LightWidgets::CGraphicsLightWidget>(
        std::make_unique<Graphics::CColorDrawer>(Graphics::CColor(), false));
    mark->Show(false);
    if (state.lightContainer) {
        handler.AddLightWidget(std::move(mark));
    } else if (state.systemContainer) {
        auto window = std::make_unique<GUI::CLightWidgetAdapter>(*mark.release(), true);
        window->Show(false);
        handler.QueueOpenWidget(*window);
        handler.EnterSystemWidget(*window);
        handler.GetSkinUI().AdoptSystemWidget(std::move(window));
    }
}

// The recording is ended before anything else, so that it stops even when there is no collection
// to build for.
bool BuildItems(CSkinUIElementsHandler& handler, CSkinCollectionBase* collection) {
    std::unique_ptr<IParsedTemplate> content(handler.GetParser().EndRecording(nullptr));
    if (!content || !collection) return true; // nobody needs the content of a collection that failed
    // The order matters: the factory captures the place of the element, the mark goes in behind
    // that place, and attaching the factory comes last because it creates at once the items for a
    // count that is already set.
    auto items = std::make_unique<CSkinUICollectionItemFactory>(std::move(content), handler);
    AddEndMark(handler);
    collection->SetItemFactory(std::move(items));
    return true;
}

bool OnCollectionStart(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    return handler.GetModelFactory().OnCollectionStart(attributes);
}
// The collection may be null here when it couldn't be made; BuildItems still ends the recording
// then.
bool OnCollectionEnd(CSkinUIElementsHandler& handler) {
    return BuildItems(handler, handler.GetModelFactory().TakeCollection());
}
bool OnForEachStart(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    return handler.GetModelFactory().OnForEachStart(attributes);
}
bool OnForEachEnd(CSkinUIElementsHandler& handler) {
    return BuildItems(handler, handler.GetModelFactory().TakeForEach());
}

} // namespace

// Both elements have a start function, which has the model factory create the collection, and an
// end function, which attaches what was recorded in between.
TSkinElements GetCollectionElements() {
    return {
        {"COLLECTION", &OnCollectionStart, "", &OnCollectionEnd, false},
        {"FOREACH", &OnForEachStart, "", &OnForEachEnd, false},
    };
}

} // namespace Korvo::SkinEngine
