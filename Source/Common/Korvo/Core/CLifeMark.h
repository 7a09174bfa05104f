// Lets code on the stack find out that a call it made destroyed the object it works for.
//
//     CLifeMark::CWatch watch(life_);
//     target.OnLeftButtonUp(event); // may delete this widget
//     if (!watch.IsAlive()) return;
//
// One thread only. Watches end in the opposite order of their beginning, as objects on the stack do.
#pragma once

namespace Korvo::Core {

// The compiler doesn't see that a watch takes itself off the mark again.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdangling-pointer"

class CLifeMark {
public:
    class CWatch {
    public:
        explicit CWatch(CLifeMark& mark) : mark_(&mark), outer_(mark.innermost_) { mark.innermost_ = this; }
        ~CWatch() {
            if (mark_) mark_->innermost_ = outer_;
        }
        CWatch(const CWatch&) = delete;
        CWatch& operator=(const CWatch&) = delete;

        bool IsAlive() const { return mark_ != nullptr; }

    private:
        friend class CLifeMark;
        CLifeMark* mark_;
        CWatch* outer_;
    };

    CLifeMark() = default;
    ~CLifeMark() {
        for (CWatch* watch = innermost_; watch; watch = watch->outer_)
            watch->mark_ = nullptr;
    }
    CLifeMark(const CLifeMark&) = delete;
    CLifeMark& operator=(const CLifeMark&) = delete;

private:
    CWatch* innermost_ = nullptr;
};

#pragma GCC diagnostic pop

} // namespace Korvo::Core
