// What a skin, or an item of a collection in it, has built: whoever builds something hands it over here, and
// it goes when the skin or the item goes. User-interface thread.
//
// The gesture is that of all controls together: it begins with the first and ends with the last.
#pragma once

#include "Korvo/Core/ICapture.h"
#include "Korvo/Core/ICommand.h"
#include "Korvo/Core/IConnect.h"

#include <functional>
#include <memory>

namespace Korvo::CoreUtilities {
class CMemMessageLog;
}
namespace Korvo::GUI {
class ICreatableWidget;
class ILightWidget;
} // namespace Korvo::GUI
namespace Korvo::GUI::OpenGL {
class I3DObject;
}

namespace Korvo::Layout {
class ILayoutCell;
class ITableLayoutRow;
} // namespace Korvo::Layout

namespace Korvo::SkinEngine {

class ISkinModel;

class ISkinUI : public virtual Core::IConstCapture, public virtual Core::IDisconnect {
public:
    virtual void AddFontFile(const char* path) = 0; // one that was added to the private fonts
    virtual void AdoptSystemWidget(std::unique_ptr<GUI::ICreatableWidget> widget) = 0;
    virtual void AdoptLightWidget(std::unique_ptr<GUI::ILightWidget> widget) = 0;
    // Those that lie directly where the skin or the item began; what is inside them goes with them.
    virtual void AdoptRootCell(std::unique_ptr<Layout::ILayoutCell> cell) = 0;
    virtual void AdoptRootRow(Layout::ITableLayoutRow& row) = 0;
    virtual void AdoptRoot3DObject(GUI::OpenGL::I3DObject& object, GUI::OpenGL::I3DObject& parent) = 0;
    // Runs before the model's objects go: lets a widget change over to a placeholder.
    virtual void AddDisconnectCommand(std::unique_ptr<Core::ICommand> command) = 0;

    // What follows saved values, such as the size of a text, runs each time they have been set. The skin or
    // the item keeps the command, and the skin as a whole runs those of its items too.
    using TStateCommand = std::function<void()>;
    virtual void AdoptStateCommand(std::shared_ptr<TStateCommand> command) = 0;
    virtual void RunAfterState(std::weak_ptr<TStateCommand> command) = 0;

    // Errors in an item of a collection, which stays all the same. The skin tells those of all items at once.
    virtual void ReportItem(const CoreUtilities::CMemMessageLog& mistakes) = 0;

    // Not owned. One that is removed in the middle of its gesture has ended it.
    virtual void AddCaptureSource(Core::IConstCapture& source) = 0;
    virtual void RemoveCaptureSource(Core::IConstCapture& source) = 0;

    virtual int GetRefreshPriority() const = 0; // 0 usual, 1 normal, 2 high
    virtual void SetRefreshPriority(int priority) = 0;
    virtual ISkinModel& GetModel() = 0;
};

} // namespace Korvo::SkinEngine
