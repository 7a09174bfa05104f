// A read-only parameter that is computed from other objects whenever it is read. It counts as held while any
// of them is.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/TCaptureEvents.h"
#include "Korvo/DataModel/TObservedObject.h"

namespace Korvo::DataModel::Objects {

class CDerivedParam : public TCaptureEvents<float>,
                      public virtual TIConstCaptureObjectWrapper<float, IConstParamInfo> {
public:
    const CParamInfo& GetInfo() const override { return info_; }
    CParamInfo& GetInfo() override { return info_; }

protected:
    template <class TObject>
    class TSource : public TObservedObject<TObject> {
    public:
        explicit TSource(CDerivedParam& owner)
            : TObservedObject<TObject>([&owner] { owner.changed_.Notify(); },
                                       [&owner] { owner.OnSourceBegin(); },
                                       [&owner] { owner.OnSourceEnd(); }),
              owner_(owner) {}

        // In a model, others may have read the value before its sources were there.
        void Set(TObject* object) {
            TObservedObject<TObject>::Set(object);
            if (object) owner_.changed_.Notify();
        }

    private:
        CDerivedParam& owner_;
    };

    CParamInfo info_;

private:
    void OnSourceBegin() {
        ++heldSources_;
        capture_.BeginCapture();
    }
    void OnSourceEnd() {
        if (--heldSources_ == 0) capture_.EndCapture();
    }

    int heldSources_ = 0;
};

} // namespace Korvo::DataModel::Objects
