// The window of a skin as the SKIN element sees it, and whoever opened it. User-interface thread.
#pragma once

#include "Korvo/Core/IEventProvider.h"
#include "Korvo/Graphics/I2DGraphics.h"
#include "Korvo/GUI/IWidget.h"

#include <memory>

namespace Korvo::SkinEngine {

class ISkinUI;

class ISkinWindow {
public:
    virtual void SetSkinAuthor(const char* text) = 0; // null gives ""
    virtual void SetSkinComment(const char* text) = 0;
    virtual void SetSkinName(const char* text) = 0;
    virtual void SetSkinLanguageVersion(const char* text) = 0;
    virtual void SetEngineVersion(const char* text) = 0;
    // What of the messages about the skin is shown after loading, besides errors.
    virtual void SetShowInfo(bool show) = 0;
    virtual void SetShowWarnings(bool show) = 0;

    virtual ISkinUI& GetSkinUI() = 0;
    virtual GUI::IWidget& GetWidget() = 0;
    // Whether timers run on a thread of their own (1, 2) or with the window's messages (0).
    virtual void SetRefreshPriority(int priority) = 0;
    virtual bool IsLoaded() const = 0;
    virtual Core::IEventProvider& GetLoadedEvents() = 0;
    virtual void SetBackground(std::unique_ptr<Graphics::I2DGraphics> background) = 0;
    // Of the whole top-level window, also the host's. 0 can still be seen.
    virtual void SetWindowOpacity(float opacity) = 0;
    virtual float GetWindowOpacity() const = 0;
    virtual ~ISkinWindow() = default;
};

} // namespace Korvo::SkinEngine
