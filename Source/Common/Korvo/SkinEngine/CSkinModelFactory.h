// Builds the objects of a MODEL section in a skin model. A file is read in two passes: the first one only
// tells the model's exposure filter which identifiers the file refers to, the second one creates the objects
// that somebody refers to. What refers to others by identifier is connected at the end of MODEL, when all of
// them exist.
//
//     CSkinModelFactory factory(&log, &parser, &model, nullptr);
//     factory.GetPredefinedVariables().SetValue("PRODUCT", "mono");
//     factory.Parse(path);
//
// Used on the thread of its model.
#pragma once

#include "Korvo/Containers/CNamedAttributes.h"
#include "Korvo/Core/IEnable.h"
#include "Korvo/Core/IMessageLog.h"
#include "Korvo/Core/IRefreshTime.h"
#include "Korvo/DataModel/IReverse.h"
#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"
#include "Korvo/DataModel/Objects/Infos/IParamInfo.h"
#include "Korvo/Math/TIParametrizedFunction.h"
#include "Korvo/SkinEngine/Model/CModelConnections.h"
#include "Korvo/SkinEngine/Reader/CSkinParser.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Korvo::SkinEngine {

class CForEachSkinCollection;
class CSkinCollection;
class CSkinCollectionBase;
class ISkinModel;
class ISkinModelExposure;

class CSkinModelFactory {
public:
    using IAttributes = Containers::IConstNamedAttributes;

    // Owns none of them. With a target model, which holds that of an item of a collection, the objects join
    // it at the end, and its filter and dictionary are asked.
    CSkinModelFactory(Core::IMessageLog* log, CSkinParser* parser, ISkinModel* model,
                      ISkinModel* targetModel);
    virtual ~CSkinModelFactory();
    CSkinModelFactory(const CSkinModelFactory&) = delete;
    CSkinModelFactory& operator=(const CSkinModelFactory&) = delete;

    void SetTargetModel(ISkinModel* targetModel);
    Containers::INamedAttributes& GetPredefinedVariables() { return predefinedVariables_; }

    // Whoever publishes objects of its own between the passes calls both, and gets every object of the file.
    bool PreParse(const char* path);
    bool Parse(const char* path);
    void Reset(); // forgets what waits for the end of MODEL

    // For the reader of skins, in which the elements of MODEL may stand too.
    void RegisterPreParseElements() { RegisterElements(true); }
    void RegisterModelElements();
    void InstallPredefinedVariables();
    bool OnModelStart(const IAttributes& attributes);
    bool OnModelEnd(); // whether everything could be connected
    bool OnCollectionStart(const IAttributes& attributes);
    bool OnForEachStart(const IAttributes& attributes);
    // The collection whose content has been recorded, owned by the model; null when its start failed.
    CSkinCollectionBase* TakeCollection();
    CSkinCollectionBase* TakeForEach();

    // Run in this order at the end of MODEL.
    void QueueCollectionBinding(std::unique_ptr<IConnectCommand> command) {
        collectionBindings_.push_back({std::move(command), parser_->GetPlace()});
    }
    void QueueCollectionCount(std::unique_ptr<Core::ICommand> command) {
        collectionCounts_.push_back(std::move(command));
    }
    void QueueLink(std::unique_ptr<IConnectCommand> command) {
        // An object with very many listeners takes long to leave.
        constexpr int ElementsPerLink = 3;
        if (parser_->TakeElements(ElementsPerLink))
            links_.push_back({std::move(command), parser_->GetPlace()});
        else
            parser_->Exceed("too many links");
    }

    // Readers of attributes that several elements share. The prefix stands before the attributes' names.
    void AppendId(const char* id); // of an object whose value is saved
    void ReadPersistenceFlags(const IAttributes& attributes, const char* id);
    bool ReadNameAndComment(const IAttributes& attributes, DataModel::IObjectInfo& info, const char* prefix);
    bool ReadParamAttributes(DataModel::Objects::IParamInfo& info, const IAttributes& attributes,
                             const char* prefix);
    bool ReadValueFormat(DataModel::Objects::CParamValueToText& formatter, const IAttributes& attributes);

    // Set an object's switch or period from its element, and offer it as a parameter such as "gain.enabled"
    // when somebody refers to that. False when the name is taken.
    bool PublishEnabledParam(Core::IEnable& object, const IAttributes& attributes, const char* prefix);
    bool PublishReverseParam(const IAttributes& attributes, DataModel::IReverse& object, const char* prefix);
    bool PublishRefreshTimeParam(const IAttributes& attributes, Core::IRefreshTime& object);

private:
    void RegisterElements(bool isFirstPass);
    void StartPass();
    void SetRefreshTimes(const IAttributes& attributes);
    bool PublishAlive();
    bool JoinTargetModel();
    struct SQueuedConnection {
        std::unique_ptr<IConnectCommand> command;
        TSkinPlace place; // of the element that asks for it
    };
    struct SListedIds {
        Core::CCharString ids; // separated by ";"
        TSkinPlace place;      // of the element that lists them
    };
    bool Connect(std::vector<SQueuedConnection>& connections);
    void ForEachId(const std::vector<SListedIds>& lists,
                   const std::function<void(const Core::CCharString&)>& call);
    void StorePersistentIds();
    void StoreExposedIds();

    void Warn(const std::string& text) { log_.Log(1, text.c_str(), 0); }
    bool Fail(const std::string& text) { // with an error
        log_.Log(0, text.c_str(), 0);
        return false;
    }

