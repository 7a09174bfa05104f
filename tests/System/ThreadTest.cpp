/*
 * Checks that a thread which would never return can be terminated; the event makes sure that it is
 * already running when Wait first reports a time-out.
 */
#include "Korvo/System/CEvent.h"
#include "Korvo/System/CThread.h"

#include <gtest/gtest.h>
#include <unistd.h>

using namespace Korvo::System;

namespace {

bool WaitForEver(void* argument) {
    static_cast<CEvent*>(argument)->Set();
    while (true)
        pause();
}

TEST(Thread, CanBeEndedFromOutside) {
    CEvent hasBegun;
    CThread thread(WaitForEver, &hasBegun);
    thread.Start();
    hasBegun.Wait();
    EXPECT_EQ(CThread::EWait::TimedOut, thread.Wait(0));
    thread.Terminate();
    EXPECT_EQ(CThread::EWait::Ended, thread.Wait(-1));
}

} // namespace
