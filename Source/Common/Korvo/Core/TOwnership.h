// Holders that say in their type who deletes what.
#pragma once

#include <type_traits>

namespace Korvo::Core {

// Whatever can be kept in a list of things to delete.
class IDestroy {
public:
    virtual ~IDestroy() = default;
};

// A holder of any type. The pointer is the one to the type that the holder was made for.
class IVoid : public virtual IDestroy {
public:
    virtual const void* GetPointer() const = 0;
    virtual void* GetPointer() = 0;
};

// A pointer with an owned flag.
template <class I>
class TOwnership : public virtual IVoid {
public:
    TOwnership() = default;
    TOwnership(I* pointer, bool owned) : pointer_(pointer), owned_(owned) {}
    ~TOwnership() override { Reset(nullptr, true); }
    TOwnership(const TOwnership&) = delete;
    TOwnership& operator=(const TOwnership&) = delete;

    I* Get() const { return pointer_; }
    const void* GetPointer() const override { return pointer_; }
    void* GetPointer() override { return const_cast<std::remove_const_t<I>*>(pointer_); }

    // Lets go of the previous object as the destructor does.
    void Reset(I* pointer, bool owned) {
        I* previous = owned_ && pointer_ != pointer ? pointer_ : nullptr;
        pointer_ = pointer;
        owned_ = owned;
        delete previous;
    }

private:
    I* pointer_ = nullptr;
    bool owned_ = true;
};

// A copy owns a clone of what the other holds; null stays null.
template <class I>
class TOwnershipWithClone : public TOwnership<I> {
public:
    TOwnershipWithClone() = default;
    TOwnershipWithClone(I* pointer, bool owned) : TOwnership<I>(pointer, owned) {}
    TOwnershipWithClone(const TOwnershipWithClone& other) : TOwnership<I>(CloneOf(other), true) {}
    TOwnershipWithClone& operator=(const TOwnershipWithClone& other) {
        if (this != &other) this->Reset(CloneOf(other), true);
        return *this;
    }

private:
    static I* CloneOf(const TOwnershipWithClone& other) {
        return other.Get() ? other.Get()->Clone() : nullptr;
    }
};

} // namespace Korvo::Core
