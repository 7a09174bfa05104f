/*
 * Collects the values of a model's persistent objects, streams them and puts them back into the
 * same or another model. Setting a value may make objects come or go, so SetState queues the
 * values and looks for each object only when its turn comes. Counts go first, then defaults for
 * what the state doesn't name, then the values, all of it paused; further rounds serve what links
 * bring afterwards. FindOthers and TakeOver carry along values for which the present model has no
 * object.
 */
#include "Korvo/SkinEngine/Model/CSkinModelState.h"

#include "Korvo/Serialization/TStdContainerSerializer.h"
#include "Korvo/SkinEngine/Collections/CItemLimits.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <unordered_set>

namespace Korvo::SkinEngine {

using namespace DataModel::Objects;

namespace {

constexpr int StateVersion = 2;
// GetState appends it; FindOthers and SetState cut it off again to get from "bands.count" to
// "bands". It is part of saved states, so another text would make their counts unusable.
constexpr char CountSuffix[] = ".count";
// Also bounds the rounds for cut values. Without it, objects that keep changing each other could
// hold SetState forever.
constexpr int MaxFurtherRounds = 16; // collections that follow objects in each other's items

// The list is complete before anybody works with it: SetDefaults sets values on the way, and that
// may add or remove entries, which a running iterator might not survive.
std::vector<Core::CCharString> GetIds(const ISkinDynamicObjectsDictionary& objects) {
    std::vector<Core::CCharString> ids;
    const std::unique_ptr<Containers::IConstValueIterator<const char*>> id(objects.CreateIdIterator());
    for (id->First(); !id->IsEnd(); id->Next())
        ids.emplace_back(id->GetValue());
    return ids;
}

// Null if the object lacks the interface. The cast relies on the member having been stored as I*
// under the same ClassId.
template <class I>
I* GetMember(Runtime::IDynamicObject& object) {
    return static_cast<I*>(object.GetMember(I::ClassId()));
}

// Saved values, each of which is set once its object exists: every change may make others come or go, such as
// the items of a collection.
class CWaitingValues {
public:
    explicit CWaitingValues(const ISkinDynamicObjectsDictionary& objects) : objects_(objects) {}

    // The type is hidden behind void* so that all kinds fit into one list. The cast back is right
    // because interfaceId comes from the same I.
    template <class I, class TSet>
    void Add(const char* id, TSet set) {
        waiting_.push_back({id, I::ClassId(), [set](void* object) { set(*static_cast<I*>(object)); }});
    }
    bool HasFound() const {
        return std::any_of(waiting_.begin(), waiting_.end(),
                           [this](const SValue& value) { return Find(value) != nullptr; });
    }
    // Goes through the list until a pass sets nothing, because each value may bring the object of
    // another. The extra 1 makes the first pass run. With 3 waiting and 1 set, 3 differs from 2
    // and another pass follows; if that one sets nothing, 2 equals 2 and the loop ends.
    void SetFound() {
        for (std::size_t before = waiting_.size() + 1; before != waiting_.size();) {
            before = waiting_.size();
            std::vector<SValue> missing;
            for (SValue& value : waiting_) {
                // Looked up right before use and never kept, since the value set just before may
                // have removed the object.
                if (void* object = Find(value))
                    value.set(object);
                else
                    missing.push_back(std::move(value));
            }
            // What is missing keeps its order, so the second setting of a parameter still comes
            // after the first ones.
            waiting_ = std::move(missing);
        }
    }

private:
    struct SValue {
        Core::CCharString id;
        const char* interfaceId;
        std::function<void(void*)> set;
    };
    void* Find(const SValue& value) const {
        Runtime::IDynamicObject* object = objects_.Find(value.id);
        return object ? object->GetMember(value.interfaceId) : nullptr;
    }

    const ISkinDynamicObjectsDictionary& objects_;
    std::vector<SValue> waiting_;
};

// Saved values that a limit has cut. It may be one that follows another value, which the links bring only
// afterwards.
class CCutValues {
public:
    explicit CCutValues(const ISkinDynamicObjectsDictionary& objects) : objects_(objects) {}

