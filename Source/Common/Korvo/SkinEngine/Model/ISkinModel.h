// The registry of the objects of one skin, one model file or one item of a collection: parameters, curves,
// surfaces, texts, actions and collections, each under an identifier. Whoever refers to an object by
// identifier finds it here (see ModelLookups.h).
//
//     auto* gain = new CCaptureParam;
//     model.AddParam("gain", gain, model.GetExposure()->GetParamFlags("gain"), true);
//     model.MakePersistent("gain", true);
//
// Used on the thread that owns it: the user-interface thread for a skin, the message loop's thread for the
// plug-in's model files. Objects that live on another thread are registered as proxies.
#pragma once

#include "Korvo/Core/IEnable.h"
#include "Korvo/Core/TOwnership.h"
#include "Korvo/DataModel/ICollection.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/IAction.h"
#include "Korvo/DataModel/Objects/Links/IDisconnectAndPause.h"
#include "Korvo/DataModel/Objects/Proxies/IProxyValueUpdate.h"
#include "Korvo/Serialization/ISerializable.h"
#include "Korvo/SkinEngine/Model/ISkinDynamicObjectsDictionary.h"
#include "Korvo/SkinEngine/Model/ISkinModelExposure.h"
#include "Korvo/System/IThreadInvoker.h"
#include "Korvo/System/ITimerProvider.h"

namespace Korvo::SkinEngine {

class CModelConnections;

// The forms in which objects of one kind are registered.
template <class T, class TInfo>
struct TModelObject {
    using IConst = DataModel::TIConstCaptureObject<T, TInfo>;
    using I = DataModel::TICaptureObject<T, TInfo>;
    using IConstWrapper = DataModel::TIConstCaptureObjectWrapper<T, TInfo>;
    using IWrapper = DataModel::TICaptureObjectWrapper<T, TInfo>;
    using IConstProxy = DataModel::TIConstCaptureObjectProxy<IConst>;
    using IProxy = DataModel::TICaptureObjectProxy<IConst, I>;
    using IConstTimerProxy = DataModel::TIConstCaptureObjectTimerProxy<IConst>;
    using ITimerProxy = DataModel::TICaptureObjectTimerProxy<IConst, I>;
};

class ISkinModel : public virtual Serialization::ISerializable, public virtual Core::IEnable {
public:
    using TParam = TModelObject<float, DataModel::Objects::IConstParamInfo>;
    using TCurve = TModelObject<const Math::IFunction&, DataModel::Objects::IConstCurveInfo>;
    using TSurface = TModelObject<const Math::IBinaryFunction&, DataModel::Objects::IConstSurfaceInfo>;
    using TString = TModelObject<const char*, DataModel::Objects::IConstStringInfo>;

    virtual const char* GetName() const = 0;
    virtual void SetName(const char* name) = 0;

    // Stand in for objects that don't exist. They live as long as the model.
    virtual TParam::I* GetNotFoundParam() = 0;
    virtual TCurve::I* GetNotFoundCurve() = 0;
    virtual TString::I* GetNotFoundString() = 0;
    virtual TSurface::I* GetNotFoundSurface() = 0;
    virtual DataModel::Objects::IConstAction* GetNotFoundAction() = 0;

    // For the objects that need them.
    virtual System::ITimerProvider* GetTimerProvider() = 0; // may be null
    virtual System::IThreadInvoker* GetThreadInvoker() = 0;

    // Registration. The flags (ERegistrationFlags) say what of the object is registered; 0 registers nothing.
    // An owned object is deleted with the model, or at once when the flags are 0. False when an identifier is
    // taken; the model owns the object all the same.
    //
    // DisconnectOnReset: is disconnected when the skin is unloaded. ResetOnLoad: publishes its latest value
    // before a saved state is applied. Timed: a refresh time can be set for it.
    virtual bool AddParam(const char* id, DataModel::Objects::CCaptureParam* param, int flags,
                          bool owned) = 0;
    virtual bool AddParamDisconnectOnReset(const char* id, TParam::IWrapper* param, int flags,
                                           bool owned) = 0;
    virtual bool AddParamResetOnLoad(const char* id, TParam::IProxy* param, int flags, bool owned) = 0;
    virtual bool AddTimedParam(const char* id, TParam::ITimerProxy* param, int flags, bool owned) = 0;
    virtual bool AddConstParam(const char* id, TParam::IConst* param, int flags, bool owned) = 0;
    virtual bool AddConstParamDisconnectOnReset(const char* id, TParam::IConstWrapper* param, int flags,
                                                bool owned) = 0;
    virtual bool AddConstParamResetOnLoad(const char* id, TParam::IConstProxy* param, int flags,
                                          bool owned) = 0;
    virtual bool AddTimedConstParam(const char* id, TParam::IConstTimerProxy* param, int flags,
                                    bool owned) = 0;

