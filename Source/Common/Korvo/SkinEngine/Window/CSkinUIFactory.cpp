/*
 * Feeds the same skin file to one parser twice. PreParse registers the handlers of the first pass,
 * LoadSkin those that build, among them a start and an end handler for SKIN: the start sets up the
 * window, its root cell and its published properties, the end builds the widgets. Both passes work
 * on the same handler_, so what the first one leaves there is at hand in the second. isPreParsed_
 * carries the first pass's success over to the next LoadSkin, which uses it up.
 */
#include "Korvo/SkinEngine/Window/CSkinUIFactory.h"

#include "Korvo/Core/TCommand.h"
#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/Graphics/Drawers/CImageGraphics.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/SkinEngine/Builder/ElementProperties.h"
#include "Korvo/SkinEngine/Builder/ImageAttributes.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/CLookupLog.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

CSkinUIFactory::CSkinUIFactory(ISkinWindow& window, Core::IMessageLog& log, CSkinParser& parser,
                               GUI::CResourcesManager& resources)
    : window_(window),
      log_(log),
      parser_(parser),
      handler_(window.GetSkinUI(), parser, log, resources, nullptr) {}

// Leaves isPreParsed_ alone, which LoadSkin clears by itself. Called between PreParse and
// LoadSkin, it would empty the handler while the first pass still counts as made.
void CSkinUIFactory::Reset() {
    handler_.Clear();
    handler_.SetHandlerState(CSkinUIElementsHandler::GetDefaultState());
}

// Passes.

void CSkinUIFactory::StartPass() {
    // The handlers of the pass before must go first, or those of the first pass would still be
    // registered in the second.
    parser_.ClearElementHandlers();
    parser_.RegisterPreprocessorElements();
    parser_.SetRootElementName("SKIN");
}

bool CSkinUIFactory::PreParse(const char* path) {
    handler_.GetExposure().Clear(); // or the objects that earlier skins have named would be published again
    StartPass();
    log_.Log(2, "Pre-Parsing the model...", 0);
    handler_.GetModelFactory().RegisterPreParseElements();
    handler_.RegisterPreParseElements(GetAllElements());
    handler_.GetModelFactory().InstallPredefinedVariables();
    isPreParsed_ = parser_.ParseFile(path);
    return isPreParsed_;
}

bool CSkinUIFactory::LoadSkin(const char* path) {
    // Only success is remembered: after a failed PreParse the first pass is made again here. The
    // path isn't remembered, so it has to be the one that PreParse got.
    bool result = isPreParsed_ || PreParse(path);
    if (result) {
        log_.Log(2, "Parsing the skin...", 0);
        StartPass();
        using TStart = Core::TArgReturnCommand<CSkinUIFactory, bool, const IAttributes&>;
        using TEnd = Core::TReturnCommand<CSkinUIFactory, bool>;
        handler_.GetModelFactory().RegisterModelElements();
        handler_.RegisterElements(GetAllElements());
        parser_.RegisterStartHandler("SKIN", new TStart(this, &CSkinUIFactory::OnSkinStart));
        parser_.RegisterEndHandler("SKIN", new TEnd(this, &CSkinUIFactory::OnSkinEnd));
        handler_.GetModelFactory().InstallPredefinedVariables();
        const CLookupLog lookupLog(handler_.GetModel().GetObjects(), parser_);
        result = parser_.ParseFile(path);
    }
    if (!result) log_.Log(0, "Fatal error: skin parsing failed", 0);
    isPreParsed_ = false;
    return result;
}

// The SKIN element.

bool CSkinUIFactory::OnSkinStart(const IAttributes& attributes) {
    // A failure is kept in the result but doesn't end the method, so the window still gets its
    // texts, widgets and properties.
    bool result = handler_.GetModelFactory().OnModelStart(attributes);
    PushTextStyle(handler_, attributes);
    ReadTexts(attributes);
    // Without the attribute the window keeps the priority it has; "normal" gives 1, "high" 2 and
    // any other value 0.
    if (attributes.GetValue("refresh_priority")) {
        const bool isNormal = AttributeEquals(attributes, "refresh_priority", "normal");
        window_.SetRefreshPriority(isNormal                                                  ? 1
                                   : AttributeEquals(attributes, "refresh_priority", "high") ? 2
                                                                                             : 0);
    }
    result &= AddWindow(attributes);
    const char* opacity = attributes.GetValue("window.opacity");
    if (opacity && *opacity) window_.SetWindowOpacity(ParseOpacity(opacity));
    // Called first, since && would skip it after an earlier failure.
    return PublishWindow(attributes) && result;
}

