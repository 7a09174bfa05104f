// The table of objects by identifier, of which each skin model has three: all objects, the persistent and the
// exposed ones.
#pragma once

#include "Korvo/Containers/TNameMap.h"
#include "Korvo/Core/TArgEventProvider.h"
#include "Korvo/Core/TOwnership.h"
#include "Korvo/SkinEngine/Model/ISkinDynamicObjectsDictionary.h"

namespace Korvo::SkinEngine {

class CDynamicObjectsDictionary : public virtual ISkinDynamicObjectsDictionary {
public:
    explicit CDynamicObjectsDictionary(Core::IMessageLog* log); // not owned, may be null
    ~CDynamicObjectsDictionary() override;

    void Clear() override;
    // An object that is refused is deleted at once when the dictionary was to own it.
    bool Add(const char* id, Runtime::IDynamicObject* object, bool owned) override;
    Runtime::IDynamicObject* Detach(const char* id, bool& owned) override;
    void Remove(const char* id) override;
    Runtime::IDynamicObject* Find(const char* id) const override;
    Containers::IIterator<Runtime::IDynamicObject>* CreateIterator() override;
    Containers::IConstIterator<Runtime::IDynamicObject>* CreateConstIterator() const override;
    Containers::IConstValueIterator<const char*>* CreateIdIterator() const override;

    Core::IMessageLog* SetMessageLog(Core::IMessageLog* log) override;
    Core::IMessageLog* GetMessageLog() const override { return log_; }
    Core::TIArgEventProvider<const Entry&>& GetEntryAddedEvents() override { return added_; }
    Core::TIArgEventProvider<const Entry&>& GetEntryRemovedEvents() override { return removed_; }

private:
    struct SObject {
        Runtime::IDynamicObject* object;
        bool owned;
    };
    using Entries = Containers::TNameMap<SObject>;

    // Give iterators the object of an entry.
    struct CDicoConverter {
        Runtime::IDynamicObject& operator()(Entries::value_type& entry) const { return *entry.second.object; }
    };
    struct CDicoConstConverter {
        const Runtime::IDynamicObject& operator()(const Entries::value_type& entry) const {
            return *entry.second.object;
        }
    };

    Core::IMessageLog* log_;
    Core::TArgEventProvider<const Entry&> added_, removed_;
    Entries entries_;
};

} // namespace Korvo::SkinEngine
