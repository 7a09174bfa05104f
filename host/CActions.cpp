/*
 * Keeps a list of timed actions and carries them out from its front, as far as the sound has come.
 * Each object copies the list from the options and uses up its own copy. TakeGestures divides the
 * list between two objects, which then advance separately. Nothing here sorts: an action waits for
 * those before it, even if its own time is earlier.
 */
#include "host/CActions.h"

#include <functional>
#include <limits>

CActions::CActions(const SPlayOptions& options, const CSignalPath& path, CEditorWindow* editor,
                   const std::atomic<bool>* isInterrupted)
    : path_(path),
      editor_(editor),
      isInterrupted_(isInterrupted),
      left_(options.actions.begin(), options.actions.end()) {}

CActions CActions::TakeGestures() {
    const auto isGesture = [](const SPlayOptions::SAction& action) { return !action.gestures.empty(); };
    CActions gestures = *this;
    gestures.left_.remove_if(std::not_fn(isGesture));
    // The same test, inverted for the copy, puts each action into exactly one list. One with
    // gestures takes its MIDI and control along.
    left_.remove_if(isGesture);
    return gestures;
}

bool CActions::SkipFirstSettings() {
    const std::size_t count = left_.size();
    left_.remove_if(
        [](const SPlayOptions::SAction& action) { return action.time == 0 && !action.control.empty(); });
    return left_.size() < count;
}

void CActions::DoUntil(long long time) {
    CHostInstance& instance = *path_.GetInstances()[0]; // the others follow it
    // An empty list reports the greatest number, which ends the loop for any smaller time.
    for (; GetNextTime() <= time; left_.pop_front()) {
        const SPlayOptions::SAction& action = left_.front();
        for (const auto& message : action.midi)
            instance.QueueMidi(message.data());
        if (!action.control.empty())
            instance.MoveControlToText(instance.FindControl(action.control), action.text);
        // In some skins a gesture takes seconds: nobody waits for the others.
        for (const SPlayOptions::SGesture& gesture : action.gestures)
            if (!isInterrupted_ || !*isInterrupted_) editor_->Act(gesture);
    }
}

long long CActions::GetNextTime() const {
    return AreDone() ? std::numeric_limits<long long>::max() : path_.GetTime(left_.front().time);
}
