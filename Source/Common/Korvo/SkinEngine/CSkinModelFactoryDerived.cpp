// Elements whose objects are computed from others: formulas, values of curves and surfaces, histories, and
// the animator.
#include "Korvo/DataModel/Objects/CCaptureCurveValueParam.h"
#include "Korvo/DataModel/Objects/CCaptureSurfaceFromCurveOverTime.h"
#include "Korvo/DataModel/Objects/CCaptureSurfaceValueParam.h"
#include "Korvo/DataModel/Objects/CCurveFromParamOverTime.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamAnimation.h"
#include "Korvo/DataModel/Objects/TParametrizedCaptureObject.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/FormulaAttributes.h"
#include "Korvo/SkinEngine/Model/PublishSwitch.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

#include <algorithm>

namespace Korvo::SkinEngine {

using namespace DataModel;
using namespace DataModel::Objects;

// Formulas.

template <class TObject, class F>
void CSkinModelFactory::QueueFormulaBindings(TObject& object,
                                             const Math::TIParametrizedFunction<F>& function) {
    ForEachName(function.GetParameterNames(), [&](const char* name) {
        QueueLink(std::make_unique<TConnectByRefWithIdCommand<TObject, IConstCaptureParam>>(
            objects_, &object, &TObject::BindParam, name, &TObject::Unbind));
    });
    ForEachName(function.GetFunctionParameterNames(), [&](const char* name) {
        QueueLink(std::make_unique<TConnectByRefWithIdCommand<TObject, IConstCaptureCurve>>(
            objects_, &object, &TObject::BindCurve, name, &TObject::Unbind));
    });
    ForEachName(function.GetBinaryFunctionParameterNames(), [&](const char* name) {
        QueueLink(std::make_unique<TConnectByRefWithIdCommand<TObject, IConstCaptureSurface>>(
            objects_, &object, &TObject::BindSurface, name, &TObject::Unbind));
    });
}

bool CSkinModelFactory::OnFormulaParam(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create param, id field is empty.");
    auto function = BuildFormula<Math::IConstant>(attributes);
    if (!function) return RefuseFormula(attributes, "param");
    const int flags = exposure_->GetParamFlags(id);
    if (!flags) return true;
    const auto& names = *function;
    auto* param = new CFormulaParam(function.release());
    const bool result = ReadParamAttributes(param->GetInfo(), attributes, "");
    if (!model_->AddConstParamDisconnectOnReset(id, param, flags, true)) return false;
    ReadPersistenceFlags(attributes, id);
    QueueFormulaBindings(*param, names);
    return result;
}

bool CSkinModelFactory::OnFormulaCurve(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create curve, id field is empty.");
    auto function = BuildFormula<Math::IFunction>(attributes);
    if (!function) return RefuseFormula(attributes, "curve");
    const int flags = exposure_->GetCurveFlags(id);
    if (!flags) return true;
    const auto& names = *function;
    auto* curve = new CFormulaCurve(function.release());
    bool result = ReadParamAttributes(*curve->GetInfo().GetXInfo(), attributes, "x_");
    result &= ReadParamAttributes(*curve->GetInfo().GetYInfo(), attributes, "y_");
    if (!model_->AddConstCurveDisconnectOnReset(id, curve, flags, true)) return false;
    ReadPersistenceFlags(attributes, id);
    QueueFormulaBindings(*curve, names);
    return result;
}

bool CSkinModelFactory::OnFormulaSurface(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create surface, id field is empty.");
    auto function = BuildFormula<Math::IBinaryFunction>(attributes);
    if (!function) return RefuseFormula(attributes, "surface");
    const int flags = exposure_->GetSurfaceFlags(id);
    if (!flags) return true;
    const auto& names = *function;
    auto* surface = new CFormulaSurface(function.release());
    bool result = ReadParamAttributes(*surface->GetInfo().GetXInfo(), attributes, "x_");
    result &= ReadParamAttributes(*surface->GetInfo().GetYInfo(), attributes, "y_");
    result &= ReadParamAttributes(*surface->GetInfo().GetZInfo(), attributes, "z_");
    if (!model_->AddConstSurfaceDisconnectOnReset(id, surface, flags, true)) return false;
    ReadPersistenceFlags(attributes, id);
    QueueFormulaBindings(*surface, names);
    return result;
}

// Values of curves and surfaces.

template <class TTarget, class TObject>
bool CSkinModelFactory::QueueAttribute(const IAttributes& attributes, const char* name, TTarget& target,
                                       void (TTarget::*connect)(TObject*)) {
    const char* id = attributes.GetValue(name);
    if (!id || !*id) return false;
    QueueLink(std::make_unique<TConnectCommand<TTarget, TObject>>(objects_, &target, connect, id));
    return true;
}

bool CSkinModelFactory::OnCurveValueParam(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create curve, id field is empty.");
    const int flags = exposure_->GetParamFlags(id);
    if (!flags) return true;
    auto* param = new CCaptureCurveValueParam(model_->GetNotFoundParam(), model_->GetNotFoundCurve());
    if (!model_->AddConstParamDisconnectOnReset(id, param, flags, true)) return false;
    return (QueueAttribute(attributes, "curve_id", *param, &CCaptureCurveValueParam::SetCurve) &&
            QueueAttribute(attributes, "x_param_id", *param, &CCaptureCurveValueParam::SetX)) ||
           Fail("Cannot create curve, an id field is missing.");
}

bool CSkinModelFactory::OnSurfaceValueParam(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create surface, id field is empty.");
    const int flags = exposure_->GetParamFlags(id);
    if (!flags) return true;
    auto* param = new CCaptureSurfaceValueParam(model_->GetNotFoundParam(), model_->GetNotFoundSurface(),
                                                model_->GetNotFoundParam());
    if (!model_->AddConstParamDisconnectOnReset(id, param, flags, true)) return false;
    return (QueueAttribute(attributes, "surface_id", *param, &CCaptureSurfaceValueParam::SetSurface) &&
            QueueAttribute(attributes, "x_param_id", *param, &CCaptureSurfaceValueParam::SetX) &&
            QueueAttribute(attributes, "y_param_id", *param, &CCaptureSurfaceValueParam::SetY)) ||
           Fail("Cannot create surface, an id field is missing.");
}

// Histories.

template <class THistory>
bool CSkinModelFactory::ReadHistory(const IAttributes& attributes, THistory& history) {
    const int duration = GetIntAttribute(attributes, "duration_ms", 5000);
    const int usualRefreshTime = history.GetRefreshTime();
    const int refreshTime =
        std::clamp(GetIntAttribute(attributes, "refresh_time_ms", usualRefreshTime), 1, usualRefreshTime);
    constexpr int SamplesPerElement = 16; // which take no more memory
    if (!parser_->TakeElements(std::clamp<int>(duration / refreshTime, 0, Math::CTimeRing::MaxCapacity) /
                               SamplesPerElement))
        return Fail(std::string(parser_->GetCurrentElementName()) + ": too many long histories.");
    history.SetDurationMs(duration);
    const bool result = PublishRefreshTimeParam(attributes, history);
    history.GetInfo().SetComment(attributes.GetValue("comment"));
    history.GetInfo().SetName(attributes.GetValue("name"));
    history.SetPaused(AttributeEquals(attributes, "paused", "true"));
    return result;
}

template <class THistory>
bool CSkinModelFactory::PublishPaused(const char* id, THistory& history) {
    return PublishSwitch(*model_, *exposure_, std::string(id) + ".paused", "running;paused", history,
                         &THistory::IsPaused, &THistory::SetPaused);
}

bool CSkinModelFactory::OnCurveFromParamOverTime(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create curve, id field is empty.");
    const int flags = exposure_->GetCurveFlags(id);
    if (!flags) return true;
    auto* history = new CCurveFromParamOverTime(model_->GetNotFoundParam(), model_->GetTimerProvider());
    const bool result = ReadHistory(attributes, *history);
    if (!model_->AddConstCurveDisconnectOnReset(id, history, flags, true)) return false;
    ReadPersistenceFlags(attributes, id);
    return result && PublishPaused(id, *history) &&
           (QueueAttribute(attributes, "param_id", *history, &CCurveFromParamOverTime::SetParam) ||
            Fail(std::string(parser_->GetCurrentElementName()) + ": missing param_id attribute."));
}

bool CSkinModelFactory::OnSurfaceFromCurveOverTime(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create surface, id field is empty.");
    const int flags = exposure_->GetSurfaceFlags(id);
    if (!flags) return true;
    auto* history =
        new CCaptureSurfaceFromCurveOverTime(model_->GetNotFoundCurve(), model_->GetTimerProvider());
    const bool result = ReadHistory(attributes, *history);
    if (!model_->AddConstSurfaceDisconnectOnReset(id, history, flags, true)) return false;
    ReadPersistenceFlags(attributes, id);
    return result && PublishPaused(id, *history) &&
           (QueueAttribute(attributes, "curve_id", *history, &CCaptureSurfaceFromCurveOverTime::SetCurve) ||
            Fail(std::string(parser_->GetCurrentElementName()) + ": missing curve_id attribute."));
}

// The animator.

bool CSkinModelFactory::OnParamAnimator(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    const char* target = attributes.GetValue("param_id");
    if (!id || !*id || !target || !*target)
        return Fail("Cannot create parameter animator, id field is empty.");
    const int flags = exposure_->GetParamFlags(id);
    if (!flags) return true;
    auto* animator = new CCaptureParamAnimation(model_->GetTimerProvider());
    if (!model_->AddParamDisconnectOnReset(id, animator, flags, true)) return false;
    ReadPersistenceFlags(attributes, id);
    model_->AddPausable(animator, false);
    QueueLink(std::make_unique<TConnectByRefCommand<CCaptureParamAnimation, ICaptureParam>>(
        objects_, animator, &CCaptureParamAnimation::Connect, target));
    bool result = PublishRefreshTimeParam(attributes, *animator);
    result &= PublishEnabledParam(*animator, attributes, "");
    const int duration = GetIntAttribute(attributes, "duration_ms", -1);
    if (duration != -1) {
        animator->SetDurationMs(duration);
        if (animator->IsEnabled()) animator->ApplyDuration();
    }
    return result;
}

} // namespace Korvo::SkinEngine
