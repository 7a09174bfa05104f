#include "Korvo/Containers/CNamedAttributes.h"

#include "Korvo/Containers/StdIterators.h"

#include <memory>

namespace Korvo::Containers {

CNamedAttributes::CNamedAttributes(const IConstNamedAttributes& other) {
    const std::unique_ptr<IConstValueIterator<const char*>> names(other.CreateNamesIterator());
    for (names->First(); !names->IsEnd(); names->Next())
        SetValue(names->GetValue(), other.GetValue(names->GetValue()));
}

const char* CNamedAttributes::GetValue(const char* name) const {
    if (!name) return nullptr;
    const auto pair = pairs_.find(name);
    return pair == pairs_.end() ? nullptr : static_cast<const char*>(pair->second);
}

IConstValueIterator<const char*>* CNamedAttributes::CreateNamesIterator() const {
    return CreateValueIterator<const char*>(
        pairs_, [](const Pairs::value_type& pair) -> const char* { return pair.first; });
}

IConstValueIterator<const char*>* CNamedAttributes::CreateValuesIterator() const {
    return CreateValueIterator<const char*>(
        pairs_, [](const Pairs::value_type& pair) -> const char* { return pair.second; });
}

void CNamedAttributes::SetValue(const char* name, const char* value) {
    if (name) pairs_[name] = value;
}

void CNamedAttributes::Remove(const char* name) {
    if (name) pairs_.erase(name);
}

void CNamedAttributes::Clear() { pairs_.clear(); }

} // namespace Korvo::Containers
