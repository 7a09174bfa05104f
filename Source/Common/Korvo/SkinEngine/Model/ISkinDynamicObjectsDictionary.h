// The table of a skin model's objects by identifier. It reports identifiers that are wrong, and tells when
// objects come and go: items of collections do so while the skin runs.
#pragma once

#include "Korvo/Core/IEventProvider.h"
#include "Korvo/Core/IMessageLog.h"
#include "Korvo/Runtime/IDynamicObject.h"

#include <memory>

namespace Korvo::SkinEngine {

class ISkinDynamicObjectsDictionary : public virtual Runtime::IDynamicObjectsDictionary {
public:
    struct Entry { // lasts only for the notification
        const char* id;
        Runtime::IDynamicObject* object;
    };

    // Answers the previous log. Null keeps the dictionary silent.
    virtual Core::IMessageLog* SetMessageLog(Core::IMessageLog* log) = 0;
    virtual Core::IMessageLog* GetMessageLog() const = 0;
    virtual Core::TIArgEventProvider<const Entry&>& GetEntryAddedEvents() = 0;
    // While the object still lives. Clearing the whole dictionary tells nobody.
    virtual Core::TIArgEventProvider<const Entry&>& GetEntryRemovedEvents() = 0;
};

// Calls `call(id, object)` for each entry, in no particular order. The call must not change the dictionary.
template <class TCall>
void ForEachObject(Runtime::IDynamicObjectsDictionary& objects, const TCall& call) {
    const std::unique_ptr<Containers::IIterator<Runtime::IDynamicObject>> object(objects.CreateIterator());
    const std::unique_ptr<Containers::IConstValueIterator<const char*>> id(objects.CreateIdIterator());
    for (object->First(), id->First(); !object->IsEnd() && !id->IsEnd(); object->Next(), id->Next())
        call(id->GetValue(), object->GetCurrent());
}

} // namespace Korvo::SkinEngine
