#include "Korvo/DataModel/Objects/CSurfaceInfo.h"

#include "Korvo/Core/CCharString.h"

namespace Korvo::DataModel::Objects {

CSurfaceInfo::CSurfaceInfo()
    : name_(Core::DuplicateText("")),
      comment_(Core::DuplicateText("")),
      axisChanged_(this, &CSurfaceInfo::OnAxisChanged) {
    ListenToAxes();
}

CSurfaceInfo::CSurfaceInfo(const CSurfaceInfo& other)
    : x_(other.x_),
      y_(other.y_),
      z_(other.z_),
      name_(Core::DuplicateText(other.GetName())),
      comment_(Core::DuplicateText(other.GetComment())),
      axisChanged_(this, &CSurfaceInfo::OnAxisChanged) {
    ListenToAxes();
}

CSurfaceInfo::~CSurfaceInfo() { LeaveAxes(); }

CSurfaceInfo& CSurfaceInfo::operator=(const CSurfaceInfo& other) {
    CopyFrom(other);
    return *this;
}

CSurfaceInfo& CSurfaceInfo::operator=(const IConstSurfaceInfo& other) {
    CopyFrom(other);
    return *this;
}

void CSurfaceInfo::CopyFrom(const IConstSurfaceInfo& other) {
    LeaveAxes();
    x_.CopyFrom(*other.GetXInfo());
    y_.CopyFrom(*other.GetYInfo());
    z_.CopyFrom(*other.GetZInfo());
    AssignComment(other.GetComment());
    AssignName(other.GetName());
    ListenToAxes();
    changed_.Notify();
}

void CSurfaceInfo::SetName(const char* name) {
    AssignName(name);
    changed_.Notify();
}

void CSurfaceInfo::SetComment(const char* comment) {
    AssignComment(comment);
    changed_.Notify();
}

void CSurfaceInfo::AssignName(const char* name) { name_.reset(Core::DuplicateText(name)); }

void CSurfaceInfo::AssignComment(const char* comment) { comment_.reset(Core::DuplicateText(comment)); }

void CSurfaceInfo::ListenToAxes() {
    for (CParamInfo* axis : {&x_, &y_, &z_})
        axis->GetEventProvider().AddListener(axisChanged_);
}

void CSurfaceInfo::LeaveAxes() {
    for (CParamInfo* axis : {&x_, &y_, &z_})
        axis->GetEventProvider().RemoveListener(&axisChanged_);
}

} // namespace Korvo::DataModel::Objects