    // Parameters that took their value as saved aren't noted, so an empty list ends the later
    // rounds at once.
    void Add(const char* id, float saved, float value) {
        if (value != saved) cut_.push_back({id, saved, value});
    }
    // Whether some of them came nearer. One that was changed since has got its value from a link.
    bool SetAgain() {
        bool hasChanged = false;
        for (SValue& cut : cut_) {
            Runtime::IDynamicObject* object = objects_.Find(cut.id);
            auto* param = object ? GetMember<ICaptureParam>(*object) : nullptr;
            if (!param || param->GetValue() != cut.value) continue;
            param->SetValue(cut.saved);
            // Say 10 was saved and a maximum of 4 cut it to 4. Once a link has raised the maximum
            // to 8, setting 10 gives 8, which counts as a change. The next round gives 8 again,
            // and the rounds end.
            hasChanged |= param->GetValue() != cut.value;
            cut.value = param->GetValue();
        }
        return hasChanged;
    }

private:
    struct SValue {
        Core::CCharString id;
        float saved, value;
    };
    const ISkinDynamicObjectsDictionary& objects_;
    std::vector<SValue> cut_;
};

template <class TList>
bool WriteList(Serialization::IWriteDataStream& stream, const char* key, const char* prefix,
               const TList& list) {
    return stream.WriteObject(key, Serialization::TStdContainerSerializer<TList>(prefix, list));
}

template <class TList>
bool ReadList(const Serialization::IReadDataStream& stream, const char* key, const char* prefix,
              TList& list) {
    Serialization::TStdContainerDeSerializer<TList> reader(prefix, list);
    return stream.ReadObject(key, reader);
}

} // namespace

void CSkinModel::CState::Clear() {
    params_.clear();
    curves_.clear();
    surfaces_.clear();
    strings_.clear();
    counts_.clear();
}

bool CSkinModel::CState::Serialize(Serialization::IWriteDataStream& stream) const {
    bool result = stream.WriteInt("version", StateVersion);
    // With &= instead of && the remaining lists are written even if one fails.
    result &= WriteList(stream, "paramStates", "param", params_);
    result &= WriteList(stream, "curveStates", "curve", curves_);
    result &= WriteList(stream, "surfaceStates", "surface", surfaces_);
    result &= WriteList(stream, "stringStates", "string", strings_);
    result &= WriteList(stream, "collectionCountStates", "collection", counts_);
    return result;
}

bool CSkinModel::CState::DeSerialize(const Serialization::IReadDataStream& stream) {
    Clear();
    int version = 0; // the oldest states don't say theirs
    stream.ReadInt("version", version);
    bool result = ReadList(stream, "paramStates", "param", params_);
    result &= ReadList(stream, "curveStates", "curve", curves_);
    result &= ReadList(stream, "surfaceStates", "surface", surfaces_);
    result &= ReadList(stream, "stringStates", "string", strings_);
    // Older states have no such list, and asking for it would make them look damaged.
    if (version >= 2) result &= ReadList(stream, "collectionCountStates", "collection", counts_);
    return result;
}

// An object of the right name but another kind counts as missing too. The names come back as they
// were saved, with ".count" for collections, which is how TakeOver compares them.
CSkinModel::CState::TNames CSkinModel::CState::FindOthers(const CSkinModel& model) const {
    TNames names;
    const auto add = [&](const auto& list, const char* interfaceId, std::size_t suffix = 0) {
        for (const auto& entry : list) {
            // "bands.count" has 11 characters, less 6 for the suffix leaves "bands". For a name
            // shorter than the suffix, std::min keeps the unsigned subtraction from wrapping round
            // and gives an empty identifier.
            const std::string id(entry.GetName());
            Runtime::IDynamicObject* object = model.GetPersistentObjects().Find(
                id.substr(0, id.size() - std::min(suffix, id.size())).c_str());
            if (!object || !object->GetMember(interfaceId)) names.insert(entry.GetName());
        }
    };
    add(params_, ICaptureParam::ClassId());
    add(curves_, ICaptureCurve::ClassId());
    add(surfaces_, ICaptureSurface::ClassId());
    add(strings_, IConstCaptureString::ClassId());
    add(counts_, DataModel::ICollection::ClassId(), std::strlen(CountSuffix));
    return names;
}

// Values that are already here count as the newer ones and stay; their namesakes remain in the
// other state.
void CSkinModel::CState::TakeOver(CState& state, const TNames& names) {
    const auto take = [&names](auto& list, auto& source) {
        TNames known;
        for (const auto& entry : list)
            known.insert(entry.GetName());
        for (auto next = source.begin(); next != source.end();) {
            // The iterator has to move on before the splice, since afterwards this entry belongs
            // to the other list.
            const auto entry = next++;
            if (names.count(entry->GetName()) && !known.count(entry->GetName()))
                list.splice(list.end(), source, entry);
        }
    };
    take(params_, state.params_);
    take(curves_, state.curves_);
    take(surfaces_, state.surfaces_);
    take(strings_, state.strings_);
    take(counts_, state.counts_);
}

// An object goes into the list of each interface that it offers, so one can be saved in several.
// Curves and surfaces are cloned, so the state doesn't depend on the model's objects.
void CSkinModel::GetState(CState& state) const {
    state.Clear();
    for (const Core::CCharString& id : GetIds(persistent_)) {
        Runtime::IDynamicObject& object = *persistent_.Find(id);
        if (const auto* collection = GetMember<DataModel::ICollection>(object)) {
            Core::CCharString name(id);
            name.Append(CountSuffix, false);
            state.counts_.emplace_back(name, collection->GetCount());
        }
        if (const auto* param = GetMember<ICaptureParam>(object))
            state.params_.emplace_back(id, param->GetValue());
        if (const auto* curve = GetMember<ICaptureCurve>(object))
            state.curves_.emplace_back(id, curve->GetValue().Clone());
        if (const auto* surface = GetMember<ICaptureSurface>(object))
            state.surfaces_.emplace_back(id, surface->GetValue().Clone());
        if (const auto* text = GetMember<IConstCaptureString>(object))
            state.strings_.emplace_back(id, text->GetValue());
    }
}

// The queued functions refer to the entries of the state, which therefore must not change or go
// before this returns.
void CSkinModel::SetState(const CState& state) {
    const CItemLimits limits;
    CWaitingValues counts(persistent_), values(persistent_);
    for (const auto& saved : state.counts_) {
        Core::CCharString id(saved.GetName());
        id.Truncate(std::max(0, id.GetLength() - static_cast<int>(std::strlen(CountSuffix))), false);
        counts.Add<DataModel::ICollection>(id, [&saved](DataModel::ICollection& collection) {
            if (collection.GetCount() != saved.GetValue()) collection.SetCount(saved.GetValue());
        });
    }
    // Twice, since the range that a value needs may come after it.
    CCutValues cutValues(persistent_);
    for (const bool isAgain : {false, true})
        for (const auto& saved : state.params_)
            if (std::isfinite(saved.GetValue()))
                values.Add<ICaptureParam>(saved.GetName(), [&, isAgain](ICaptureParam& param) {
                    // isAgain is copied because the loop's variable is gone when this runs. A cut
                    // is noted only the second time: the first may be due to nothing but the
                    // order, as when 8 is cut to 5 and the maximum of 10 is set after it.
                    if (!isAgain || param.GetValue() != saved.GetValue()) param.SetValue(saved.GetValue());
                    if (isAgain) cutValues.Add(saved.GetName(), saved.GetValue(), param.GetValue());
                });
    for (const auto& saved : state.curves_)
        if (saved.GetObject())
            values.Add<ICaptureCurve>(saved.GetName(),
                                      [&saved](ICaptureCurve& curve) { curve.SetValue(*saved.GetObject()); });
    for (const auto& saved : state.surfaces_)
        if (saved.GetObject())
            values.Add<ICaptureSurface>(saved.GetName(), [&saved](ICaptureSurface& surface) {
                surface.SetValue(*saved.GetObject());
            });
    // GetState saves texts by their read-only interface, but here the writable one is needed. A
    // text without it just stays waiting, and HasFound doesn't count it.
    for (const auto& saved : state.strings_)
        values.Add<ICaptureString>(saved.GetName(),
                                   [&saved](ICaptureString& text) { text.SetValue(saved.GetValue()); });

    Enable(false);
    SetPause(true);
    // An index, unlike an iterator, stays valid if an update makes proxies_ grow.
    for (std::size_t i = 0; i < proxies_.size(); ++i)
        proxies_[i]->UpdateValue();
    counts.SetFound();
    // After the counts, so that new items get their defaults too, and before the values, so that a
    // default can't overwrite what was saved.
    SetDefaults(state);
    values.SetFound();
    SetPause(false);
    // A collection whose count follows another object has its items only now.
    for (int i = 0; i < MaxFurtherRounds && (counts.HasFound() || values.HasFound()); ++i) {
        // Only values whose object exists lead to another round, so names from a different skin
        // cost nothing.
        SetPause(true);
        counts.SetFound();
        values.SetFound();
        SetPause(false);
    }
    // Not paused, so that links can pass on each change before the next try. SetAgain does all the
    // work.
    for (int i = 0; i < MaxFurtherRounds && cutValues.SetAgain(); ++i) {
    }
    Enable(true);
}

void CSkinModel::SetDefaults(const CState& state) {
    std::unordered_set<Core::CCharString, Containers::CNameHash, Core::CCharStringEquals> saved;
    const auto add = [&saved](const auto& list) {
        for (const auto& element : list)
            saved.insert(element.GetName());
    };
    for (const auto& param : state.params_)
        if (std::isfinite(param.GetValue())) saved.insert(param.GetName()); // anything else is damage
    add(state.curves_);
    add(state.surfaces_);
    add(state.strings_);
    // These names end in ".count": a persistent object of exactly that name is spared, while the
    // collection itself isn't. Its count isn't reset below in any case.
    add(state.counts_);
    for (const Core::CCharString& id : GetIds(persistent_)) {
        // Looked up again for each identifier, as an earlier default may have removed the object.
        Runtime::IDynamicObject* object = saved.count(id) ? nullptr : persistent_.Find(id);
        if (!object) continue;
        if (auto* param = GetMember<ICaptureParam>(*object)) param->SetValue(param->GetInfo().GetDefault());
        // Without a default curve the present one stays. Surfaces aren't reset at all.
        if (auto* curve = GetMember<ICaptureCurve>(*object))
            if (const Math::IFunction* function = curve->GetInfo().GetDefaultCurve())
                curve->SetValue(*function);
        if (auto* text = GetMember<ICaptureString>(*object)) text->SetValue(text->GetInfo().GetDefault());
    }
}

bool CSkinModel::Serialize(Serialization::IWriteDataStream& stream) const {
    CState state;
    GetState(state);
    return stream.WriteObject("state", state);
}

// The state is read completely before the model is touched, so a failed read leaves the model as
// it was.
bool CSkinModel::DeSerialize(const Serialization::IReadDataStream& stream) {
    CState state;
    if (!stream.ReadObject("state", state)) return false;
    SetState(state);
    return true;
}

} // namespace Korvo::SkinEngine
