// What the builders of elements work with while the SKIN section of a file is read: where new widgets go, the
// text style that they inherit, the objects of the skin's model, and what waits for the end of the section.
//
//     bool OnLamp(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
//         auto lamp = std::make_unique<CLamp>(*handler.GetModel().GetNotFoundParam());
//         handler.ConnectConstParam(lamp->GetViewer(), attributes);
//         const bool result = ReadMeterRange(handler, attributes, lamp->GetViewer());
//         return ReadWidgetOptions(handler, attributes, std::move(lamp), {size}, false) && result;
//     }
//
// Objects may stand in the file after the widgets that show them: a widget starts with a placeholder and is
// connected at the end. An item of a collection is built by a handler of its own. User-interface thread.
#pragma once

#include "Korvo/Core/IMessageLog.h"
#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/CFontDescription.h"
#include "Korvo/SkinEngine/Builder/ISkinUI.h"
#include "Korvo/SkinEngine/Builder/ISkinWidgetOpenList.h"
#include "Korvo/SkinEngine/Builder/SkinElement.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/Model/ISkinModel.h"

#include <deque>
#include <functional>
#include <vector>

namespace Korvo::DataModel::Controls {
class CParamViewerConfig;
}
namespace Korvo::GUI {
class CResourcesManager;
class IWidget;
} // namespace Korvo::GUI
namespace Korvo::GUI::OpenGL {
class I3DObject;
}
namespace Korvo::Layout {
class CTableLayoutCell;
class IGroupLayoutCell;
} // namespace Korvo::Layout

namespace Korvo::SkinEngine {

class CSkinUIElementsHandler : public virtual ISkinWidgetOpenList {
public:
    using IAttributes = Containers::IConstNamedAttributes;

    // Where an element stands. Each one works on a copy of its parent's, which the elements in it see; at its
    // end the parent's is back, whatever happened in between.
    struct CHandlerState {
        Layout::IGroupLayoutCell* cell = nullptr;  // gets new cells
        Layout::CTableLayoutCell* table = nullptr; // the innermost one
        bool isInRow = false;                      // of that; else new rows go into it
        // The widgets that get new ones: the light one, unless there is none.
        GUI::IWidget* systemContainer = nullptr;
        GUI::ILightWidget* lightContainer = nullptr;
        GUI::OpenGL::I3DObject* parent3D = nullptr;
        Graphics::CFontDescription font;
        Graphics::CColor textColor;
        bool isLightMode = true;

        // The last ones in those containers: new ones go behind and above them.
        Layout::ILayoutCell* previousCell = nullptr;
        Layout::ITableLayoutRow* currentRow = nullptr;
        GUI::IWidget* previousSystemWidget = nullptr;
        GUI::ILightWidget* previousLightWidget = nullptr;
    };
    static CHandlerState GetDefaultState(); // in the system's font

    // Owns none of them. An item of a collection has a parent, whose model gets the item's objects too.
    CSkinUIElementsHandler(ISkinUI& skinUI, CSkinParser& parser, Core::IMessageLog& log,
                           GUI::CResourcesManager& resources, ISkinUI* parent);
    ~CSkinUIElementsHandler() override;
    CSkinUIElementsHandler(const CSkinUIElementsHandler&) = delete;
    CSkinUIElementsHandler& operator=(const CSkinUIElementsHandler&) = delete;

    // For builders of elements.

    CHandlerState& GetState() { return state_; }
    ISkinUI& GetSkinUI() { return skinUI_; }
    ISkinUI* GetParentSkinUI() { return parent_; }
    ISkinModel& GetModel() { return skinUI_.GetModel(); } // gets what the element publishes
    ISkinModelExposure& GetExposure() { return *GetLookedUpModel().GetExposure(); }
    CSkinModelFactory& GetModelFactory() { return modelFactory_; }
    CSkinParser& GetParser() { return parser_; }
    GUI::CResourcesManager& GetResources() { return resources_; }
    // 0 error, 1 warning
    void Log(int type, const std::string& text) { parser_.GetLog().Log(type, text.c_str(), 0); }

