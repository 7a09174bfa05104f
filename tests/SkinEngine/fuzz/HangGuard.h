// Ends the program when a hostile file keeps it for ever, and says which one: otherwise it would only show as
// a test that was stopped. Counts processor time, as others may keep the machine busy, and much more
// generously the time that passes, for files that make it wait.
#pragma once

#include <csignal>
#include <cstdlib>
#include <sys/time.h>
#include <unistd.h>

class HangGuard {
public:
    explicit HangGuard(int number) {
        currentFile = number;
        std::signal(SIGPROF, OnAlarm);
        std::signal(SIGALRM, OnAlarm);
        SetProcessorTime(60);
        alarm(400);
    }
    ~HangGuard() {
        SetProcessorTime(0);
        alarm(0);
    }
    HangGuard(const HangGuard&) = delete;
    HangGuard& operator=(const HangGuard&) = delete;

private:
    static void SetProcessorTime(int seconds) {
        const itimerval timer = {{0, 0}, {seconds, 0}};
        setitimer(ITIMER_PROF, &timer, nullptr);
    }
    static void OnAlarm(int) {
        char text[] = "TESSEL_FUZZ_FIRST=         0 takes for ever\n";
        int digit = 27;
        for (int number = currentFile; number > 0; number /= 10)
            text[digit--] = static_cast<char>('0' + number % 10);
        [[maybe_unused]] const auto written = write(2, text, sizeof text - 1);
        std::abort();
    }

    static inline volatile std::sig_atomic_t currentFile = 0;
};
