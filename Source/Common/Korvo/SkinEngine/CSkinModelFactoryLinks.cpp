// Links between the objects of a model, in one direction or in both.
#include "Korvo/Core/CStringTokenIterator.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamConnection.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamLink.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamTimeLink.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamToStringLink.h"
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureCurveLink.h"
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureParamLink.h"
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureStringLink.h"
#include "Korvo/DataModel/Objects/Links/CopyLinks.h"
#include "Korvo/Math/TFunctionsOperation.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/Formula/CreateFromFormula.h"
#include "Korvo/SkinEngine/Model/PublishSwitch.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"
#include "Korvo/SkinEngine/ValueKeywords.h"

namespace Korvo::SkinEngine {

using namespace DataModel;
using namespace DataModel::Objects;

namespace {

EParamValueCurve ReadResponseCurve(const Containers::IConstNamedAttributes& attributes) {
    const char* curve = attributes.GetValue("response_curve");
    return curve ? ParseValueCurve(curve) : ValueCurveLinear;
}

// Null when the link shall keep its sum.
std::unique_ptr<CMultipleCaptureCurveLink::IOperation>
ParseCurveMuxFunction(const Containers::IConstNamedAttributes& attributes) {
    using namespace Math;
    const char* name = attributes.GetValue("mux_function");
    if (!name || std::strlen(name) != 1) return nullptr;
    switch (*name) {
    case '+':
        return std::make_unique<TFunctionsOperation<FunctionsLibrary::Sum>>();
    case '-':
        return std::make_unique<TFunctionsOperation<FunctionsLibrary::Difference>>();
    case '/':
        return std::make_unique<TFunctionsOperation<FunctionsLibrary::Division>>();
    case '*':
        return std::make_unique<TFunctionsOperation<FunctionsLibrary::Product>>();
    default:
        return nullptr;
    }
}

} // namespace

// Both texts, or an error that names the missing one.
bool CSkinModelFactory::ReadTwoIds(const IAttributes& attributes, const char* kind, const char* name1,
                                   const char* name2, Core::CCharString& id1, Core::CCharString& id2) {
    id1 = attributes.GetValue(name1);
    id2 = attributes.GetValue(name2);
    if (id1 != "" && id2 != "") return true;
    return Fail(std::string(parser_->GetCurrentElementName()) + ": invalid " + kind + ", missing " +
                (id2 == "" ? name2 : name1) + " attribute.");
}

bool CSkinModelFactory::TakeEnds(double sources, double targets) {
    constexpr double EndsPerElement = 200;
    return parser_->TakeElements(sources * targets * (sources + targets) / EndsPerElement) ||
           Fail(std::string(parser_->GetCurrentElementName()) + ": too many objects in one element.");
}

bool CSkinModelFactory::ReadLinkEnds(const IAttributes& attributes, Core::CCharString& from,
                                     Core::CCharString& to) {
    return ReadTwoIds(attributes, "link", "from", "to", from, to);
}

bool CSkinModelFactory::ReadConnectionIds(const IAttributes& attributes, Core::CCharString& id1,
                                          Core::CCharString& id2) {
    return ReadTwoIds(attributes, "connection", "id1", "id2", id1, id2);
}

template <class TLink>
bool CSkinModelFactory::PublishDiffMode(const IAttributes& attributes, TLink& link) {
    const char* id = attributes.GetValue("id");
    return !id || PublishSwitch(*model_, *exposure_, std::string(id) + ".mode", "normal;diff", link,
                                &TLink::GetDiffMode, &TLink::SetDiffMode);
}

// Links with one source and one target.

// Null when an end is missing.
template <class TSource, class TTarget, class TLink>
TLink* CSkinModelFactory::AddLink(const IAttributes& attributes, std::unique_ptr<TLink> created) {
    Core::CCharString from, to;
    if (!ReadLinkEnds(attributes, from, to)) return nullptr;
    TLink* link = created.release();
    model_->AddPausable(link, true);
    QueueLink(std::make_unique<TConnectCommand<TLink, TSource>>(objects_, link, &TLink::SetSource, from));
    QueueLink(std::make_unique<TConnectCommand<TLink, TTarget>>(objects_, link, &TLink::SetTarget, to));
    link->SetTriggerOnModify(AttributeEquals(attributes, "trigger_condition", "modify"));
    return link;
}

bool CSkinModelFactory::OnParamLink(const IAttributes& attributes) {
    auto* link =
        AddLink<IConstCaptureParam, ICaptureParam>(attributes, std::make_unique<CCaptureParamLink>());
    if (!link) return false;
    bool result = true;
    link->SetDiffMode(AttributeEquals(attributes, "mode", "diff"));
    if (const char* formula = attributes.GetValue("formula")) {
        const char* variable = attributes.GetValue("variable");
        if (Math::IFunction* function = CreateFunctionFromFormula(formula, variable ? variable : "x"))
            link->SetResponseCurveFunction(function);
        else
            result = Fail(std::string("Cannot create curve for link, invalid formula. (") +
                          attributes.GetValue("from") + " to " + attributes.GetValue("to") + ": '" + formula +
                          "')");
    } else {
        link->SetResponseCurve(ReadResponseCurve(attributes));
    }
    result &= PublishReverseParam(attributes, *link, "");
    result &= PublishEnabledParam(*link, attributes, "");
    link->SetNormalized(AttributeEquals(attributes, "normalized", "true"));
    return result && PublishDiffMode(attributes, *link);
}

bool CSkinModelFactory::OnParamToStringLink(const IAttributes& attributes) {
    auto* link = AddLink<IConstCaptureParam, ICaptureString>(attributes,
                                                             std::make_unique<CCaptureParamToStringLink>());
    if (!link) return false;
    const bool result = PublishEnabledParam(*link, attributes, "");
    ReadValueFormat(link->GetFormatter(), attributes);
    return result;
}

bool CSkinModelFactory::OnParamAnimatedLink(const IAttributes& attributes) {
    auto* link = AddLink<IConstCaptureParam, ICaptureParam>(
        attributes, std::make_unique<CCaptureParamTimeLink>(model_->GetTimerProvider()));
    if (!link) return false;
    const bool result = PublishRefreshTimeParam(attributes, *link);
    const int duration = GetIntAttribute(attributes, "duration_ms", -1);
    if (duration != -1) link->SetDurationMs(duration);
    return PublishEnabledParam(*link, attributes, "") && result;
}

bool CSkinModelFactory::OnCurveLink(const IAttributes& attributes) {
    auto* link =
        AddLink<IConstCaptureCurve, ICaptureCurve>(attributes, std::make_unique<CCaptureCurveLink>());
    return link && PublishEnabledParam(*link, attributes, "");
}

bool CSkinModelFactory::OnStringLink(const IAttributes& attributes) {
    auto* link =
        AddLink<IConstCaptureString, ICaptureString>(attributes, std::make_unique<CCaptureStringLink>());
    return link && PublishEnabledParam(*link, attributes, "");
}

// Links with several sources and targets. They exist even without ends.

template <class TSource, class TTarget, class TLink>
bool CSkinModelFactory::AddMultiLink(const IAttributes& attributes, TLink* link) {
    model_->AddPausable(link, true);
    link->SetTriggerOnModify(AttributeEquals(attributes, "trigger_condition", "modify"));
    Core::CCharString from, to;
    if (!ReadLinkEnds(attributes, from, to) ||
        !TakeEnds(from.CountOccurrences(";") + 1, to.CountOccurrences(";") + 1))
        return false;
    Core::CStringTokenIterator source(from, ';');
    for (source.First(); !source.IsEnd(); source.Next())
        QueueLink(std::make_unique<TConnectCommand<TLink, TSource>>(objects_, link, &TLink::AddSource, source,
                                                                    &TLink::RemoveSource));
    Core::CStringTokenIterator target(to, ';');
    for (target.First(); !target.IsEnd(); target.Next())
        QueueLink(std::make_unique<TConnectCommand<TLink, TTarget>>(objects_, link, &TLink::AddTarget, target,
                                                                    &TLink::RemoveTarget));
    return PublishEnabledParam(*link, attributes, "");
}

bool CSkinModelFactory::OnParamMultiLink(const IAttributes& attributes) {
    auto* link = new CMultipleCaptureParamLink;
    bool result = AddMultiLink<IConstCaptureParam, ICaptureParam>(attributes, link);
    link->SetMuxFunction(FindMuxFunction(attributes.GetValue("mux_function")));
    link->SetNormalized(AttributeEquals(attributes, "normalized", "true"));
    result &= PublishReverseParam(attributes, *link, "");
    if (const char* min = attributes.GetValue("trigger_min")) link->SetTriggerMin(ParseFloatOr(min, 0));
    if (const char* max = attributes.GetValue("trigger_max")) link->SetTriggerMax(ParseFloatOr(max, 0));
    return result;
}

bool CSkinModelFactory::OnCurveMultiLink(const IAttributes& attributes) {
    auto* link = new CMultipleCaptureCurveLink;
    const bool result = AddMultiLink<IConstCaptureCurve, ICaptureCurve>(attributes, link);
    if (const auto operation = ParseCurveMuxFunction(attributes)) link->SetMuxFunction(*operation);
    return result;
}

bool CSkinModelFactory::OnStringMultiLink(const IAttributes& attributes) {
    auto* link = new CMultipleCaptureStringLink;
    const bool result = AddMultiLink<IConstCaptureString, ICaptureString>(attributes, link);
    link->SetSeparator(attributes.GetValue("separator"));
    return result;
}

// The connection of two parameters.

bool CSkinModelFactory::OnParamConnection(const IAttributes& attributes) {
    Core::CCharString id1, id2;
    if (!ReadConnectionIds(attributes, id1, id2)) return false;
    constexpr int ElementsPerConnection = 20; // each new one sets off all others at its ends
    if (!parser_->TakeElements(ElementsPerConnection)) return Fail("PARAM_CONNECTION: too many connections.");
    auto* connection = new CCaptureParamConnection;
    model_->AddPausable(connection, true);
    using TConnect = TConnectCommand<CCaptureParamConnection, ICaptureParam>;
    QueueLink(std::make_unique<TConnect>(objects_, connection, &CCaptureParamConnection::SetFirst, id1));
    QueueLink(std::make_unique<TConnect>(objects_, connection, &CCaptureParamConnection::SetSecond, id2));
    connection->SetResponseCurve(ReadResponseCurve(attributes));
    connection->SetDiffMode(AttributeEquals(attributes, "mode", "diff"));
    connection->SetConstraint(!AttributeEquals(attributes, "constraint", "false"));
    bool result = PublishReverseParam(attributes, *connection, "");
    result &= PublishEnabledParam(*connection, attributes, "");
    connection->SetNormalized(AttributeEquals(attributes, "normalized", "true"));
    return result && PublishDiffMode(attributes, *connection);
}

} // namespace Korvo::SkinEngine
