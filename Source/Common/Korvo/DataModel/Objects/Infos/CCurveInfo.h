// Description of a curve: its name and those of its axes. A change of an axis fires the curve's own event.
#pragma once

#include "Korvo/DataModel/Objects/Infos/IObjectInfos.h"
#include "Korvo/DataModel/Objects/Infos/TAxesInfo.h"

namespace Korvo::DataModel::Objects {

class CCurveInfo : public TAxesInfo<IConstCurveInfo> {
public:
    CCurveInfo();
    CCurveInfo(const char* name, const IConstParamInfo& x, const IConstParamInfo& y); // copies the axes
    CCurveInfo(const CCurveInfo& other);
    CCurveInfo& operator=(const CCurveInfo& other);
    CCurveInfo& operator=(const IConstCurveInfo& other);
    void CopyFrom(const IConstCurveInfo& other); // fires once

    // The curve that was set or copied, otherwise a constant at the default of the y axis.
    const Math::IFunction* GetDefaultCurve() const override;
    void SetDefaultCurve(const Math::IFunction& curve); // keeps a clone and fires nothing

protected:
    void OnAxisChanged() override;

private:
    std::unique_ptr<Math::IFunction> defaultCurve_;              // null unless set
    mutable std::unique_ptr<Math::IFunction> builtDefaultCurve_; // made when asked for
};

} // namespace Korvo::DataModel::Objects
