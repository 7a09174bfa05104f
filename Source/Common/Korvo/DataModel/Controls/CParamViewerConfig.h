// From value to position: linear or logarithmic scale, response curve, reversal, steps, zoom. And exactly
// back. Used on the user-interface thread. The description outlives the configuration or is replaced first.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Controls/IParamViewerConfig.h"

namespace Korvo::DataModel::Controls {

class CParamViewerConfig : public virtual IParamViewerConfig {
public:
    explicit CParamViewerConfig(const Objects::IConstParamInfo& info);

    const Objects::IConstParamInfo* GetParamInfo() const override { return info_; }
    void SetParamInfo(const Objects::IConstParamInfo& info);

    void SetReverse(bool reverse) override;
    bool IsReverse() const override { return reverse_; }
    void SetResponseFunctions(const Math::IFunction& forward, const Math::IFunction& inverse) override;
    void SetResponseCurve(Objects::EParamValueCurve kind) override;
    void SetLogarithmic(bool logarithmic) override;

    void SetZoom(float zoom) override;
    float GetZoom() const override { return zoom_; }
    void SetOffset(float offset) override;
    float GetOffset() const override { return offset_; }

    void SetZoomPositions(bool zoomPositions) override;
    bool GetZoomPositions() const override { return zoomPositions_; }
    void SetStepsCount(int count) override;
    int GetStepsCount() const override;
    float GetCoarseStepsCount() const override;
    void ResetStepsCount() override { SetStepsCount(GetNaturalStepsCount()); }

    float GetDefaultPosition(bool clamp) const override;
    float GetStartPosition(bool clamp) const override;
    float GetEndPosition(bool clamp) const override;
    float ValueToPosition(float value, bool clamp) const override;
    float PositionToValue(float position) const override;

    Core::IEventProvider& GetReverseChangedEventProvider() override { return reverseChanged_; }
    Core::IEventProvider& GetChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetZoomChangedEventProvider() override { return zoomChanged_; }
    Core::IEventProvider& GetOffsetChangedEventProvider() override { return offsetChanged_; }
    Core::IEventProvider& GetParamInfoChangedEventProvider() override { return infoChanged_; }

protected:
    virtual void DoSetStepsCount(int count); // without an event
    // As it was set: not yet multiplied with the zoom.
    int GetStoredStepsCount() const { return stepsCount_; }

private:
    void OnParamInfoChanged();
    void UpdateZoom();
    int GetNaturalStepsCount() const;
    int LimitStepsCount(int count) const;
    float Normalize(float value) const;
    float Denormalize(float normalized) const;
    float FitToType(float value) const;

    const Objects::IConstParamInfo* info_;
    int stepsCount_ = -1;
    int wantedStepsCount_ = -1; // -1 follows the parameter; a narrower range can limit what was set
    bool reverse_ = false;
    bool logarithmic_ = false;
    bool zoomPositions_ = true;
    const Math::IFunction* forward_; // from position to normalised value
    const Math::IFunction* inverse_;
    float zoom_ = 1, offset_ = 0;
    float zoomShift_ = 0, invZoom_ = 1; // from the two above
    // From the description. Factors are 0 where there is nothing to divide by.
    float min_ = 0, max_ = 0;
    float invRange_ = 0;
    float ratio_ = 1, invLogRatio_ = 0;
    Core::CEventProvider reverseChanged_, zoomChanged_, offsetChanged_, changed_, infoChanged_;
    Core::TReaction<CParamViewerConfig> onInfoChanged_{this, &CParamViewerConfig::OnParamInfoChanged};
};

} // namespace Korvo::DataModel::Controls
