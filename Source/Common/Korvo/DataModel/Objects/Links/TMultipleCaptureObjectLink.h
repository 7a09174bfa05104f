// Ties several model objects together: combines the values of the sources, writes the result into the targets
// and spreads a gesture on any source to all targets. An object may be both, as in a group of switches that
// keep each other in step. Owns none of them. All calls come on the thread of the model.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/IEnable.h"
#include "Korvo/DataModel/CCascade.h"
#include "Korvo/DataModel/Objects/Links/IDisconnectAndPause.h"
#include "Korvo/DataModel/TObjectReaction.h"

#include <algorithm>
#include <list>
#include <vector>

namespace Korvo::DataModel {

template <class TFrom, class TTo>
class TMultipleCaptureObjectLink : public virtual Core::IEnable, public virtual IDisconnectAndPause {
public:
    TMultipleCaptureObjectLink() = default;
    ~TMultipleCaptureObjectLink() override {
        TMultipleCaptureObjectLink::Enable(false);
        sources_.clear();
    }
    TMultipleCaptureObjectLink(const TMultipleCaptureObjectLink&) = delete;
    TMultipleCaptureObjectLink& operator=(const TMultipleCaptureObjectLink&) = delete;

    // Null is ignored.
    void AddSource(TFrom* source) {
        if (!source) return;
        sources_.emplace_back(*this, *source);
        OnSourceAdded();
        if (enabled_ && !triggerOnModify_) Refresh(source);
    }
    void AddTarget(TTo* target) {
        if (!target) return;
        targets_.push_back(target);
        if (enabled_ && !triggerOnModify_) Refresh(nullptr);
    }
    // However often the object was added.
    void RemoveSource(TFrom* source) {
        if (source->IsCaptured()) EndSpreadCapture();
        sources_.remove_if([=](const SSource& added) { return &added.object == source; });
        if (enabled_ && !triggerOnModify_) Refresh(nullptr);
    }
    void RemoveTarget(TTo* target) {
        targets_.erase(std::remove(targets_.begin(), targets_.end(), target), targets_.end());
        const auto held = std::find(held_.begin(), held_.end(), target);
        if (held == held_.end()) return;
        held_.erase(held);
        target->EndCapture();
    }
    void ClearSources() {
        EndSpreadCapture();
        sources_.clear();
        OnSourcesCleared();
    }

    // Writes the targets only when a source changes, not when the link itself does.
    void SetTriggerOnModify(bool onModify) { triggerOnModify_ = onModify; }

    bool IsEnabled() const override { return enabled_; }
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledEvents_; }
    void Enable(bool enabled) override {
        if (enabled == enabled_) return;
        enabled_ = enabled;
        if (enabled_) {
            for (const SSource& source : sources_) {
                if (!source.object.IsCaptured()) continue;
                SpreadBegin(nullptr);
                break;
            }
            if (!triggerOnModify_) Refresh(nullptr);
        } else {
            EndSpreadCapture();
        }
        enabledEvents_.Notify();
    }

    void SetPause(bool paused) override {
        if (paused == paused_) return;
        paused_ = paused;
        if (paused_ || !enabled_) return;
        Enable(false);
        Enable(true);
    }

    void Disconnect() override {
        EndSpreadCapture();
        targets_.clear();
        ClearSources();
    }

protected:
    // Combines and writes. `changed` is the source that caused it, or null.
    virtual void Update(TFrom* changed) = 0;
    virtual void OnSourceAdded() {}
    virtual void OnSourcesCleared() {}

    void Refresh(TFrom* changed) {
        const CCascade step;
        if (paused_ || !enabled_ || updating_ || !step.IsWithinLimits()) return;
        CFlag flag(updating_);
        Update(changed);
    }
    // For a changed setting: writes the targets unless only changes of a source shall.
    void UpdateAfterSetting() {
        const CCascade step; // a target may be the very setting
        if (enabled_ && !triggerOnModify_ && step.IsWithinLimits()) Update(nullptr);
    }

    int GetSourcesCount() const { return static_cast<int>(sources_.size()); }
    // Calls `call(source)` in the order of addition.
    template <class TCall>
    void ForEachSource(const TCall& call) const {
        for (const SSource& source : sources_)
            call(source.object);
    }
    // Calls `call(target)` for each target that isn't the object `except`.
    template <class TCall>
    void ForEachTargetBut(const TFrom* except, const TCall& call) const {
        for (std::size_t i = 0; i < targets_.size(); ++i)
            if (static_cast<const TFrom*>(targets_[i]) != except) call(*targets_[i]);
    }

private:
    struct SSource {
        SSource(TMultipleCaptureObjectLink& owner, TFrom& source) : link(owner), object(source) {}
        void OnBegin() { link.SpreadBegin(&object); }
        void OnEnd() { link.SpreadEnd(); }
        void OnChanged() { link.Refresh(&object); }

        TMultipleCaptureObjectLink& link;
        TFrom& object;
        TObjectReaction<SSource> follow{&object, this, &SSource::OnChanged, &SSource::OnBegin,
                                        &SSource::OnEnd};
    };

    // Set while the link is in one of its own calls.
    class CFlag {
    public:
        explicit CFlag(bool& flag) : flag_(flag) { flag_ = true; }
        ~CFlag() { flag_ = false; }

    private:
        bool& flag_;
    };

    void SpreadBegin(TFrom* source) {
        if (paused_ || !enabled_) return;
        if (propagatingBegin_) return;
        CFlag flag(propagatingBegin_);
        ForEachTargetBut(source, [this](TTo& target) {
            if (target.IsCaptured()) return;
            held_.push_back(&target);
            target.BeginCapture();
        });
    }
    void SpreadEnd() {
        if (!paused_ && enabled_) EndSpreadCapture();
    }
    void EndSpreadCapture() {
        if (propagatingEnd_) return;
        CFlag flag(propagatingEnd_);
        while (!held_.empty()) {
            TTo* target = held_.front();
            held_.erase(held_.begin());
            target->EndCapture();
        }
    }

    std::list<SSource> sources_;
    std::vector<TTo*> targets_;
    std::vector<TTo*> held_; // those that got their begin from here; whom their own users hold are left alone
    bool enabled_ = false;
    bool paused_ = false;
    bool triggerOnModify_ = false;
    bool updating_ = false;
    bool propagatingBegin_ = false;
    bool propagatingEnd_ = false;
    Core::CEventProvider enabledEvents_;
};

} // namespace Korvo::DataModel
