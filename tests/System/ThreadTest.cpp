#include "Korvo/System/CEvent.h"
#include "Korvo/System/CThread.h"

#include <gtest/gtest.h>

using namespace Korvo::System;

namespace {

bool WaitForEver(void* argument) {
    static_cast<CEvent*>(argument)->Set();
    Sleep(INFINITE);
    return true;
}

TEST(Thread, CanBeEndedFromOutside) {
    CEvent hasBegun;
    CThread thread(WaitForEver, &hasBegun);
    thread.Start();
    hasBegun.Wait();
    EXPECT_EQ(WAIT_TIMEOUT, thread.Wait(0));
    thread.Terminate();
    EXPECT_EQ(WAIT_OBJECT_0, thread.Wait(INFINITE));
}

} // namespace
