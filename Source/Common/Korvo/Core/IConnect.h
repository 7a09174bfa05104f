// Attaching objects to each other at run time, and bringing them up to date.
#pragma once

#include "Korvo/Core/CEventProvider.h"

namespace Korvo::Core {

class IDisconnect {
public:
    virtual void Disconnect() = 0;
    virtual ~IDisconnect() = default;
};

template <class T>
class TIConnect {
public:
    virtual void Connect(T& object) = 0;
    virtual ~TIConnect() = default;
};

class IUpdate {
public:
    virtual void Update() = 0;
    virtual ~IUpdate() = default;
};

// A pointer that tells when it is about to change and when it has changed.
template <class T>
class TConnectablePointer : public virtual TIConnect<T> {
public:
    T* Get() const { return pointer_; }
    void Connect(T& object) override {
        connecting_.Notify();
        pointer_ = &object;
        connected_.Notify();
    }
    IEventProvider& GetConnectingEventProvider() { return connecting_; }
    IEventProvider& GetConnectedEventProvider() { return connected_; }

private:
    T* pointer_ = nullptr;
    CEventProvider connecting_;
    CEventProvider connected_;
};

} // namespace Korvo::Core
