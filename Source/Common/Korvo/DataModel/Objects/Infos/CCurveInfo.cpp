#include "Korvo/DataModel/Objects/Infos/CCurveInfo.h"

#include "Korvo/Math/CConstantFunction.h"

namespace Korvo::DataModel::Objects {

CCurveInfo::CCurveInfo() : CCurveInfo("", CParamInfo(), CParamInfo()) {}

CCurveInfo::CCurveInfo(const char* name, const IConstParamInfo& x, const IConstParamInfo& y)
    : TAxesInfo(name, "", x, y) {}

CCurveInfo::CCurveInfo(const CCurveInfo& other)
    : TAxesInfo(other.GetName(), other.GetComment(), *other.GetXInfo(), *other.GetYInfo()) {
    if (other.defaultCurve_) defaultCurve_.reset(other.defaultCurve_->Clone());
}

CCurveInfo& CCurveInfo::operator=(const CCurveInfo& other) {
    CopyFrom(other);
    return *this;
}

CCurveInfo& CCurveInfo::operator=(const IConstCurveInfo& other) {
    CopyFrom(other);
    return *this;
}

void CCurveInfo::CopyFrom(const IConstCurveInfo& other) {
    Take(other);
    SetDefaultCurve(*other.GetDefaultCurve());
    NotifyChanged();
}

const Math::IFunction* CCurveInfo::GetDefaultCurve() const {
    if (defaultCurve_) return defaultCurve_.get();
    if (!builtDefaultCurve_)
        builtDefaultCurve_ = std::make_unique<Math::CConstantFunction>(GetYInfo()->GetDefault());
    return builtDefaultCurve_.get();
}

void CCurveInfo::SetDefaultCurve(const Math::IFunction& curve) {
    defaultCurve_.reset(curve.Clone());
    builtDefaultCurve_.reset();
}

void CCurveInfo::OnAxisChanged() {
    builtDefaultCurve_.reset();
    NotifyChanged();
}

} // namespace Korvo::DataModel::Objects
