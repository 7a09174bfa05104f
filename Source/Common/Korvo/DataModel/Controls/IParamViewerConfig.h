// Between a parameter's values and the normalised positions of a widget (0 at one end of its travel, 1 at the
// other). Skins set it up through widget attributes and publish some of it as parameters.
#pragma once

#include "Korvo/DataModel/IReverse.h"
#include "Korvo/DataModel/Objects/EParamValueCurve.h"
#include "Korvo/DataModel/Objects/Infos/IParamInfo.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::DataModel::Controls {

class IParamViewerConfig : public virtual IReverse {
public:
    virtual const Objects::IConstParamInfo* GetParamInfo() const = 0; // the description that is followed

    // Shape the value on its way to the position. The functions stay the caller's and outlive the viewer.
    virtual void SetResponseFunctions(const Math::IFunction& forward, const Math::IFunction& inverse) = 0;
    virtual void SetResponseCurve(Objects::EParamValueCurve kind) = 0;
    virtual void SetLogarithmic(bool logarithmic) = 0;

    virtual void SetZoom(float zoom) = 0; // never below 1
    virtual float GetZoom() const = 0;
    virtual void SetOffset(float offset) = 0; // the position that stays in place when zooming
    virtual float GetOffset() const = 0;

    // Positions that the widget can take; -1 is continuous. Zoomed positions lie as close as unzoomed ones.
    virtual void SetZoomPositions(bool zoomPositions) = 0;
    virtual bool GetZoomPositions() const = 0;
    virtual void SetStepsCount(int count) = 0;
    virtual int GetStepsCount() const = 0;
    virtual float GetCoarseStepsCount() const = 0; // across the visible part of the range
    virtual void ResetStepsCount() = 0;            // to what the parameter's type asks for

    // Positions may lie outside 0..1 unless `clamp` is set.
    virtual float GetDefaultPosition(bool clamp) const = 0;
    virtual float GetStartPosition(bool clamp) const = 0;
    virtual float GetEndPosition(bool clamp) const = 0;
    virtual float ValueToPosition(float value, bool clamp) const = 0;
    virtual float PositionToValue(float position) const = 0;

    virtual Core::IEventProvider& GetChangedEventProvider() = 0; // anything that moves positions
    virtual Core::IEventProvider& GetZoomChangedEventProvider() = 0;
    virtual Core::IEventProvider& GetOffsetChangedEventProvider() = 0;
    virtual Core::IEventProvider& GetParamInfoChangedEventProvider() = 0; // another description is followed
};

} // namespace Korvo::DataModel::Controls
