/*
 * Describes a curve and merges the events of both axes into its own. One command listens to x and
 * y from construction to destruction, except while CopyFrom replaces them. The default curve is
 * either one that was set or a constant built from the y axis on demand.
 */
#include "Korvo/DataModel/Objects/CCurveInfo.h"

#include "Korvo/Core/CCharString.h"
#include "Korvo/Math/CConstantFunction.h"

namespace Korvo::DataModel::Objects {

CCurveInfo::CCurveInfo() : CCurveInfo("", CParamInfo(), CParamInfo()) {}

CCurveInfo::CCurveInfo(const char* name, const IConstParamInfo& x, const IConstParamInfo& y)
    : x_(x),
      y_(y),
      name_(Core::DuplicateText(name)),
      comment_(Core::DuplicateText("")),
      axisChanged_(this, &CCurveInfo::OnAxisChanged) {
    ListenToAxes();
}

// Clones only a default curve that was set; otherwise the copy builds its own and keeps following
// its y axis.
CCurveInfo::CCurveInfo(const CCurveInfo& other) : CCurveInfo(other.GetName(), other.x_, other.y_) {
    AssignComment(other.GetComment());
    if (other.defaultCurve_) defaultCurve_.reset(other.defaultCurve_->Clone());
}

// The command is declared after the axes and so destroyed before them; it has to leave their
// events first.
CCurveInfo::~CCurveInfo() { LeaveAxes(); }

CCurveInfo& CCurveInfo::operator=(const CCurveInfo& other) {
    CopyFrom(other);
    return *this;
}

CCurveInfo& CCurveInfo::operator=(const IConstCurveInfo& other) {
    CopyFrom(other);
    return *this;
}

void CCurveInfo::CopyFrom(const IConstCurveInfo& other) {
    // Keeps the axes quiet while they are copied, so that listeners get the single event at the
    // end.
    LeaveAxes();
    x_.CopyFrom(*other.GetXInfo());
    y_.CopyFrom(*other.GetYInfo());
    AssignComment(other.GetComment());
    AssignName(other.GetName());
    // Fixes even a constant that the other built: copied at a y default of 3, it stays 3 when the
    // y axis changes later.
    SetDefaultCurve(*other.GetDefaultCurve());
    ListenToAxes();
    changed_.Notify();
}

const Math::IFunction* CCurveInfo::GetDefaultCurve() const {
    if (defaultCurve_) return defaultCurve_.get();
    if (!builtDefaultCurve_) builtDefaultCurve_ = std::make_unique<Math::CConstantFunction>(y_.GetDefault());
    return builtDefaultCurve_.get();
}

void CCurveInfo::SetDefaultCurve(const Math::IFunction& curve) {
    defaultCurve_.reset(curve.Clone());
    builtDefaultCurve_.reset();
}

void CCurveInfo::SetName(const char* name) {
    AssignName(name);
    changed_.Notify();
}

void CCurveInfo::SetComment(const char* comment) {
    AssignComment(comment);
    changed_.Notify();
}

// The duplicate is made before the old text is freed, so the current name may be passed in.
void CCurveInfo::AssignName(const char* name) { name_.reset(Core::DuplicateText(name)); }

void CCurveInfo::AssignComment(const char* comment) { comment_.reset(Core::DuplicateText(comment)); }

void CCurveInfo::ListenToAxes() {
    x_.GetEventProvider().AddListener(axisChanged_);
    y_.GetEventProvider().AddListener(axisChanged_);
}

void CCurveInfo::LeaveAxes() {
    x_.GetEventProvider().RemoveListener(&axisChanged_);
    y_.GetEventProvider().RemoveListener(&axisChanged_);
}

void CCurveInfo::OnAxisChanged() {
    // Dropped before the event, so that a listener asking for the default curve gets one built
    // from the new y default. Pointers to the old constant end here.
    builtDefaultCurve_.reset();
    changed_.Notify();
}

} // namespace Korvo::DataModel::Objects
