// Runs the tests of each program. ctest stops a program that hangs, but can't know at which test: that is
// told here, once a test has been running for more than a minute.
#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <iostream>
#include <thread>

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    std::promise<void> end;
    std::thread watch([isOver = end.get_future()] {
        const testing::TestInfo* last = nullptr;
        int minutes = 0;
        while (isOver.wait_for(std::chrono::minutes(1)) == std::future_status::timeout) {
            const testing::TestInfo* const test = testing::UnitTest::GetInstance()->current_test_info();
            minutes = test == last ? minutes + 1 : 0;
            last = test;
            if (test && minutes == 1)
                std::cerr << test->test_suite_name() << "." << test->name() << " is still running\n";
        }
    });
    const int result = RUN_ALL_TESTS();
    end.set_value();
    watch.join();
    return result;
}
