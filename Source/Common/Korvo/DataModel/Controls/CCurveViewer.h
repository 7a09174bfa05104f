// Behind graphs of one curve. Used on the user-interface thread.
#pragma once

#include "Korvo/DataModel/Controls/ICurveViewer.h"
#include "Korvo/DataModel/Controls/TFunctionViewer.h"

namespace Korvo::DataModel::Controls {

class CCurveViewer : public TFunctionViewer<Objects::IConstCaptureCurve, ICurveViewer> {
public:
    explicit CCurveViewer(Objects::IConstCaptureCurve& curve);

    void SetDisplayFlag(bool flag) override;
    bool GetDisplayFlag() const override { return displayFlag_; }
    const IParamViewerConfig& GetXConfig() const override { return x_; }
    IParamViewerConfig& GetXConfig() override { return x_; }
    const IParamViewerConfig& GetYConfig() const override { return y_; }
    IParamViewerConfig& GetYConfig() override { return y_; }
    Objects::IConstCaptureCurve& GetCurve() const override { return GetObject(); }
    float GetPosition(float x, bool clamp) const override;
    void ResetStepsCounts() override;

protected:
    void FollowAxes() override;

private:
    CParamViewerConfig x_, y_;
    bool displayFlag_ = false;
};

} // namespace Korvo::DataModel::Controls
