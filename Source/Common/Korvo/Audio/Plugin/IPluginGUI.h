// The editor, as the plug-in's core and the host adapter see it. All calls come on the user-interface thread,
// except that the state may be saved and restored from any thread.
#pragma once

#include "Korvo/Audio/Plugin/IPluginGUIConnections.h"

#include <windows.h>

namespace Korvo::Audio::Plugin {

class IPluginGUI : public virtual Serialization::ISerializable {
public:
    // Null takes them back, before their objects go.
    virtual void SetConnections(IPluginGUIConnections* connections) = 0;
    // Inside the parent; an editor that is open already moves there. False without a parent.
    virtual bool Open(HWND parent) = 0;
    virtual void Close() = 0;
    virtual void Show(bool visible) = 0;
    virtual void SetRect(int left, int top, int right, int bottom) = 0; // in its parent
    virtual void Invalidate() = 0;
    virtual void GetSize(int& width, int& height) const = 0;
    virtual const char* GetText() const = 0;
    virtual HWND GetWindowHandle() const = 0; // null while it is closed
    virtual Core::IEventProvider& GetSizeChangedEvents() = 0;
    virtual Core::IEventProvider& GetStateChangedEvents() = 0; // when the editor changed the plug-in's state
    virtual float GetWindowOpacity() const = 0;
    virtual Core::IEventProvider& GetWindowOpacityEvents() = 0;
};

} // namespace Korvo::Audio::Plugin
