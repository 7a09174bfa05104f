// A hash map from names. Skins, model files and saved states choose the names, so the hash is one with which
// nobody makes thousands of them fall together by adding up letters.
#pragma once

#include "Korvo/Core/CCharString.h"

#include <functional>
#include <string_view>
#include <unordered_map>

namespace Korvo::Containers {

struct CNameHash {
    std::size_t operator()(const Core::CCharString& name) const {
        return std::hash<std::string_view>()(static_cast<const char*>(name));
    }
};

template <class T>
using TNameMap = std::unordered_map<Core::CCharString, T, CNameHash, Core::CCharStringEquals>;

} // namespace Korvo::Containers
