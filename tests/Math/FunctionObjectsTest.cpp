/*
 * Checks function objects that are built from others: folds over a list of slots, chains,
 * combinations and proxies. They are evaluated with simple operands, and a counted function shows
 * when operands are deleted or copied. Whether an object owns its operands depends on a flag,
 * while clones and assigned copies own theirs in any case. Each test that counts must leave no
 * CCounted behind, as the counter is shared by all of them.
 */
#include "Korvo/Math/CBinaryFunctionComposition.h"
#include "Korvo/Math/CBinaryFunctionProxy.h"
#include "Korvo/Math/CBinaryFunctionsCombination.h"
#include "Korvo/Math/CConstantBinaryFunction.h"
#include "Korvo/Math/CConstantComposition.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/CConstantsCombination.h"
#include "Korvo/Math/CFunctionProxy.h"
#include "Korvo/Math/CFunctionsCombination.h"
#include "Korvo/Math/CFunctionsComposition.h"
#include "Korvo/Math/TFunctionsOperation.h"

#include <gtest/gtest.h>

#include <cmath>
#include <memory>

using namespace Korvo::Math;
using namespace Korvo::Math::FunctionsLibrary;

namespace {

// Tells how many of its kind are alive.
class CCounted : public CConstantFunction {
public:
    explicit CCounted(float value) : CConstantFunction(value) { ++alive; }
    // Without this the copies would lower the count when they die but never raise it.
    CCounted(const CCounted& other) : CConstantFunction(other) { ++alive; }
    ~CCounted() override { --alive; }
    // Clones have to be of this class to be counted.
    IFunction* Clone() const override { return new CCounted(*this); }

    static inline int alive = 0;
};

template <float (*F)(float, float)>
float Operate(std::initializer_list<IFunction*> functions, float x) {
    // Made with a count alone, the operation borrows its functions, so the callers can pass locals
    // and shared instances.
    TFunctionsOperation<F> operation(static_cast<int>(functions.size()));
    int i = 0;
    for (IFunction* function : functions)
        operation.SetFunction(i++, function);
    return operation.Evaluate(x);
}

TEST(FunctionsOperation, FoldsItsSlots) {
    CConstantFunction two(2), three(3), zero(0);
    IFunction* x = &TFunction<Identity>::Instance();
    EXPECT_EQ(Operate<Sum>({}, 5), 0);
    // An empty slot counts as 0: 5 + 0 + 2 = 7. In a product it therefore makes everything 0.
    EXPECT_EQ((Operate<Sum>({x, nullptr, &two}, 5)), 7);
    // Folds from the left: (5 - 2) - 3 = 0.
    EXPECT_EQ((Operate<Difference>({x, &two, &three}, 5)), 0);
    EXPECT_EQ((Operate<Product>({x, &two, &three}, 5)), 30);
    EXPECT_EQ((Operate<Product>({nullptr, &two}, 5)), 0);
    EXPECT_EQ((Operate<Division>({x, &two}, 5)), 2.5f);
    EXPECT_TRUE(std::isinf(Operate<Division>({x, &zero}, 5)));
}

TEST(FunctionsComposition, AppliesItsSlotsInOrder) {
    CFunctionsComposition composition(3);
    EXPECT_EQ(composition.Evaluate(3), 3);
    composition.SetFunction(0, &TFunction<Square>::Instance());
    composition.SetFunction(2, &TFunction<Negate>::Instance());
    composition.SetFunction(3, &TFunction<Negate>::Instance()); // no such slot
    // Square comes first, the empty slot 1 passes its value on: 3, 9, -9. A fourth slot would have
    // turned the sign back to 9.
    EXPECT_EQ(composition.Evaluate(3), -9);
}

TEST(FunctionsAggregate, OwnsWhatItsFlagSaysAndItsCopiesAlways) {
    CCounted borrowed(1);
    {
        TFunctionsOperation<Sum> owner(true), borrower;
        owner.SetCount(3);
        for (int i = 0; i < 3; ++i)
            owner.SetFunction(i, new CCounted(static_cast<float>(i)));
        // Three owned functions and the borrowed one. Replacing a slot deletes what was in it, so
        // the count stays at 4 below.
        EXPECT_EQ(CCounted::alive, 4);
        owner.SetFunction(2, new CCounted(5));
        EXPECT_EQ(CCounted::alive, 4);
        owner.SetCount(1);
        EXPECT_EQ(CCounted::alive, 2);
        owner.SetCount(3);
        // The slots that come back are empty; what they held before is gone.
        EXPECT_EQ(owner.Evaluate(0), 0);

        borrower.SetCount(2);
        borrower.SetFunction(1, &borrowed);
        const std::unique_ptr<IFunction> clone(borrower.Clone());
        // Left are slot 0 of owner, borrowed, and the copy of it in the clone, which owns its copy
        // although borrower doesn't.
        EXPECT_EQ(CCounted::alive, 3);
        owner = borrower;
        // The assignment deletes one function of owner and copies one from borrower. The flag of
        // borrower isn't taken over in a way that would share the function.
        EXPECT_EQ(CCounted::alive, 3);
        EXPECT_EQ(owner.GetCount(), 2);
        EXPECT_EQ(owner.Evaluate(0), 1);
        // Assigning to itself must not delete the functions before they are copied.
        owner = *&owner;
        EXPECT_EQ(owner.Evaluate(0), 1);
    }
    EXPECT_EQ(CCounted::alive, 1);
}

TEST(FunctionObjects, AreCompleteWhenNew) {
    // Without operands, functions of one variable return x, those of two return the average, here
    // (1 + 2) / 2, and constants are 0.
    EXPECT_EQ(CFunctionsCombination().Evaluate(3), 3);
    EXPECT_EQ(CBinaryFunctionsCombination().Evaluate(1, 2), 1.5f);
    EXPECT_EQ(CConstantsCombination().GetValue(), 0);
    EXPECT_EQ(CBinaryFunctionComposition().Evaluate(1, 2), 1.5f);
    EXPECT_EQ(CConstantComposition().GetValue(), 0);
    EXPECT_EQ(CFunctionProxy().Evaluate(3), 3);
    EXPECT_EQ(CBinaryFunctionProxy().Evaluate(1, 2), 1.5f);
    EXPECT_EQ(CConstantBinaryFunction(2.5f).Evaluate(1, 2), 2.5f);
}

TEST(FunctionObjects, OwnAndCloneTheirOperands) {
    {
        // With true the combination owns what it gets, so it is given a clone of the operation and
        // not the shared instance.
        auto* difference = new CFunctionsCombination(new CCounted(5), new CCounted(3),
                                                     TBinaryFunction<Difference>::Instance().Clone(), true);
        CFunctionProxy proxy;
        proxy.SetTarget(difference, true);
        const std::unique_ptr<IFunction> clone(proxy.Clone());
        proxy.SetTarget(new CCounted(1), true);
        EXPECT_EQ(clone->Evaluate(0), 2);
        EXPECT_EQ(proxy.Evaluate(0), 1);
        // Two operands live on in the clone and one in the new target. The old target was deleted
        // together with its own two.
        EXPECT_EQ(CCounted::alive, 3);
    }
    EXPECT_EQ(CCounted::alive, 0);
}

} // namespace
