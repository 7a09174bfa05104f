// The registry behind ISkinModel. Owners reset and empty it, and save and apply the values of its persistent
// objects.
#pragma once

#include "Korvo/Core/CEnable.h"
#include "Korvo/CoreUtilities/CCallbackHelper.h"
#include "Korvo/DataModel/Objects/CAction.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/Objects/CCaptureSurface.h"
#include "Korvo/SkinEngine/Model/CDynamicObjectsDictionary.h"
#include "Korvo/SkinEngine/Model/CModelConnections.h"
#include "Korvo/SkinEngine/Model/CSkinModelExposure.h"
#include "Korvo/SkinEngine/Model/ISkinModel.h"

#include <unordered_map>
#include <vector>

namespace Korvo::SkinEngine {

class CSkinModel : public virtual ISkinModel {
public:
    class CState; // see CSkinModelState.h

    // None is owned. The log gets the messages about wrong identifiers; it and the timers may be missing.
    CSkinModel(System::ITimerProvider* timers, System::IThreadInvoker* invoker, Core::IMessageLog* log);
    ~CSkinModel() override;
    CSkinModel(const CSkinModel&) = delete;
    CSkinModel& operator=(const CSkinModel&) = delete;

    // Cuts everything off that reacts to anything. The objects stay until DeleteAll.
    virtual void Reset();
    virtual void DeleteAll();

    // Links and items of collections don't react while they are paused.
    void SetPause(bool paused);

    void GetState(CState& state) const;
    void SetState(const CState& state);
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    bool IsEnabled() const override { return enable_.IsEnabled(); }
    Core::IEventProvider& GetEnabledEventProvider() override { return enable_.GetEnabledEventProvider(); }
    void Enable(bool enabled) override { enable_.Enable(enabled); }

    const char* GetName() const override { return name_; }
    void SetName(const char* name) override { name_ = name; }
    TParam::I* GetNotFoundParam() override { return &notFoundParam_; }
    TCurve::I* GetNotFoundCurve() override { return &notFoundCurve_; }
    TString::I* GetNotFoundString() override { return &notFoundString_; }
    TSurface::I* GetNotFoundSurface() override { return &notFoundSurface_; }
    DataModel::Objects::IConstAction* GetNotFoundAction() override { return &notFoundAction_; }
    System::ITimerProvider* GetTimerProvider() override { return timers_; }
    System::IThreadInvoker* GetThreadInvoker() override { return invoker_; }

    bool AddParam(const char* id, DataModel::Objects::CCaptureParam* param, int flags, bool owned) override;
    bool AddParamDisconnectOnReset(const char* id, TParam::IWrapper* param, int flags, bool owned) override;
    bool AddParamResetOnLoad(const char* id, TParam::IProxy* param, int flags, bool owned) override;
    bool AddTimedParam(const char* id, TParam::ITimerProxy* param, int flags, bool owned) override;
    bool AddConstParam(const char* id, TParam::IConst* param, int flags, bool owned) override;
    bool AddConstParamDisconnectOnReset(const char* id, TParam::IConstWrapper* param, int flags,
                                        bool owned) override;
    bool AddConstParamResetOnLoad(const char* id, TParam::IConstProxy* param, int flags, bool owned) override;
    bool AddTimedConstParam(const char* id, TParam::IConstTimerProxy* param, int flags, bool owned) override;
    bool AddCurve(const char* id, TCurve::I* curve, int flags, bool owned) override;
    bool AddCurveResetOnLoad(const char* id, TCurve::IProxy* curve, int flags, bool owned) override;
    bool AddConstCurve(const char* id, TCurve::IConst* curve, int flags, bool owned) override;
    bool AddConstCurveDisconnectOnReset(const char* id, TCurve::IConstWrapper* curve, int flags,
                                        bool owned) override;
    bool AddConstCurveResetOnLoad(const char* id, TCurve::IConstProxy* curve, int flags, bool owned) override;
    bool AddTimedConstCurve(const char* id, TCurve::IConstTimerProxy* curve, int flags, bool owned) override;
    bool AddString(const char* id, TString::I* text, int flags, bool owned) override;
    bool AddStringDisconnectOnReset(const char* id, TString::IWrapper* text, int flags, bool owned) override;
    bool AddStringResetOnLoad(const char* id, TString::IProxy* text, int flags, bool owned) override;
    bool AddConstString(const char* id, TString::IConst* text, int flags, bool owned) override;
    bool AddConstStringDisconnectOnReset(const char* id, TString::IConstWrapper* text, int flags,
                                         bool owned) override;
    bool AddConstStringResetOnLoad(const char* id, TString::IConstProxy* text, int flags,
                                   bool owned) override;
    bool AddTimedConstString(const char* id, TString::IConstTimerProxy* text, int flags, bool owned) override;
    bool AddSurfaceResetOnLoad(const char* id, TSurface::IProxy* surface, int flags, bool owned) override;
    bool AddConstSurface(const char* id, TSurface::IConst* surface, int flags, bool owned) override;
    bool AddConstSurfaceDisconnectOnReset(const char* id, TSurface::IConstWrapper* surface, int flags,
                                          bool owned) override;
    bool AddConstSurfaceResetOnLoad(const char* id, TSurface::IConstProxy* surface, int flags,
                                    bool owned) override;
    bool AddTimedConstSurface(const char* id, TSurface::IConstTimerProxy* surface, int flags,
                              bool owned) override;
    bool AddAction(const char* id, DataModel::Objects::IConstAction* action, bool owned) override;
    bool AddConstCollection(const char* id, DataModel::IConstCollection* collection, bool owned) override;
    bool AddCollection(const char* id, DataModel::ICollection* collection, bool owned) override;
    void AddPausable(DataModel::IDisconnectAndPause* object, bool owned) override;
    void AddDisconnectable(Core::IDisconnect* object, bool owned) override;
    void AdoptObject(Core::IDestroy* object) override { adopted_.emplace_back(object); }

