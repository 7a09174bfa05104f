// tessel-host: the small host with which anyone can try the plug-ins.
#include "host/CTerminalOutput.h"
#include "host/Play.h"

#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <ctime>
#include <iostream>

namespace {

std::atomic<bool> isInterrupted = false;
volatile std::sig_atomic_t lastSignal = 0;

// Lets the program tidy up, and save what a person has mixed. Where that takes long, it goes on when it is
// asked again, and says so; only the third time it ends at once. A terminal that is closed asks twice by
// itself.
void Interrupt(int signal) {
    static volatile std::time_t last = 0;
    static volatile std::sig_atomic_t count = 0;
    const std::time_t now = std::time(nullptr);
    if (now <= last + 1) return;
    last = now;
    count = count + 1;
    lastSignal = signal;
    isInterrupted = true;
    constexpr char NotYet[] = "tessel-host: Not done yet: once more ends it, and what isn't saved is lost\n";
    if (count == 2 && write(STDERR_FILENO, NotYet, sizeof NotYet - 1) == -1) return; // nobody reads it
    if (count < 3) return;
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

} // namespace

int main(int count, char** words) {
    const auto asksForHelp = [](const std::string& word) { return word == "--help" || word == "-h"; };
    if (count < 2 || std::any_of(words + 1, words + count, asksForHelp)) {
        std::cout << SPlayOptions::GetHelp();
        return count < 2 ? 1 : 0;
    }
    const CTerminalOutput output(std::cout), errors(std::cerr);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP})
        if (std::signal(signal, Interrupt) == SIG_IGN) std::signal(signal, SIG_IGN);
    std::signal(SIGXFSZ, SIG_IGN); // a file that must not grow is a failure like a full disk
    int result = 0;
    try {
        Play(SPlayOptions::Parse(count - 1, words + 1), std::cout, &isInterrupted);
    } catch (const std::exception& failure) {
        std::cerr << "tessel-host: " << failure.what() << "\n";
        result = dynamic_cast<const CNoDisplay*>(&failure) ? 2 : 1;
    }
    std::cout.flush();
    if (isInterrupted) { // ends as others do: a shell's loop then ends, too
        std::signal(lastSignal, SIG_DFL);
        std::raise(lastSignal);
    }
    return result;
}