void CSkinUIFactory::ReadTexts(const IAttributes& attributes) {
    // The defaults differ: infos need an explicit "true", while warnings stay on unless the value
    // is "false".
    window_.SetShowInfo(AttributeEquals(attributes, "show_info", "true"));
    window_.SetShowWarnings(!AttributeEquals(attributes, "show_warnings", "false"));
    window_.SetSkinName(attributes.GetValue("name"));
    window_.SetSkinAuthor(attributes.GetValue("author"));
    window_.SetSkinComment(attributes.GetValue("comment"));
    window_.SetEngineVersion("1.8");
    window_.SetSkinLanguageVersion(attributes.GetValue("language_version"));
}

namespace {

struct SBackground {
    std::unique_ptr<Graphics::I2DGraphics> graphics;
    SWidgetSize size;
};

// A picture that isn't repeated gives the skin its size; else the skin is as large as its content, as far as
// "width" and "height" don't say otherwise.
SBackground ReadBackground(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes) {
    SBackground background;
    background.size = ReadWidgetSize(attributes);
    auto image = std::make_unique<Graphics::CImageGraphics>();
    SetImageFromAttribute(handler, attributes, {"background_image"}, *image);
    if (image->GetImageSize() == Core::C2DPoint()) { // a missing picture must not hide the whole skin
        background.graphics = std::make_unique<Graphics::CColorDrawer>(
            ReadColor(attributes, "background_color", Graphics::CColor()), true);
        return background;
    }
    const bool isTiled = AttributeEquals(attributes, "repeat", "true");
    if (isTiled) image->SetMode(Graphics::CImageGraphics::ModeTiled);
    // Set last, so it wins when both attributes are "true". isTiled still holds then, and the
    // picture's size isn't taken over.
    if (AttributeEquals(attributes, "stretch", "true"))
        image->SetMode(Graphics::CImageGraphics::ModeStretched);
    if (!isTiled) {
        SWidgetSize& size = background.size;
        // Each direction goes by itself: with a picture of 800 x 600, a size.x of 300 and only
        // fitHeight set, the result is 300 x 600. Both flags are then cleared, as the size is now
        // fixed.
        if (size.fitWidth) size.size.x = image->GetImageSize().x;
        if (size.fitHeight) size.size.y = image->GetImageSize().y;
        size.fitWidth = size.fitHeight = false;
    }
    background.graphics = std::move(image);
    return background;
}

} // namespace

// The skin's widgets lie in a light widget over all of the window, unless it wants native ones.
bool CSkinUIFactory::AddWindow(const IAttributes& attributes) {
    SBackground background = ReadBackground(handler_, attributes);
    handler_.GetState().isLightMode = !AttributeEquals(attributes, "light_mode", "false");
    // With system_widget="true" the window takes the else branch below, but isLightMode stays set
    // in the state that the handler keeps.
    const bool isLight =
        handler_.GetState().isLightMode && !AttributeEquals(attributes, "system_widget", "true");
    GUI::IWidget& widget = window_.GetWidget();
    bool result = true;
    if (isLight) {
        result =
            CreateWidgetLayoutCell(handler_, Containers::CNamedAttributes(), widget, {{}, true, true, false});
        handler_.SetRootCell(*handler_.GetState().cell);
        handler_.EnterSystemWidget(widget);
        result &= ReadWidgetOptions(
            handler_, attributes,
            std::make_unique<GUI::LightWidgets::CGraphicsLightWidget>(std::move(background.graphics)),
            background.size, false);
    } else {
        // The background moves to one owner only: the window here, the light widget in the other
        // branch.
        window_.SetBackground(std::move(background.graphics));
        result = ReadSystemWidgetState(handler_, attributes, widget);
        result &= CreateWidgetLayoutCell(handler_, attributes, widget, background.size);
        handler_.SetRootCell(*handler_.GetState().cell);
        handler_.EnterSystemWidget(widget);
    }
    return result;
}

bool CSkinUIFactory::PublishWindow(const IAttributes& attributes) {
    // Both descriptions are static and name only members of ISkinWindow, so one pair serves all
    // windows; the window itself is passed with each call.
    static const TProperty<ISkinWindow> opacity = {
        {"opacity", "Window Opacity", EParamType::Float, 0, 1, "%.2f"},
        &ISkinWindow::GetWindowOpacity,
        &ISkinWindow::SetWindowOpacity};
    // There is no setter, so this property can only be read; the last entry names the events that
    // go with it.
    static const TProperty<ISkinWindow> loaded = {
        {"loaded", "Window Loaded", EParamType::Boolean, 0, 1, "Not loaded;Loaded"},
        &ISkinWindow::IsLoaded,
        nullptr,
        &ISkinWindow::GetLoadedEvents};
    const bool result = PublishProperty(handler_, attributes, "window.opacity", "", opacity, window_);
    return PublishProperty(handler_, attributes, "window.loaded", "", loaded, window_) && result;
}

} // namespace Korvo::SkinEngine
