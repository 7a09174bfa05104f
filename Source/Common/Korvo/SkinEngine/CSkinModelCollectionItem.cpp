#include "Korvo/SkinEngine/CSkinModelCollectionItem.h"

#include "Korvo/SkinEngine/Model/ModelImports.h"

namespace Korvo::SkinEngine {

CSkinModelCollectionItem::CSkinModelCollectionItem(ISkinModel& owner)
    : owner_(owner), model_(owner.GetTimerProvider(), owner.GetThreadInvoker(), nullptr) {}

CSkinModelCollectionItem::~CSkinModelCollectionItem() { CSkinModelCollectionItem::Disconnect(); }

void CSkinModelCollectionItem::Disconnect() {
    model_.SetPause(true); // or its links would write what the objects that are left make
    ForEachObject(model_.GetObjects(), [this](const char* id, Runtime::IDynamicObject& object) {
        wasExposed_ |= owner_.GetExposedObjects().Find(id) == &object;
    });
    RemoveModelObjects(model_, owner_);
    model_.Reset();
}

} // namespace Korvo::SkinEngine
