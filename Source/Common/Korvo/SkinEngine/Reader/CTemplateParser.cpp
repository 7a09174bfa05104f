/*
 * Turns a sequence of element starts and ends into template trees, kept in a map by identifier.
 * StartTemplate puts the new root on a stack of open nodes, RecordStart hangs each element under
 * the top one and pushes it, RecordEnd pops it, and EndTemplate empties the stack. While the stack
 * is empty, as after a refused start, elements are counted but not stored. The stack holds plain
 * pointers into trees that the map owns, so a template must not leave the map while it is being
 * recorded.
 */
#include "Korvo/SkinEngine/Reader/CTemplateParser.h"

#include "Korvo/Serialization/ItemStreams.h"
#include "Korvo/Serialization/TSerializableNamedValue.h"

#include <string>

namespace Korvo::SkinEngine {

CTemplateParser::CTemplateParser(const char* elementName, const char* placeholderName, Core::IMessageLog* log)
    : log_(log), elementName_(elementName), placeholderName_(placeholderName) {}

void CTemplateParser::Log(int type, const char* text) {
    if (log_) log_->Log(type, text, 0);
}

bool CTemplateParser::StartTemplate(const Containers::IConstNamedAttributes& attributes) {
    hasContent_ = false;
    const char* id = attributes.GetValue("id");
    if (!id) {
        Log(0, "id attribute missing in template definition.");
        // Nothing has been pushed, so what follows is ignored. The answer is false with a log and
        // true without one.
        return !log_;
    }
    if (templates_.Find(id)) {
        Log(0, ("'" + std::string(id) + "': template already defined.").c_str());
        return !log_;
    }
    openNodes_.push_back(templates_.Add(id, attributes));
    return true;
}

bool CTemplateParser::EndTemplate() {
    openNodes_.clear();
    hasContent_ = false;
    return true;
}

void CTemplateParser::RecordStart(const char* name, const Containers::IConstNamedAttributes& attributes) {
    // Counted before the check for an open template, so that RecordEnd, which counts down in
    // either case, stays in balance after a refusal.
    if (elementName_ == name) ++nestedCount_;
    if (openNodes_.empty()) return;
    // Inside a nested element of the recorder's own name the count is at least 1, so a placeholder
    // there is recorded as an ordinary element.
    bool isContent = nestedCount_ == 0 && placeholderName_ != "" && placeholderName_ == name;
    if (isContent && hasContent_) {
        Log(1, (std::string(name) + ": cannot be used multiple times within a TEMPLATE").c_str());
        // The first placeholder wins; a further one is recorded like an ordinary element.
        isContent = false;
    }
    hasContent_ = hasContent_ || isContent;
    openNodes_.push_back(
        &openNodes_.back()->AddChild(std::make_unique<CTemplateNode>(name, attributes, isContent)));
}

void CTemplateParser::RecordEnd(const char* name) {
    // The root stays at the bottom until EndTemplate, so a surplus end can't remove it.
    if (openNodes_.size() > 1) openNodes_.pop_back();
    if (elementName_ == name) --nestedCount_;
}

void CTemplateParser::Reset() {
    openNodes_.clear();
    templates_.Clear();
    nestedCount_ = 0;
    hasContent_ = false;
}

IParsedTemplate* CTemplateParser::CTemplatesMap::Find(const char* id) {
    const auto found = templates_.find(id);
    return found == templates_.end() ? nullptr : found->second.get();
}

IParsedTemplate* CTemplateParser::CTemplatesMap::Detach(const char* id) {
    const auto found = templates_.find(id);
    if (found == templates_.end()) return nullptr;
    // Released before the erase, which would otherwise delete the node together with its entry.
    CTemplateRootNode* detached = found->second.release();
    templates_.erase(found);
    return detached;
}

CTemplateRootNode* CTemplateParser::CTemplatesMap::Add(const char* id,
                                                       const Containers::IConstNamedAttributes& attributes) {
    Containers::CNamedAttributes defaults(attributes);
    // The identifier isn't a parameter: left among the defaults, it would replace $id$ in the
    // attributes of the body.
    defaults.Remove("id");
    return templates_.emplace(id, std::make_unique<CTemplateRootNode>(id, defaults)).first->second.get();
}

bool CTemplateParser::CTemplatesMap::Serialize(Serialization::IWriteDataStream& stream) const {
    struct SItem : Serialization::ISerialize {
        SItem(const char* itemName, const CTemplateRootNode& itemNode) : name(itemName), node(itemNode) {}
        bool Serialize(Serialization::IWriteDataStream& item) const override {
            const bool hasName = item.WriteString("name", name);
            // The object is written first and hasName looked at afterwards, so a failed name
            // doesn't keep the value from being written.
            return item.WriteObject("value", node) && hasName;
        }
        const char* name;
        const CTemplateRootNode& node;
    };
    bool result = stream.WriteInt("itemsCount", static_cast<int>(templates_.size()));
    int index = 0;
    for (const auto& [id, node] : templates_)
        result &= stream.WriteObject(Serialization::MakeItemKey("item", index++), SItem(id, *node));
    return result;
}

bool CTemplateParser::CTemplatesMap::DeSerialize(const Serialization::IReadDataStream& stream) {
    struct SItem : Serialization::IDeSerialize {
        bool DeSerialize(const Serialization::IReadDataStream& item) override {
            return Serialization::ReadText(item, "name", name) && item.ReadObject("value", *node);
        }
        Core::CCharString name;
        std::unique_ptr<CTemplateRootNode> node = std::make_unique<CTemplateRootNode>();
    };
    Clear();
    int count = 0;
    bool result = stream.ReadInt("itemsCount", count);
    for (int i = 0; result && i < count; ++i) {
        SItem item;
        result = stream.ReadObject(Serialization::MakeItemKey("item", i), item);
        // The node moves into the map only when name and value have both been read. Items read
        // before a failure stay there.
        if (result) templates_.emplace(item.name, std::move(item.node));
    }
    return result;
}

} // namespace Korvo::SkinEngine
