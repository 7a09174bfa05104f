// 3-D views, and what stands in them.
#include "Korvo/DataModel/Objects/CStringInfo.h"
#include "Korvo/GUI/OpenGL/C3DObjectBase.h"
#include "Korvo/GUI/OpenGL/CGUI3DObjectViewer.h"
#include "Korvo/SkinEngine/Builder/ElementProperties.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace GUI::OpenGL;
using IAttributes = SSkinElement::IAttributes;

namespace {

using TView = COpenGLWidget;

constexpr const char* Viewpoint[] = {"transform.tx", "transform.ty", "transform.tz",
                                     "transform.rx", "transform.ry", "transform.rz"};

bool HasPersistentViewpoint(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    return id && *id && AttributeEquals(attributes, "persistent_viewpoint", "true");
}

// What is saved has to exist, even if nobody refers to it.
void PreParseView3D(ISkinModelExposure& exposure, const IAttributes& attributes) {
    if (!HasPersistentViewpoint(attributes)) return;
    for (const char* name : Viewpoint)
        exposure.Add((std::string(attributes.GetValue("id")) + "." + name).c_str());
}

void ReadViewpoint(const IAttributes& attributes, TView& view) {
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
    view.ResetViewpoint();
}

bool PublishViewpoint(CSkinUIElementsHandler& handler, const IAttributes& attributes, TView& view) {
    constexpr EParamType number = EParamType::Float;
    static const TProperty<TView> properties[] = {
        {{"x_ratio", nullptr, number, 0, 1}, &TView::GetScaleX, &TView::SetScaleX},
        {{"y_ratio", nullptr, number, 0, 1}, &TView::GetScaleY, &TView::SetScaleY},
        {{"z_ratio", nullptr, number, 0, 1}, &TView::GetScaleZ, &TView::SetScaleZ},
        {{"transform.rx", nullptr, number, -180, 180},
         &TView::GetRotationX,
         &TView::SetRotationX,
         &TView::GetRotationXEvents,
         &TView::GetGesture},
        {{"transform.ry", nullptr, number, -180, 180},
         &TView::GetRotationY,
         &TView::SetRotationY,
         &TView::GetRotationYEvents,
         &TView::GetGesture},
        {{"transform.rz", nullptr, number, -180, 180},
         &TView::GetRotationZ,
         &TView::SetRotationZ,
         &TView::GetRotationZEvents,
         &TView::GetGesture},
        {{"transform.tx", nullptr, number, -10, 10},
         &TView::GetPositionX,
         &TView::SetPositionX,
         &TView::GetPositionXEvents,
         &TView::GetGesture},
        {{"transform.ty", nullptr, number, -10, 10},
         &TView::GetPositionY,
         &TView::SetPositionY,
         &TView::GetPositionYEvents,
         &TView::GetGesture},
        {{"transform.tz", nullptr, number, -20, 0},
         &TView::GetPositionZ,
         &TView::SetPositionZ,
         &TView::GetPositionZEvents,
         &TView::GetGesture},
    };
    const bool result = PublishProperties(handler, attributes, "", properties, view);
    if (HasPersistentViewpoint(attributes))
        for (const char* name : Viewpoint)
            handler.GetModelFactory().AppendId((std::string(attributes.GetValue("id")) + "." + name).c_str());
    return result;
}

// What the driver says of itself.
bool PublishDriver(CSkinUIElementsHandler& handler, const IAttributes& attributes, TView& view) {
    using namespace DataModel;
    const struct {
        const char* name;
        const char* (TView::*get)() const;
    } texts[] = {
        {".vendor", &TView::GetVendor}, {".renderer", &TView::GetRenderer}, {".version", &TView::GetVersion}};
    const char* id = attributes.GetValue("id");
    bool result = true;
    for (const auto& text : texts) {
        const std::string name = std::string(id ? id : "") + text.name;
        if (!id || !*id || !handler.GetExposure().IsExposed(name.c_str())) continue;
        Objects::CStringInfo info;
        info.SetName(name.c_str());
        using TWrapper =
            TConstCaptureValueWrapper<TView, Objects::IConstStringInfo, Objects::CStringInfo, const char*>;
        result &= handler.GetModel().AddConstStringDisconnectOnReset(
            name.c_str(), TWrapper::Create(view, info, text.get, &view.GetDriverEvents()), 7, true);
    }
    return result;
}

bool OnView3D(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    if (handler.GetState().parent3D) {
        handler.Log(0, "Cannot instantiate a 3D viewer within another");
        return false;
    }
    auto root = std::make_unique<C3DCompositeObject>();
    handler.GetState().parent3D = root.get();
    auto view = std::make_unique<CGUI3DObjectViewer>(std::move(root));
    ReadViewpoint(attributes, *view);
    handler.GetSkinUI().AddCaptureSource(view->GetGesture());
    bool result = PublishViewpoint(handler, attributes, *view);
    result &= PublishDriver(handler, attributes, *view);
    return AddSystemWidget(handler, attributes, std::move(view), ReadWidgetSize(attributes)) && result;
}

} // namespace

TSkinElements GetView3DElements() {
    return {
        {"VIEW_3D", &OnView3D, "", nullptr, true, &PreParseView3D},
    };
}

} // namespace Korvo::SkinEngine
