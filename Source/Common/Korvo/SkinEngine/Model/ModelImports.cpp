/*
 * Brings the exposed objects of one model into another under prefixed names. Within one thread,
 * the target's dictionary receives the very objects. Across threads, CProxyImport finds the kind
 * of each object and registers a matching proxy, with flags that come from the filter. A failed
 * registration turns the result to false, but the loops go on to the remaining objects. Removal
 * works separately and goes by both the identifier and the address of the object.
 */
#include "Korvo/SkinEngine/Model/ModelImports.h"
#include "Korvo/DataModel/Objects/Proxies/TCaptureValueMTProxy.h"

#include <string>
#include <vector>

namespace Korvo::SkinEngine {

using namespace DataModel;

namespace {

// For "gain", a source called "plugin" gives "plugin.gain"; a source with an empty name gives
// plain "gain". The filter is asked with this full name, not with the source's own identifier.
std::string GetImportedName(const ISkinModel& source, const char* id) {
    const std::string model(source.GetName());
    return model.empty() ? id : model + "." + id;
}

// The copy of an object on the thread of another model.
template <class TKind>
struct TProxies;
// Takes a TModelObject apart to get back its T and TInfo, since ImportKind is told only the kind
// but has to name proxy classes that are built from both.
template <class T, class TInfo>
struct TProxies<TModelObject<T, TInfo>> {
    using CWritable = TCaptureValueMTProxy<T, TInfo>;
    using CConst = TConstCaptureValueMTProxy<T, TInfo>;
};

class CProxyImport {
public:
    CProxyImport(ISkinModel& target, ISkinModel& source, ISkinModelExposure* filter)
        : target_(target), source_(source), filter_(filter) {}

    // Tries the kinds in turn; the || chain stops at the first match, so an object gets one proxy
    // at most. Objects of none of these kinds are passed over and count as success, as do those
    // that the filter leaves out: `result` changes only when something is really added.
    bool Import(const char* id, Runtime::IDynamicObject& object) {
        const std::string text = GetImportedName(source_, id);
        const char* name = text.c_str();
        bool result = true;
        const auto isImported =
            ImportKind<ISkinModel::TSurface>(
                object, name, GetFlags(&ISkinModelExposure::GetSurfaceFlags, name),
                &ISkinModel::AddSurfaceResetOnLoad, &ISkinModel::AddConstSurfaceResetOnLoad, result) ||
            ImportKind<ISkinModel::TCurve>(object, name, GetFlags(&ISkinModelExposure::GetCurveFlags, name),
                                           &ISkinModel::AddCurveResetOnLoad,
                                           &ISkinModel::AddConstCurveResetOnLoad, result) ||
            ImportKind<ISkinModel::TParam>(object, name, GetFlags(&ISkinModelExposure::GetParamFlags, name),
                                           &ISkinModel::AddParamResetOnLoad,
                                           &ISkinModel::AddConstParamResetOnLoad, result) ||
            ImportKind<ISkinModel::TString>(object, name, !filter_ || filter_->IsExposed(name) ? AllFlags : 0,
                                            &ISkinModel::AddStringResetOnLoad,
                                            &ISkinModel::AddConstStringResetOnLoad, result);
        return !isImported || result;
    }

private:
    static constexpr int AllFlags = RegisterObject | RegisterInfo | RegisterDefault;

    // The query is a member pointer so that surfaces, curves and parameters share the same
    // fallback for a null filter.
    int GetFlags(int (ISkinModelExposure::*query)(const char*), const char* name) const {
        return filter_ ? (filter_->*query)(name) : AllFlags;
    }

    // Answers whether the object is of this kind.
    template <class TKind, class TAdd, class TAddConst>
    bool ImportKind(Runtime::IDynamicObject& object, const char* name, int flags, TAdd add,
                    TAddConst addConst, bool& result) {
        using TProxy = TProxies<TKind>;
        System::IThreadInvoker& owner = *target_.GetThreadInvoker();
        System::IThreadInvoker& sources = *source_.GetThreadInvoker();
        // Must come before the read-only test: what can be written answers to the read-only
        // interface too, and would otherwise end up as a proxy that can't be written.
        if (void* writable = object.GetMember(TKind::I::ClassId())) {
            // With flags of 0 no proxy is made, yet the answer is still true, because the kind is
            // settled and the other kinds needn't be tried.
            if (flags)
                result = (target_.*add)(name,
                                        new typename TProxy::CWritable(
                                            *static_cast<typename TKind::I*>(writable), owner, sources),
                                        flags, true);
            return true;
        }
        // Reached only by objects without the writable interface of this kind.
        void* readOnly = object.GetMember(TKind::IConst::ClassId());
        if (readOnly && flags)
            result = (target_.*addConst)(
                name,
                new typename TProxy::CConst(*static_cast<typename TKind::IConst*>(readOnly), owner, sources),
                flags, true);
        return readOnly;
    }

    ISkinModel& target_;
    ISkinModel& source_;
    ISkinModelExposure* filter_;
};

} // namespace

bool ImportExposedObjects(ISkinModel& target, ISkinModel& source, ISkinModelExposure* filter) {
    bool result = true;
    ForEachObject(source.GetExposedObjects(), [&](const char* id, Runtime::IDynamicObject& object) {
        const std::string name = GetImportedName(source, id);
        if (!filter || filter->GetCurveFlags(name.c_str()))
            result &= target.GetObjects().Add(name.c_str(), &object, false);
    });
    return result;
}

bool ImportModelObjects(ISkinModel& target, ISkinModel& source, ISkinModelExposure* filter) {
    CProxyImport import(target, source, filter);
    bool result = true;
    // `&=` keeps an earlier failure while still running each import; a short-circuiting && would
    // skip everything after the first taken name.
    ForEachObject(source.GetExposedObjects(), [&](const char* id, Runtime::IDynamicObject& object) {
        result &= import.Import(id, object);
    });
    return result;
}

void RemoveModelObjects(ISkinModel& from, ISkinModel& to) {
    // Removals make others let go of the objects, which may remove more of them.
    std::vector<std::string> ids;
    // Copies the identifiers first, because ForEachObject forbids changes to the dictionary that
    // it walks.
    ForEachObject(from.GetObjects(), [&ids](const char* id, Runtime::IDynamicObject&) { ids.push_back(id); });
    // Each object is looked up afresh, as an earlier removal may have taken it along; a null
    // result is skipped.
    for (const std::string& id : ids) {
        // The other model may have an object of its own under that identifier.
        const Runtime::IDynamicObject* object = from.GetObjects().Find(id.c_str());
        if (object && to.GetObjects().Find(id.c_str()) == object) to.RemoveObject(id.c_str());
    }
}

} // namespace Korvo::SkinEngine
