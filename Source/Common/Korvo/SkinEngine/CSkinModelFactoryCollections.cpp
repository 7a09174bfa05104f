// COLLECTION and FOREACH. Their content is recorded, and played once for each item.
#include "Korvo/Core/CStringTokenIterator.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"

namespace Korvo::SkinEngine {

// First pass: what the content refers to, with "[*]" in the place of the item's number.

bool CSkinModelFactory::PreParseCollectionStart(const IAttributes& attributes) {
    recordedCollection_ = Containers::CNamedAttributes(attributes);
    parser_->StartRecording(0);
    return true;
}

bool CSkinModelFactory::PreParseCollectionEnd() { return PreParseContent(nullptr); }
bool CSkinModelFactory::PreParseForEachEnd() {
    return PreParseContent(recordedCollection_.GetValue("collection_id"));
}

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
    parser_->PlayContent(*content, variables); // may record a collection inside this one
    return true;
}

} // namespace Korvo::SkinEngine
