// Tables that depend on nothing but a length, made once for all who hold them at the same time: computing
// them is much of what a new instance costs. Nobody may write to them. For any thread, but not while sound
// runs.
#pragma once

#include <map>
#include <memory>
#include <mutex>

namespace Korvo::Audio::DSP::Algorithm {

template <class T>
std::shared_ptr<T> GetSharedTables(int length) {
    static std::mutex lock;
    static std::map<int, std::weak_ptr<T>> known;
    const std::lock_guard<std::mutex> guard(lock);
    std::shared_ptr<T> tables = known[length].lock();
    if (!tables) known[length] = tables = std::make_shared<T>(length);
    return tables;
}

} // namespace Korvo::Audio::DSP::Algorithm
