// Passes, the frame of the MODEL element and the table of its elements. The handlers are in the files that
// begin with this one's name.
#include "Korvo/SkinEngine/CSkinModelFactory.h"

#include "Korvo/Core/CStringTokenIterator.h"
#include "Korvo/Core/TCommand.h"
#include "Korvo/SkinEngine/CLookupLog.h"
#include "Korvo/SkinEngine/Model/CModelConnections.h"
#include "Korvo/SkinEngine/Model/ISkinModel.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

#include <utility>

namespace Korvo::SkinEngine {

// Registers the handlers of the second pass at once, so that content can be played through the
// parser without PreParse or Parse, as is done for the items of a collection.
CSkinModelFactory::CSkinModelFactory(Core::IMessageLog* log, CSkinParser* parser, ISkinModel* model,
                                     ISkinModel* targetModel)
    : parser_(parser), log_(parser->GetPlace(), log), model_(model) {
    SetTargetModel(targetModel);
    RegisterModelElements();
}

CSkinModelFactory::~CSkinModelFactory() = default;

// objects_ and exposure_ are cached from the target model, or from model_ without one. Changing
// targetModel_ elsewhere would leave both pointing into the former model.
void CSkinModelFactory::SetTargetModel(ISkinModel* targetModel) {
    targetModel_ = targetModel;
    ISkinModel& lookedUp = targetModel ? *targetModel : *model_;
    objects_ = &lookedUp.GetObjects();
    exposure_ = lookedUp.GetExposure();
}

// Predefined variables and the target model survive. As isPreParsed_ is cleared, the next Parse
// runs a first pass of its own again.
void CSkinModelFactory::Reset() {
    persistentIds_.clear();
    exposedIds_.clear();
    isPreParsed_ = false;
    openModels_ = 0;
    collectionBindings_.clear();
    collectionCounts_.clear();
    links_.clear();
}

// Passes.

void CSkinModelFactory::StartPass() {
    // Handlers of the other pass must go: MODEL has none in the first pass, so the OnModelStart
    // registered by the constructor would otherwise still run there.
    parser_->ClearElementHandlers();
    parser_->RegisterPreprocessorElements();
    parser_->SetRootElementName("MODEL");
}

bool CSkinModelFactory::PreParse(const char* path) {
    StartPass();
    log_.Log(2, "Pre-Parsing the model...", 0);
    RegisterPreParseElements();
    InstallPredefinedVariables();
    // Remembered so that Parse doesn't repeat the first pass. After a failure it stays false, and
    // Parse tries once more.
    isPreParsed_ = parser_->ParseFile(path);
    return isPreParsed_;
}

bool CSkinModelFactory::Parse(const char* path) {
    // A caller that ran PreParse itself gets everything exposed by the "*". Otherwise the first
    // pass runs here, and the filter holds what that pass has found.
    if (isPreParsed_)
        exposure_->Add("*");
    else if (!PreParse(path))
        return Fail("Fatal error: model parsing failed");
    log_.Log(2, "Parsing the model...", 0);
    StartPass();
    RegisterModelElements();
    InstallPredefinedVariables();
    // ParseFile also runs OnModelEnd, so the lookups made while connecting fall within the life of
    // this object too.
    const CLookupLog lookupLog(*objects_, *parser_);
    return parser_->ParseFile(path) || Fail("Fatal error: model parsing failed");
}

// Two iterators over the same attributes advance in step, and only the end of the names is tested.
void CSkinModelFactory::InstallPredefinedVariables() {
    using INames = Containers::IConstValueIterator<const char*>;
    const std::unique_ptr<INames> names(predefinedVariables_.CreateNamesIterator());
    const std::unique_ptr<INames> values(predefinedVariables_.CreateValuesIterator());
    for (names->First(), values->First(); !names->IsEnd(); names->Next(), values->Next())
        parser_->GetVariables().SetValue(names->GetValue(), values->GetValue());
}

// Each element has one row: who reads it in the first and in the second pass, and who hears of its end.
void CSkinModelFactory::RegisterElements(bool isFirstPass) {
    using TFactory = CSkinModelFactory;
    using TStart = bool (TFactory::*)(const IAttributes&);
    using TEnd = bool (TFactory::*)();
    static constexpr struct {
        const char* name;
        TStart preParse, build;
        TEnd preParseEnd = nullptr, buildEnd = nullptr;
    } elements[] = {
        {"MODEL", nullptr, &TFactory::OnModelStart, nullptr, &TFactory::OnModelEnd},
        {"PARAM_LINK", &TFactory::PreParseLink, &TFactory::OnParamLink},
        {"PARAM_TO_STRING_LINK", &TFactory::PreParseLink, &TFactory::OnParamToStringLink},
        {"PARAM_MULTI_LINK", &TFactory::PreParseMultiLink, &TFactory::OnParamMultiLink},
        {"PARAM_CONNECTION", &TFactory::PreParseConnection, &TFactory::OnParamConnection},
        {"CURVE_LINK", &TFactory::PreParseLink, &TFactory::OnCurveLink},
        {"CURVE_MULTI_LINK", &TFactory::PreParseMultiLink, &TFactory::OnCurveMultiLink},
        {"STRING_LINK", &TFactory::PreParseLink, &TFactory::OnStringLink},
        {"STRING_MULTI_LINK", &TFactory::PreParseMultiLink, &TFactory::OnStringMultiLink},
        {"PARAM_ANIMATED_LINK", &TFactory::PreParseLink, &TFactory::OnParamAnimatedLink},
        {"PARAM", &TFactory::PreParseObject, &TFactory::OnParam},
        {"FORMULA_PARAM", &TFactory::PreParseFormulaParam, &TFactory::OnFormulaParam},
        {"PARAM_ANIMATOR", &TFactory::PreParseParamRef, &TFactory::OnParamAnimator},
        {"CURVE", &TFactory::PreParseObject, &TFactory::OnCurve},
        {"FORMULA_CURVE", &TFactory::PreParseFormulaCurve, &TFactory::OnFormulaCurve},
        {"CURVE_FROM_PARAM_OVER_TIME", &TFactory::PreParseParamRef, &TFactory::OnCurveFromParamOverTime},
        {"CURVE_VALUE_PARAM", &TFactory::PreParseCurveValueParam, &TFactory::OnCurveValueParam},
        {"FORMULA_SURFACE", &TFactory::PreParseFormulaSurface, &TFactory::OnFormulaSurface},
        {"SURFACE_FROM_CURVE_OVER_TIME", &TFactory::PreParseCurveRef, &TFactory::OnSurfaceFromCurveOverTime},
        {"SURFACE_VALUE_PARAM", &TFactory::PreParseSurfaceValueParam, &TFactory::OnSurfaceValueParam},
        {"STRING", &TFactory::PreParseObject, &TFactory::OnString},
        {"FUNCTION_INVOKE_ACTION", &TFactory::PreParseAction, &TFactory::OnFunctionInvokeAction},
        {"PERSISTENT_PARAMS", &TFactory::PreParseIdLists, &TFactory::OnPersistentObjects},
        {"PERSISTENT_OBJECTS", &TFactory::PreParseIdLists, &TFactory::OnPersistentObjects},
        {"EXPOSED_OBJECTS", &TFactory::PreParseIdLists, &TFactory::OnExposedObjects},
        {"COLLECTION", &TFactory::PreParseCollectionStart, &TFactory::OnCollectionStart,
         &TFactory::PreParseCollectionEnd, &TFactory::OnCollectionEnd},
        {"FOREACH", &TFactory::PreParseCollectionStart, &TFactory::OnForEachStart,
         &TFactory::PreParseForEachEnd, &TFactory::OnForEachEnd},
    };
    // A null entry registers nothing: MODEL has no handler in the first pass, and PARAM hears of
    // its end in neither. A start handler is registered with the same name as its end handler, so
    // a row must keep the two of a pass together.
    for (const auto& element : elements) {
        if (const TStart start = isFirstPass ? element.preParse : element.build)
            parser_->RegisterStartHandler(
                element.name, new Core::TArgReturnCommand<TFactory, bool, const IAttributes&>(this, start));
        if (const TEnd end = isFirstPass ? element.preParseEnd : element.buildEnd)
            parser_->RegisterEndHandler(element.name, new Core::TReturnCommand<TFactory, bool>(this, end));
    }
}

void CSkinModelFactory::RegisterModelElements() {
    openModels_ = 0; // a pass that broke off has left some
    RegisterElements(false);
}

// The MODEL element.

bool CSkinModelFactory::OnModelStart(const IAttributes& attributes) {
    SetRefreshTimes(attributes);
    // For a MODEL inside SKIN the count goes from 0 to 1 at SKIN and to 2 at MODEL. Only the outer
    // call makes the connection group; the inner one may still change the name and the refresh
    // times.
    const bool isInner = openModels_++ > 0;
    if (isInner) {
        if (const char* name = attributes.GetValue("id")) model_->SetName(name);
        return true;
    }
    model_->SetName(attributes.GetValue("id"));
    // Connect hands each command that succeeded to this group, so it must exist before OnModelEnd.
    // For an item it is made in the connections of the target model, while the item's own model
    // holds it.
    connections_ = new CModelConnections::CGroup((targetModel_ ? *targetModel_ : *model_).GetConnections());
    model_->AddDisconnectable(connections_, true);
    if (!targetModel_) PublishAlive();
    return true;
}

// Reaches only objects that are in the model when the start tag is read, not those of the elements
// that follow. An object's own attribute beats the common one: with refresh_time_ms="50" and
// gain_refresh_time="20", "gain" gets 20 and the others 50. A value of -1 counts as absent.
void CSkinModelFactory::SetRefreshTimes(const IAttributes& attributes) {
    constexpr int None = -1;
    const int common = GetIntAttribute(attributes, "refresh_time_ms", None);
    ForEachObject(model_->GetObjects(), [&](const char* id, Runtime::IDynamicObject& object) {
        auto* timed = static_cast<Core::IRefreshTime*>(object.GetMember(Core::IRefreshTime::ClassId()));
        if (!timed) return;
        const int own = GetIntAttribute(attributes, (std::string(id) + "_refresh_time").c_str(), None);
        if (own != None || common != None) timed->SetRefreshTime(own != None ? own : common);
    });
}

// The order of the steps matters, since each looks up what those before it have put into the
// dictionary. A step that fails makes the result false but doesn't stop the ones after it.
bool CSkinModelFactory::OnModelEnd() {
    // The end of a MODEL inside SKIN only lowers the count from 2 to 1. The work is left to the
    // outer end, when the elements after the inner MODEL have been read too.
    if (openModels_ > 1) {
        --openModels_;
        return true;
    }
    openModels_ = 0;
    const CItemLimits limits; // for all collections together
    // Comes first because connections look up identifiers in the target model's dictionary, where
    // an item's objects are missing until now.
    bool result = JoinTargetModel();
    log_.Log(2, "Pre-Linking objects (managing dynamic collections)...", 0);
    result &= Connect(collectionBindings_);
    log_.Log(2, "Setting up collections count...", 0);
    // Setting a count creates items, whose objects join the dictionary. That has to happen before
    // the links are connected, because a link may name an object inside an item.
    for (const auto& command : std::exchange(collectionCounts_, {}))
        command->Execute();
    log_.Log(2, "Linking objects...", 0);
    result &= Connect(links_);
    if (CItemLimits::GetRefusals() > 0)
        result = Fail("Too many items in the collections: some of them are missing.");
    log_.Log(2, "Storing objects information...", 0);
    // Needs the objects to have joined the target model, which is asked to make them persistent
    // too, and must come before Reset, which clears the lists.
    StorePersistentIds();
    StoreExposedIds();
    log_.Log(2, "Cleaning...", 0);
    Reset();
    // The model is enabled even when something could not be connected; the result only reports it.
    model_->Enable(true);
    return result;
}

// An identifier that the target model refuses makes the result false, yet the remaining objects
// are still added.
bool CSkinModelFactory::JoinTargetModel() {
    bool result = true;
    if (!targetModel_) return result;
    ForEachObject(model_->GetObjects(), [&](const char* id, Runtime::IDynamicObject& object) {
        result &= targetModel_->GetObjects().Add(id, &object, false);
    });
    return result;
}

// The queue is emptied before the first command runs. A command that succeeds moves into the
// connection group, and one that fails is destroyed with the local list while the loop goes on.
// The place is set for each, so that messages point to the element that asked for the connection
// and not to the end of MODEL.
bool CSkinModelFactory::Connect(std::vector<SQueuedConnection>& connections) {
    bool result = true;
    for (SQueuedConnection& connection : std::exchange(connections, {})) {
        parser_->OnPlace(connection.place);
        if (connection.command->Execute())
            connections_->Add(std::move(connection.command));
        else
            result = false;
    }
    parser_->OnPlace(nullptr); // what comes now concerns the whole model
    return result;
}

// An entry "gain;mix" leads to two calls, both with the place of its element. A single identifier
// from ReadPersistenceFlags passes as a list of one.
void CSkinModelFactory::ForEachId(const std::vector<SListedIds>& lists,
                                  const std::function<void(const Core::CCharString&)>& call) {
    for (const auto& [ids, place] : lists) {
        parser_->OnPlace(place);
        Core::CStringTokenIterator id(ids, ';');
        for (id.First(); !id.IsEnd(); id.Next())
            call(id);
    }
    parser_->OnPlace(nullptr);
}

// Inside an item both models have to accept the identifier, and the target model isn't asked once
// the item's own has refused. An identifier that is refused gives a warning but leaves the result
// of OnModelEnd alone.
void CSkinModelFactory::StorePersistentIds() {
    ForEachId(persistentIds_, [this](const Core::CCharString& id) {
        if (!model_->MakePersistent(id, true) || (targetModel_ && !targetModel_->MakePersistent(id, true)))
            Warn(std::string(id) + ": cannot make object persistent (already persistent or unknown object).");
    });
}

void CSkinModelFactory::StoreExposedIds() {
    // Unlike persistence, exposure is asked of the model itself only, even when there is a target
    // model.
    ForEachId(exposedIds_, [this](const Core::CCharString& id) {
        if (!model_->Expose(id))
            Warn(std::string(id) + ": cannot expose object (already exposed or unknown object).");
    });
}

// Attributes that several elements share.

void CSkinModelFactory::AppendId(const char* id) { persistentIds_.push_back({id, parser_->GetPlace()}); }

// Only queues the identifier, so it may be called before the object is in the model; the models
// are asked at the end of MODEL.
void CSkinModelFactory::ReadPersistenceFlags(const IAttributes& attributes, const char* id) {
    if (AttributeEquals(attributes, "persistent", "true")) AppendId(id);
    if (AttributeEquals(attributes, "exposed", "true")) exposedIds_.push_back({id, parser_->GetPlace()});
}

bool CSkinModelFactory::OnPersistentObjects(const IAttributes& attributes) {
    const char* ids = attributes.GetValue("param_ids");
    // An empty param_ids still counts as present: object_ids is then not read, and nothing is
    // listed.
    if (!ids) ids = attributes.GetValue("object_ids");
    if (ids && *ids) AppendId(ids);
    return true;
}

bool CSkinModelFactory::OnExposedObjects(const IAttributes& attributes) {
    const char* ids = attributes.GetValue("object_ids");
    if (ids && *ids) exposedIds_.push_back({ids, parser_->GetPlace()});
    return true;
}

} // namespace Korvo::SkinEngine
