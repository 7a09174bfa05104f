// 3-D views, and what stands in them.
#include "Korvo/DataModel/GUIWidgets/Graphs/PlotObjects.h"
#include "Korvo/DataModel/Objects/Infos/CStringInfo.h"
#include "Korvo/GUI/OpenGL/C3DObjectBase.h"
#include "Korvo/GUI/OpenGL/CGUI3DObjectViewer.h"
#include "Korvo/SkinEngine/Builder/ElementProperties.h"
#include "Korvo/SkinEngine/Builder/RangeAttributes.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace GUI::OpenGL;
using IAttributes = SSkinElement::IAttributes;

namespace {

using TView = COpenGLWidget;

// The parts of a viewpoint that can be saved. They must match the names in PublishViewpoint,
// because ids made from this list refer to the parameters published there; the scale ratios are
// not among them.
constexpr const char* Viewpoint[] = {"transform.tx", "transform.ty", "transform.tz",
                                     "transform.rx", "transform.ry", "transform.rz"};

// An id that is not empty is required, since the saved names begin with it. Both callers rely on
// this check when they build a std::string from the id, which must not be null.
bool HasPersistentViewpoint(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    return id && *id && AttributeEquals(attributes, "persistent_viewpoint", "true");
}

// What is saved has to exist, even if nobody refers to it.
void PreParseView3D(ISkinModelExposure& exposure, const IAttributes& attributes) {
    if (!HasPersistentViewpoint(attributes)) return;
    // With the id "view" this adds "view.transform.tx" and five more, so they count as referred to
    // even if no other element mentions them.
    for (const char* name : Viewpoint)
        exposure.Add((std::string(attributes.GetValue("id")) + "." + name).c_str());
}

// Sets scale and starting viewpoint from the attributes. By default the scales are 1 and
// everything else is 0 except z, which is -2.
void ReadViewpoint(const IAttributes& attributes, TView& view) {
    // Each row pairs an attribute with the member function that takes its value, so a further
    // setting needs only one more row.
    const struct {
        const char* name;
        void (TView::*set)(float);
        float usual;
    } settings[] = {
        {"x_ratio", &TView::SetScaleX, 1},
        {"y_ratio", &TView::SetScaleY, 1},
        {"z_ratio", &TView::SetScaleZ, 1},
        {"transform.tx", &TView::SetDefaultPositionX, 0},
        {"transform.ty", &TView::SetDefaultPositionY, 0},
        {"transform.tz", &TView::SetDefaultPositionZ, -2},
        {"transform.rx", &TView::SetDefaultRotationX, 0},
        {"transform.ry", &TView::SetDefaultRotationY, 0},
        {"transform.rz", &TView::SetDefaultRotationZ, 0},
    };
    for (const auto& setting : settings)
        (view.*setting.set)(ParseFloatOr(attributes.GetValue(setting.name), setting.usual));
    // Has to follow the loop, as it is the defaults set there that the view is reset to.
    view.ResetViewpoint();
}

bool PublishViewpoint(CSkinUIElementsHandler& handler, const IAttributes& attributes, TView& view) {
    constexpr EParamType Number = EParamType::Float;
    // The ratios have only a getter and a setter, while rotations and positions also name their
    // change events and the view's gesture, because dragging in the view changes them too.
    // Rotations run from -180 to 180, and z from -20 to 0, which includes its default of -2.
    static const TProperty<TView> properties[] = {
        {{"x_ratio", nullptr, Number, 0, 1}, &TView::GetScaleX, &TView::SetScaleX},
        {{"y_ratio", nullptr, Number, 0, 1}, &TView::GetScaleY, &TView::SetScaleY},
        {{"z_ratio", nullptr, Number, 0, 1}, &TView::GetScaleZ, &TView::SetScaleZ},
        {{"transform.rx", nullptr, Number, -180, 180},
         &TView::GetRotationX,
         &TView::SetRotationX,
         &TView::GetRotationXEvents,
         &TView::GetGesture},
        {{"transform.ry", nullptr, Number, -180, 180},
         &TView::GetRotationY,
         &TView::SetRotationY,
         &TView::GetRotationYEvents,
         &TView::GetGesture},
        {{"transform.rz", nullptr, Number, -180, 180},
         &TView::GetRotationZ,
         &TView::SetRotationZ,
         &TView::GetRotationZEvents,
         &TView::GetGesture},
        {{"transform.tx", nullptr, Number, -10, 10},
         &TView::GetPositionX,
         &TView::SetPositionX,
         &TView::GetPositionXEvents,
         &TView::GetGesture},
        {{"transform.ty", nullptr, Number, -10, 10},
         &TView::GetPositionY,
         &TView::SetPositionY,
         &TView::GetPositionYEvents,
         &TView::GetGesture},
        {{"transform.tz", nullptr, Number, -20, 0},
         &TView::GetPositionZ,
         &TView::SetPositionZ,
         &TView::GetPositionZEvents,
         &TView::GetGesture},
    };
    const bool result = PublishProperties(handler, attributes, "", properties, view);
    // The ids are appended only for a persistent viewpoint, after the parameters have been
    // published, and are spelt exactly as PreParseView3D exposed them.
    if (HasPersistentViewpoint(attributes))
        for (const char* name : Viewpoint)
            handler.GetModelFactory().AppendId((std::string(attributes.GetValue("id")) + "." + name).c_str());
    return result;
}

// What the driver says of itself.
bool PublishDriver(CSkinUIElementsHandler& handler, const IAttributes& attributes, TView& view) {
    using namespace DataModel;
    // The names begin with a dot because they are joined directly to the id: "view" gives
    // "view.vendor".
    const struct {
        const char* name;
        const char* (TView::*get)() const;
    } texts[] = {
        {".vendor", &TView::GetVendor}, {".renderer", &TView::GetRenderer}, {".version", &TView::GetVersion}};
    const char* id = attributes.GetValue("id");
    bool result = true;
    for (const auto& text : texts) {
        // The name is built before the id is checked, so a null id is replaced by an empty string
        // to keep the constructor valid.
        const std::string name = std::string(id ? id : "") + text.name;
        // A text is published only if the view has an id and something in the skin refers to that
        // name. Skipping it is no failure and leaves result true.
        if (!id || !*id || !handler.GetExposure().IsExposed(name.c_str())) continue;
        Objects::CStringInfo info;
        info.SetName(name.c_str());
        using TWrapper =
            TConstCaptureValueWrapper<TView, Objects::IConstStringInfo, Objects::CStringInfo, const char*>;
        // The wrapper reads the text from the view through the member function of this row, and
        // takes the driver events as its sign of change, so the text need not be known yet at this
        // point.
        result &= handler.GetModel().AddConstStringDisconnectOnReset(
            name.c_str(), TWrapper::Create(view, info, text.get, &view.GetDriverEvents()), 7, true);
    }
    return result;
}

bool OnView3D(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    // A parent object in the state means that this element stands inside another view. The check
    // comes first, so a refused view neither takes elements nor changes the state.
    if (handler.GetState().parent3D) {
        handler.Log(0, "Cannot instantiate a 3D viewer within another");
        return false;
    }
    // A view keeps several pictures of its size: a file has room for 19, and so have the items of
    // collections.
    handler.TakeElements(handler.GetParentSkinUI() ? 2000 : 10000);
    auto root = std::make_unique<C3DCompositeObject>();
    // The state keeps a plain pointer while the view becomes the owner in the next statement. The
    // object does not move in memory, so elements inside VIEW_3D can add themselves to it.
    handler.GetState().parent3D = root.get();
    auto view = std::make_unique<CGUI3DObjectViewer>(std::move(root));
    ReadViewpoint(attributes, *view);
    // This is the gesture that the rotation and position parameters name as well. It is registered
    // before the view is moved away.
    handler.GetSkinUI().AddCaptureSource(view->GetGesture());
    bool result = PublishViewpoint(handler, attributes, *view);
    result &= PublishDriver(handler, attributes, *view);
    // Adding the view stands before the && and therefore happens even if publishing a parameter
    // failed.
    return AddSystemWidget(handler, attributes, std::move(view), ReadWidgetSize(attributes)) && result;
}

// What stands in a view.

using namespace DataModel::GUIWidgets;

// Puts a new object into the one around it; null when there is none. The elements in it go into the object.
template <class TObject, class... TPlaceholders>
TObject* AddObject(CSkinUIElementsHandler& handler, const IAttributes& attributes, bool& result,
                   TPlaceholders&... placeholders) {
    // A reference to the field in the state, not a copy: assigning to it further down changes
    // where the following nested elements go.
    I3DObject*& parent = handler.GetState().parent3D;
    if (!parent) {
        handler.Log(0, "Cannot create 3D Object outside of a 3D Viewer");
        return nullptr;
    }
    // The placeholders are passed straight to the constructor, so their number depends on the
    // object: three for a grid, two for curves and one for a surface.
    auto owned = std::make_unique<TObject>(placeholders...);
    // The plain pointer is kept because the parent owns the object after the next statement, while
    // the caller still has to configure it.
    TObject* const object = owned.get();
    parent->AddChild(std::move(owned));
    // Has to run before parent is replaced, as both the question and the second argument concern
    // the object around the new one. After the assignment the object would be passed as its own
    // parent.
    if (handler.IsInRoot3DObject()) handler.GetSkinUI().AdoptRoot3DObject(*object, *parent);
    parent = object;

    const auto read = [&](const char* name, float usual) {
        return ParseFloatOr(attributes.GetValue(name), usual);
    };
    object->SetOpacity(read("opacity", 1));
    // The object is visible unless the attribute says "false", so leaving it out shows the object.
    object->SetVisible(!AttributeEquals(attributes, "visible", "false"));
    object->SetPosition(read("x_position", 0), read("y_position", 0), read("z_position", 0));
    static const TProperty<I3DObject> properties[] = {
        {{"opacity", nullptr, EParamType::Float, 0, 1}, &I3DObject::GetOpacity, &I3DObject::SetOpacity},
        {{"visible", nullptr, EParamType::Boolean, 0, 1, "false;true"},
         &I3DObject::IsVisible,
         &I3DObject::SetVisible},
    };
    // The type is spelt out because the table is for I3DObject while the object is a TObject, and
    // deduction would find two different types. The assignment drops an earlier value of result,
    // so callers add their own failures afterwards.
    result = PublishProperties<I3DObject>(handler, attributes, "", properties, *object);
    return object;
}

bool OnGrid3D(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    const auto& info = handler.GetModel().GetNotFoundParam()->GetInfo();
    bool result = true;
    C3DGrid* const grid = AddObject<C3DGrid>(handler, attributes, result, info, info, info);
    // Null means there was no view around the element, which AddObject has already logged.
    if (!grid) return false;
    // Unlike GRID, this does not ask whether the attribute is there: all three axes are connected
    // and their ranges read in any case, and no lines are hidden.
    const auto readAxis = [&](DataModel::Controls::CParamViewerConfig& axis, const char* prefix) {
        handler.ConnectParamInfo(axis, attributes, prefix);
        result &= ReadValueRange(handler, attributes, axis, prefix);
    };
    readAxis(grid->GetXConfig(), "x_");
    readAxis(grid->GetYConfig(), "y_");
    readAxis(grid->GetZConfig(), "z_");
    return result;
}

bool OnXYCurves3D(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto& curve = *handler.GetModel().GetNotFoundCurve();
    bool result = true;
    // Both curves start on the same placeholder and are then connected separately, through
    // x_curve_id and y_curve_id.
    C3DXYZCurves* const curves = AddObject<C3DXYZCurves>(handler, attributes, result, curve, curve);
    if (!curves) return false;
    handler.ConnectCurve(curves->GetXViewer(), attributes, "x_");
    handler.ConnectCurve(curves->GetYViewer(), attributes, "y_");
    // The orientation attributes use another prefix than the connections: "x_curve." with a dot
    // here, "x_" above.
    result &= ReadOrientation(handler, attributes, curves->GetXViewer(), "x_curve.");
    result &= ReadOrientation(handler, attributes, curves->GetYViewer(), "y_curve.");
    curves->SetColor(ReadColor(attributes, "color", handler.GetState().textColor));
    // 1024 positions unless the skin says otherwise. The property published below lets the number
    // be changed later, from 0 up to MaxCount.
    curves->SetPositionsCount(GetIntAttribute(attributes, "positions_count", 1024));
    static const TProperty<C3DXYZCurves> properties[] = {
        {{"positions_count", nullptr, EParamType::Integer, 0, MaxCount},
         &C3DXYZCurves::GetPositionsCount,
         SetWhole(&C3DXYZCurves::SetPositionsCount)},
    };
    return PublishProperties(handler, attributes, "", properties, *curves) && result;
}

bool OnColorSurface3D(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    bool result = true;
    C3DColorSurface* const surface =
        AddObject<C3DColorSurface>(handler, attributes, result, *handler.GetModel().GetNotFoundSurface());
    if (!surface) return false;
    handler.ConnectSurface(surface->GetViewer(), attributes);
    // The surface is connected first and its ranges are read into the same viewer afterwards.
    result &= ReadXYZValueRanges(handler, attributes, surface->GetViewer());
    surface->SetLowColor(ReadColor(attributes, "low_color", {0, 0, 0}));
    surface->SetHighColor(ReadColor(attributes, "high_color", {255, 255, 255}));
    // Solid is the starting value, so a missing or unknown draw_style gives a solid surface, and
    // only "points" and "wireframe" change that.
    E3DDrawStyle style = E3DDrawStyle::Solid;
    if (AttributeEquals(attributes, "draw_style", "points")) style = E3DDrawStyle::Points;
    if (AttributeEquals(attributes, "draw_style", "wireframe")) style = E3DDrawStyle::Wireframe;
    surface->SetDrawStyle(style);
    // The published parameter offers two values, 1 for wireframe and 2 for solid; points is chosen
    // through the attribute. The getter converts the enumeration to float, so these numbers have
    // to agree with E3DDrawStyle.
    static const TProperty<C3DColorSurface> properties[] = {
        {{"draw_style", nullptr, EParamType::Integer, 1, 2, "wireframe;solid"},
         [](C3DColorSurface& owner) { return static_cast<float>(owner.GetDrawStyle()); },
         SetWhole(&C3DColorSurface::SetDrawStyle)},
    };
    return PublishProperties(handler, attributes, "", properties, *surface) && result;
}

} // namespace

// Only VIEW_3D has a pre-parse function, because only its saved viewpoint needs names exposed in
// advance. The other three elements work only inside a view, since AddObject refuses them without
// a parent.
TSkinElements GetView3DElements() {
    return {
        {"VIEW_3D", &OnView3D, "", nullptr, true, &PreParseView3D},
        {"GRID_3D", &OnGrid3D, "x_param_info_id;y_param_info_id;z_param_info_id", nullptr, false},
        {"XY_CURVES_3D", &OnXYCurves3D, "x_curve_id;y_curve_id", nullptr, false},
        {"COLOR_SURFACE_3D", &OnColorSurface3D, "surface_id", nullptr, false},
    };
}

} // namespace Korvo::SkinEngine
