#include "Korvo/SkinEngine/Model/CDynamicObjectsDictionary.h"

#include "Korvo/Containers/StdIterators.h"

#include <string>

namespace Korvo::SkinEngine {

CDynamicObjectsDictionary::CDynamicObjectsDictionary(Core::IMessageLog* log) : log_(log) {}

CDynamicObjectsDictionary::~CDynamicObjectsDictionary() { CDynamicObjectsDictionary::Clear(); }

void CDynamicObjectsDictionary::Clear() {
    const Entries removed = std::exchange(entries_, {});
    for (const auto& [id, entry] : removed)
        if (entry.owned) delete entry.object;
}

bool CDynamicObjectsDictionary::Add(const char* id, Runtime::IDynamicObject* object, bool owned) {
    const auto [position, isNew] = entries_.try_emplace(id, SObject{object, owned});
    if (isNew) {
        added_.Notify({position->first, object});
        return true;
    }
    if (log_)
        log_->Log(0,
                  ("'" + std::string(id ? id : "") +
                   "' : this object identifier already exists, use another identifier.")
                      .c_str(),
                  0);
    if (owned) delete object;
    return false;
}

Runtime::IDynamicObject* CDynamicObjectsDictionary::Detach(const char* id, bool& owned) {
    if (!id) return nullptr;
    const Core::CCharString key(id); // the caller's may be that of the entry
    const auto found = entries_.find(key);
    if (found == entries_.end()) return nullptr;
    const SObject removed = found->second;
    removed_.Notify({key, removed.object});
    // A listener may have removed it already.
    const auto left = entries_.find(key);
    if (left == entries_.end() || left->second.object != removed.object) return nullptr;
    entries_.erase(left);
    owned = removed.owned;
    return removed.object;
}

void CDynamicObjectsDictionary::Remove(const char* id) {
    bool owned = false;
    Runtime::IDynamicObject* object = Detach(id, owned);
    if (owned) delete object;
}

Runtime::IDynamicObject* CDynamicObjectsDictionary::Find(const char* id) const {
    if (!id) return nullptr;
    const auto found = entries_.find(id);
    return found == entries_.end() ? nullptr : found->second.object;
}

Containers::IIterator<Runtime::IDynamicObject>* CDynamicObjectsDictionary::CreateIterator() {
    return Containers::CreateIterator<Runtime::IDynamicObject>(entries_, CDicoConverter());
}

Containers::IConstIterator<Runtime::IDynamicObject>* CDynamicObjectsDictionary::CreateConstIterator() const {
    return Containers::CreateConstIterator<Runtime::IDynamicObject>(entries_, CDicoConstConverter());
}

Containers::IConstValueIterator<const char*>* CDynamicObjectsDictionary::CreateIdIterator() const {
    return Containers::CreateValueIterator<const char*>(
        entries_, [](const auto& entry) -> const char* { return entry.first; });
}

Core::IMessageLog* CDynamicObjectsDictionary::SetMessageLog(Core::IMessageLog* log) {
    return std::exchange(log_, log);
}

} // namespace Korvo::SkinEngine
