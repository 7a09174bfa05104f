// What somebody does when a model object changes, and when a gesture on it begins and ends. Nobody has to
// unregister it. Declare it behind what the functions use.
#pragma once

#include "Korvo/Core/TReaction.h"

namespace Korvo::DataModel {

template <class T>
class TObjectReaction {
public:
    using Method = typename Core::TReaction<T>::Method;

    TObjectReaction(T* target, Method changed, Method begin, Method end)
        : changed_(target, changed), begin_(target, begin), end_(target, end) {}
    template <class TObject>
    TObjectReaction(TObject* object, T* target, Method changed, Method begin, Method end)
        : TObjectReaction(target, changed, begin, end) {
        Follow(object);
    }

    // Instead of the one before, which it leaves while that is still there. Null: none.
    template <class TObject>
    void Follow(TObject* object) {
        Leave();
        if (!object) return;
        changed_.Follow(object->GetValueChangedEventProvider());
        begin_.Follow(object->GetBeginCaptureEventProvider());
        end_.Follow(object->GetEndCaptureEventProvider());
    }
    void Leave() {
        changed_.Leave();
        begin_.Leave();
        end_.Leave();
    }

private:
    Core::TReaction<T> changed_, begin_, end_;
};

} // namespace Korvo::DataModel
