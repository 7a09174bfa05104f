// The value contracts of the whole system: a typed value with change events, the state of a user's gesture on
// it, and a description. A knob, a parameter of the plug-in, a curve of the analyzer and a text of a skin all
// look like this.
#pragma once

#include "Korvo/Core/ICapture.h"
#include "Korvo/Core/IConnect.h"
#include "Korvo/Core/IValue.h"

namespace Korvo::DataModel {

template <class T>
class TIConstCaptureValue : public virtual Core::TIConstValue<T>, public virtual Core::IConstCapture {};

template <class T>
class TICaptureValue : public virtual Core::TIValue<T>,
                       public virtual TIConstCaptureValue<T>,
                       public virtual Core::ICapture {};

template <class T, class TInfo>
class TIConstCaptureObject : public virtual TIConstCaptureValue<T> {
public:
    static const char* ClassId(); // see Objects/CaptureObjects.h
    virtual const TInfo& GetInfo() const = 0;
    virtual TInfo& GetInfo() = 0;
};

template <class T, class TInfo>
class TICaptureObject : public virtual TIConstCaptureObject<T, TInfo>, public virtual TICaptureValue<T> {
public:
    static const char* ClassId();
};

// Objects over a source that they can be detached from.
template <class T, class TInfo>
class TIConstCaptureObjectWrapper : public virtual Core::IDisconnect,
                                    public virtual TIConstCaptureObject<T, TInfo> {};

template <class T, class TInfo>
class TICaptureObjectWrapper : public virtual TIConstCaptureObjectWrapper<T, TInfo>,
                               public virtual TICaptureObject<T, TInfo> {};

} // namespace Korvo::DataModel
