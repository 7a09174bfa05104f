// Combines the values of several parameters into others. With a trigger window, only sources whose value lies
// inside it write the targets.
#pragma once

#include "Korvo/DataModel/IReverse.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Links/MuxFunctions.h"
#include "Korvo/DataModel/Objects/Links/TMultipleCaptureObjectLink.h"

#include <optional>

namespace Korvo::DataModel::Objects {

class CMultipleCaptureParamLink : public TMultipleCaptureObjectLink<IConstCaptureParam, ICaptureParam>,
                                  public virtual IReverse {
public:
    // A null function writes nothing.
    void SetMuxFunction(TMuxFunction function);
    void SetNormalized(bool normalized);
    void SetReverse(bool reverse) override;
    bool IsReverse() const override { return reverse_; }
    Core::IEventProvider& GetReverseChangedEventProvider() override { return reverseEvents_; }

    // The bounds of the trigger window; in normalised mode from 0 to 1.
    void SetTriggerMin(float value) { triggerMin_ = value; }
    void SetTriggerMax(float value) { triggerMax_ = value; }

protected:
    void Update(IConstCaptureParam* changed) override;

private:
    bool PassesTrigger(const IConstCaptureParam& param) const;
    float ComputeMux() const;

    bool reverse_ = false;
    TMuxFunction muxFunction_ = MuxMax;
    Core::CEventProvider reverseEvents_;
    bool normalized_ = false;
    std::optional<float> triggerMin_, triggerMax_;
};

} // namespace Korvo::DataModel::Objects