    // Connect something to the object that an attribute names, when all objects exist. Until then, and when
    // the skin goes, it has the model's placeholder, with which it was made. The prefix stands before the
    // attribute's name.
    using ICaptureParam = DataModel::Objects::ICaptureParam;
    using IConstCaptureParam = DataModel::Objects::IConstCaptureParam;
    using IConstCaptureCurve = DataModel::Objects::IConstCaptureCurve;
    using IConstCaptureSurface = DataModel::Objects::IConstCaptureSurface;
    using ICaptureString = DataModel::Objects::ICaptureString;
    using IConstCaptureString = DataModel::Objects::IConstCaptureString;
    using IConstAction = DataModel::Objects::IConstAction;
    void ConnectParam(Core::TIConnect<ICaptureParam>& consumer, const IAttributes& attributes,
                      const char* prefix = ""); // "param_id"
    void ConnectConstParam(Core::TIConnect<IConstCaptureParam>& consumer, const IAttributes& attributes);
    void ConnectParamInfo(DataModel::Controls::CParamViewerConfig& consumer, const IAttributes& attributes,
                          const char* prefix = ""); // "param_info_id"
    void ConnectCurve(Core::TIConnect<IConstCaptureCurve>& consumer, const IAttributes& attributes,
                      const char* prefix = ""); // "curve_id"
    void ConnectSurface(Core::TIConnect<IConstCaptureSurface>& consumer, const IAttributes& attributes);
    void ConnectString(Core::TIConnect<ICaptureString>& consumer, const IAttributes& attributes);
    void ConnectConstString(Core::TIConnect<IConstCaptureString>& consumer, const IAttributes& attributes);
    void ConnectAction(Core::TIConnect<IConstAction>& consumer, const IAttributes& attributes);
    // When all of that is done, before the first layout.
    void RunAfterLinking(std::function<void()> command) { afterLinking_.push_back(std::move(command)); }
    // Then too, and each time that saved values have been set. For what the skin or the item owns.
    void RunAfterLinkingAndState(std::function<void()> command);

    // For widgets that are more work than other elements.
    void TakeElements(int count) {
        if (!parser_.TakeElements(count)) parser_.Exceed("too many widgets");
    }

    // Create its window in the present container at the end.
    void QueueOpenWidget(GUI::ICreatableWidget& widget);
    void QueueOpenWindow(GUI::IChildCreate& tooltip); // which lies in no layout

    // The elements that follow go into it.
    void EnterSystemWidget(GUI::IWidget& widget);
    void EnterLightWidget(GUI::ILightWidget& widget);
    void AddLightWidget(std::unique_ptr<GUI::ILightWidget> widget); // to the present one, and enters it
    void EnterCell(Layout::IGroupLayoutCell& cell) { state_.cell = &cell; }
    // Where the skin or the item began.
    bool IsInRootCell() const { return state_.cell == rootState_.cell; }
    bool IsInRootTable() const { return state_.table == rootState_.table; }
    bool IsInRoot3DObject() const { return state_.parent3D == rootState_.parent3D; }

    // For whoever reads a skin or builds an item.

    void RegisterElements(const std::vector<SSkinElement>& elements);
    void RegisterPreParseElements(const std::vector<SSkinElement>& elements);
    // The present place, also for later; and back there.
    CHandlerState CaptureHandlerState() const;
    void SetHandlerState(const CHandlerState& state);
    void SetRootCell(Layout::IGroupLayoutCell& cell) { rootState_.cell = state_.cell = &cell; }
    // The end of SKIN: connects, lays out unless an item is built, and creates the windows.
    bool BuildWidgets();
    void Clear(); // forgets everything that waits for that

    // Shared by all collections in a skin. Null from the end on: then items open their windows themselves.
    using TOpenList = std::shared_ptr<ISkinWidgetOpenList*>;
    void SetOpenList(const TOpenList& list) {
        if (*list) openList_ = list;
    }
    const TOpenList& GetOpenList() const { return openList_; }
    void AddWidgetToOpen(GUI::IChildCreate& widget, std::unique_ptr<Core::ICommand> command) override;
    void RemoveWidgetToOpen(GUI::IChildCreate& widget) override;

private:
    class CStartCommand;
    class CEndCommand;
    class CPreParseCommand;

    ISkinModel& GetLookedUpModel() { return parent_ ? parent_->GetModel() : skinUI_.GetModel(); }
    template <class TObject>
    void ConnectById(Core::TIConnect<TObject>& consumer, const char* id, TObject& placeholder);
    const char* GetId(const IAttributes& attributes, const std::string& name);
    void LeaveElement();

    ISkinUI& skinUI_;
    CSkinParser& parser_;
    GUI::CResourcesManager& resources_;
    ISkinUI* parent_;
    CSkinModelFactory modelFactory_;

    CHandlerState state_, rootState_;
    std::vector<CHandlerState> outerStates_; // of the elements around the present one

    struct SWidgetToOpen {
        GUI::IChildCreate* widget;
        std::unique_ptr<Core::ICommand> command;
    };
    std::deque<SWidgetToOpen> widgetsToOpen_;
    TOpenList openList_;
    std::vector<std::function<void()>> afterLinking_;
};

} // namespace Korvo::SkinEngine
