// Publishes a property of any object, read through a getter and written through a setter, as a parameter that
// skins can bind widgets and links to. The wrapper stores no value: it asks the owner. Whoever destroys the
// owner disconnects the wrapper first; from then on it reads as its description's default.
//
//     using CEnableParam = TCaptureValueWrapper<IEnable, IConstParamInfo, CParamInfo, bool, bool>;
//     auto* enabled = CEnableParam::Create(link, info, &IEnable::IsEnabled, &IEnable::Enable,
//                                          nullptr, nullptr, &link.GetEnabledEventProvider());
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/ICaptureObject.h"

#include <atomic>
#include <functional>
#include <type_traits>

namespace Korvo::DataModel {

// T is the property's type. Texts are published as texts, everything else as a float.
template <class TObject, class TInfo, class CInfo, class T, class TEventProvider = Core::CEventProvider>
class TConstCaptureValueWrapper
    : public virtual TIConstCaptureObjectWrapper<std::conditional_t<std::is_same_v<T, const char*>, T, float>,
                                                 TInfo> {
public:
    using TPublished = std::conditional_t<std::is_same_v<T, const char*>, T, float>;
    // Member functions of the owner or of any of its bases.
    using TGetter = std::function<T(TObject&)>;

    // The owner's events may be missing. The caller owns the result.
    static TIConstCaptureObjectWrapper<TPublished, TInfo>*
    Create(TObject& owner, const TInfo& info, TGetter getter, Core::IEventProvider* ownerChanged = nullptr,
           Core::IEventProvider* ownerBeginCapture = nullptr,
           Core::IEventProvider* ownerEndCapture = nullptr) {
        auto* wrapper = new TConstCaptureValueWrapper(&owner, std::move(getter), ownerChanged,
                                                      ownerBeginCapture, ownerEndCapture);
        wrapper->info_.CopyFrom(info);
        return wrapper;
    }

    TConstCaptureValueWrapper(TObject* owner, TGetter getter, Core::IEventProvider* ownerChanged = nullptr,
                              Core::IEventProvider* ownerBeginCapture = nullptr,
                              Core::IEventProvider* ownerEndCapture = nullptr)
        : owner_(owner), getter_(std::move(getter)) {
        if (ownerBeginCapture) followBegin_.Follow(*ownerBeginCapture);
        if (ownerEndCapture) followEnd_.Follow(*ownerEndCapture);
        if (ownerChanged) followChanges_.Follow(*ownerChanged);
    }

    const CInfo& GetInfo() const override { return info_; }
    CInfo& GetInfo() override { return info_; }
    TPublished GetValue() const override {
        return owner_ ? static_cast<TPublished>(getter_(*owner_)) : info_.GetDefault();
    }
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return captured_; }

    // Silent, except that a gesture under way ends: its followers would wait for the end for ever.
    void Disconnect() override {
        LeaveOwner();
        if (captured_) OnOwnerEndCapture();
    }

protected:
    void OnOwnerValueChanged() { changed_.Notify(); }
    void OnOwnerBeginCapture() {
        captured_ = true;
        begin_.Notify();
    }
    void OnOwnerEndCapture() {
        captured_ = false;
        end_.Notify();
    }
    void LeaveOwner() {
        followBegin_.Leave();
        followEnd_.Leave();
        followChanges_.Leave();
        owner_ = nullptr;
    }

    CInfo info_;
    TObject* owner_;
    TGetter getter_;
    TEventProvider changed_, begin_, end_;
    std::atomic<bool> captured_{false}; // with CMTEventProvider, owners notify on threads of their own

    using TRelay = Core::TReaction<TConstCaptureValueWrapper>;
    TRelay followChanges_{this, &TConstCaptureValueWrapper::OnOwnerValueChanged};
    TRelay followBegin_{this, &TConstCaptureValueWrapper::OnOwnerBeginCapture};
    TRelay followEnd_{this, &TConstCaptureValueWrapper::OnOwnerEndCapture};
};

