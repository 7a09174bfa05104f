// Values that are made on one thread and looked at on another: the same contract as TIConstCaptureObject,
// except that every reader gets a copy of its own, which stays valid when the value changes.
#pragma once

#include "Korvo/Core/ICapture.h"
#include "Korvo/Core/IValue.h"

namespace Korvo::DataModel {

template <class T>
class TIConstCaptureValueFactory : public virtual Core::TIConstValueFactory<T>,
                                   public virtual Core::IConstCapture {};

template <class T>
class TICaptureValueFactory : public virtual Core::TIValueFactory<T>,
                              public virtual TIConstCaptureValueFactory<T>,
                              public virtual Core::ICapture {};

template <class T, class TInfo>
class TIConstCaptureObjectFactory : public virtual TIConstCaptureValueFactory<T> {
public:
    virtual const TInfo& GetInfo() const = 0;
    virtual TInfo& GetInfo() = 0;
};

template <class T, class TInfo>
class TICaptureObjectFactory : public virtual TIConstCaptureObjectFactory<T, TInfo>,
                               public virtual TICaptureValueFactory<T> {};

} // namespace Korvo::DataModel
