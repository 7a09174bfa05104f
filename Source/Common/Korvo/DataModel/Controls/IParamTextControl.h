// A parameter as text: text widgets handle it like any other text value.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"

namespace Korvo::DataModel::Controls {

class IParamTextViewer : public virtual TIConstCaptureValue<const char*> {
public:
    virtual Objects::IConstCaptureParam* GetParam() const = 0; // null when there is none
};

class IParamTextControl : public virtual IParamTextViewer, public virtual TICaptureValue<const char*> {
public:
    Objects::ICaptureParam* GetParam() const override = 0;
};

} // namespace Korvo::DataModel::Controls
