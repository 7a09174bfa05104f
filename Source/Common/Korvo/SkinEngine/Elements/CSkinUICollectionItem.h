// An item of a collection that stands in a skin: widgets and model objects of its own, like a small skin
// inside the one around it. Its objects join that one's model.
#pragma once

#include "Korvo/SkinEngine/Builder/CGUISkinData.h"
#include "Korvo/SkinEngine/Collections/ISkinCollectionItem.h"

namespace Korvo::SkinEngine {

class CSkinUICollectionItem : public virtual ISkinCollectionItem {
public:
    explicit CSkinUICollectionItem(ISkinUI& host);
    ~CSkinUICollectionItem() override;

    CGUISkinData& GetSkinUI() { return data_; }
    void Disconnect() override; // nothing of it can be seen any more
    void SetPause(bool paused) override { data_.GetModel().SetPause(paused); }

private:
    ISkinUI& host_;
    CGUISkinData data_;
};

} // namespace Korvo::SkinEngine
