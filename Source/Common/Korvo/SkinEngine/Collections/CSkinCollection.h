// COLLECTION: as many items as it is told.
#pragma once

#include "Korvo/SkinEngine/Collections/CSkinCollectionBase.h"

namespace Korvo::SkinEngine {

class CSkinCollection : public CSkinCollectionBase, public virtual DataModel::ICollection {
public:
    using CSkinCollectionBase::CSkinCollectionBase;
    void SetCount(int count) override { ChangeCount(count); }
};

} // namespace Korvo::SkinEngine
