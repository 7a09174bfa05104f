// Properties of what a skin has built, as parameters of its model: an element with the id "knob" offers
// "knob.opacity", which links and other widgets can read and write. Each is made only when the skin names it.
// The tables stand where the elements' attributes are read:
//
//     const TProperty<GUI::IObject> Properties[] = {
//         {{"focus", nullptr, EParamType::Boolean, 0, 1}, &GUI::IObject::HasFocus, &GUI::IObject::SetFocus,
//          &GUI::IObject::GetFocusEvents},
//     };
//     return PublishProperties(handler, attributes, "", Properties, widget);
#pragma once

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"
#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"
#include "Korvo/SkinEngine/Model/ISkinModelExposure.h"

#include <functional>

namespace Korvo::SkinEngine {

using DataModel::Objects::EParamType;

constexpr float MaxCount = 2147483648.0f; // of what has no natural limit

struct SPropertyInfo {
    const char* name;  // stands behind the element's id, a dot and the prefix
    const char* title; // null: all of that
    EParamType type;
    float min, max;
    // "Off;On" for an enumeration, whose first text is that of the minimum; "%.0f" for a number; null for
    // two decimals.
    const char* text = nullptr;
    // Whether the element may say otherwise, with "max_zoom" or with "min_spacing" and "max_spacing".
    enum ELimits { Fixed, WithMax, WithBoth } limits = Fixed;
};

// Functions may be those of the owner's bases. Without `set` the property can only be read; without `changed`
// only what is written through the parameter is announced.
template <class TOwner>
struct TProperty {
    SPropertyInfo info;
    std::function<float(TOwner&)> get = {};
    std::function<void(TOwner&, float)> set = {};
    std::function<Core::IEventProvider&(TOwner&)> changed = {};
    std::function<Core::IConstCapture&(TOwner&)> capture = {}; // the owner's gesture
    std::function<void(TOwner&)> beginCapture = {}, endCapture = {};
};

// A setter that takes an integer or an enumeration. What doesn't fit is limited; fractions are cut off.
template <class TOwner, class T>
auto SetWhole(void (TOwner::*set)(T)) {
    return [set](TOwner& owner, float value) { (owner.*set)(static_cast<T>(Core::TruncateToInt(value))); };
}

// The description of a property under that whole name, with the value as its default.
DataModel::Objects::CParamInfo MakePropertyInfo(const SPropertyInfo& info, const std::string& id, float value,
                                                const SSkinElement::IAttributes& attributes,
                                                const std::string& prefix);

// `id` is the whole name. False when it is taken.
template <class TOwner>
bool PublishProperty(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                     const std::string& id, const std::string& prefix, const TProperty<TOwner>& property,
                     TOwner& owner) {
    using namespace DataModel;
    const int flags = handler.GetExposure().GetParamFlags(id.c_str());
    if (!flags) return true;
    const Objects::CParamInfo info =
        MakePropertyInfo(property.info, id, property.get(owner), attributes, prefix);
    Core::IEventProvider* changed = property.changed ? &property.changed(owner) : nullptr;
    Core::IConstCapture* capture = property.capture ? &property.capture(owner) : nullptr;
    Core::IEventProvider* begin = capture ? &capture->GetBeginCaptureEventProvider() : nullptr;
    Core::IEventProvider* end = capture ? &capture->GetEndCaptureEventProvider() : nullptr;
    if (!property.set) {
        using TWrapper =
            TConstCaptureValueWrapper<TOwner, Objects::IConstParamInfo, Objects::CParamInfo, float>;
        return handler.GetModel().AddConstParamDisconnectOnReset(
            id.c_str(), TWrapper::Create(owner, info, property.get, changed, begin, end), flags, true);
    }
    using TWrapper =
        TCaptureValueWrapper<TOwner, Objects::IConstParamInfo, Objects::CParamInfo, float, float>;
    return handler.GetModel().AddParamDisconnectOnReset(
        id.c_str(),
        TWrapper::Create(owner, info, property.get, property.set, property.beginCapture, property.endCapture,
                         changed, begin, end),
        flags, true);
}

// All of a table, as far as the skin names them; nothing for an element without an id. Ends with false at a
// name that is taken: one message says enough about two elements with the same id.
template <class TOwner, std::size_t Count>
bool PublishProperties(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                       const std::string& prefix, const TProperty<TOwner> (&table)[Count], TOwner& owner) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return true;
    for (const TProperty<TOwner>& property : table)
        if (!PublishProperty(handler, attributes, id + ("." + prefix) + property.info.name, prefix, property,
                             owner))
            return false;
    return true;
}

} // namespace Korvo::SkinEngine
