// Widgets over a real parameter in a real window, and what the host hears of it: "begin 0.5 end".
#pragma once

#include "tests/DataModel/EventLog.h"
#include "tests/DataModel/TestParam.h"
#include "tests/GUI/GUITesting.h"

#include "Korvo/Graphics/Drawers/CImageCatalog.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"

#include <cstdio>

class WidgetTest : public GUITest {
protected:
    WidgetTest() {
        log.Watch(param.GetBeginCaptureEventProvider(), "begin");
        log.WatchAs(param.GetValueChangedEventProvider(), [this] {
            char text[32];
            std::snprintf(text, sizeof(text), "%.4g", double(param.GetValue()));
            return std::string(text);
        });
        log.Watch(param.GetEndCaptureEventProvider(), "end");
    }

    // A picture of strips of equal height, one for each colour.
    static std::unique_ptr<Korvo::Graphics::ISharedImage>
    MakeStrip(int width, int height, const std::vector<Korvo::Graphics::CColor>& colors) {
        Korvo::Graphics::CDIBBitmap bitmap(24, {width, height * static_cast<int>(colors.size())});
        const auto surface = bitmap.CreateDrawSurface();
        for (size_t i = 0; i < colors.size(); ++i) {
            surface->SetBackgroundColor(colors[i]);
            surface->FillRectangle({0, static_cast<int>(i) * height, width, height});
        }
        return bitmap.CreateImage();
    }

    // The same picture for every state: a widget without one can't be seen or hit.
    static void SetImages(Korvo::Graphics::CImageCatalog& catalog,
                          const Korvo::Graphics::ISharedImage& image) {
        for (int state = 0; state < catalog.GetCount(); ++state)
            catalog.SetImage(state, image, nullptr);
    }

    // Shows the widget at a place of the window, for as long as the host lives; the widget outlives it.
    std::unique_ptr<Korvo::GUI::CLightWidgetAdapter> Show(Korvo::GUI::ILightWidget& widget,
                                                          const Korvo::Core::C2DPoint& position) {
        auto host = std::make_unique<Korvo::GUI::CLightWidgetAdapter>(widget, false);
        host->SetPosition(position);
        host->CreateChild(GetFrame());
        Settle();
        return host;
    }

    CEventLog log;
    TestParam param{0, 1, 0.2f, "Gain", "dB"};
};
