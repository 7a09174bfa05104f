// What curves and surfaces share: an object whose value is a function. F is the function's interface, TInfo
// the interface and CInfo the class of the description. GetValue stays valid until the next SetValue.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/DataModel/TCaptureEvents.h"

namespace Korvo::DataModel::Objects {

template <class F, class TInfo, class CInfo>
class TConstCaptureFunction : public TCaptureEvents<const F&>,
                              public virtual TIConstCaptureObject<const F&, TInfo> {
public:
    const CInfo& GetInfo() const override { return info_; }
    CInfo& GetInfo() override { return info_; }
    const F& GetValue() const override { return *function_.Get(); }

protected:
    // A null function is replaced by a clone of the given default.
    TConstCaptureFunction(F* function, bool owned, const F& defaultFunction)
        : function_(function ? function : defaultFunction.Clone(), function ? owned : true) {}

    // The given function may be the one that is held.
    void Store(const F& function) { function_.Reset(function.Clone(), true); }

private:
    CInfo info_;
    Core::TOwnershipWithClone<F> function_;
};

// Makes such an object writable. Every write stores a clone and fires.
template <class TConstObject, class F, class TInfo>
class TCaptureFunction : public TConstObject, public virtual TICaptureObject<const F&, TInfo> {
public:
    void SetValue(const F& function) override {
        this->Store(function);
        this->changed_.Notify();
    }
    void BeginCapture() override { this->capture_.BeginCapture(); }
    void EndCapture() override { this->capture_.EndCapture(); }

protected:
    TCaptureFunction() : TConstObject(nullptr, true) {}
};

} // namespace Korvo::DataModel::Objects
