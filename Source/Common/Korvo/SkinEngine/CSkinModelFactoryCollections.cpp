// COLLECTION and FOREACH. Their content is recorded, and played once for each item.
#include "Korvo/Core/CStringTokenIterator.h"
#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"
#include "Korvo/SkinEngine/Collections/CForEachSkinCollection.h"
#include "Korvo/SkinEngine/Collections/CSkinCollection.h"
#include "Korvo/SkinEngine/CSkinModelCollectionItemFactory.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

#include <algorithm>
#include <climits>
#include <utility>

namespace Korvo::SkinEngine {

using namespace DataModel;
using namespace DataModel::Objects;

// First pass: what the content refers to, with "[*]" in the place of the item's number.

bool CSkinModelFactory::PreParseCollectionStart(const IAttributes& attributes) {
    // The end handler gets no attributes, so they are kept here until PreParseContent needs them.
    recordedCollection_ = Containers::CNamedAttributes(attributes);
    parser_->StartRecording(0);
    return true;
}

bool CSkinModelFactory::PreParseCollectionEnd() { return PreParseContent(nullptr); }
bool CSkinModelFactory::PreParseForEachEnd() {
    return PreParseContent(recordedCollection_.GetValue("collection_id"));
}

// Plays the content once with patterns for names. A FOREACH with id "all" and collection_id
// "bands;peaks" sets item_id to "all[*]", bands_item_id to "bands[*]" and peaks_item_id to
// "peaks[*]". References in the content thus reach the filter as patterns that stand for every
// item. COLLECTION passes no sources and sets the first variable only.
bool CSkinModelFactory::PreParseContent(const char* sourceIds) {
    const std::unique_ptr<IParsedTemplate> content(parser_->EndRecording(nullptr));
    if (!content) return true;
    const char* id = recordedCollection_.GetValue("id");
    const char* name = recordedCollection_.GetValue("item_name");
    const std::string itemName(name ? name : "item_id");
    Containers::CNamedAttributes variables;
    variables.SetValue(itemName.c_str(), (std::string(id ? id : "") + "[*]").c_str());
    const Core::CCharString sources(sourceIds);
    Core::CStringTokenIterator source(sources, ';');
    for (source.First(); !source.IsEnd(); source.Next())
        variables.SetValue((std::string(source) + "_" + itemName).c_str(),
                           (std::string(source) + "[*]").c_str());
    // Must stay last: a collection inside this one overwrites recordedCollection_, into which id,
    // name and sourceIds point.
    parser_->PlayContent(*content, variables); // may record a collection inside this one
    return true;
}

// Second pass: a collection exists from its start tag on, and gets its first items at the end of MODEL.

namespace {

CParamInfo MakeCountInfo(const std::string& name, float min, float max, float count) {
    CParamInfo info(name.c_str(), EParamType::Float, min, max, count, "", "");
    info.SetType(EParamType::Integer); // the text keeps its two decimals
    return info;
}

void SetItemName(CSkinCollectionBase& collection, const Containers::IConstNamedAttributes& attributes) {
    if (const char* name = attributes.GetValue("item_name")) collection.SetItemName(name);
}

// The collection is null when its start has failed: then nobody needs the content.
bool AttachContent(CSkinCollectionBase* collection, ISkinModel& owner, CSkinParser& parser) {
    // Done even without a collection, because the start handlers begin a recording before they
    // check anything, and it has to be closed.
    std::unique_ptr<IParsedTemplate> content(parser.EndRecording(nullptr));
    if (content && collection)
        collection->SetItemFactory(
            std::make_unique<CSkinModelCollectionItemFactory>(owner, std::move(content), parser));
    return true;
}

} // namespace

bool CSkinModelFactory::OnCollectionStart(const IAttributes& attributes) {
    parser_->StartRecording(0); // whatever becomes of the collection
    const char* id = attributes.GetValue("id");
    if (!id) return Fail("Cannot create collection, id field is empty.");
    auto* collection = new CSkinCollection(id);
    // Kept for the end tag, which brings the item factory. Only one of the two pointers is set at
    // a time.
    collection_ = collection;
    forEach_ = nullptr;
    SetItemName(*collection, attributes);
    // With an empty id the collection still belongs to the model, but isn't entered under a name.
    if (*id)
        model_->AddCollection(id, collection, true);
    else
        model_->AddDisconnectable(collection, true);
    model_->AddPausable(collection, false);

    const int min = GetIntAttribute(attributes, "min_count", 0);
    const int max = GetIntAttribute(attributes, "max_count", INT_MAX);
    // The maximum is applied last and so wins: a count of 5 with max_count 3 gives 3, and
    // min_count 4 with max_count 2 gives 2. Without a count, min_count 2 gives 2.
    const int count = std::min(std::max(GetIntAttribute(attributes, "count", 0), min), max);
    bool result = true;
    const std::string countId = std::string(id) + ".count";
    if (const int flags = exposure_->GetParamFlags(countId.c_str())) {
        using TWrapper = TCaptureValueWrapper<CSkinCollection, IConstParamInfo, CParamInfo, int, int>;
        const CParamInfo info = MakeCountInfo(countId, static_cast<float>(min), static_cast<float>(max),
                                              static_cast<float>(count));
        result = model_->AddParamDisconnectOnReset(
            countId.c_str(),
            TWrapper::Create(*collection, info, &CSkinCollection::GetCount, &CSkinCollection::SetCount,
                             nullptr, nullptr, &collection->GetCountChangedEvents()),
            flags, true);
    }
    ReadPersistenceFlags(attributes, id);
    using TSetCount = Core::TArgCommand<CSkinCollection, int>;
    // Can't be set right away: the item factory arrives with the end tag, and the sources of
    // FOREACH are bound before any count. It is queued even if the name of the count parameter was
    // taken.
    QueueCollectionCount(std::make_unique<Core::TArgCommandWrapper<TSetCount, int>>(
        TSetCount(collection, &CSkinCollection::SetCount), count));
    return result;
}

bool CSkinModelFactory::OnForEachStart(const IAttributes& attributes) {
    parser_->StartRecording(0);
    const char* sources = attributes.GetValue("collection_id");
    if (!sources) return Fail("Cannot create \"foreach\" collection, collection_id field is empty.");
    const char* givenId = attributes.GetValue("id");
    const std::string id(givenId ? givenId : "");
    auto* collection = new CForEachSkinCollection(id.c_str());
    forEach_ = collection;
    collection_ = nullptr;
    SetItemName(*collection, attributes);
    if (id.empty())
        model_->AddDisconnectable(collection, true);
    else
        model_->AddConstCollection(id.c_str(), collection, true);
    model_->AddPausable(collection, false);

    bool result = true;
    const std::string countId = id + ".count";
    if (const int flags = exposure_->GetParamFlags(countId.c_str())) {
        using TWrapper = TConstCaptureValueWrapper<CForEachSkinCollection, IConstParamInfo, CParamInfo, int>;
        // INT_MAX has no exact float, and 2147483648 is the nearest one. The count starts at 0
        // because no source is bound yet.
        const CParamInfo info = MakeCountInfo(countId, 0, 2147483648.0f, 0);
        result = model_->AddConstParamDisconnectOnReset(
            countId.c_str(),
            TWrapper::Create(*collection, info, &CForEachSkinCollection::GetCount,
                             &collection->GetCountChangedEvents()),
            flags, true);
    }
    const Core::CCharString sourceIds(sources);
    // "bands;peaks" holds one ";" and so asks for two sources. On refusal none is queued, but the
    // collection stays in the model and still gets its content.
    if (!TakeEnds(sourceIds.CountOccurrences(";") + 1, 1)) return false;
    Core::CStringTokenIterator source(sourceIds, ';');
    // Sources are looked up by identifier at the end of MODEL, so a FOREACH may stand before the
    // collections it names.
    for (source.First(); !source.IsEnd(); source.Next())
        QueueCollectionBinding(
            std::make_unique<TConnectByRefWithIdCommand<CForEachSkinCollection, IConstCollection>>(
                objects_, collection, &CForEachSkinCollection::AddSource, source,
                &CForEachSkinCollection::RemoveSource));
    return result;
}

// Clears the pointer as it hands it out. A later start that fails for want of an id then leaves
// null to its end tag, not the collection before it.
CSkinCollectionBase* CSkinModelFactory::TakeCollection() { return std::exchange(collection_, nullptr); }
CSkinCollectionBase* CSkinModelFactory::TakeForEach() { return std::exchange(forEach_, nullptr); }

bool CSkinModelFactory::OnCollectionEnd() {
    // For a collection inside an item the owner is the target model, so that the objects of its
    // items land in the dictionary that is searched for links.
    return AttachContent(TakeCollection(), targetModel_ ? *targetModel_ : *model_, *parser_);
}

bool CSkinModelFactory::OnForEachEnd() {
    // After a start without collection_id this passes null, and the recorded content is dropped.
    return AttachContent(TakeForEach(), targetModel_ ? *targetModel_ : *model_, *parser_);
}

} // namespace Korvo::SkinEngine
