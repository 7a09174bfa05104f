// For meters and displays, which only show a parameter.
#pragma once

#include "Korvo/DataModel/Controls/CBaseParamViewer.h"

namespace Korvo::DataModel::Controls {

class CParamViewer : public CBaseParamViewer, public virtual Core::TIConnect<Objects::IConstCaptureParam> {
public:
    explicit CParamViewer(Objects::IConstCaptureParam* param) : CBaseParamViewer(param) {}
    void Connect(Objects::IConstCaptureParam& param) override { ConnectParam(&param); }
    void Connect(Objects::IConstCaptureParam* param) { ConnectParam(param); } // null: to none
};

} // namespace Korvo::DataModel::Controls
