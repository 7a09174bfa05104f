#include "Korvo/SkinEngine/Model/CSkinModel.h"

#include "Korvo/SkinEngine/Model/ModelLookups.h"

namespace Korvo::SkinEngine {

using namespace DataModel::Objects;

CSkinModel::CSkinModel(System::ITimerProvider* timers, System::IThreadInvoker* invoker,
                       Core::IMessageLog* log)
    : timers_(timers), invoker_(invoker), objects_(log) {
    const CParamInfo unknown("?", EParamType::Float, 0, 0, 0, "?", "");
    notFoundParam_.GetInfo().CopyFrom(unknown);
    notFoundParam_.GetInfo().SetComment("Parameter not found");
    notFoundCurve_.GetInfo().CopyFrom(CCurveInfo("?", unknown, unknown));
    notFoundCurve_.GetInfo().SetComment("Curve not found");
    CSurfaceInfo& surface = notFoundSurface_.GetInfo();
    for (CParamInfo* axis : {surface.GetXInfo(), surface.GetYInfo(), surface.GetZInfo()})
        axis->CopyFrom(unknown);
    surface.SetName("?");
    surface.SetComment("Surface not found");
    notFoundString_.GetInfo().SetName("?");
    notFoundString_.GetInfo().SetComment("String not found");
    notFoundString_.SetValue("?");
    notFoundAction_.GetInfo().SetName("?");
    notFoundAction_.GetInfo().SetComment("Action not found");
}

CSkinModel::~CSkinModel() { CSkinModel::DeleteAll(); }

void CSkinModel::Reset() {
    Enable(false);
    reports_.clear();
    // Whatever is cut off may still make others change.
    for (std::size_t i = 0; i < disconnectables_.size(); ++i)
        disconnectables_[i]->Disconnect();
    for (std::size_t i = 0; i < pausables_.size(); ++i)
        pausables_[i]->Disconnect();
    disconnectables_.clear();
    pausables_.clear();
    proxies_.clear();
}

void CSkinModel::DeleteAll() {
    Reset();
    exposed_.Clear();
    persistent_.Clear();
    objects_.Clear();
    // Later objects may listen to earlier ones.
    while (!adopted_.empty()) {
        const std::unique_ptr<Core::IDestroy> last = std::move(adopted_.back());
        adopted_.pop_back();
    }
}

void CSkinModel::SetPause(bool paused) {
    for (std::size_t i = 0; i < pausables_.size(); ++i)
        pausables_[i]->SetPause(paused);
}

// Persistence and exposure.

namespace {

// What tells that the object's saved value has changed; null when nothing does.
Core::IEventProvider* GetChanges(Runtime::IDynamicObject& object) {
    if (void* value = object.GetMember(Core::IValueChangedEventProvider::ClassId()))
        return &static_cast<Core::IValueChangedEventProvider*>(value)->GetValueChangedEventProvider();
    if (void* collection = object.GetMember(DataModel::ICollection::ClassId()))
        return &static_cast<DataModel::ICollection*>(collection)->GetCountChangedEvents();
    return nullptr;
}

} // namespace

bool CSkinModel::MakePersistent(const char* id, bool alsoFirst) {
    Runtime::IDynamicObject* object = objects_.Find(id);
    if (!object || !persistent_.Add(id, object, false)) return false;
    if (Core::IEventProvider* changes = GetChanges(*object)) {
        using CReport = CoreUtilities::CCallbackHelper;
        reports_.emplace(object, std::make_unique<CReport>(*changes, persistentChanged_));
        if (alsoFirst) reports_.emplace(object, std::make_unique<CReport>(*changes, markedChanged_));
    }
    return true;
}

bool CSkinModel::Expose(const char* id) {
    Runtime::IDynamicObject* object = objects_.Find(id);
    return object && exposed_.Add(id, object, false);
}

void CSkinModel::RemoveObject(const char* id) {
    reports_.erase(objects_.Find(id));
    exposed_.Remove(id);
    persistent_.Remove(id);
    objects_.Remove(id);
}

} // namespace Korvo::SkinEngine
