/*
 * Keeps a table from element names to default attributes, where the base element is simply the
 * attribute "base_type" among them. Define checks and stores an entry, Resolve merges one into an
 * element that is being read, and the table can be saved and restored as a whole. Restoring writes
 * to the table directly, so it logs none of Define's messages.
 */
#include "Korvo/SkinEngine/Reader/CDefineParser.h"

#include "Korvo/Serialization/CNamedAttributesSerializer.h"
#include "Korvo/Serialization/ItemStreams.h"
#include "Korvo/Serialization/TSerializableNamedValue.h"

#include <memory>
#include <string>

namespace Korvo::SkinEngine {

void CDefineParser::Log(int type, const char* name, const char* text) {
    if (log_) log_->Log(type, (std::string(name) + text).c_str(), 0);
}

void CDefineParser::Define(const char* name, const Containers::IConstNamedAttributes& attributes) {
    const char* baseType = attributes.GetValue("base_type");
    // Has to be asked before the assignment below, which creates the entry and would make every
    // name look known.
    const bool isKnown = definitions_.count(name) != 0;
    if (!baseType && !isKnown) {
        Log(0, name, ": invalid definition, the mandatory 'base_type' attribute is not defined");
        return;
    }
    if (baseType && std::strcmp(baseType, name) == 0) {
        Log(0, name, ": base_type cannot be the same as the defined element name.");
        return;
    }
    // Replaces the old entry as a whole, without merging. If "Dial" had base_type "Knob" and size
    // "10", defining it again with only a color drops both, and Resolve then answers null for it.
    definitions_[name] = Containers::CNamedAttributes(attributes);
    if (isKnown)
        Log(1, name,
            ": this element has already been defined. The new definition overrides the previous one.");
}

void CDefineParser::Undefine(const char* name) { definitions_.erase(name); }

// Goes one step only: when the base is itself a defined name, that name is the answer, and its own
// defaults aren't added here.
const char* CDefineParser::Resolve(const char* name, Containers::INamedAttributes& attributes) const {
    const auto definition = definitions_.find(name);
    if (definition == definitions_.end()) return nullptr;
    const Containers::CNamedAttributes& defaults = definition->second;
    const std::unique_ptr<Containers::IConstValueIterator<const char*>> names(defaults.CreateNamesIterator());
    // What the element states itself wins: with a default size of "10", an element with size "20"
    // keeps it. "base_type" is copied like any other attribute.
    for (names->First(); !names->IsEnd(); names->Next())
        if (!attributes.GetValue(names->GetValue()))
            attributes.SetValue(names->GetValue(), defaults.GetValue(names->GetValue()));
    return defaults.GetValue("base_type");
}

bool CDefineParser::Serialize(Serialization::IWriteDataStream& stream) const {
    struct SItem : Serialization::ISerialize {
        SItem(const char* itemName, const Containers::CNamedAttributes& itemAttributes)
            : name(itemName), attributes(itemAttributes) {}
        bool Serialize(Serialization::IWriteDataStream& item) const override {
            // Kept in a variable so that the value is written even when writing the name failed.
            const bool hasName = item.WriteString("name", name);
            return item.WriteObject("value", Serialization::CNamedAttributesSerializer(attributes)) &&
                   hasName;
        }
        const char* name;
        const Containers::CNamedAttributes& attributes;
    };
    bool result = stream.WriteInt("itemsCount", static_cast<int>(definitions_.size()));
    int index = 0;
    for (const auto& [name, attributes] : definitions_)
        result &= stream.WriteObject(Serialization::MakeItemKey("item", index++), SItem(name, attributes));
    return result;
}

// The old definitions go first, even if reading then fails. Reading stops at the first bad item,
// and those before it stay in the table.
bool CDefineParser::DeSerialize(const Serialization::IReadDataStream& stream) {
    struct SItem : Serialization::IDeSerialize {
        bool DeSerialize(const Serialization::IReadDataStream& item) override {
            Serialization::CNamedAttributesDeSerializer reader(attributes);
            return Serialization::ReadText(item, "name", name) && item.ReadObject("value", reader);
        }
        Core::CCharString name;
        Containers::CNamedAttributes attributes;
    };
    Reset();
    int count = 0;
    bool result = stream.ReadInt("itemsCount", count);
    for (int i = 0; result && i < count; ++i) {
        SItem item;
        result = stream.ReadObject(Serialization::MakeItemKey("item", i), item);
        if (result) definitions_[item.name] = item.attributes;
    }
    return result;
}

} // namespace Korvo::SkinEngine
