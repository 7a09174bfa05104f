// Tells an object that has called its listeners whether one of them destroyed it meanwhile. On one thread.
//
//     const Core::CLife::CWatch life(life_);
//     begin_.Notify();
//     if (!life.IsOver()) changed_.Notify();
#pragma once

#include <memory>

namespace Korvo::Core {

// A member of the object.
class CLife {
public:
    class CWatch {
    public:
        explicit CWatch(const CLife& life) : isOver_(life.isOver_) {}
        bool IsOver() const { return *isOver_; }

    private:
        std::shared_ptr<const bool> isOver_;
    };

    CLife() = default;
    ~CLife() { *isOver_ = true; }
    CLife(const CLife&) = delete;
    CLife& operator=(const CLife&) = delete;

private:
    std::shared_ptr<bool> isOver_ = std::make_shared<bool>(false);
};

} // namespace Korvo::Core
