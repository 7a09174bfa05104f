// For texts that only show a parameter.
#pragma once

#include "Korvo/DataModel/Controls/CBaseParamTextViewer.h"

namespace Korvo::DataModel::Controls {

class CParamTextViewer : public CBaseParamTextViewer,
                         public virtual Core::TIConnect<Objects::IConstCaptureParam> {
public:
    explicit CParamTextViewer(Objects::IConstCaptureParam* param) : CBaseParamTextViewer(param) {}
    void Connect(Objects::IConstCaptureParam& param) override { ConnectParam(&param); }
    void Connect(Objects::IConstCaptureParam* param) { ConnectParam(param); } // null: to none
};

} // namespace Korvo::DataModel::Controls
