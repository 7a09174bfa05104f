#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"

#include "Korvo/GUI/CCursor.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/SkinEngine/Builder/ElementProperties.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

#include <nativefile.h>

#include <algorithm>

namespace Korvo::SkinEngine {

using IAttributes = SSkinElement::IAttributes;

namespace {

std::unique_ptr<GUI::ICursor> ReadCursor(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    const char* value = attributes.GetValue("cursor");
    if (!value || !*value) return nullptr;
    constexpr char SystemPrefix[] = "system::";
    if (const char* found = std::strstr(value, SystemPrefix)) {
        const char* name = found + std::strlen(SystemPrefix);
        std::unique_ptr<GUI::ICursor> cursor = GUI::CCursor::FromSystemCursor(GUI::FindSystemCursor(name));
        if (!cursor)
            handler.Log(1,
                        "'" + std::string(name) + "': unknown system cursor. Using default cursor instead.");
        return cursor;
    }
    const std::unique_ptr<char[]> path(handler.GetParser().GetFilePathAttribute(attributes, "cursor"));
    std::unique_ptr<GUI::ICursor> cursor = GUI::CCursor::FromFile(path.get());
    if (!cursor)
        handler.Log(1, "'" + NativeFile::GetShownPath(path.get()) +
                           "': could not load cursor. Using default cursor instead.");
    return cursor;
}

// What light and native widgets have.
bool ReadCommonState(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                     GUI::IWidgetBase& widget) {
    if (const std::unique_ptr<GUI::ICursor> cursor = ReadCursor(handler, attributes))
        widget.SetCursor(cursor.get());
    if (attributes.GetValue("visible")) widget.Show(!AttributeEquals(attributes, "visible", "false"));
    if (attributes.GetValue("auto_focus"))
        widget.SetAutoFocus(!AttributeEquals(attributes, "auto_focus", "false"));
    const char* opacity = attributes.GetValue("opacity");
    if (opacity && *opacity) widget.SetOpacity(ParseOpacity(opacity));

    using TWidget = GUI::IWidgetBase;
    static const TProperty<TWidget> properties[] = {
        {{"mouse_over", nullptr, EParamType::Boolean, 0, 1},
         &TWidget::IsMouseOver,
         nullptr,
         &TWidget::GetMouseOverChangedEvents},
        {{"focus", nullptr, EParamType::Boolean, 0, 1},
         &TWidget::HasFocus,
         &TWidget::SetFocus,
         &TWidget::GetFocusEvents},
        {{"opacity", nullptr, EParamType::Float, 0, 1},
         &TWidget::GetOpacity,
         &TWidget::SetOpacity,
         &TWidget::GetOpacityEvents},
    };
    const bool result = handler.GetModelFactory().PublishEnabledParam(widget, attributes, "");
    return PublishProperties(handler, attributes, "", properties, widget) && result;
}

bool ReadWidgetState(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                     GUI::ILightWidget& widget) {
    const char* name = attributes.GetValue("buffered") ? "buffered" : "anti_flicker";
    if (AttributeEquals(attributes, name, "true")) widget.SetBuffered(true);
    return ReadCommonState(handler, attributes, widget);
}

void ReadMouseSensitivity(const IAttributes& attributes, GUI::IWidgetBase& widget, bool usual) {
    widget.SetMouseSensitive(usual ? !AttributeEquals(attributes, "mouse_sensitive", "false")
                                   : AttributeEquals(attributes, "mouse_sensitive", "true"));
}

} // namespace

float ParseOpacity(const char* text) {
    const bool isPercentage = std::strchr(text, '%');
    const float opacity = isPercentage ? ParseFloatOr(text, 100) * 0.01f : ParseFloatOr(text, 1);
    return std::clamp(opacity, 0.0f, 1.0f);
}

bool ReadSystemWidgetState(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                           GUI::IWidget& widget) {
    int offscreen = GUI::OffscreenDeviceIndependent;
    if (AttributeEquals(attributes, "offscreen_type", "card")) offscreen = GUI::OffscreenDeviceDependent;
    if (AttributeEquals(attributes, "offscreen_type", "none")) offscreen = GUI::OffscreenNone;
    for (const char* name : {"anti_flicker", "buffered"})
        if (attributes.GetValue(name) && !AttributeEquals(attributes, name, "true"))
            offscreen = GUI::OffscreenNone;
    widget.SetOffscreenType(offscreen);
    constexpr int High = 2;
    if (handler.GetSkinUI().GetRefreshPriority() >= High) widget.EnableDeferredUpdate(true);
    return ReadCommonState(handler, attributes, widget);
}

bool ReadWidgetOptions(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                       std::unique_ptr<GUI::ILightWidget> owned, const SWidgetSize& size,
                       bool isMouseSensitive) {
    GUI::ILightWidget& widget = *owned;
    ReadMouseSensitivity(attributes, widget, isMouseSensitive);
    const CSkinUIElementsHandler::CHandlerState& state = handler.GetState();
    if (state.lightContainer && state.isLightMode && !AttributeEquals(attributes, "system_widget", "true")) {
        // The cell takes over whether the widget is shown.
        bool result = ReadWidgetState(handler, attributes, widget);
        result &= CreateLightWidgetLayoutCell(handler, attributes, widget, size);
        handler.AddLightWidget(std::move(owned));
        return result;
    }
    auto adapter = std::make_unique<GUI::CLightWidgetAdapter>(*owned.release(), true);
    const bool result = AddSystemWidget(handler, attributes, std::move(adapter), size);
    handler.EnterLightWidget(widget);
    return result;
}

bool AddSystemWidget(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                     std::unique_ptr<GUI::ICreatableWidget> owned, const SWidgetSize& size) {
    GUI::ICreatableWidget& widget = *owned;
    handler.GetSkinUI().AdoptSystemWidget(std::move(owned));
    bool result = ReadSystemWidgetState(handler, attributes, widget);
    result &= CreateWidgetLayoutCell(handler, attributes, widget, size);
    handler.QueueOpenWidget(widget);
    handler.EnterSystemWidget(widget);
    return result;
}

} // namespace Korvo::SkinEngine
