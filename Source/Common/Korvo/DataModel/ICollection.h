// A row of items whose number can change while the system runs: the repeated parts of a skin or model.
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/Core/IConnect.h"

namespace Korvo::DataModel {

class IConstCollection : public virtual Containers::IConstCount, public virtual Core::IDisconnect {
public:
    static const char* ClassId() { return "{678763D0-382C-4946-A1B9-5F13ACD72127}"; }
    // Told the new count before items come or go.
    virtual Core::TIArgEventProvider<int>& GetCountChangingEvents() = 0;
    // When the items match the count again.
    virtual Core::IEventProvider& GetCountChangedEvents() = 0;
};

class ICollection : public virtual IConstCollection, public virtual Containers::ICount {
public:
    static const char* ClassId() { return "{933F7F5A-E9E7-41f1-BD26-D139A3175F33}"; }
};

} // namespace Korvo::DataModel