    virtual bool AddCurve(const char* id, TCurve::I* curve, int flags, bool owned) = 0;
    virtual bool AddCurveResetOnLoad(const char* id, TCurve::IProxy* curve, int flags, bool owned) = 0;
    virtual bool AddConstCurve(const char* id, TCurve::IConst* curve, int flags, bool owned) = 0;
    virtual bool AddConstCurveDisconnectOnReset(const char* id, TCurve::IConstWrapper* curve, int flags,
                                                bool owned) = 0;
    virtual bool AddConstCurveResetOnLoad(const char* id, TCurve::IConstProxy* curve, int flags,
                                          bool owned) = 0;
    virtual bool AddTimedConstCurve(const char* id, TCurve::IConstTimerProxy* curve, int flags,
                                    bool owned) = 0;

    virtual bool AddString(const char* id, TString::I* text, int flags, bool owned) = 0;
    virtual bool AddStringDisconnectOnReset(const char* id, TString::IWrapper* text, int flags,
                                            bool owned) = 0;
    virtual bool AddStringResetOnLoad(const char* id, TString::IProxy* text, int flags, bool owned) = 0;
    virtual bool AddConstString(const char* id, TString::IConst* text, int flags, bool owned) = 0;
    virtual bool AddConstStringDisconnectOnReset(const char* id, TString::IConstWrapper* text, int flags,
                                                 bool owned) = 0;
    virtual bool AddConstStringResetOnLoad(const char* id, TString::IConstProxy* text, int flags,
                                           bool owned) = 0;
    virtual bool AddTimedConstString(const char* id, TString::IConstTimerProxy* text, int flags,
                                     bool owned) = 0;

    virtual bool AddSurfaceResetOnLoad(const char* id, TSurface::IProxy* surface, int flags, bool owned) = 0;
    virtual bool AddConstSurface(const char* id, TSurface::IConst* surface, int flags, bool owned) = 0;
    virtual bool AddConstSurfaceDisconnectOnReset(const char* id, TSurface::IConstWrapper* surface, int flags,
                                                  bool owned) = 0;
    virtual bool AddConstSurfaceResetOnLoad(const char* id, TSurface::IConstProxy* surface, int flags,
                                            bool owned) = 0;
    virtual bool AddTimedConstSurface(const char* id, TSurface::IConstTimerProxy* surface, int flags,
                                      bool owned) = 0;

    virtual bool AddAction(const char* id, DataModel::Objects::IConstAction* action, bool owned) = 0;
    virtual bool AddConstCollection(const char* id, DataModel::IConstCollection* collection, bool owned) = 0;
    virtual bool AddCollection(const char* id, DataModel::ICollection* collection, bool owned) = 0;

    // Without an identifier. Both are disconnected when the model is reset; the first kind is paused while a
    // saved state is applied.
    virtual void AddPausable(DataModel::IDisconnectAndPause* object, bool owned) = 0;
    virtual void AddDisconnectable(Core::IDisconnect* object, bool owned) = 0;
    virtual void AdoptObject(Core::IDestroy* object) = 0; // deleted with the model

    virtual ISkinModelExposure* GetExposure() = 0;

    // Saves the object's value with the model's state. Its changes notify the second event provider, and the
    // first one as well when asked. False when it is unknown or persistent already.
    virtual bool MakePersistent(const char* id, bool alsoFirst) = 0;
    virtual bool Expose(const char* id) = 0; // to other models
    virtual const ISkinDynamicObjectsDictionary& GetExposedObjects() const = 0;
    virtual ISkinDynamicObjectsDictionary& GetExposedObjects() = 0;
    virtual const ISkinDynamicObjectsDictionary& GetPersistentObjects() const = 0;
    virtual ISkinDynamicObjectsDictionary& GetPersistentObjects() = 0;
    virtual const ISkinDynamicObjectsDictionary& GetObjects() const = 0;
    virtual ISkinDynamicObjectsDictionary& GetObjects() = 0;
    virtual void RemoveObject(const char* id) = 0; // forgets the identifier, never deletes the object

    virtual Core::IEventProvider& GetSecondEventProvider() = 0;
    virtual Core::IEventProvider& GetFirstEventProvider() = 0;

    virtual CModelConnections& GetConnections() = 0; // to this model's objects
};

} // namespace Korvo::SkinEngine
