// Description of a surface: its name and those of its axes. A change of an axis fires the surface's own
// event.
#pragma once

#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/Objects/CParamInfo.h"
#include "Korvo/DataModel/Objects/IObjectInfos.h"

namespace Korvo::DataModel::Objects {

class CSurfaceInfo : public virtual IConstSurfaceInfo {
public:
    CSurfaceInfo();
    CSurfaceInfo(const CSurfaceInfo& other);
    ~CSurfaceInfo() override;
    CSurfaceInfo& operator=(const CSurfaceInfo& other);
    CSurfaceInfo& operator=(const IConstSurfaceInfo& other);
    void CopyFrom(const IConstSurfaceInfo& other); // fires once

    const char* GetName() const override { return name_.get(); }
    const char* GetComment() const override { return comment_.get(); }
    Core::IEventProvider& GetEventProvider() const override { return changed_; }
    const CParamInfo* GetXInfo() const override { return &x_; }
    CParamInfo* GetXInfo() override { return &x_; }
    const CParamInfo* GetYInfo() const override { return &y_; }
    CParamInfo* GetYInfo() override { return &y_; }
    const CParamInfo* GetZInfo() const override { return &z_; }
    CParamInfo* GetZInfo() override { return &z_; }

    void SetName(const char* name);
    void SetComment(const char* comment);
    // Without an event.
    void AssignName(const char* name);
    void AssignComment(const char* comment);

private:
    void ListenToAxes();
    void LeaveAxes();
    void OnAxisChanged() { changed_.Notify(); }

    CParamInfo x_, y_, z_;
    std::unique_ptr<char[]> name_, comment_;
    mutable System::CMTEventProvider changed_;
    Core::TCommand<CSurfaceInfo> axisChanged_;
};

} // namespace Korvo::DataModel::Objects
