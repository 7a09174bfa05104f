// Widgets that change several parameters with one mouse.
#include "Korvo/DataModel/GUIWidgets/CGUIImageParamJoystick.h"
#include "Korvo/DataModel/GUIWidgets/CGUIXYZoomSelector.h"
#include "Korvo/DataModel/GUIWidgets/CParamScratchPad.h"
#include "Korvo/SkinEngine/Builder/ElementProperties.h"
#include "Korvo/SkinEngine/Builder/ImageAttributes.h"
#include "Korvo/SkinEngine/Builder/RangeAttributes.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Elements/PushedParam.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using DataModel::Controls::CParamControl;
using IAttributes = SSkinElement::IAttributes;

namespace {

// A parameter is named by the prefix followed by "param_id", so "x_zoom_" looks for
// "x_zoom_param_id". Only the presence of the attribute counts: one that is there but empty still
// gives true.
bool HasParam(const IAttributes& attributes, const std::string& prefix) {
    return attributes.GetValue((prefix + "param_id").c_str()) != nullptr;
}

// One parameter of the pad, and how it is moved.
bool ReadControl(CSkinUIElementsHandler& handler, const IAttributes& attributes, CParamControl& control,
                 const char* prefix) {
    // Without the attribute the control keeps the placeholder that the pad was constructed with.
    // The fine ratio is read in either case, and it alone decides the result.
    if (HasParam(attributes, prefix)) handler.ConnectParam(control, attributes, prefix);
    return ReadFineRatio(handler, attributes, control, prefix);
}

// Shared by the joystick and the scratch pad. A pad with no parameter at all is logged but still
// built, since the log entry does not touch the result.
bool ReadAxes(CSkinUIElementsHandler& handler, const IAttributes& attributes, CPadAxes& axes) {
    if (!HasParam(attributes, "x_") && !HasParam(attributes, "y_") && !HasParam(attributes, "z_"))
        handler.Log(1, handler.GetParser().GetCurrentElementName() +
                           std::string(", not connected to any parameter (x, y or z)"));
    // The z axis counts as typed only if the skin names a parameter for it, so a pad with just x
    // and y leaves this false.
    axes.isZTyped = HasParam(attributes, "z_");
    bool result = ReadControl(handler, attributes, axes.x.control, "x_");
    result &= ReadControl(handler, attributes, axes.y.control, "y_");
    // The call stands before the && so that z is read even when x or y has failed. With the
    // operands swapped, a failure in x would leave z unconnected.
    return ReadControl(handler, attributes, axes.z.control, "z_") && result;
}

// Last step of the pad handlers. It takes ownership of the pad, so whatever they still want to
// read from it or publish has to be done before this call.
bool PlacePad(CSkinUIElementsHandler& handler, const IAttributes& attributes,
              std::unique_ptr<GUI::ILightWidget> pad) {
    const SWidgetSize size = ReadWidgetSize(attributes);
    pad->SetSize(size.size);
    return ReadWidgetOptions(handler, attributes, std::move(pad), size, true);
}

bool OnXYParamPad(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    DataModel::Objects::ICaptureParam* const none = handler.GetModel().GetNotFoundParam();
    // Both axes start on the model's placeholder parameter, and ReadControl replaces it for each
    // axis that the skin connects.
    auto pad = std::make_unique<CGUIParamMouseCoordinates>(none, none);
    if (!HasParam(attributes, "x_") && !HasParam(attributes, "y_"))
        handler.Log(1, handler.GetParser().GetCurrentElementName() +
                           std::string(", not connected to any parameter (x or y)"));
    bool result = ReadControl(handler, attributes, pad->GetXControl(), "x_");
    result &= ReadControl(handler, attributes, pad->GetYControl(), "y_");
    // PlacePad runs first whatever the result so far, so a pad with a faulty attribute is still
    // placed while the failure is reported to the caller.
    return PlacePad(handler, attributes, std::move(pad)) && result;
}

bool OnXYZoomSelectPad(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    DataModel::Objects::ICaptureParam* const none = handler.GetModel().GetNotFoundParam();
    // Six placeholders, for the position, zoom and offset of two axes. The prefixes below decide
    // which attribute feeds which: "y_offset_" reads "y_offset_param_id".
    auto pad = std::make_unique<CGUIXYZoomSelector>(none, none, none, none, none, none);
    CZoomAxis &x = pad->GetXAxis(), &y = pad->GetYAxis();
    bool result = ReadControl(handler, attributes, x.GetPosition(), "x_");
    result &= ReadControl(handler, attributes, y.GetPosition(), "y_");
    result &= ReadControl(handler, attributes, x.GetZoom(), "x_zoom_");
    result &= ReadControl(handler, attributes, y.GetZoom(), "y_zoom_");
    result &= ReadControl(handler, attributes, x.GetOffset(), "x_offset_");
    result &= ReadControl(handler, attributes, y.GetOffset(), "y_offset_");
    pad->GetGraphics().SetColor(ReadColor(attributes, "color", {255, 255, 255}));
    return PlacePad(handler, attributes, std::move(pad)) && result;
}

bool OnXYZImageParamJoystick(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    DataModel::Objects::ICaptureParam* const none = handler.GetModel().GetNotFoundParam();
    auto joystick = std::make_unique<CGUIImageParamJoystick>(none, none, none);
    CPadAxes& axes = joystick->GetAxes();
    bool result = ReadAxes(handler, attributes, axes);
    // An axis with a parameter gets a published parameter for its enabled state, while an axis
    // without one is switched off for good here. With only x_param_id and y_param_id given, z is
    // disabled and nothing is published for it.
    for (const auto& [axis, prefix] : {std::pair(&axes.x, "x_"), {&axes.y, "y_"}, {&axes.z, "z_"}}) {
        if (HasParam(attributes, prefix))
            result &= handler.GetModelFactory().PublishEnabledParam(axis->control, attributes, prefix);
        else
            axis->control.Enable(false);
    }
    CImageJoystickGraphics& graphics = joystick->GetGraphics();
    ReadStateImages(handler, attributes, graphics.GetCatalog(), "thumb_image");
    graphics.SetMargins({ReadPixels(attributes, "h_margin", 0), ReadPixels(attributes, "v_margin", 0)});
    // The pushed state is part of the joystick, so it is published while the pointer still holds
    // the joystick, before the move in the next statement.
    result &= PublishPushedParam(handler, attributes, joystick->GetState());
    return PlacePad(handler, attributes, std::move(joystick)) && result;
}

bool ReadPixelRange(CSkinUIElementsHandler& handler, const IAttributes& attributes, CPadAxis& axis,
                    const std::string& prefix) {
    // -1 stands for a missing attribute and leaves the axis with the range it was constructed
    // with. "x_pixel_range" set to 200 makes it 200, whereas writing -1 in the skin is the same as
    // leaving it out.
    const int range = GetIntAttribute(attributes, (prefix + "pixel_range").c_str(), -1);
    if (range != -1) axis.pixelRange = range;
    // The table is static and shared by every axis of every pad, so its functions capture nothing
    // and get their axis as the owner. Parameter values are floats, and the setter cuts off the
    // fraction: 99.9 becomes 99.
    static const TProperty<CPadAxis> properties[] = {
        {{"pixel_range", nullptr, EParamType::Integer, 0, MaxCount},
         [](CPadAxis& owner) { return static_cast<float>(owner.pixelRange); },
         [](CPadAxis& owner, float value) { owner.pixelRange = Core::TruncateToInt(value); }},
    };
    return PublishProperties(handler, attributes, prefix, properties, axis);
}

bool OnXYZParamScratchPad(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    DataModel::Objects::ICaptureParam* const none = handler.GetModel().GetNotFoundParam();
    auto pad = std::make_unique<CParamScratchPad>(none, none, none);
    CPadAxes& axes = pad->GetAxes();
    bool result = ReadAxes(handler, attributes, axes);
    // The axes are references into the pad, so the ranges are read before PlacePad takes it. The
    // prefix also goes into publishing, which keeps the three properties of the same name apart.
    result &= ReadPixelRange(handler, attributes, axes.x, "x_");
    result &= ReadPixelRange(handler, attributes, axes.y, "y_");
    result &= ReadPixelRange(handler, attributes, axes.z, "z_");
    return PlacePad(handler, attributes, std::move(pad)) && result;
}

} // namespace

// The attribute names in the third column are those the handlers form from prefix and "param_id".
// A handler that gains an axis needs its attribute added here too.
TSkinElements GetPadElements() {
    return {
        {"XY_PARAM_PAD", &OnXYParamPad, "x_param_id;y_param_id"},
        {"XY_ZOOM_SELECT_PAD", &OnXYZoomSelectPad,
         "x_param_id;y_param_id;x_zoom_param_id;y_zoom_param_id;x_offset_param_id;y_offset_param_id"},
        {"XYZ_IMAGE_PARAM_JOYSTICK", &OnXYZImageParamJoystick, "x_param_id;y_param_id;z_param_id"},
        {"XYZ_PARAM_SCRATCH_PAD", &OnXYZParamScratchPad, "x_param_id;y_param_id;z_param_id"},
    };
}

} // namespace Korvo::SkinEngine
