// Writes down which events fire, in their order: "begin value end". Declare it before the objects it watches.
#pragma once

#include "Korvo/Core/ICapture.h"
#include "Korvo/Core/IValue.h"

#include <deque>
#include <functional>
#include <string>
#include <utility>

class CEventLog {
public:
    void Watch(Korvo::Core::IEventProvider& event, const char* name) {
        WatchAs(event, [name] { return name; });
    }
    // The text is made when the event fires.
    void WatchAs(Korvo::Core::IEventProvider& event, std::function<std::string()> describe) {
        listeners_.emplace_back(*this, std::move(describe));
        event.AddListener(listeners_.back());
    }
    // A captured value of any kind.
    template <class TObject>
    void WatchObject(TObject& object) {
        Watch(object.GetBeginCaptureEventProvider(), "begin");
        Watch(object.GetValueChangedEventProvider(), "value");
        Watch(object.GetEndCaptureEventProvider(), "end");
    }

    // What fired since the last call.
    std::string Take() { return std::exchange(text_, {}); }

private:
    struct SListener : Korvo::Core::INotify {
        SListener(CEventLog& owner, std::function<std::string()> description)
            : log(owner), describe(std::move(description)) {}
        void Notify() const override {
            if (!log.text_.empty()) log.text_ += ' ';
            log.text_ += describe();
        }
        CEventLog& log;
        std::function<std::string()> describe;
    };

    std::deque<SListener> listeners_;
    std::string text_;
};
