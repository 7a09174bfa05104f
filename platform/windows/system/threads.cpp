// Threads: those started here, and any other one as soon as it asks for its id.
#include "waitable.h"

#include <atomic>
#include <chrono>
#include <csignal>
#include <pthread.h>
#include <semaphore.h>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <unordered_map>

namespace {

constexpr DWORD kStillActive = 259;

class Thread;

// Outlives every thread, also those that end while the process does.
struct Registry {
    std::mutex lock;
    std::unordered_map<DWORD, std::weak_ptr<Thread>> threads;
    DWORD newestId = 0;
};

Registry& GetRegistry() {
    static Registry& registry = *new Registry;
    return registry;
}

class Thread : public Waitable {
public:
    static std::shared_ptr<Thread> Create() {
        auto thread = std::make_shared<Thread>();
        Registry& registry = GetRegistry();
        std::lock_guard<std::mutex> lock(registry.lock);
        thread->id_ = ++registry.newestId;
        registry.threads.emplace(thread->id_, thread);
        return thread;
    }
    static std::shared_ptr<Thread> Find(DWORD id) {
        Registry& registry = GetRegistry();
        std::lock_guard<std::mutex> lock(registry.lock);
        const auto found = registry.threads.find(id);
        return found == registry.threads.end() ? nullptr : found->second.lock();
    }

    Thread() : Waitable(Reset::Manual, false) {}
    ~Thread() override {
        if (runner_.joinable()) runner_.detach();
        Registry& registry = GetRegistry();
        std::lock_guard<std::mutex> lock(registry.lock);
        registry.threads.erase(id_);
    }

    DWORD GetId() const { return id_; }
    DWORD GetExitCode() {
        std::lock_guard<std::mutex> lock(stateLock_);
        return exitCode_;
    }

    // Both on the thread itself.
    void Begin() {
        std::lock_guard<std::mutex> lock(stateLock_);
        native_ = pthread_self();
        isRunning_ = true;
    }
    void End(DWORD exitCode) {
        {
            std::lock_guard<std::mutex> lock(stateLock_);
            isRunning_ = false;
            exitCode_ = exitCode;
        }
        Signal();
    }

    bool Terminate(DWORD exitCode);

    void SetRunner(std::thread runner) {
        std::lock_guard<std::mutex> lock(runnerLock_);
        runner_ = std::move(runner);
    }
    // Whoever saw it end may end the process at once: wait for the little that a thread does after its last
    // word.
    void AfterWait() override {
        std::lock_guard<std::mutex> lock(runnerLock_);
        if (runner_.joinable()) runner_.join();
    }

private:
    DWORD id_ = 0;
    std::mutex runnerLock_;
    std::thread runner_;
    std::mutex stateLock_;
    pthread_t native_ = {}; // valid while running
    bool isRunning_ = false;
    DWORD exitCode_ = kStillActive;
};

// Destroyed after whatever else the thread keeps for itself: only then has it left the code of all libraries
// that may be unloaded once it has ended.
struct CurrentThread {
    std::shared_ptr<Thread> thread;
    DWORD exitCode = 0;
    ~CurrentThread() {
        if (thread) thread->End(exitCode);
    }
};

thread_local CurrentThread currentThread;
thread_local DWORD currentId = 0; // readable to the thread's very end

void EnterThread(std::shared_ptr<Thread> thread) {
    thread->Begin();
    currentId = thread->GetId();
    currentThread.thread = std::move(thread);
}

// Ending a thread from outside: a signal stops it where it stands, and it never goes on. As on Windows,
// nothing is unwound and the locks that it holds stay locked.
sem_t threadStopped;

void StopForGood(int) {
    sem_post(&threadStopped);
    while (true)
        pause();
}

int GetStopSignal() {
    static const int stopSignal = [] {
        sem_init(&threadStopped, 0, 0);
        struct sigaction action = {};
        action.sa_handler = StopForGood;
        sigfillset(&action.sa_mask);
        const int number = SIGRTMAX - 2;
        sigaction(number, &action, nullptr);
        return number;
    }();
    return stopSignal;
}

bool Thread::Terminate(DWORD exitCode) {
    static std::mutex& oneAtATime = *new std::mutex;
    {
        std::lock_guard<std::mutex> terminating(oneAtATime);
        std::lock_guard<std::mutex> lock(stateLock_); // the thread can't end meanwhile
        if (!isRunning_ || pthread_kill(native_, GetStopSignal()) != 0) return false;
        while (sem_wait(&threadStopped) != 0) {
        }
        isRunning_ = false;
        exitCode_ = exitCode;
    }
    {
        std::lock_guard<std::mutex> lock(runnerLock_);
        if (runner_.joinable()) runner_.detach(); // it never gets to its end
    }
    Signal();
    return true;
}

} // namespace

HANDLE CreateThread(LPVOID, SIZE_T, LPTHREAD_START_ROUTINE routine, LPVOID argument, DWORD,
                    LPDWORD threadId) {
    const auto thread = Thread::Create();
    // Before the thread begins, so that it can read its id where its creator keeps it.
    if (threadId) *threadId = thread->GetId();
    try {
        thread->SetRunner(std::thread([thread, routine, argument]() mutable {
            EnterThread(std::move(thread));
            currentThread.exitCode = routine(argument);
        }));
    } catch (const std::system_error&) {
        if (threadId) *threadId = 0;
        return nullptr;
    }
    return OpenHandle(thread);
}

HANDLE OpenThread(DWORD, BOOL, DWORD threadId) {
    auto thread = Thread::Find(threadId);
    return thread ? OpenHandle(std::move(thread)) : nullptr;
}

DWORD GetCurrentThreadId() {
    if (currentId == 0) EnterThread(Thread::Create());
    return currentId;
}

BOOL TerminateThread(HANDLE thread, DWORD exitCode) {
    const auto found = std::dynamic_pointer_cast<Thread>(GetWaitable(thread));
    return found && found->Terminate(exitCode);
}

BOOL GetExitCodeThread(HANDLE thread, LPDWORD exitCode) {
    const auto found = std::dynamic_pointer_cast<Thread>(GetWaitable(thread));
    if (!found) return FALSE;
    *exitCode = found->GetExitCode();
    return TRUE;
}

void Sleep(DWORD milliseconds) {
    if (milliseconds == 0)
        std::this_thread::yield();
    else
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}
