// Description of a curve: its name and those of its axes. A change of an axis fires the curve's own event.
#pragma once

#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/Objects/CParamInfo.h"
#include "Korvo/DataModel/Objects/IObjectInfos.h"

namespace Korvo::DataModel::Objects {

class CCurveInfo : public virtual IConstCurveInfo {
public:
    CCurveInfo();
    CCurveInfo(const char* name, const IConstParamInfo& x, const IConstParamInfo& y); // copies the axes
    CCurveInfo(const CCurveInfo& other);
    ~CCurveInfo() override;
    CCurveInfo& operator=(const CCurveInfo& other);
    CCurveInfo& operator=(const IConstCurveInfo& other);
    void CopyFrom(const IConstCurveInfo& other); // fires once

    const char* GetName() const override { return name_.get(); }
    const char* GetComment() const override { return comment_.get(); }
    Core::IEventProvider& GetEventProvider() const override { return changed_; }
    const CParamInfo* GetXInfo() const override { return &x_; }
    CParamInfo* GetXInfo() override { return &x_; }
    const CParamInfo* GetYInfo() const override { return &y_; }
    CParamInfo* GetYInfo() override { return &y_; }

    // The curve that was set or copied, otherwise a constant at the default of the y axis.
    const Math::IFunction* GetDefaultCurve() const override;
    void SetDefaultCurve(const Math::IFunction& curve); // keeps a clone and fires nothing

    void SetName(const char* name);
    void SetComment(const char* comment);
    // Without an event.
    void AssignName(const char* name);
    void AssignComment(const char* comment);

private:
    void ListenToAxes();
    void LeaveAxes();
    void OnAxisChanged();

    CParamInfo x_, y_;
    std::unique_ptr<char[]> name_, comment_;
    mutable System::CMTEventProvider changed_;
    Core::TCommand<CCurveInfo> axisChanged_;
    std::unique_ptr<Math::IFunction> defaultCurve_;              // null unless set
    mutable std::unique_ptr<Math::IFunction> builtDefaultCurve_; // made when asked for
};

} // namespace Korvo::DataModel::Objects
