// What is to be done at certain times of the sound.
#pragma once

#include "host/CEditorWindow.h"
#include "host/CSignalPath.h"

#include <atomic>
#include <list>

class CActions {
public:
    // The path and the editor must outlive it. The editor is null when no action uses it, the flag when
    // nobody can interrupt.
    CActions(const SPlayOptions& options, const CSignalPath& path, CEditorWindow* editor,
             const std::atomic<bool>* isInterrupted);

    // Takes those out that use the editor: its thread has to do them, which waits while a dialog is open.
    CActions TakeGestures();

    // Takes out what sets controls before the sound begins. Answers whether there was any.
    bool SkipFirstSettings();

    // Times are in samples from the start.
    void DoUntil(long long time);
    bool AreDone() const { return left_.empty(); }
    long long GetNextTime() const; // the greatest number when all are done

private:
    const CSignalPath& path_;
    CEditorWindow* editor_;
    const std::atomic<bool>* isInterrupted_;
    std::list<SPlayOptions::SAction> left_;
};
