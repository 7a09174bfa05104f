// The first pass: which identifiers the elements of MODEL refer to.
#include "Korvo/Core/CStringTokenIterator.h"
#include "Korvo/SkinEngine/COpenUrlFunctionWrapperCommand.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/FormulaAttributes.h"
#include "Korvo/SkinEngine/Model/ISkinModelExposure.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

void CSkinModelFactory::ExposeAttribute(const IAttributes& attributes, const char* name) {
    if (const char* id = attributes.GetValue(name)) exposure_->Add(id);
}

void CSkinModelFactory::ExposeList(const char* ids) {
    const Core::CCharString list(ids);
    Core::CStringTokenIterator id(list, ';');
    for (id.First(); !id.IsEnd(); id.Next())
        exposure_->Add(id);
}

// An object whose value is saved, or that other models see, is wanted even if nobody refers to it.
bool CSkinModelFactory::PreParseObject(const IAttributes& attributes) {
    if (AttributeEquals(attributes, "persistent", "true") || AttributeEquals(attributes, "exposed", "true"))
        ExposeAttribute(attributes, "id");
    return true;
}

bool CSkinModelFactory::PreParseLink(const IAttributes& attributes) {
    Core::CCharString from, to;
    if (!ReadLinkEnds(attributes, from, to)) return true;
    exposure_->Add(from);
    exposure_->Add(to);
    return true;
}

bool CSkinModelFactory::PreParseMultiLink(const IAttributes& attributes) {
    Core::CCharString from, to;
    if (!ReadLinkEnds(attributes, from, to)) return true;
    ExposeList(from);
    ExposeList(to);
    return true;
}

bool CSkinModelFactory::PreParseConnection(const IAttributes& attributes) {
    Core::CCharString id1, id2;
    if (!ReadConnectionIds(attributes, id1, id2)) return true;
    exposure_->Add(id1);
    exposure_->Add(id2);
    return true;
}

bool CSkinModelFactory::PreParseAction(const IAttributes& attributes) {
    const char* url = attributes.GetValue("arg_url");
    if (url && AttributeEquals(attributes, "function", "OpenUrl") && !IsLiteralAddress(url))
        exposure_->Add(url);
    return true;
}

bool CSkinModelFactory::PreParseParamRef(const IAttributes& attributes) {
    ExposeAttribute(attributes, "param_id");
    return PreParseObject(attributes);
}

bool CSkinModelFactory::PreParseCurveRef(const IAttributes& attributes) {
    ExposeAttribute(attributes, "curve_id");
    return PreParseObject(attributes);
}

bool CSkinModelFactory::PreParseCurveValueParam(const IAttributes& attributes) {
    ExposeAttribute(attributes, "curve_id");
    ExposeAttribute(attributes, "x_param_id");
    return PreParseObject(attributes);
}

bool CSkinModelFactory::PreParseSurfaceValueParam(const IAttributes& attributes) {
    ExposeAttribute(attributes, "surface_id");
    ExposeAttribute(attributes, "x_param_id");
    ExposeAttribute(attributes, "y_param_id");
    return PreParseObject(attributes);
}

bool CSkinModelFactory::RefuseFormula(const IAttributes& attributes, const char* kind) {
    const char* formula = attributes.GetValue("formula");
    return Fail(std::string("Cannot create ") + kind + ", invalid formula. (" + attributes.GetValue("id") +
                ": '" + (formula ? formula : "") + "')");
}

template <class F>
bool CSkinModelFactory::PreParseFormula(const IAttributes& attributes, const char* kind) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return true;
    const std::unique_ptr<Math::TIParametrizedFunction<F>> function = BuildFormula<F>(attributes);
    if (function) {
        const auto expose = [this](const char* name) { exposure_->Add(name); };
        ForEachName(function->GetParameterNames(), expose);
        ForEachName(function->GetFunctionParameterNames(), expose);
        ForEachName(function->GetBinaryFunctionParameterNames(), expose);
    }
    return PreParseObject(attributes) && (function || RefuseFormula(attributes, kind));
}

bool CSkinModelFactory::PreParseFormulaParam(const IAttributes& attributes) {
    return PreParseFormula<Math::IConstant>(attributes, "param");
}
bool CSkinModelFactory::PreParseFormulaCurve(const IAttributes& attributes) {
    return PreParseFormula<Math::IFunction>(attributes, "curve");
}
bool CSkinModelFactory::PreParseFormulaSurface(const IAttributes& attributes) {
    return PreParseFormula<Math::IBinaryFunction>(attributes, "surface");
}

bool CSkinModelFactory::PreParseIdLists(const IAttributes& attributes) {
    ExposeList(attributes.GetValue("object_ids"));
    ExposeList(attributes.GetValue("param_ids"));
    return true;
}

} // namespace Korvo::SkinEngine
