#include "Korvo/DataModel/Objects/CMultipleCaptureCurveLink.h"

#include "Korvo/Math/FunctionLimits.h"
#include "Korvo/Math/TFunctionsOperation.h"

namespace Korvo::DataModel::Objects {

CMultipleCaptureCurveLink::CMultipleCaptureCurveLink()
    : operation_(std::make_unique<Math::TFunctionsOperation<Math::FunctionsLibrary::Sum>>(true)) {}

void CMultipleCaptureCurveLink::SetMuxFunction(const IOperation& operation) {
    operation_.reset(operation.Clone()); // a copy owns its operands
    operation_->SetCount(0);
    UpdateAfterSetting();
}

void CMultipleCaptureCurveLink::Update(IConstCaptureCurve* changed) {
    operation_->SetCount(GetSourcesCount());
    int index = 0;
    ForEachSource([&](const IConstCaptureCurve& source) {
        operation_->SetFunction(index++, source.GetValue().Clone());
    });
    // A target that is a source as well grows with each update, of which there are many.
    if (Math::IsWithinLimits(*operation_, Math::MaxFunctionObjects / 10))
        ForEachTargetBut(changed, [&](ICaptureCurve& target) { target.SetValue(*operation_); });
    operation_->SetCount(0);
}

} // namespace Korvo::DataModel::Objects
