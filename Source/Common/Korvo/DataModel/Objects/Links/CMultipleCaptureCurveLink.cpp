/*
 * Combines clones of the source curves in one operation and writes it to the targets. The
 * operation is filled at the start of Update and emptied at its end, so no operands are kept
 * between updates.
 */
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureCurveLink.h"

#include "Korvo/Math/TFunctionsOperation.h"

namespace Korvo::DataModel::Objects {

CMultipleCaptureCurveLink::CMultipleCaptureCurveLink()
    : operation_(std::make_unique<Math::TFunctionsOperation<Math::FunctionsLibrary::Sum>>(true)) {}

void CMultipleCaptureCurveLink::SetMuxFunction(const IOperation& operation) {
    operation_.reset(operation.Clone()); // a copy owns its operands
    // Drops operands that came along with the copy.
    operation_->SetCount(0);
    UpdateAfterSetting();
}

// Compares addresses: one object on both sides is enough.
bool CMultipleCaptureCurveLink::FeedsItself() const {
    bool result = false;
    ForEachSource([&](const IConstCaptureCurve& source) {
        ForEachTargetBut(nullptr, [&](const IConstCaptureCurve& target) { result |= &target == &source; });
    });
    return result;
}

void CMultipleCaptureCurveLink::Update(IConstCaptureCurve* changed) {
    operation_->SetCount(GetSourcesCount());
    int index = 0;
    ForEachSource([&](const IConstCaptureCurve& source) {
        operation_->SetFunction(index++, source.GetValue().Clone());
    });
    // With feedback the last result becomes an operand of the next, so a limit fifty times smaller
    // stops the growth sooner.
    const int maxObjects = FeedsItself() ? Math::MaxFunctionObjects / 50 : Math::MaxFunctionObjects;
    if (CCascade::TakeFunction(*operation_, maxObjects))
        ForEachTargetBut(changed, [&](ICaptureCurve& target) { target.SetValue(*operation_); });
    operation_->SetCount(0);
}

} // namespace Korvo::DataModel::Objects
