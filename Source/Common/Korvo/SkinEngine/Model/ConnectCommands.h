// Connections by identifier: an element's handler queues one for each object that the element refers to, and
// the end of MODEL executes them when all objects exist. An identifier that names nothing, or something of
// another kind, is reported by the lookup and stays unconnected for good.
//
//     factory.QueueLink(std::make_unique<TConnectCommand<CCaptureParamLink, IConstCaptureParam>>(
//         objects, link, &CCaptureParamLink::SetSource, "gain"));
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/ICommand.h"
#include "Korvo/Core/IConnect.h"
#include "Korvo/SkinEngine/Model/ModelLookups.h"

#include <functional>
#include <string>

namespace Korvo::SkinEngine {

class IConnectCommand : public virtual Core::TIReturnCommand<bool>, public virtual Core::IDisconnect {
public:
    // The dictionary's entry of the object that is connected, or null.
    virtual const Runtime::IDynamicObject* GetEntry() const = 0;
};

// What the commands share: Disconnect undoes what Execute has done. Neither the dictionary nor the target is
// owned.
template <class TObject>
class TConnectById : public IConnectCommand {
public:
    bool Execute() override {
        object_ = FindById<TObject>(id_, *objects_);
        if (!object_) return false;
        const Runtime::IDynamicObject* entry = objects_->Find(id_);
        if (!connect_(*object_)) {
            const std::string text = std::string(id_) + ": this object depends on the one that refers to it.";
            if (Core::IMessageLog* log = objects_->GetMessageLog()) log->Log(0, text.c_str(), 0);
            return false;
        }
        entry_ = entry;
        // What changed may have removed the object, before anybody knew of the connection.
        if (objects_->Find(id_) != entry) Disconnect();
        return true;
    }
    void Disconnect() override {
        if (!entry_) return;
        entry_ = nullptr;
        const auto disconnect = std::move(disconnect_); // what changes now may delete this command
        disconnect(*object_);
    }
    const Runtime::IDynamicObject* GetEntry() const override { return entry_; }

protected:
    TConnectById(ISkinDynamicObjectsDictionary* objects, const char* id,
                 std::function<bool(TObject&)> connect, std::function<void(TObject&)> disconnect)
        : objects_(objects), id_(id), connect_(std::move(connect)), disconnect_(std::move(disconnect)) {}

    const char* GetId() const { return id_; }

private:
    ISkinDynamicObjectsDictionary* objects_;
    Core::CCharString id_;
    std::function<bool(TObject&)> connect_;
    std::function<void(TObject&)> disconnect_;
    TObject* object_ = nullptr;
    const Runtime::IDynamicObject* entry_ = nullptr;
};

// For operations that take a pointer. Null undoes them, unless there is an operation for that.
template <class TTarget, class TObject>
class TConnectCommand : public TConnectById<TObject> {
public:
    using TOperation = void (TTarget::*)(TObject*);
    TConnectCommand(ISkinDynamicObjectsDictionary* objects, TTarget* target, TOperation connect,
                    const char* id, TOperation disconnect = nullptr)
        : TConnectById<TObject>(
              objects, id,
              [=](TObject& object) {
                  (target->*connect)(&object);
                  return true;
              },
              [=](TObject& object) {
                  if (disconnect)
                      (target->*disconnect)(&object);
                  else
                      (target->*connect)(nullptr);
              }) {}
};

// For operations that take a reference: connect interfaces. When the object goes, the target gets the
// placeholder, which has to outlive it.
template <class TTarget, class TObject>
class TConnectByRefCommand : public TConnectById<TObject> {
public:
    using TOperation = void (TTarget::*)(TObject&);
    TConnectByRefCommand(ISkinDynamicObjectsDictionary* objects, TTarget* target, TOperation connect,
                         const char* id, TObject* placeholder)
        : TConnectById<TObject>(
              objects, id,
              [=](TObject& object) {
                  (target->*connect)(object);
                  return true;
              },
              [=](TObject&) { (target->*connect)(*placeholder); }) {}
    // For targets that can be left without an object.
    TConnectByRefCommand(ISkinDynamicObjectsDictionary* objects, TTarget* target, TOperation connect,
                         const char* id)
        : TConnectById<TObject>(
              objects, id,
              [=](TObject& object) {
                  (target->*connect)(object);
                  return true;
              },
              [=](TObject&) { target->Disconnect(); }) {}
};

// For targets that know their objects by name. They may refuse one.
template <class TTarget, class TObject>
class TConnectByRefWithIdCommand : public TConnectById<TObject> {
public:
    using TOperation = bool (TTarget::*)(const char*, TObject&);
    using TRemoval = void (TTarget::*)(const char*);
    TConnectByRefWithIdCommand(ISkinDynamicObjectsDictionary* objects, TTarget* target, TOperation connect,
                               const char* id, TRemoval disconnect)
        : TConnectById<TObject>(
              objects, id, [=](TObject& object) { return (target->*connect)(this->GetId(), object); },
              [=](TObject&) { (target->*disconnect)(Core::CCharString(this->GetId())); }) {}
};

} // namespace Korvo::SkinEngine
