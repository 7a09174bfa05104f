// Description of an action: name, comment and a picture.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/DataModel/CObjectInfo.h"
#include "Korvo/DataModel/Objects/Infos/IObjectInfos.h"
#include "Korvo/Graphics/I2DGraphics.h"

namespace Korvo::DataModel::Objects {

class CActionInfo : public CObjectInfo, public virtual IActionInfo {
public:
    Graphics::I2DGraphics* GetGraphics() const override { return graphics_.Get(); }
    void SetGraphics(Graphics::I2DGraphics* graphics, bool owned) override { // fires nothing
        graphics_.Reset(graphics, owned);
    }

private:
    Core::TOwnership<Graphics::I2DGraphics> graphics_;
};

} // namespace Korvo::DataModel::Objects
