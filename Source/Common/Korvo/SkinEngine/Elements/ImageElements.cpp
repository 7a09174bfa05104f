// Pictures, and the widgets that show or change one parameter with pictures, or invisibly over one.
#include "Korvo/DataModel/GUIWidgets/CGUIImageParamKnob.h"
#include "Korvo/DataModel/GUIWidgets/CSkinLinearParamSlider.h"
#include "Korvo/DataModel/GUIWidgets/ParamButtons.h"
#include "Korvo/DataModel/GUIWidgets/ParamMeters.h"
#include "Korvo/GUI/LightWidgets/CBitmapLightWidget.h"
#include "Korvo/SkinEngine/Builder/ImageAttributes.h"
#include "Korvo/SkinEngine/Builder/RangeAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Elements/PushedParam.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using IAttributes = SSkinElement::IAttributes;

namespace {

// Builds a plain picture without a parameter, so no connection is made and the mouse is ignored.
bool OnImage(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = std::make_unique<GUI::LightWidgets::CBitmapLightWidget>();
    Graphics::CImageGraphics& image = widget->GetGraphics();
    SetImageFromAttribute(handler, attributes, {"image"}, image);
    const bool isTiled = AttributeEquals(attributes, "repeat", "true");
    if (isTiled) image.SetMode(Graphics::CImageGraphics::ModeTiled);
    // Stretching is set after tiling, so it wins when both are "true". The element still counts as
    // tiled for the fitting below.
    if (AttributeEquals(attributes, "stretch", "true"))
        image.SetMode(Graphics::CImageGraphics::ModeStretched);
    // The size is brought up to date after the mode is chosen, and before it is read below.
    image.UpdateSize();

    // Only a picture that is repeated fits what stands in it.
    SWidgetSize size = ReadWidgetSize(attributes);
    // The picture fills in only the directions that the skin leaves open: a picture of 64 x 32
    // with "width" 200 gives 200 x 32.
    if (size.fitWidth) size.size.x = image.GetImageSize().x;
    if (size.fitHeight) size.size.y = image.GetImageSize().y;
    // Clears the flags of a picture that isn't tiled, so the size found above stays fixed. A
    // direction with a size of its own is already false and stays so.
    size.fitWidth &= isTiled;
    size.fitHeight &= isTiled;
    return ReadWidgetOptions(handler, attributes, std::move(widget), size, false);
}

// For widgets that change their parameter. It starts with the model's not-found parameter, so the
// widget has one even before ConnectParam looks for the real one.
template <class TWidget>
std::unique_ptr<TWidget> MakeControl(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = std::make_unique<TWidget>(handler.GetModel().GetNotFoundParam());
    handler.ConnectParam(widget->GetControl(), attributes);
    return widget;
}

// The counterpart for widgets that only show a value: they have a viewer instead of a control, and
// connect to the parameter as constant.
template <class TWidget>
std::unique_ptr<TWidget> MakeMeter(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = std::make_unique<TWidget>(handler.GetModel().GetNotFoundParam());
    handler.ConnectConstParam(widget->GetViewer(), attributes);
    return widget;
}

// In the size of its pictures.
bool PlaceImageWidget(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                      std::unique_ptr<GUI::ILightWidget> widget, bool isMouseSensitive) {
    // The size is read in a statement of its own, because the order in which arguments are
    // evaluated isn't fixed and the pointer might already be moved from. Callers must have loaded
    // the pictures by now, or there is no size to take from them.
    const SWidgetSize size{widget->GetSize()};
    return ReadWidgetOptions(handler, attributes, std::move(widget), size, isMouseSensitive);
}

// Film strips.

template <class TGraphics>
void ReadFilmStrips(CSkinUIElementsHandler& handler, const IAttributes& attributes, TGraphics& graphics) {
    // The direction and the number of images must be set before FitToImages, which works out the
    // widget's size from the strips. The callers set the count, this function the direction.
    if (AttributeEquals(attributes, "image_orientation", "horizontal")) graphics.SetHorizontalStrip();
    ReadStateImages(handler, attributes, graphics.GetCatalog());
    graphics.FitToImages();

    // The images would move by a pixel now and then.
    const Graphics::CImageCatalog& strips = graphics.GetCatalog();
    // Checks each state's strip along the direction in which its images follow each other. With 64
    // images, 1024 pixels give 16 each, but 1000 leave a remainder of 40 and are reported.
    for (int state = 0; state < strips.GetCount(); ++state) {
        const Core::C2DPoint size = strips.GetImageSize(state);
        const int length = graphics.IsVertical() ? size.y : size.x, count = graphics.GetFrameCount();
        if (length % count == 0) continue;
        handler.Log(1, "A film strip of " + std::to_string(length) + " pixels can't hold " +
                           std::to_string(count) + " images of the same size: see images_count.");
        // One message is enough for an element whose strips are likely all cut alike. It is only a
        // warning: the widget is built all the same.
        break;
    }
}

template <class TWidget>
void ReadDrag(const IAttributes& attributes, TWidget& widget) {
    // Here -1 means that the attribute is missing, and the widget then keeps its own range.
    const int range = GetIntAttribute(attributes, "pixel_range", -1);
    if (range != -1) widget.SetPixelRange(range);
}

bool OnImageParamKnob(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto knob = MakeControl<CGUIImageParamKnob>(handler, attributes);
    // As many positions as images, unless the range says otherwise.
    knob->GetGraphics().SetImagesCount(GetIntAttribute(attributes, "images_count", 2));
    bool result = ReadFineRatio(handler, attributes, knob->GetControl());
    ReadDrag(attributes, *knob);
    knob->SetHorizontal(AttributeEquals(attributes, "orientation", "horizontal"));
    ReadFilmStrips(handler, attributes, knob->GetGraphics());
    // The state belongs to the knob, so it is published while the knob is still here. The next
    // line gives the knob away.
    result &= PublishPushedParam(handler, attributes, knob->GetState());
    return PlaceImageWidget(handler, attributes, std::move(knob), true) && result;
}

bool OnImageParamButton(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto button = MakeControl<CGUIImageParamButton>(handler, attributes);
    button->GetGraphics().SetImagesCount(GetIntAttribute(attributes, "images_count", 2));
    // Looping is on unless the skin says "false".
    button->SetLoop(!AttributeEquals(attributes, "loop", "false"));
    bool result = ReadFineRatio(handler, attributes, button->GetControl());
    ReadFilmStrips(handler, attributes, button->GetGraphics());
    result &= PublishPushedParam(handler, attributes, button->GetState());
    return PlaceImageWidget(handler, attributes, std::move(button), true) && result;
}

bool OnImageParamMeter(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto meter = MakeMeter<CGUIImageParamMeter>(handler, attributes);
    meter->GetGraphics().SetImagesCount(GetIntAttribute(attributes, "images_count", 2));
    // A meter reads a range to show instead of a fine ratio, since nobody drags it. For the same
    // reason it is placed as not sensitive to the mouse.
    const bool result = ReadMeterRange(handler, attributes, meter->GetViewer());
    ReadFilmStrips(handler, attributes, meter->GetGraphics());
    return PlaceImageWidget(handler, attributes, std::move(meter), false) && result;
}

// Tracks.

template <class TGraphics>
void ReadTrack(CSkinUIElementsHandler& handler, const IAttributes& attributes, TGraphics& graphics) {
    // Shared by slider and linear meter. All three sets of pictures, normal, selected and thumb,
    // have to be loaded before FitToImages, and the direction must be set by the caller before
    // that.
    CMultiBitmapLinearDrawer& track = graphics.GetTrack();
    track.SetMarginBefore(ReadPixels(attributes, "margin_before", 0));
    track.SetMarginAfter(ReadPixels(attributes, "margin_after", 0));
    ReadStateImages(handler, attributes, track.GetNormalImages());
    ReadStateImages(handler, attributes, track.GetSelectedImages(), "image", "_selected");
    ReadStateImages(handler, attributes, graphics.GetThumb().GetCatalog(), "thumb_image");
    graphics.FitToImages();
    const SWidgetSize size = ReadWidgetSize(attributes);
    // With neither "width" nor "height" the fitted size stays as it is.
    if (size.fitWidth && size.fitHeight) return;
    // A direction that isn't given takes the track's size: with a track of 20 x 150 and "height"
    // 200 the result is 20 x 200. PlaceImageWidget later reads the size from the widget, so it has
    // to be settled here.
    graphics.SetSize(
        {size.fitWidth ? track.GetSize().x : size.size.x, size.fitHeight ? track.GetSize().y : size.size.y});
}

bool OnImageParamSlider(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto slider = MakeControl<CSkinLinearParamSlider>(handler, attributes);
    slider->SetHorizontal(AttributeEquals(attributes, "orientation", "horizontal"));
    const bool result = ReadFineRatio(handler, attributes, slider->GetControl());
    // A coordinate that is missing becomes -1, each one for itself, so a skin may give only
    // "h_center" and leave "v_center" out.
    const auto readPoint = [&](const char* x, const char* y) {
        return Core::C2DPoint(ReadPixels(attributes, x, -1), ReadPixels(attributes, y, -1));
    };
    slider->GetGraphics().SetBackgroundCenter(readPoint("h_center", "v_center"));
    slider->GetGraphics().SetThumbCenter(readPoint("thumb_h_center", "thumb_v_center"));
    // Comes after orientation and centres, so that the graphics know them when they are fitted to
    // the pictures.
    ReadTrack(handler, attributes, slider->GetGraphics());
    ReadDrag(attributes, *slider);
    return PlaceImageWidget(handler, attributes, std::move(slider), true) && result;
}

bool OnImageParamLinearMeter(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto meter = MakeMeter<CGUIImageParamLinearMeter>(handler, attributes);
    // The direction is set on the track itself, not on the widget as for the slider, and before
    // ReadTrack measures the pictures.
    meter->GetGraphics().GetTrack().SetHorizontal(AttributeEquals(attributes, "orientation", "horizontal"));
    const bool result = ReadMeterRange(handler, attributes, meter->GetViewer());
    ReadTrack(handler, attributes, meter->GetGraphics());
    return PlaceImageWidget(handler, attributes, std::move(meter), false) && result;
}

// Switches, and what can't be seen.

bool OnImageParamToggleSwitch(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = MakeControl<CGUIImageParamToggleSwitch>(handler, attributes);
    // The ratio is read through the control while the widget is still owned here; AddImageButton
    // takes it over in the next line.
    const bool result = ReadFineRatio(handler, attributes, widget->GetControl());
    return AddImageButton(handler, attributes, std::move(widget)) && result;
}

bool OnInvisibleParamToggleSwitch(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = MakeControl<CGUIInvisibleParamToggleSwitch>(handler, attributes);
    const bool result = ReadFineRatio(handler, attributes, widget->GetControl());
    // There are no pictures to measure, so the size comes from the attributes. The area is
    // sensitive to the mouse, which is its whole use.
    return ReadWidgetOptions(handler, attributes, std::move(widget), ReadWidgetSize(attributes), true) &&
           result;
}

bool OnInvisibleParamButton(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = MakeControl<CGUIInvisibleParamButton>(handler, attributes);
    // Loops by default, just like the button with pictures.
    widget->SetLoop(!AttributeEquals(attributes, "loop", "false"));
    const bool result = ReadFineRatio(handler, attributes, widget->GetControl());
    return ReadWidgetOptions(handler, attributes, std::move(widget), ReadWidgetSize(attributes), true) &&
           result;
}

} // namespace

TSkinElements GetImageElements() {
    // IMAGE names no attribute because it works without a parameter. The others are all tied to
    // one by "param_id".
    return {
        {"IMAGE", &OnImage},
        {"IMAGE_PARAM_KNOB", &OnImageParamKnob, "param_id"},
        {"IMAGE_PARAM_SLIDER", &OnImageParamSlider, "param_id"},
        {"IMAGE_PARAM_METER", &OnImageParamMeter, "param_id"},
        {"IMAGE_PARAM_LINEAR_METER", &OnImageParamLinearMeter, "param_id"},
        {"IMAGE_PARAM_BUTTON", &OnImageParamButton, "param_id"},
        {"IMAGE_PARAM_TOGGLE_SWITCH", &OnImageParamToggleSwitch, "param_id"},
        {"INVISIBLE_PARAM_TOGGLE_SWITCH", &OnInvisibleParamToggleSwitch, "param_id"},
        {"INVISIBLE_PARAM_BUTTON", &OnInvisibleParamButton, "param_id"},
    };
}

} // namespace Korvo::SkinEngine
