#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"

#include "Korvo/Core/CStringTokenIterator.h"
#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/Controls/CParamViewerConfig.h"
#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/Layout/CTableLayoutCell.h"
#include "Korvo/SkinEngine/Builder/OpenCommands.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"

#include <algorithm>
#include <utility>

namespace Korvo::SkinEngine {

using namespace DataModel::Objects;

namespace {

// The siblings of each widget take notice of it.
constexpr int ElementsPerLightWidget = 5;
constexpr int ElementsPerWindow = 20;

} // namespace

CSkinUIElementsHandler::CHandlerState CSkinUIElementsHandler::GetDefaultState() {
    CHandlerState state;
    state.font.Assign(Graphics::GetDefaultGUIFont());
    state.font.SetWeight(400);
    state.font.SetUnderline(false);
    return state;
}

CSkinUIElementsHandler::CSkinUIElementsHandler(ISkinUI& skinUI, CSkinParser& parser, Core::IMessageLog& log,
                                               GUI::CResourcesManager& resources, ISkinUI* parent)
    : skinUI_(skinUI),
      parser_(parser),
      resources_(resources),
      parent_(parent),
      modelFactory_(&log, &parser, &skinUI.GetModel(), parent ? &parent->GetModel() : nullptr),
      state_(GetDefaultState()) {
    Clear();
}

CSkinUIElementsHandler::~CSkinUIElementsHandler() {
    if (*openList_ == this) *openList_ = nullptr;
}

// Elements.

class CSkinUIElementsHandler::CStartCommand : public CSkinParser::IStartCommand {
public:
    CStartCommand(CSkinUIElementsHandler& handler, const SSkinElement& element)
        : handler_(handler), element_(element) {}
    bool Execute(const IAttributes& attributes) override {
        handler_.outerStates_.push_back(handler_.state_);
        if (element_.hasTextStyle) PushTextStyle(handler_, attributes);
        return element_.start(handler_, attributes);
    }

private:
    CSkinUIElementsHandler& handler_;
    SSkinElement element_;
};

class CSkinUIElementsHandler::CEndCommand : public CSkinParser::IEndCommand {
public:
    CEndCommand(CSkinUIElementsHandler& handler, bool (*end)(CSkinUIElementsHandler&))
        : handler_(handler), end_(end) {}
    bool Execute() override {
        const bool result = !end_ || end_(handler_);
        handler_.LeaveElement();
        return result;
    }

private:
    CSkinUIElementsHandler& handler_;
    bool (*end_)(CSkinUIElementsHandler&);
};

void CSkinUIElementsHandler::LeaveElement() {
    if (outerStates_.empty()) return;
    const CHandlerState inner = std::exchange(state_, std::move(outerStates_.back()));
    outerStates_.pop_back();
    // What comes next lies above what has been built here.
    const bool isSameWindow = inner.systemContainer == state_.systemContainer;
    state_.previousSystemWidget = isSameWindow ? inner.previousSystemWidget : inner.systemContainer;
    if (inner.lightContainer == state_.lightContainer)
        state_.previousLightWidget = inner.previousLightWidget;
    else if (isSameWindow)
        state_.previousLightWidget = inner.lightContainer;
}

void CSkinUIElementsHandler::RegisterElements(const std::vector<SSkinElement>& elements) {
    for (const SSkinElement& element : elements) {
        parser_.RegisterStartHandler(element.name, new CStartCommand(*this, element));
        parser_.RegisterEndHandler(element.name, new CEndCommand(*this, element.end));
    }
}

class CSkinUIElementsHandler::CPreParseCommand : public CSkinParser::IStartCommand {
public:
    CPreParseCommand(ISkinModelExposure& exposure, const SSkinElement& element)
        : exposure_(exposure), element_(element) {}
    bool Execute(const IAttributes& attributes) override {
        const Core::CCharString names(element_.idAttributes);
        Core::CStringTokenIterator name(names, ';');
        for (name.First(); !name.IsEnd(); name.Next())
            if (const char* id = attributes.GetValue(name)) exposure_.Add(id);
        if (element_.preParse) element_.preParse(exposure_, attributes);
        return true;
    }

private:
    ISkinModelExposure& exposure_;
    SSkinElement element_;
};

void CSkinUIElementsHandler::RegisterPreParseElements(const std::vector<SSkinElement>& elements) {
    for (const SSkinElement& element : elements)
        if (*element.idAttributes || element.preParse)
            parser_.RegisterStartHandler(element.name, new CPreParseCommand(GetExposure(), element));
}

// Connections.

// Null, and an error that names the attribute, when it is missing or empty: there is nothing to look up.
const char* CSkinUIElementsHandler::GetId(const IAttributes& attributes, const std::string& name) {
    const char* id = attributes.GetValue(name.c_str());
    if (id && *id) return id;
    Log(0, GetParser().GetCurrentElementName() + (": missing " + name + " attribute."));
    return nullptr;
}

template <class TObject>
void CSkinUIElementsHandler::ConnectById(Core::TIConnect<TObject>& consumer, const char* id,
                                         TObject& placeholder) {
    if (!id) return;
    using TConsumer = Core::TIConnect<TObject>;
    modelFactory_.QueueLink(std::make_unique<TConnectByRefCommand<TConsumer, TObject>>(
        &GetLookedUpModel().GetObjects(), &consumer, &TConsumer::Connect, id, &placeholder));
    using TConnect = Core::TArgCommand<TConsumer, TObject&>;
    skinUI_.AddDisconnectCommand(std::make_unique<Core::TArgCommandWrapper<TConnect, TObject&>>(
        TConnect(&consumer, &TConsumer::Connect), placeholder));
}

void CSkinUIElementsHandler::ConnectParam(Core::TIConnect<ICaptureParam>& consumer,
                                          const IAttributes& attributes, const char* prefix) {
    ConnectById(consumer, GetId(attributes, std::string(prefix) + "param_id"),
                *GetModel().GetNotFoundParam());
}

void CSkinUIElementsHandler::ConnectConstParam(Core::TIConnect<IConstCaptureParam>& consumer,
                                               const IAttributes& attributes) {
    ConnectById<IConstCaptureParam>(consumer, GetId(attributes, "param_id"), *GetModel().GetNotFoundParam());
}

void CSkinUIElementsHandler::ConnectCurve(Core::TIConnect<IConstCaptureCurve>& consumer,
                                          const IAttributes& attributes, const char* prefix) {
    ConnectById<IConstCaptureCurve>(consumer, GetId(attributes, std::string(prefix) + "curve_id"),
                                    *GetModel().GetNotFoundCurve());
}

void CSkinUIElementsHandler::ConnectSurface(Core::TIConnect<IConstCaptureSurface>& consumer,
                                            const IAttributes& attributes) {
    ConnectById<IConstCaptureSurface>(consumer, GetId(attributes, "surface_id"),
                                      *GetModel().GetNotFoundSurface());
}

void CSkinUIElementsHandler::ConnectString(Core::TIConnect<ICaptureString>& consumer,
                                           const IAttributes& attributes) {
    ConnectById(consumer, GetId(attributes, "string_id"), *GetModel().GetNotFoundString());
}

void CSkinUIElementsHandler::ConnectConstString(Core::TIConnect<IConstCaptureString>& consumer,
                                                const IAttributes& attributes) {
    ConnectById<IConstCaptureString>(consumer, GetId(attributes, "string_id"),
                                     *GetModel().GetNotFoundString());
}

void CSkinUIElementsHandler::ConnectAction(Core::TIConnect<IConstAction>& consumer,
                                           const IAttributes& attributes) {
    const char* name = attributes.GetValue("action") ? "action" : "action_id";
    ConnectById(consumer, GetId(attributes, name), *GetModel().GetNotFoundAction());
}

namespace {

using DataModel::Controls::CParamViewerConfig;

struct CConnectParamInfoCommand : TConnectById<IConstParamInfo> {
    CConnectParamInfoCommand(ISkinDynamicObjectsDictionary& objects, CParamViewerConfig& consumer,
                             const char* id, const IConstParamInfo& placeholder)
        : TConnectById(
              &objects, id,
              [&consumer](IConstParamInfo& info) {
                  consumer.SetParamInfo(info);
                  return true;
              },
              [&](IConstParamInfo&) { consumer.SetParamInfo(placeholder); }) {}
};

} // namespace

void CSkinUIElementsHandler::ConnectParamInfo(CParamViewerConfig& consumer, const IAttributes& attributes,
                                              const char* prefix) {
    const char* id = GetId(attributes, std::string(prefix) + "param_info_id");
    if (!id) return;
    const IConstParamInfo& placeholder = GetModel().GetNotFoundParam()->GetInfo();
    modelFactory_.QueueLink(std::make_unique<CConnectParamInfoCommand>(GetLookedUpModel().GetObjects(),
                                                                       consumer, id, placeholder));
    using TConnect = Core::TArgCommand<CParamViewerConfig, const IConstParamInfo&>;
    skinUI_.AddDisconnectCommand(std::make_unique<Core::TArgCommandWrapper<TConnect, const IConstParamInfo&>>(
        TConnect(&consumer, &CParamViewerConfig::SetParamInfo), placeholder));
}

void CSkinUIElementsHandler::RunAfterLinkingAndState(std::function<void()> command) {
    RunAfterLinking(command);
    const auto shared = std::make_shared<std::function<void()>>(std::move(command));
    (parent_ ? *parent_ : skinUI_).RunAfterState(shared);
    skinUI_.AdoptStateCommand(shared);
}

// Places.

void CSkinUIElementsHandler::EnterSystemWidget(GUI::IWidget& widget) {
    state_.systemContainer = &widget;
    state_.lightContainer = nullptr;
    state_.previousSystemWidget = nullptr;
    state_.previousLightWidget = nullptr;
}

void CSkinUIElementsHandler::EnterLightWidget(GUI::ILightWidget& widget) {
    state_.lightContainer = &widget;
    state_.previousLightWidget = nullptr;
}

void CSkinUIElementsHandler::AddLightWidget(std::unique_ptr<GUI::ILightWidget> owned) {
    if (!parent_) TakeElements(ElementsPerLightWidget); // items have a lower limit, which is enough
    GUI::ILightWidget& widget = *owned;
    GUI::ILightWidget& container = *state_.lightContainer;
    skinUI_.AdoptLightWidget(std::move(owned));
    const auto children = container.CreateChildIterator();
    children->First();
    GUI::ILightWidget* lowest = children->IsEnd() ? nullptr : &children->GetCurrent();
    container.AddChild(widget, false);
    // An item of a collection may come later than what lies above it.
    if (parent_ && &container == rootState_.lightContainer) {
        if (state_.previousLightWidget) {
            widget.PlaceAbove(*state_.previousLightWidget);
        } else if (lowest) {
            widget.PlaceAbove(*lowest);
            lowest->PlaceAbove(widget);
        }
    }
    EnterLightWidget(widget);
}

CSkinUIElementsHandler::CHandlerState CSkinUIElementsHandler::CaptureHandlerState() const {
    CHandlerState state = state_;
    state.previousCell = state.cell ? state.cell->GetCurrentCell() : nullptr;
    state.currentRow = state.table ? state.table->GetCurrentRow() : nullptr;
    return state;
}

void CSkinUIElementsHandler::SetHandlerState(const CHandlerState& state) {
    state_ = rootState_ = state;
    if (state.table) state.table->SetCurrentRow(state.currentRow);
    const bool isBetweenRows = state.cell && state.cell == state.table && !state.isInRow;
    if (state.cell && !isBetweenRows) state.cell->MoveCursorAfter(state.previousCell);
}

// The end of the section.

void CSkinUIElementsHandler::AddWidgetToOpen(GUI::IChildCreate& widget,
                                             std::unique_ptr<Core::ICommand> command) {
    widgetsToOpen_.push_back({&widget, std::move(command)});
}

void CSkinUIElementsHandler::RemoveWidgetToOpen(GUI::IChildCreate& widget) {
    // The last ones go first.
    const auto found = std::find_if(widgetsToOpen_.rbegin(), widgetsToOpen_.rend(),
                                    [&](const SWidgetToOpen& entry) { return entry.widget == &widget; });
    if (found != widgetsToOpen_.rend()) widgetsToOpen_.erase(std::next(found).base());
}

void CSkinUIElementsHandler::QueueOpenWidget(GUI::ICreatableWidget& widget) {
    TakeElements(ElementsPerWindow);
    GUI::IWidget* anchor = state_.previousSystemWidget;
    const bool isItem = parent_;
    if (state_.lightContainer)
        (*openList_)
            ->AddWidgetToOpen(widget, std::make_unique<TOpenWidgetCommand<GUI::ILightWidget>>(
                                          widget, *state_.lightContainer, anchor, isItem));
    else if (state_.systemContainer)
        (*openList_)
            ->AddWidgetToOpen(widget, std::make_unique<TOpenWidgetCommand<GUI::IWidget>>(
                                          widget, *state_.systemContainer, anchor, isItem));
}

void CSkinUIElementsHandler::QueueOpenWindow(GUI::IChildCreate& tooltip) {
    if (state_.lightContainer)
        (*openList_)
            ->AddWidgetToOpen(tooltip, std::make_unique<TOpenWindowCommand<GUI::ILightWidget>>(
                                           tooltip, *state_.lightContainer));
    else if (state_.systemContainer)
        (*openList_)
            ->AddWidgetToOpen(tooltip, std::make_unique<TOpenWindowCommand<GUI::IWidget>>(
                                           tooltip, *state_.systemContainer));
}

bool CSkinUIElementsHandler::BuildWidgets() {
    const bool result = modelFactory_.OnModelEnd();
    for (const auto& command : std::exchange(afterLinking_, {}))
        command();
    // Whoever builds the items of a collection lays out when all of them are there.
    if (rootState_.cell && !parent_) rootState_.cell->EnableLayout(true);
    Log(2, "Building widgets...");
    // A window that is created may make a collection smaller, whose widgets then leave the list.
    while (!widgetsToOpen_.empty()) {
        const SWidgetToOpen next = std::move(widgetsToOpen_.front());
        widgetsToOpen_.pop_front();
        next.command->Execute();
    }
    if (*openList_ == this) *openList_ = nullptr;
    return result;
}

void CSkinUIElementsHandler::Clear() {
    outerStates_.clear();
    widgetsToOpen_.clear();
    afterLinking_.clear();
    modelFactory_.Reset();
    if (openList_ && *openList_ == this) *openList_ = nullptr;
    openList_ = std::make_shared<ISkinWidgetOpenList*>(this);
}

} // namespace Korvo::SkinEngine
