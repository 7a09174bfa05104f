// How objects get into a model: one entry for each of them, and for what is derived from it.
#include "Korvo/CoreUtilities/TDestroyAdapter.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"
#include "Korvo/Runtime/CDynamicObject.h"
#include "Korvo/SkinEngine/Model/CSkinModel.h"

#include <limits>
#include <string>

namespace Korvo::SkinEngine {

using namespace DataModel::Objects;

namespace {

// Entries never own the objects that they describe.
template <class I>
void AddMember(Runtime::CDynamicObject& entry, I* member) {
    // The member has to be stored as exactly I*, since readers cast what GetMember returns
    // straight to the interface whose ClassId they asked for. With several base classes, a pointer
    // of another type could lead to the wrong part of the object.
    entry.AddMember(I::ClassId(), new Core::TOwnership<I>(member, false));
}

template <class TKind, class TObject>
Runtime::CDynamicObject* CreateEntry(TObject* object) {
    auto* entry = new Runtime::CDynamicObject;
    AddMember<Core::IValueChangedEventProvider>(*entry, object);
    AddMember<typename TKind::IConst>(*entry, object);
    if constexpr (std::is_convertible_v<TObject*, typename TKind::I*>)
        AddMember<typename TKind::I>(*entry, object);
    if constexpr (std::is_convertible_v<TObject*, Core::IRefreshTime*>)
        AddMember<Core::IRefreshTime>(*entry, object);
    return entry;
}

// A null identifier counts as empty, because std::string must not be built from null. The result
// is a temporary: its c_str() is good only until the end of the full expression that calls Join.
std::string Join(const char* id, const char* suffix) { return std::string(id ? id : "") + suffix; }

} // namespace

// The adapter keeps the static type T, so objects without a common base class can all go to
// AdoptObject.
template <class T>
void CSkinModel::Adopt(T* object) {
    AdoptObject(new CoreUtilities::TDestroyAdapter<T>(object));
}

// Publishes the object and whatever the flags ask for, and notes it in the lists that the model
// works through later. With owned set, the object is taken over whatever the result: after a
// refusal the caller must not delete it, and with flags of 0 it is already gone on return.
template <class TKind, class TObject>
bool CSkinModel::Register(const char* id, TObject* object, int flags, bool owned) {
    if (flags == 0) {
        if (owned) delete object;
        return true;
    }
    // Without RegisterObject this counts as success, so that the description or the limits can be
    // published without the object itself.
    bool result = !(flags & RegisterObject) || objects_.Add(id, CreateEntry<TKind>(object), true);
    // Texts get no description entry. For the other kinds a refused one makes the whole
    // registration fail, and then neither the limits nor proxies_ are reached.
    if constexpr (!std::is_same_v<TKind, TString>)
        if (result && flags & RegisterInfo) result = AddInfos(id, object->GetInfo());
    // Done even after a refusal, or nobody would delete the object.
    if (owned) Adopt(object);
    if constexpr (std::is_same_v<TKind, TParam>)
        if (result) result = AddLimits(id, object->GetInfo(), flags);
    // An object that was refused still holds on to others.
    if constexpr (std::is_convertible_v<TObject*, Core::IDisconnect*>)
        if (result || owned) disconnectables_.push_back(object);
    // SetState calls UpdateValue on these before it applies saved values. The types have to be the
    // same, not just convertible: an interface that merely derives from a proxy is left out.
    if constexpr (std::is_same_v<TObject, typename TKind::IProxy> ||
                  std::is_same_v<TObject, typename TKind::IConstProxy>)
        if (result) proxies_.push_back(object);
    return result;
}

// Descriptions belong to the object.

bool CSkinModel::AddInfo(const char* id, const char* suffix, IConstParamInfo* info) {
    // The entry has the read-only interface alone, even if the description could be written. With
    // "gain" and ".info" it is found as "gain.info".
    auto* entry = new Runtime::CDynamicObject;
    AddMember(*entry, info);
    return objects_.Add(Join(id, suffix).c_str(), entry, true);
}

// Register passes what GetInfo() returns, so the type of the description picks the overload and
// with it the axes that get an entry.
bool CSkinModel::AddInfos(const char* id, IConstParamInfo& info) { return AddInfo(id, ".info", &info); }

bool CSkinModel::AddInfos(const char* id, IConstCurveInfo& info) {
    // Stops at the first refusal: if "x_info" is taken, "y_info" isn't tried.
    return AddInfo(id, ".x_info", info.GetXInfo()) && AddInfo(id, ".y_info", info.GetYInfo());
}

bool CSkinModel::AddInfos(const char* id, IConstSurfaceInfo& info) {
    return AddInfo(id, ".x_info", info.GetXInfo()) && AddInfo(id, ".y_info", info.GetYInfo()) &&
           AddInfo(id, ".z_info", info.GetZInfo());
}

// Publishes the default, minimum and maximum of a parameter as parameters of their own, as far as
// the flags ask for them. For "gain" with the name "Gain", RegisterMin adds "gain.min" with the
// name "Gain Min". Whether they can be written depends on the static type of the description.
template <class TInfo>
bool CSkinModel::AddLimits(const char* id, TInfo& info, int flags) {
    constexpr bool IsWritable = std::is_convertible_v<TInfo*, IParamInfo*>;
    using TOwner = std::conditional_t<IsWritable, IParamInfo, IConstParamInfo>;
    using TPublished = std::conditional_t<IsWritable, TParam::IWrapper, TParam::IConstWrapper>;
    // One row for each limit, so that the loop below treats them alike. The setters are used only
    // if the description is writable.
    const struct {
        int flag;
        const char* suffix;
        const char* title;
        float (IConstParamInfo::*get)() const;
        void (IParamInfo::*set)(float);
    } limits[] = {
        {RegisterDefault, ".default", " Default", &IConstParamInfo::GetDefault, &IParamInfo::SetDefault},
        {RegisterMin, ".min", " Min", &IConstParamInfo::GetMin, &IParamInfo::SetMin},
        {RegisterMax, ".max", " Max", &IConstParamInfo::GetMax, &IParamInfo::SetMax},
    };
    bool result = true;
    for (const auto& limit : limits) {
        if (!(flags & limit.flag)) continue;
        const IConstParamInfo& source = info;
        // A copy, so that the new name and range don't change the object's own description.
        CParamInfo own(source);
        own.AssignName(Join(own.GetName(), limit.title).c_str());
        const float value = (source.*limit.get)();
        // The default of a limit is what it was at registration: a maximum of 12 that is later
        // moved to 6 goes back to 12 on a reset.
        own.SetDefault(value);
        std::unique_ptr<TPublished> param;
        if constexpr (IsWritable) {
            // A writable limit may go anywhere. It has to be lowest(), as min() is the smallest
            // positive normal float and would shut out zero and everything below it.
            own.SetMin(std::numeric_limits<float>::lowest());
            own.SetMax(std::numeric_limits<float>::max());
            param.reset(
                DataModel::TCaptureValueWrapper<TOwner, IConstParamInfo, CParamInfo, float, float>::Create(
                    info, own, limit.get, limit.set, nullptr, nullptr, &info.GetEventProvider()));
        } else {
            // A read-only minimum or maximum gets a range of just its value. With a range of -12
            // to 6 and a default of 0, ".min" gets -12 to -12 and ".max" 6 to 6, while ".default"
            // keeps -12 to 6.
            if (limit.flag != RegisterDefault) {
                own.SetMin(value);
                own.SetMax(value);
            }
            param.reset(
                DataModel::TConstCaptureValueWrapper<TOwner, IConstParamInfo, CParamInfo, float>::Create(
                    info, own, limit.get, &info.GetEventProvider()));
        }
        // param still owns the object here, so a refused one is deleted at the end of this round.
        // The remaining limits are tried all the same, but the result stays false.
        if (!objects_.Add(Join(id, limit.suffix).c_str(), CreateEntry<TParam>(param.get()), true)) {
            result = false;
            continue;
        }
        // It listens to the description, which may go before the model does.
        disconnectables_.push_back(param.get());
        // Released only now that the entry and the list have their pointers; from here on the
        // model owns it.
        Adopt(param.release());
    }
    return result;
}

// This and the methods below differ only in the declared type of the object, from which Register
// derives the interfaces, the lists and the limits. Changing such a type changes what happens to
// the object.
bool CSkinModel::AddParam(const char* id, DataModel::Objects::CCaptureParam* param, int flags, bool owned) {
    return Register<TParam>(id, param, flags, owned);
}

bool CSkinModel::AddParamDisconnectOnReset(const char* id, TParam::IWrapper* param, int flags, bool owned) {
    return Register<TParam>(id, param, flags, owned);
}

// IProxy is one of the types that Register puts into proxies_, so SetState updates this parameter
// before it sets anything.
bool CSkinModel::AddParamResetOnLoad(const char* id, TParam::IProxy* param, int flags, bool owned) {
    return Register<TParam>(id, param, flags, owned);
}

bool CSkinModel::AddTimedParam(const char* id, TParam::ITimerProxy* param, int flags, bool owned) {
    return Register<TParam>(id, param, flags, owned);
}

// The entry gets no writable interface, and it is left to the description's type whether the
// limits can be written.
bool CSkinModel::AddConstParam(const char* id, TParam::IConst* param, int flags, bool owned) {
    return Register<TParam>(id, param, flags, owned);
}

bool CSkinModel::AddConstParamDisconnectOnReset(const char* id, TParam::IConstWrapper* param, int flags,
                                                bool owned) {
    return Register<TParam>(id, param, flags, owned);
}

bool CSkinModel::AddConstParamResetOnLoad(const char* id, TParam::IConstProxy* param, int flags, bool owned) {
    return Register<TParam>(id, param, flags, owned);
}

bool CSkinModel::AddTimedConstParam(const char* id, TParam::IConstTimerProxy* param, int flags, bool owned) {
    return Register<TParam>(id, param, flags, owned);
}

// The limit flags have no effect on curves, nor on surfaces and texts: Register publishes limits
// for parameters alone. RegisterInfo adds "id.x_info" and "id.y_info".
bool CSkinModel::AddCurve(const char* id, TCurve::I* curve, int flags, bool owned) {
    return Register<TCurve>(id, curve, flags, owned);
}

bool CSkinModel::AddCurveResetOnLoad(const char* id, TCurve::IProxy* curve, int flags, bool owned) {
    return Register<TCurve>(id, curve, flags, owned);
}

bool CSkinModel::AddConstCurve(const char* id, TCurve::IConst* curve, int flags, bool owned) {
    return Register<TCurve>(id, curve, flags, owned);
}

bool CSkinModel::AddConstCurveDisconnectOnReset(const char* id, TCurve::IConstWrapper* curve, int flags,
                                                bool owned) {
    return Register<TCurve>(id, curve, flags, owned);
}

bool CSkinModel::AddConstCurveResetOnLoad(const char* id, TCurve::IConstProxy* curve, int flags, bool owned) {
    return Register<TCurve>(id, curve, flags, owned);
}

bool CSkinModel::AddTimedConstCurve(const char* id, TCurve::IConstTimerProxy* curve, int flags, bool owned) {
    return Register<TCurve>(id, curve, flags, owned);
}

// Of the flags, only RegisterObject adds an entry for a text. Any other flag alone still keeps the
// object from being deleted at once.
bool CSkinModel::AddString(const char* id, TString::I* text, int flags, bool owned) {
    return Register<TString>(id, text, flags, owned);
}

bool CSkinModel::AddStringDisconnectOnReset(const char* id, TString::IWrapper* text, int flags, bool owned) {
    return Register<TString>(id, text, flags, owned);
}

bool CSkinModel::AddStringResetOnLoad(const char* id, TString::IProxy* text, int flags, bool owned) {
    return Register<TString>(id, text, flags, owned);
}

bool CSkinModel::AddConstString(const char* id, TString::IConst* text, int flags, bool owned) {
    return Register<TString>(id, text, flags, owned);
}

bool CSkinModel::AddConstStringDisconnectOnReset(const char* id, TString::IConstWrapper* text, int flags,
                                                 bool owned) {
    return Register<TString>(id, text, flags, owned);
}

bool CSkinModel::AddConstStringResetOnLoad(const char* id, TString::IConstProxy* text, int flags,
                                           bool owned) {
    return Register<TString>(id, text, flags, owned);
}

bool CSkinModel::AddTimedConstString(const char* id, TString::IConstTimerProxy* text, int flags, bool owned) {
    return Register<TString>(id, text, flags, owned);
}

// RegisterInfo adds three descriptions here, one for each axis.
bool CSkinModel::AddSurfaceResetOnLoad(const char* id, TSurface::IProxy* surface, int flags, bool owned) {
    return Register<TSurface>(id, surface, flags, owned);
}

bool CSkinModel::AddConstSurface(const char* id, TSurface::IConst* surface, int flags, bool owned) {
    return Register<TSurface>(id, surface, flags, owned);
}

bool CSkinModel::AddConstSurfaceDisconnectOnReset(const char* id, TSurface::IConstWrapper* surface, int flags,
                                                  bool owned) {
    return Register<TSurface>(id, surface, flags, owned);
}

bool CSkinModel::AddConstSurfaceResetOnLoad(const char* id, TSurface::IConstProxy* surface, int flags,
                                            bool owned) {
    return Register<TSurface>(id, surface, flags, owned);
}

bool CSkinModel::AddTimedConstSurface(const char* id, TSurface::IConstTimerProxy* surface, int flags,
                                      bool owned) {
    return Register<TSurface>(id, surface, flags, owned);
}

// Has no flags, so the action is always offered to the dictionary. It is adopted first and stays
// owned if its identifier is refused.
bool CSkinModel::AddAction(const char* id, IConstAction* action, bool owned) {
    auto* entry = new Runtime::CDynamicObject;
    AddMember(*entry, action);
    if (owned) Adopt(action);
    return objects_.Add(id, entry, true);
}

// Unlike an owned object in Register, a refused collection isn't noted for disconnecting, though
// it is still adopted.
bool CSkinModel::AddConstCollection(const char* id, DataModel::IConstCollection* collection, bool owned) {
    auto* entry = new Runtime::CDynamicObject;
    AddMember(*entry, collection);
    if (owned) Adopt(collection);
    if (!objects_.Add(id, entry, true)) return false;
    disconnectables_.push_back(collection);
    return true;
}

// Enters the collection under both interfaces, since members are looked up by ClassId. GetState
// and SetState ask for ICollection, so the count of one that came through AddConstCollection is
// neither saved nor restored.
bool CSkinModel::AddCollection(const char* id, DataModel::ICollection* collection, bool owned) {
    auto* entry = new Runtime::CDynamicObject;
    AddMember<DataModel::IConstCollection>(*entry, collection);
    AddMember(*entry, collection);
    if (owned) Adopt(collection);
    if (!objects_.Add(id, entry, true)) return false;
    disconnectables_.push_back(collection);
    return true;
}

// Has no identifier and can't be refused. An object that isn't owned has to stay valid for as long
// as the model keeps the pointer.
void CSkinModel::AddPausable(DataModel::IDisconnectAndPause* object, bool owned) {
    pausables_.push_back(object);
    if (owned) Adopt(object);
}

void CSkinModel::AddDisconnectable(Core::IDisconnect* object, bool owned) {
    disconnectables_.push_back(object);
    if (owned) Adopt(object);
}

} // namespace Korvo::SkinEngine
