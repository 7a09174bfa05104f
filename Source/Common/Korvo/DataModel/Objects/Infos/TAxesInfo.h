// What the descriptions of curves and surfaces share: a name, a comment and the axes x and y. A change of an
// axis fires the description's own event.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"

namespace Korvo::DataModel::Objects {

template <class TInfo>
class TAxesInfo : public virtual TInfo {
public:
    const char* GetName() const override { return name_.get(); }
    const char* GetComment() const override { return comment_.get(); }
    Core::IEventProvider& GetEventProvider() const override { return changed_; }
    const CParamInfo* GetXInfo() const override { return &x_; }
    CParamInfo* GetXInfo() override { return &x_; }
    const CParamInfo* GetYInfo() const override { return &y_; }
    CParamInfo* GetYInfo() override { return &y_; }

    void SetName(const char* name) {
        AssignName(name);
        changed_.Notify();
    }
    void SetComment(const char* comment) {
        AssignComment(comment);
        changed_.Notify();
    }
    // Without an event.
    void AssignName(const char* name) { name_.reset(Core::DuplicateText(name)); }
    void AssignComment(const char* comment) { comment_.reset(Core::DuplicateText(comment)); }

protected:
    TAxesInfo(const char* name, const char* comment, const IConstParamInfo& x, const IConstParamInfo& y)
        : x_(x), y_(y), name_(Core::DuplicateText(name)), comment_(Core::DuplicateText(comment)) {
        Follow(x_);
        Follow(y_);
    }
    ~TAxesInfo() override = default;
    TAxesInfo(const TAxesInfo&) = delete;
    TAxesInfo& operator=(const TAxesInfo&) = delete;

    // For each axis once; the axis goes together with this object.
    void Follow(CParamInfo& axis) { axis.GetEventProvider().AddListener(axisChanged_); }
    virtual void OnAxisChanged() { changed_.Notify(); }

    // Both fire nothing.
    void CopyAxis(CParamInfo& axis, const IConstParamInfo& other) {
        isCopying_ = true;
        axis.CopyFrom(other);
        isCopying_ = false;
    }
    void Take(const TInfo& other) {
        CopyAxis(x_, *other.GetXInfo());
        CopyAxis(y_, *other.GetYInfo());
        AssignComment(other.GetComment());
        AssignName(other.GetName());
    }
    void NotifyChanged() { changed_.Notify(); }

private:
    void OnAxisEvent() {
        if (!isCopying_) OnAxisChanged();
    }

    CParamInfo x_, y_;
    std::unique_ptr<char[]> name_, comment_;
    mutable System::CMTEventProvider changed_;
    Core::TCommand<TAxesInfo> axisChanged_{this, &TAxesInfo::OnAxisEvent};
    bool isCopying_ = false;
};

} // namespace Korvo::DataModel::Objects
