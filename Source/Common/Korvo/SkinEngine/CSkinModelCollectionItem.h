// An item that holds model objects: those of the collection's content, in a model of their own. They join the
// model that holds the collection.
#pragma once

#include "Korvo/SkinEngine/Collections/ISkinCollectionItem.h"
#include "Korvo/SkinEngine/Model/CSkinModel.h"

namespace Korvo::SkinEngine {

class CSkinModelCollectionItem : public virtual ISkinCollectionItem {
public:
    explicit CSkinModelCollectionItem(ISkinModel& owner);
    ~CSkinModelCollectionItem() override;

    ISkinModel& GetModel() { return model_; }
    void Disconnect() override;
    void SetPause(bool paused) override { model_.SetPause(paused); }
    // Whether other models may hold on to its objects.
    bool WasExposed() const { return wasExposed_; }

private:
    ISkinModel& owner_;
    CSkinModel model_;
    bool wasExposed_ = false;
};

} // namespace Korvo::SkinEngine
