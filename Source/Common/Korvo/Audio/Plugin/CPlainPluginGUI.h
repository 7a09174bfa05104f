// The plainest of editors: a field with the plug-in's name. For products without a skin; the host's own
// controls are all there is to turn.
#pragma once

#include "Korvo/Audio/Plugin/IPluginGUI.h"
#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/CEventProvider.h"

namespace Korvo::Audio::Plugin {

class CPlainPluginGUI : public virtual IPluginGUI {
public:
    ~CPlainPluginGUI() override { Close(); }

    void SetConnections(IPluginGUIConnections* connections) override;
    bool Open(HWND parent) override;
    void Close() override;
    void Show(bool visible) override;
    void SetRect(int left, int top, int right, int bottom) override;
    void Invalidate() override;
    void GetSize(int& width, int& height) const override;
    const char* GetText() const override { return ""; }
    HWND GetWindowHandle() const override { return window_; }
    Core::IEventProvider& GetSizeChangedEvents() override { return sizeChanged_; }
    Core::IEventProvider& GetStateChangedEvents() override { return stateChanged_; }
    float GetWindowOpacity() const override { return 1.0f; }
    Core::IEventProvider& GetWindowOpacityEvents() override { return opacityChanged_; }

    // It has no state of its own.
    bool Serialize(Serialization::IWriteDataStream&) const override { return true; }
    bool DeSerialize(const Serialization::IReadDataStream&) override { return true; }

private:
    Core::CCharString title_;
    HWND window_ = nullptr;
    int width_ = 400, height_ = 24;
    Core::CEventProvider sizeChanged_, stateChanged_, opacityChanged_;
};

} // namespace Korvo::Audio::Plugin
