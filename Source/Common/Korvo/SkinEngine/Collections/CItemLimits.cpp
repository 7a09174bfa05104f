/*
 * Keeps one budget of items, elements and text for each thread. Nested objects share what the
 * outermost one found or renewed, and the refusal counter lets a caller compare before and after
 * to see whether something was left out.
 */
#include "Korvo/SkinEngine/Collections/CItemLimits.h"

#include "Korvo/DataModel/CCascade.h"

#include <utility>

namespace Korvo::SkinEngine {

namespace {

// More would hold the window for seconds.
constexpr CItemLimits::SLimits All = {40000, 64LL << 20};
constexpr int MaxItems = 6000;
constexpr int MaxDepth = 64; // of items inside items

thread_local int depth = 0;
thread_local long long lastChange = 0;
thread_local CItemLimits::SLimits left = All;
thread_local int itemsLeft = MaxItems;
thread_local int refusals = 0;

} // namespace

CItemLimits::CItemLimits() {
    if (depth++ > 0) return;
    const long long change = DataModel::CCascade::GetChange();
    // The same nonzero change goes on with what is left; a change of 0 always starts afresh.
    if (std::exchange(lastChange, change) == change && change != 0) return;
    left = All;
    itemsLeft = MaxItems;
    refusals = 0;
}

CItemLimits::~CItemLimits() { --depth; }

int CItemLimits::GetRefusals() { return refusals; }
void CItemLimits::Refuse() { ++refusals; }

// Too deep a nesting, or no elements left, counts as no items left.
int CItemLimits::GetItemsLeft() { return depth > MaxDepth || left.elements <= 0 ? 0 : itemsLeft; }

void CItemLimits::TakeItem() { --itemsLeft; }

CItemLimits::SLimits& CItemLimits::GetContentLeft() { return left; }

} // namespace Korvo::SkinEngine
