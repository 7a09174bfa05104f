#include "winbase.h"

#include <csignal>
#include <semaphore.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <system_error>
#include <thread>

namespace {

// Lives for as long as the thread runs or somebody has a handle.
struct Thread {
    explicit Thread(DWORD id) : id(id) {}
    ~Thread();

    void End() {
        hasEnded = true;
        ended.notify_all();
    }

    const DWORD id;
    std::mutex lock; // guards the rest
    std::condition_variable ended;
    bool hasEnded = false;
    std::thread thread;
};

// What a handle points to.
using Reference = std::shared_ptr<Thread>;

// By their ids. Never destroyed: threads may end after the statics are gone.
struct Directory {
    std::mutex lock;
    std::map<DWORD, std::weak_ptr<Thread>> threads;
};
Directory& GetDirectory() {
    static Directory& directory = *new Directory;
    return directory;
}

Thread::~Thread() {
    if (thread.joinable()) thread.detach();
    const std::lock_guard<std::mutex> guard(GetDirectory().lock);
    GetDirectory().threads.erase(id);
}

DWORD MakeId() {
    static std::atomic<DWORD> newest{0};
    return ++newest;
}
thread_local DWORD currentId = 0;

} // namespace

HANDLE CreateThread(LPVOID, size_t, LPTHREAD_START_ROUTINE routine, LPVOID argument, DWORD, DWORD* id) {
    const auto thread = std::make_shared<Thread>(MakeId());
    if (id) *id = thread->id;
    {
        const std::lock_guard<std::mutex> guard(GetDirectory().lock);
        GetDirectory().threads[thread->id] = thread;
    }
    const std::lock_guard<std::mutex> guard(thread->lock);
    try {
        thread->thread = std::thread([thread, routine, argument] {
            currentId = thread->id;
            routine(argument);
            const std::lock_guard<std::mutex> guard(thread->lock);
            thread->End();
        });
    } catch (const std::system_error&) {
        return nullptr;
    }
    return new Reference(thread);
}

DWORD GetCurrentThreadId() {
    if (currentId == 0) currentId = MakeId();
    return currentId;
}

HANDLE OpenThread(DWORD, BOOL, DWORD id) {
    const std::lock_guard<std::mutex> guard(GetDirectory().lock);
    const auto found = GetDirectory().threads.find(id);
    const Reference thread = found == GetDirectory().threads.end() ? nullptr : found->second.lock();
    return thread ? new Reference(thread) : nullptr;
}

// A signal stops the thread, which never goes on. It brings along the semaphore that tells of it.
BOOL TerminateThread(HANDLE handle, DWORD) {
    if (!handle) return FALSE;
    Thread& thread = **static_cast<Reference*>(handle);
    const std::lock_guard<std::mutex> guard(thread.lock); // it can't end meanwhile
    if (thread.hasEnded) return TRUE;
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
    if (pthread_sigqueue(thread.thread.native_handle(), stopSignal, value) != 0) return FALSE;
    while (sem_wait(&hasStopped) != 0) {
    }
    thread.thread.detach();
    thread.End();
    return TRUE;
}

DWORD WaitForSingleObject(HANDLE handle, DWORD milliseconds) {
    if (!handle) return WAIT_FAILED;
    const Reference thread = *static_cast<Reference*>(handle);
    std::unique_lock<std::mutex> guard(thread->lock);
    const auto hasEnded = [&thread] { return thread->hasEnded; };
    if (milliseconds == INFINITE)
        thread->ended.wait(guard, hasEnded);
    else if (!thread->ended.wait_for(guard, std::chrono::milliseconds(milliseconds), hasEnded))
        return WAIT_TIMEOUT;
    if (thread->thread.joinable()) thread->thread.join();
    return WAIT_OBJECT_0;
}

BOOL CloseHandle(HANDLE handle) {
    delete static_cast<Reference*>(handle);
    return handle != nullptr;
}
