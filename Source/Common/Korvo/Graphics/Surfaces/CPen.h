// Draws the lines and points of a CDrawSurface with the system's calls. The smooth ones are mixed with what
// the device context shows, pixel by pixel.
//
// Colour and style are those of the pen that the context has selected, so they follow when the context's
// state is restored.
#pragma once

#include "Korvo/Core/C2DRectangle.h"
#include "Korvo/Graphics/CColor.h"

#include <windows.h>

#include <vector>

namespace Korvo::Graphics {

class CPen {
public:
    explicit CPen(HDC dc);
    virtual ~CPen(); // selects the pen that was there before
    CPen(const CPen&) = delete;
    CPen& operator=(const CPen&) = delete;

    virtual void DrawLine(const Core::C2DFloatPoint& from, const Core::C2DFloatPoint& to);
    virtual void DrawLine(const Core::C2DPoint& from, const Core::C2DPoint& to); // without its last pixel
    virtual void DrawPolyline(const Core::C2DFloatPoint* points, int count);
    virtual void DrawPolyline(const Core::C2DPoint* points, int count);
    virtual void DrawPoint(const Core::C2DFloatPoint& point);
    virtual void DrawPoint(const Core::C2DPoint& point);
    virtual void DrawPoints(const Core::C2DFloatPoint* points, int count);
    virtual void DrawPoints(const Core::C2DPoint* points, int count);
    virtual void DrawRectangle(const Core::C2DRectangle& rectangle);

    CColor GetColor() const; // black without a context
    void SetColor(const CColor& color);
    bool IsSolid() const { return GetDescription().lopnStyle == PS_SOLID; }
    void SetStyle(int style); // 0 solid, 1 dash, 2 dot, 3 dash-dot, 4 dash-dot-dot; others are solid

    // Called around the saves and restores of the context's state.
    void SaveState();
    void RestoreState();

private:
    LOGPEN GetDescription() const;
    void Select(const LOGPEN& description);

    HDC dc_;
    HGDIOBJ replaced_;        // not owned
    HPEN pen_ = nullptr;      // the one that was made last, if any
    std::vector<HPEN> saved_; // those that saved states of the context hold
};

} // namespace Korvo::Graphics
