// Makes one parameter follow another, with a transform on the way: by each side's range (normalised) or as it
// is (raw), shaped by a response function, reversed, or only the differences.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/DataModel/IReverse.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/EParamValueCurve.h"
#include "Korvo/DataModel/Objects/Links/TCaptureObjectLink.h"

namespace Korvo::DataModel::Objects {

class CCaptureParamLink : public TCaptureObjectLink<IConstCaptureParam, ICaptureParam>,
                          public virtual IReverse {
public:
    explicit CCaptureParamLink(IConstCaptureParam* source = nullptr);
    ~CCaptureParamLink() override;

    // Unless the link only follows changes of the source, each setter writes the target, also while it is
    // disabled.
    void SetNormalized(bool normalized);
    void SetDiffMode(bool diffMode);
    bool GetDiffMode() const { return diffMode_; }
    void SetReverse(bool reverse) override;
    bool IsReverse() const override { return reverse_; }
    Core::IEventProvider& GetReverseChangedEventProvider() override { return reverseEvents_; }
    void SetResponseCurve(EParamValueCurve kind);
    void SetResponseCurveFunction(Math::IFunction* function); // takes it over

protected:
    void Update() override;
    void SyncSourceValue() override;

private:
    float Transform(float value) const;
    void UpdateAfterSetting();

    Core::TOwnership<Math::IFunction> responseFunction_;
    bool reverse_ = false;
    Core::CEventProvider reverseEvents_;
    bool normalized_ = false;
    bool diffMode_ = false;
    float lastSourceValue_ = 0;
};

} // namespace Korvo::DataModel::Objects