    ISkinModelExposure* GetExposure() override { return &exposure_; }
    bool MakePersistent(const char* id, bool alsoFirst) override;
    bool Expose(const char* id) override;
    const ISkinDynamicObjectsDictionary& GetExposedObjects() const override { return exposed_; }
    ISkinDynamicObjectsDictionary& GetExposedObjects() override { return exposed_; }
    const ISkinDynamicObjectsDictionary& GetPersistentObjects() const override { return persistent_; }
    ISkinDynamicObjectsDictionary& GetPersistentObjects() override { return persistent_; }
    const ISkinDynamicObjectsDictionary& GetObjects() const override { return objects_; }
    ISkinDynamicObjectsDictionary& GetObjects() override { return objects_; }
    void RemoveObject(const char* id) override;
    Core::IEventProvider& GetSecondEventProvider() override { return persistentChanged_; }
    Core::IEventProvider& GetFirstEventProvider() override { return markedChanged_; }
    CModelConnections& GetConnections() override { return connections_; }

private:
    // TKind is one of TParam, TCurve, TSurface and TString, TObject the form that is registered.
    template <class TKind, class TObject>
    bool Register(const char* id, TObject* object, int flags, bool owned);
    bool AddInfos(const char* id, DataModel::Objects::IConstParamInfo& info);
    bool AddInfos(const char* id, DataModel::Objects::IConstCurveInfo& info);
    bool AddInfos(const char* id, DataModel::Objects::IConstSurfaceInfo& info);
    bool AddInfo(const char* id, const char* suffix, DataModel::Objects::IConstParamInfo* info);
    // A parameter that shows the default or a limit of another one, and sets it when the info is writable.
    template <class TInfo>
    bool AddLimits(const char* id, TInfo& info, int flags);
    template <class T>
    void Adopt(T* object);

    void SetDefaults(const CState& state); // of what the state doesn't mention

    System::ITimerProvider* timers_;
    System::IThreadInvoker* invoker_;
    Core::CCharString name_;
    Core::CEnable enable_{false};
    CSkinModelExposure exposure_;

    DataModel::Objects::CCaptureParam notFoundParam_;
    DataModel::Objects::CCaptureCurve notFoundCurve_;
    DataModel::Objects::CCaptureSurface notFoundSurface_;
    DataModel::Objects::CCaptureString notFoundString_;
    DataModel::Objects::CAction notFoundAction_{nullptr, false};

    Core::CEventProvider persistentChanged_;        // a persistent object's value has changed
    Core::CEventProvider markedChanged_;            // the same, for those that were marked for it
    CDynamicObjectsDictionary persistent_{nullptr}; // the entries of these two belong to the last one
    CDynamicObjectsDictionary exposed_{nullptr};
    CDynamicObjectsDictionary objects_;
    CModelConnections connections_{objects_};
    // What makes the persistent ones report to the events above.
    std::unordered_multimap<const Runtime::IDynamicObject*, std::unique_ptr<CoreUtilities::CCallbackHelper>>
        reports_;

    // Not owned.
    std::vector<DataModel::IDisconnectAndPause*> pausables_;
    std::vector<Core::IDisconnect*> disconnectables_;
    std::vector<DataModel::IProxyValueUpdate*> proxies_;

    std::vector<std::unique_ptr<Core::IDestroy>> adopted_; // deleted from the last to the first
};

} // namespace Korvo::SkinEngine
