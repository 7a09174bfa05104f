// tessel-host: the small host with which anyone can try the plug-ins.
#include "host/CHostLibrary.h"
#include "host/Play.h"

#include <algorithm>
#include <iostream>

namespace {

volatile std::sig_atomic_t isInterrupted = 0;

// Lets the program tidy up; the same signal again ends it at once.
void Interrupt(int signal) {
    isInterrupted = 1;
    std::signal(signal, SIG_DFL);
}

} // namespace

int main(int count, char** words) {
    if (count < 2 || std::find(words + 1, words + count, std::string("--help")) != words + count) {
        std::cout << SPlayOptions::GetHelp();
        return count < 2 ? 1 : 0;
    }
    for (const int signal : {SIGINT, SIGTERM, SIGHUP})
        if (std::signal(signal, Interrupt) == SIG_IGN) std::signal(signal, SIG_IGN);
    std::signal(SIGXFSZ, SIG_IGN); // a file that must not grow is a failure like a full disk
    try {
        Play(SPlayOptions::Parse(count - 1, words + 1), std::cout, &isInterrupted);
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << "tessel-host: " << failure.what() << "\n";
        return 1;
    }
}
