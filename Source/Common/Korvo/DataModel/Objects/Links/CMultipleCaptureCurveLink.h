// Sum, difference, product or quotient of several curves.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Links/TMultipleCaptureObjectLink.h"
#include "Korvo/Math/TNFunctionsAggregate.h"

#include <memory>

namespace Korvo::DataModel::Objects {

class CMultipleCaptureCurveLink : public TMultipleCaptureObjectLink<IConstCaptureCurve, ICaptureCurve> {
public:
    using IOperation = Math::TNFunctionsAggregate<Math::IFunction>;

    CMultipleCaptureCurveLink(); // a sum

    // Keeps a copy without operands; see TFunctionsOperation.
    void SetMuxFunction(const IOperation& operation);

protected:
    void Update(IConstCaptureCurve* changed) override;

private:
    bool FeedsItself() const; // a target that is a source as well grows with each update

    std::unique_ptr<IOperation> operation_; // owns its operands, which it holds only during an update
};

} // namespace Korvo::DataModel::Objects
