// A surface's height above the values of two parameters.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Objects/CDerivedParam.h"

namespace Korvo::DataModel::Objects {

class CCaptureSurfaceValueParam : public CDerivedParam {
public:
    CCaptureSurfaceValueParam(IConstCaptureParam* x, IConstCaptureSurface* surface, IConstCaptureParam* y);
    ~CCaptureSurfaceValueParam() override;

    // All accept null. Without its sources the parameter reads as its default.
    void SetSurface(IConstCaptureSurface* surface);
    void SetX(IConstCaptureParam* x) { x_.Set(x); }
    void SetY(IConstCaptureParam* y) { y_.Set(y); }
    void Disconnect() override;

    float GetValue() const override;

private:
    void OnSurfaceInfoChanged();

    TSource<IConstCaptureSurface> surface_{*this};
    TSource<IConstCaptureParam> x_{*this};
    TSource<IConstCaptureParam> y_{*this};
    Core::TReaction<CCaptureSurfaceValueParam> infoChanged_{this,
                                                            &CCaptureSurfaceValueParam::OnSurfaceInfoChanged};
};

} // namespace Korvo::DataModel::Objects
