#include "Korvo/System/CThread.h"

#include <condition_variable>
#include <csignal>
#include <mutex>
#include <semaphore.h>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <utility>

namespace Korvo::System {

namespace {

// The runs that somebody still holds, found by their thread's id. Neither has a destructor that does
// anything: threads may end after the statics are gone.
std::mutex runsLock;
CThread::SRun* newestRun = nullptr;
unsigned newestId = 0;

thread_local unsigned currentId = 0;

} // namespace

// Lives for as long as the thread, its CThread or anybody who waits needs it.
struct CThread::SRun : std::enable_shared_from_this<SRun> {
    SRun() {
        const std::lock_guard<std::mutex> guard(runsLock);
        id = ++newestId;
        older = std::exchange(newestRun, this);
    }
    ~SRun() {
        if (thread.joinable()) thread.detach();
        const std::lock_guard<std::mutex> guard(runsLock);
        SRun** link = &newestRun;
        while (*link != this)
            link = &(*link)->older;
        *link = older;
    }
    static std::shared_ptr<SRun> Find(unsigned id) {
        const std::lock_guard<std::mutex> guard(runsLock);
        for (SRun* run = newestRun; run; run = run->older)
            if (run->id == id) return run->weak_from_this().lock();
        return nullptr;
    }

    void End() {
        const std::lock_guard<std::mutex> guard(lock);
        hasEnded = true;
        ended.notify_all();
    }
    EWait Wait(int milliseconds) {
        std::unique_lock<std::mutex> guard(lock);
        const auto isOver = [this] { return hasEnded; };
        if (milliseconds < 0)
            ended.wait(guard, isOver);
        else if (!ended.wait_for(guard, std::chrono::milliseconds(milliseconds), isOver))
            return EWait::TimedOut;
        // Whoever waited may unload the library at once: only then has the thread left its code.
        if (thread.joinable()) thread.join();
        return EWait::Ended;
    }
    void Terminate();

    unsigned id;
    SRun* older;

    std::mutex lock; // guards the rest
    std::condition_variable ended;
    bool hasEnded = false;
    std::thread thread;
};

// A signal stops the thread where it stands, and it never goes on. The signal brings the semaphore along:
// each library has a handler of its own here, and any of them may be the one that is called.
void CThread::SRun::Terminate() {
    const std::lock_guard<std::mutex> guard(lock); // the thread can't end meanwhile
    if (hasEnded) return;
    const int stopSignal = SIGRTMAX - 2;
    struct sigaction action = {};
    action.sa_flags = SA_SIGINFO;
    action.sa_sigaction = [](int, siginfo_t* info, void*) {
        sem_post(static_cast<sem_t*>(info->si_value.sival_ptr));
        while (true)
            pause();
    };
    sigfillset(&action.sa_mask);
    sigaction(stopSignal, &action, nullptr);
    sem_t hasStopped;
    sem_init(&hasStopped, 0, 0);
    sigval value = {};
    value.sival_ptr = &hasStopped;
    if (pthread_sigqueue(thread.native_handle(), stopSignal, value) != 0) return;
    while (sem_wait(&hasStopped) != 0) {
    }
    thread.detach();
    hasEnded = true;
    ended.notify_all();
}

const CThread::SRun* CThread::Start() {
    run_ = nullptr;
    const auto run = std::make_shared<SRun>();
    threadId_ = run->id; // before the thread begins, which may ask for it
    const std::lock_guard<std::mutex> guard(run->lock);
    try {
        run->thread = std::thread([run, routine = routine_, argument = argument_] {
            currentId = run->id;
            if (routine) routine(argument);
            run->End();
        });
        run_ = run;
    } catch (const std::system_error&) {
        threadId_ = 0;
    }
    return run_.get();
}

void CThread::Terminate() {
    if (run_) run_->Terminate();
}

CThread::EWait CThread::Wait(int milliseconds) { return run_ ? run_->Wait(milliseconds) : EWait::Failed; }

bool CThread::IsCurrentThread() const { return threadId_ != 0 && threadId_ == currentId; }

void WaitForThread(unsigned threadId) {
    if (const auto run = CThread::SRun::Find(threadId)) run->Wait(-1);
}

} // namespace Korvo::System