    // First pass: identifiers for the exposure filter.
    void ExposeAttribute(const IAttributes& attributes, const char* name);
    void ExposeList(const char* ids);
    bool PreParseObject(const IAttributes& attributes);
    bool PreParseLink(const IAttributes& attributes);
    bool PreParseMultiLink(const IAttributes& attributes);
    bool PreParseConnection(const IAttributes& attributes);
    bool PreParseAction(const IAttributes& attributes);
    bool PreParseParamRef(const IAttributes& attributes);
    bool PreParseCurveRef(const IAttributes& attributes);
    bool PreParseCurveValueParam(const IAttributes& attributes);
    bool PreParseSurfaceValueParam(const IAttributes& attributes);
    template <class F>
    bool PreParseFormula(const IAttributes& attributes, const char* kind);
    bool RefuseFormula(const IAttributes& attributes, const char* kind); // "param", "curve" or "surface"
    bool PreParseFormulaParam(const IAttributes& attributes);
    bool PreParseFormulaCurve(const IAttributes& attributes);
    bool PreParseFormulaSurface(const IAttributes& attributes);
    bool PreParseIdLists(const IAttributes& attributes);
    bool PreParseCollectionStart(const IAttributes& attributes);
    bool PreParseCollectionEnd();
    bool PreParseForEachEnd();
    bool PreParseContent(const char* sourceIds); // separated by ";"

    // Second pass.
    bool OnPersistentObjects(const IAttributes& attributes);
    bool OnExposedObjects(const IAttributes& attributes);
    bool OnCollectionEnd();
    bool OnForEachEnd();

    bool OnParam(const IAttributes& attributes);
    bool OnCurve(const IAttributes& attributes);
    bool OnString(const IAttributes& attributes);

    bool OnFormulaParam(const IAttributes& attributes);
    bool OnFormulaCurve(const IAttributes& attributes);
    bool OnFormulaSurface(const IAttributes& attributes);
    template <class TObject, class F>
    void QueueFormulaBindings(TObject& object, const Math::TIParametrizedFunction<F>& function);
    template <class TTarget, class TObject>
    bool QueueAttribute(const IAttributes& attributes, const char* name, TTarget& target,
                        void (TTarget::*connect)(TObject*)); // false when it is absent or empty
    bool OnCurveValueParam(const IAttributes& attributes);
    bool OnSurfaceValueParam(const IAttributes& attributes);
    template <class THistory>
    bool ReadHistory(const IAttributes& attributes, THistory& history);
    template <class THistory>
    bool PublishPaused(const char* id, THistory& history);
    bool OnCurveFromParamOverTime(const IAttributes& attributes);
    bool OnSurfaceFromCurveOverTime(const IAttributes& attributes);
    bool OnParamAnimator(const IAttributes& attributes);

    // Each end of a link, or source of a collection, makes those before it work again when it is connected.
    // Whether the file may still ask for that.
    bool TakeEnds(double sources, double targets);
    bool ReadTwoIds(const IAttributes& attributes, const char* kind, const char* name1, const char* name2,
                    Core::CCharString& id1, Core::CCharString& id2);
    bool ReadLinkEnds(const IAttributes& attributes, Core::CCharString& from, Core::CCharString& to);
    bool ReadConnectionIds(const IAttributes& attributes, Core::CCharString& id1, Core::CCharString& id2);
    template <class TSource, class TTarget, class TLink>
    TLink* AddLink(const IAttributes& attributes, std::unique_ptr<TLink> created);
    template <class TSource, class TTarget, class TLink>
    bool AddMultiLink(const IAttributes& attributes, TLink* link);
    template <class TLink>
    bool PublishDiffMode(const IAttributes& attributes, TLink& link);
    bool OnParamLink(const IAttributes& attributes);
    bool OnParamToStringLink(const IAttributes& attributes);
    bool OnParamAnimatedLink(const IAttributes& attributes);
    bool OnCurveLink(const IAttributes& attributes);
    bool OnStringLink(const IAttributes& attributes);
    bool OnParamMultiLink(const IAttributes& attributes);
    bool OnCurveMultiLink(const IAttributes& attributes);
    bool OnStringMultiLink(const IAttributes& attributes);
    bool OnParamConnection(const IAttributes& attributes);

    bool OnFunctionInvokeAction(const IAttributes& attributes);

    CSkinParser* parser_;
    CPlacedLog log_;
    ISkinModel* model_;
    ISkinModel* targetModel_ = nullptr;
    ISkinDynamicObjectsDictionary* objects_ = nullptr; // those two of the target model when there is one
    ISkinModelExposure* exposure_ = nullptr;
    Containers::CNamedAttributes predefinedVariables_;

    std::vector<SQueuedConnection> collectionBindings_, links_;
    std::vector<std::unique_ptr<Core::ICommand>> collectionCounts_;
    std::vector<SListedIds> persistentIds_, exposedIds_;
    bool isPreParsed_ = false;
    CModelConnections::CGroup* connections_ = nullptr; // of the MODEL that is being read; owned by the model
    int openModels_ = 0; // MODEL may stand inside SKIN, which starts and ends the model too
    Containers::CNamedAttributes recordedCollection_; // in the first pass
    CSkinCollection* collection_ = nullptr;
    CForEachSkinCollection* forEach_ = nullptr;
};

} // namespace Korvo::SkinEngine
