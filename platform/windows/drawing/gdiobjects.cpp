#include "gdiobjects.h"

#include "gdihandles.h"

#include <shared_mutex>
#include <vector>

namespace Gdi {

namespace {

// A handle is a mark that tells it from other kinds of pointers, the generation of its slot, and the slot.
constexpr bool IS_WIDE = sizeof(uintptr_t) > 4;
constexpr int SLOT_BITS = IS_WIDE ? 20 : 16;
constexpr int GENERATION_BITS = IS_WIDE ? 28 : 14;
constexpr uintptr_t MARK = uintptr_t(IS_WIDE ? 0x4744 : 1) << (SLOT_BITS + GENERATION_BITS);

struct Slot {
    uintptr_t generation = 0;
    std::shared_ptr<Object> owner; // none once deleted
    std::weak_ptr<Object> object;  // reaches it for as long as it is selected somewhere
    bool isStock = false;
};

struct Table {
    std::shared_mutex lock;
    std::vector<Slot> slots;
    std::vector<size_t> free;
    size_t live = 0;
};

// Never destroyed: objects may outlive every static.
Table& GetTable() {
    static Table& table = *new Table;
    return table;
}

size_t GetSlot(const void* handle) {
    return reinterpret_cast<uintptr_t>(handle) & ((uintptr_t(1) << SLOT_BITS) - 1);
}

HANDLE GetHandle(size_t slot, uintptr_t generation) {
    return reinterpret_cast<HANDLE>(MARK | generation << SLOT_BITS | slot);
}

// The lock must be held.
Slot* FindSlot(Table& table, const void* handle) {
    const size_t slot = GetSlot(handle);
    const bool isAlive = slot < table.slots.size() && handle == GetHandle(slot, table.slots[slot].generation);
    return isAlive ? &table.slots[slot] : nullptr;
}

HANDLE AddToTable(std::shared_ptr<Object> object, bool isStock) {
    Table& table = GetTable();
    std::unique_lock lock(table.lock);
    size_t slot;
    if (!table.free.empty()) {
        slot = table.free.back();
        table.free.pop_back();
    } else if (table.slots.size() < size_t(1) << SLOT_BITS) {
        slot = table.slots.size();
        table.slots.emplace_back();
    } else {
        return nullptr;
    }
    table.live += isStock ? 0 : 1;
    Slot& entry = table.slots[slot];
    object->handle = GetHandle(slot, entry.generation);
    entry.isStock = isStock;
    entry.object = object;
    entry.owner = std::move(object);
    return entry.owner->handle;
}

} // namespace

Object::~Object() {
    if (!handle) {
        return;
    }
    Table& table = GetTable();
    std::unique_lock lock(table.lock);
    Slot& slot = table.slots[GetSlot(handle)];
    slot.generation = (slot.generation + 1) & ((uintptr_t(1) << GENERATION_BITS) - 1);
    slot.object.reset();
    table.free.push_back(GetSlot(handle));
    --table.live;
}

HANDLE Register(std::shared_ptr<Object> object) { return AddToTable(std::move(object), false); }

HANDLE RegisterStock(std::shared_ptr<Object> object) { return AddToTable(std::move(object), true); }

std::shared_ptr<Object> FindObject(const void* handle) {
    if (!handle) {
        return nullptr;
    }
    Table& table = GetTable();
    std::shared_lock lock(table.lock);
    const Slot* slot = FindSlot(table, handle);
    return slot ? slot->object.lock() : nullptr;
}

bool Delete(const void* handle) {
    std::shared_ptr<Object> object; // its end takes the lock again
    Table& table = GetTable();
    std::unique_lock lock(table.lock);
    Slot* slot = FindSlot(table, handle);
    if (!slot || !slot->owner) {
        return false;
    }
    if (!slot->isStock) {
        object = std::move(slot->owner);
    }
    lock.unlock();
    return true;
}

} // namespace Gdi

size_t GdiHandles::Count() {
    Gdi::Table& table = Gdi::GetTable();
    std::shared_lock lock(table.lock);
    return table.live;
}

bool GdiHandles::GetRegion(HRGN handle, Region& region) {
    const auto object = Gdi::Find<Gdi::RegionObject>(handle);
    if (object) {
        region = object->region;
    }
    return object != nullptr;
}

bool GdiHandles::SetRegion(HRGN handle, const Region& region) {
    const auto object = Gdi::Find<Gdi::RegionObject>(handle);
    if (object) {
        object->region = region;
    }
    return object != nullptr;
}
