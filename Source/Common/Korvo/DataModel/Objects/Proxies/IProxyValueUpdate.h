// Copies of a model object that follow their source with a delay.
#pragma once

#include "Korvo/Core/IRefreshTime.h"
#include "Korvo/DataModel/ICaptureObject.h"

namespace Korvo::DataModel {

class IProxyValueUpdate {
public:
    virtual void UpdateValue() = 0; // publishes the pending value on the calling thread
    virtual ~IProxyValueUpdate() = default;
};

// TConstObject is a TIConstCaptureObject, TObject the TICaptureObject that belongs to it.
template <class TConstObject>
class TIConstCaptureObjectProxy : public virtual TConstObject, public virtual IProxyValueUpdate {};

template <class TConstObject, class TObject>
class TICaptureObjectProxy : public virtual TIConstCaptureObjectProxy<TConstObject>,
                             public virtual TObject {};

template <class TFrom>
class TIConstCaptureObjectTimerProxy : public virtual TIConstCaptureObjectProxy<TFrom>,
                                       public virtual Core::IRefreshTime {};

template <class TFrom, class TTo>
class TICaptureObjectTimerProxy : public virtual TIConstCaptureObjectTimerProxy<TFrom>,
                                  public virtual TICaptureObjectProxy<TFrom, TTo> {};

} // namespace Korvo::DataModel
