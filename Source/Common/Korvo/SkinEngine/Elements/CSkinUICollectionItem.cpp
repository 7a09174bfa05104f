/*
 * Gives a collection item its own skin data and registers that with the host as a capture source.
 * Disconnecting undoes this, takes the objects out of the host's model and hides the widgets,
 * which stay until the item is destroyed.
 */
#include "Korvo/SkinEngine/Elements/CSkinUICollectionItem.h"

#include "Korvo/GUI/IChildCreate.h"
#include "Korvo/SkinEngine/Model/ModelImports.h"

namespace Korvo::SkinEngine {

CSkinUICollectionItem::CSkinUICollectionItem(ISkinUI& host)
    : host_(host), data_(host.GetModel().GetTimerProvider(), host.GetModel().GetThreadInvoker(), nullptr) {
    host_.AddCaptureSource(data_);
}

CSkinUICollectionItem::~CSkinUICollectionItem() { CSkinUICollectionItem::Disconnect(); }

// Runs again from the destructor after a collection has called it, so each step must bear being
// repeated.
void CSkinUICollectionItem::Disconnect() {
    host_.RemoveCaptureSource(data_);
    data_.GetModel().SetPause(true); // or its links would write what the objects that are left make
    RemoveModelObjects(data_.GetModel(), host_.GetModel());
    data_.Disconnect();
    data_.ForEachLoadedObject([](GUI::ICreatableWidget& widget) { widget.Show(false); });
}

} // namespace Korvo::SkinEngine
