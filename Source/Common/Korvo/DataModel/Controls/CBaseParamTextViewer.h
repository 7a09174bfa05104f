// Shows a parameter as text, in a form that the widget sets up on the viewer's own formatter. Without a
// parameter the text is empty. The parameter isn't owned: it outlives the viewer or is replaced first.
#pragma once

#include "Korvo/Core/IConnect.h"
#include "Korvo/DataModel/Controls/IParamTextControl.h"
#include "Korvo/DataModel/Objects/Infos/CParamDataToText.h"
#include "Korvo/DataModel/TObjectReaction.h"

namespace Korvo::DataModel::Controls {

class CBaseParamTextViewer : public virtual IParamTextViewer, public virtual Core::IUpdate {
public:
    explicit CBaseParamTextViewer(Objects::IConstCaptureParam* param);

    // Every change of its template or number format shows at once.
    Objects::CParamDataToText& GetFormatter() { return formatter_; }

    Objects::IConstCaptureParam* GetParam() const override { return param_; }
    const char* GetValue() const override { return text_; }
    void Update() override;

    // The parameter's gestures.
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return param_ && param_->IsCaptured(); }

protected:
    virtual void ConnectParam(Objects::IConstCaptureParam* param);
    void LeaveParam(); // stops listening

    Objects::CParamDataToText formatter_;
    Core::CCharString text_;
    Core::CEventProvider changed_;

private:
    void OnBeginCapture() { begin_.Notify(); }
    void OnEndCapture() { end_.Notify(); }
    void OnInfoChanged();

    Objects::IConstCaptureParam* param_ = nullptr;
    Core::CEventProvider begin_, end_;
    TObjectReaction<CBaseParamTextViewer> followParam_{this, &CBaseParamTextViewer::Update,
                                                       &CBaseParamTextViewer::OnBeginCapture,
                                                       &CBaseParamTextViewer::OnEndCapture};
    Core::TReaction<CBaseParamTextViewer> onInfoChanged_{this, &CBaseParamTextViewer::OnInfoChanged};
    Core::TReaction<CBaseParamTextViewer> onFormatChanged_{formatter_.GetFormatChangedEvents(), this,
                                                           &CBaseParamTextViewer::Update};
};

} // namespace Korvo::DataModel::Controls
