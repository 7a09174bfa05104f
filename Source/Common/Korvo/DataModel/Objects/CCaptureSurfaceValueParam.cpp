/*
 * Looks up the surface at the current x and y on each read, and describes itself by a copy of the
 * surface's z axis. SetSurface makes that copy and the info event renews it.
 */
#include "Korvo/DataModel/Objects/CCaptureSurfaceValueParam.h"

namespace Korvo::DataModel::Objects {

CCaptureSurfaceValueParam::CCaptureSurfaceValueParam(IConstCaptureParam* x, IConstCaptureSurface* surface,
                                                     IConstCaptureParam* y) {
    SetX(x);
    SetY(y);
    SetSurface(surface);
}

CCaptureSurfaceValueParam::~CCaptureSurfaceValueParam() { CCaptureSurfaceValueParam::Disconnect(); }

void CCaptureSurfaceValueParam::SetSurface(IConstCaptureSurface* surface) {
    // Must come before surface_ is cleared, since the handler uses surface_ without a null check.
    // A null surface leaves the last description in place, so reads then give that surface's
    // default.
    infoChanged_.Leave();
    if (surface) {
        infoChanged_.Follow(surface->GetInfo().GetEventProvider());
        info_.CopyFrom(*surface->GetInfo().GetZInfo());
    }
    surface_.Set(surface);
}

void CCaptureSurfaceValueParam::Disconnect() {
    SetSurface(nullptr);
    SetX(nullptr);
    SetY(nullptr);
}

void CCaptureSurfaceValueParam::OnSurfaceInfoChanged() {
    info_.CopyFrom(*surface_.Get()->GetInfo().GetZInfo());
}

float CCaptureSurfaceValueParam::GetValue() const {
    const CCascade step; // what it is computed from may be made of this parameter
    // The limit also ends reads that lead back to this parameter.
    if (!step.IsWithinLimits() || !surface_.Get() || !x_.Get() || !y_.Get()) return info_.GetDefault();
    return surface_.Get()->GetValue().Evaluate(x_.Get()->GetValue(), y_.Get()->GetValue());
}

} // namespace Korvo::DataModel::Objects
