// Runs the tests of each program. ctest stops a program that hangs, but can't know at which test: that is
// told here, once a test has been running for more than a minute.
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <future>
#include <iostream>
#include <thread>

namespace {

struct RunningTest : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo& info) override { test = &info; }
    void OnTestEnd(const testing::TestInfo&) override { test = nullptr; }
    std::atomic<const testing::TestInfo*> test{nullptr};
};

void NameSlowTests(const RunningTest& running, const std::future<void>& end) {
    const testing::TestInfo* last = nullptr;
    for (int minutes = 0; end.wait_for(std::chrono::minutes(1)) == std::future_status::timeout; ++minutes) {
        const testing::TestInfo* const test = running.test;
        if (test != last) minutes = 0;
        last = test;
        if (test && minutes == 1)
            std::cerr << test->test_suite_name() << "." << test->name() << " is still running\n";
    }
}

} // namespace

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    auto* const running = new RunningTest; // belongs to the list
    testing::UnitTest::GetInstance()->listeners().Append(running);
    std::promise<void> end;
    std::thread watch([&, future = end.get_future()] { NameSlowTests(*running, future); });
    const int result = RUN_ALL_TESTS();
    end.set_value();
    watch.join();
    return result;
}
