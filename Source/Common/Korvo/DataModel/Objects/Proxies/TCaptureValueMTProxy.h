// The writable form of a copy on another thread: writes and gestures go to the source, and the writer waits
// until it has them.
#pragma once

#include "Korvo/Core/TStoredValue.h"
#include "Korvo/DataModel/Objects/Proxies/TConstCaptureValueMTProxy.h"

namespace Korvo::DataModel {

template <class T, class TInfo>
class TCaptureValueMTProxy
    : public TConstCaptureValueMTProxy<T, TInfo>,
      public virtual TICaptureObjectProxy<TIConstCaptureObject<T, TInfo>, TICaptureObject<T, TInfo>> {
    using TBase = TConstCaptureValueMTProxy<T, TInfo>;

public:
    using TSource = TICaptureObject<T, TInfo>;

    TCaptureValueMTProxy(TSource& source, System::IThreadInvoker& owner,
                         System::IThreadInvoker& sourceInvoker)
        : TBase(source, owner, sourceInvoker), source_(source) {}
    ~TCaptureValueMTProxy() override {
        if (isHolding_) this->RunOnSource([this] { source_.EndCapture(); });
    }

    // Numbers and texts announce a change at once, functions when it comes back from the source.
    void SetValue(T value) override {
        // The value may be the proxy's own, which is about to be replaced.
        const Core::TStoredValue<T> written(value);
        const bool isChange = this->value_.Differs(written.Get());
        {
            Core::CAutoLock lock(this->lock_);
            this->value_.Write(written.Get());
        }
        this->value_.Publish();
        this->RunOnSource([this, &written] {
            source_.SetValue(written.Get());
            // A source that is at its limit already doesn't say that it didn't take the value.
            if constexpr (!std::is_reference_v<T>) this->OnSourceValueChanged();
        });
        if (isChange) this->changed_.Notify();
    }

    void BeginCapture() override {
        isHolding_ = true;
        if (SetCaptured(true, &TSource::BeginCapture)) this->begin_.Notify();
    }
    void EndCapture() override {
        isHolding_ = false;
        if (SetCaptured(false, &TSource::EndCapture)) this->end_.Notify();
    }

private:
    // Answers whether the proxy's own state changed.
    bool SetCaptured(bool captured, void (Core::ICapture::*forward)()) {
        const bool isChange = this->captured_.Differs(captured);
        {
            Core::CAutoLock lock(this->lock_);
            this->captured_.Write(captured);
        }
        this->captured_.Publish();
        Core::ICapture& source = source_;
        this->RunOnSource([&source, forward] { (source.*forward)(); });
        return isChange;
    }

    TSource& source_;
    bool isHolding_ = false; // the source was told of a begin and not yet of the end
};

// The form for curves and surfaces; F is the function's interface.
template <class F, class TInfo>
using TObjectMTProxy = TCaptureValueMTProxy<const F&, TInfo>;

} // namespace Korvo::DataModel