// TArg is what the setter takes: bools get true for anything but 0, integers and enumerations the value
// truncated toward zero. The range of the description isn't enforced.
template <class TObject, class TInfo, class CInfo, class T, class TArg,
          class TEventProvider = Core::CEventProvider>
class TCaptureValueWrapper : public TConstCaptureValueWrapper<TObject, TInfo, CInfo, T, TEventProvider>,
                             public virtual TICaptureObjectWrapper<float, TInfo> {
    using TBase = TConstCaptureValueWrapper<TObject, TInfo, CInfo, T, TEventProvider>;

public:
    using typename TBase::TGetter;
    using TSetter = std::function<void(TObject&, TArg)>;
    using TCaptureMember = std::function<void(TObject&)>; // may be null

    static TICaptureObjectWrapper<float, TInfo>* Create(TObject& owner, const TInfo& info, TGetter getter,
                                                        TSetter setter, TCaptureMember beginCapture,
                                                        TCaptureMember endCapture,
                                                        Core::IEventProvider* ownerChanged = nullptr,
                                                        Core::IEventProvider* ownerBeginCapture = nullptr,
                                                        Core::IEventProvider* ownerEndCapture = nullptr) {
        auto* wrapper =
            new TCaptureValueWrapper(&owner, std::move(getter), std::move(setter), std::move(beginCapture),
                                     std::move(endCapture), ownerChanged, ownerBeginCapture, ownerEndCapture);
        wrapper->info_.CopyFrom(info);
        return wrapper;
    }

    TCaptureValueWrapper(TObject* owner, TGetter getter, TSetter setter, TCaptureMember beginCapture,
                         TCaptureMember endCapture, Core::IEventProvider* ownerChanged = nullptr,
                         Core::IEventProvider* ownerBeginCapture = nullptr,
                         Core::IEventProvider* ownerEndCapture = nullptr)
        : TBase(owner, std::move(getter), ownerChanged, ownerBeginCapture, ownerEndCapture),
          setter_(std::move(setter)),
          beginCapture_(std::move(beginCapture)),
          endCapture_(std::move(endCapture)) {}
    ~TCaptureValueWrapper() override {
        TObject* owner = this->owner_;
        this->LeaveOwner();
        EndOwnersCapture(owner);
    }

    void SetValue(float value) override {
        if (this->owner_) setter_(*this->owner_, Convert(value));
        if (!this->followChanges_.IsFollowing()) this->changed_.Notify();
    }

    // When the owner announces its gestures itself, the relays do the rest.
    void BeginCapture() override {
        if (beginCapture_ && this->owner_) {
            holdsOwner_ = true;
            beginCapture_(*this->owner_);
        }
        if (beginCapture_ && this->followBegin_.IsFollowing()) return;
        if (!this->captured_) this->OnOwnerBeginCapture();
    }
    void EndCapture() override {
        holdsOwner_ = false;
        if (endCapture_ && this->owner_) endCapture_(*this->owner_);
        if (endCapture_ && this->followEnd_.IsFollowing()) return;
        if (this->captured_) this->OnOwnerEndCapture();
    }

    void Disconnect() override {
        EndOwnersCapture(this->owner_);
        TBase::Disconnect();
    }

private:
    static TArg Convert(float value) {
        if constexpr (std::is_same_v<TArg, bool>)
            return value != 0;
        else if constexpr (std::is_floating_point_v<TArg>)
            return value;
        else
            return static_cast<TArg>(Core::TruncateToInt(value));
    }

    // The owner that was told of the begin is told of the end, whatever happens in between.
    void EndOwnersCapture(TObject* owner) {
        const bool isOpen = holdsOwner_;
        holdsOwner_ = false;
        if (isOpen && owner && endCapture_) endCapture_(*owner);
    }

    TSetter setter_;
    TCaptureMember beginCapture_, endCapture_;
    bool holdsOwner_ = false;
};

} // namespace Korvo::DataModel
