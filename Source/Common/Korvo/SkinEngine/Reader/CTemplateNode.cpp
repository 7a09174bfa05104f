/*
 * Stores a recorded element with its children, writes and reads the tree as keyed items, and plays
 * it back to a handler as start and end events. Instantiate builds an instance that lays the
 * caller's parameters over the template's defaults and then runs Continue, which walks the tree
 * depth first. The walk keeps its position in a stack of open nodes, so a placeholder can
 * interrupt it and a later Continue goes on behind it. The instance refers to the root and the
 * handler without owning them, so both have to outlive it.
 */
#include "Korvo/SkinEngine/Reader/CTemplateNode.h"

#include "Korvo/Serialization/CNamedAttributesSerializer.h"
#include "Korvo/Serialization/ItemStreams.h"
#include "Korvo/Serialization/TSerializableNamedValue.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

CTemplateNode& CTemplateNode::AddChild(std::unique_ptr<CTemplateNode> child) {
    children_.push_back(std::move(child));
    return *children_.back();
}

bool CTemplateNode::Serialize(Serialization::IWriteDataStream& stream) const {
    bool result = stream.WriteString("name", name_);
    result &= stream.WriteObject("attributes", Serialization::CNamedAttributesSerializer(attributes_));
    result &= stream.WriteInt("childrenCount", static_cast<int>(children_.size()));
    // A failed write doesn't stop the loop; it only turns the result false. The keys count from 0,
    // as DeSerialize expects them.
    for (std::size_t i = 0; i < children_.size(); ++i)
        result &= stream.WriteObject(Serialization::MakeItemKey("child", static_cast<int>(i)), *children_[i]);
    return result;
}

bool CTemplateNode::DeSerialize(const Serialization::IReadDataStream& stream) {
    children_.clear();
    Serialization::CNamedAttributesDeSerializer attributes(attributes_);
    int count = 0;
    bool result = Serialization::ReadText(stream, "name", name_);
    result &= stream.ReadObject("attributes", attributes);
    result &= stream.ReadInt("childrenCount", count);
    // A negative count gives no children. The child is added before it is read, so after a failure
    // the partly read one stays in the tree.
    for (int i = 0; result && i < count; ++i)
        result = stream.ReadObject(Serialization::MakeItemKey("child", i),
                                   AddChild(std::make_unique<CTemplateNode>()));
    return result;
}

// Walks over the nodes without recursion, so that it can stop anywhere and go on later.
class CTemplateRootNode::CInstance : public virtual IParsedTemplateInstance {
public:
    CInstance(CTemplateRootNode& root, const Containers::IConstNamedAttributes& parameters,
              IParserElementHandler& handler)
        : root_(root), parameters_(root.GetAttributes()), handler_(handler), path_{{&root, 0}} {
        const std::unique_ptr<Containers::IConstValueIterator<const char*>> names(
            parameters.CreateNamesIterator());
        // A parameter replaces the default of the same name: with the default width=10 and the
        // caller's width=20, $width$ becomes 20.
        for (names->First(); !names->IsEnd(); names->Next())
            parameters_.SetValue(names->GetValue(), parameters.GetValue(names->GetValue()));
    }

    bool Continue() override {
        // The destructor counts down on each way out, an exception from the handler included. An
        // instance that waits at a placeholder is therefore not counted.
        struct SNesting {
            explicit SNesting(int& count) : counter(count) { ++counter; }
            ~SNesting() { --counter; }
            int& counter;
        } nesting(root_.nestingCount_);
        while (!path_.empty()) {
            SPlace& place = path_.back();
            if (place.next < place.node->GetChildren().size()) {
                // The step to the next child comes before the check, so the next call resumes
                // behind the placeholder instead of stopping at it again.
                const CTemplateNode& child = *place.node->GetChildren()[place.next++];
                if (child.IsContent()) return false;
                // A copy, because the handler may change the attributes while the recorded ones
                // must serve the next play.
                Containers::CNamedAttributes attributes(child.GetAttributes());
                SubstituteVariablesInAttributes(parameters_, attributes);
                path_.push_back({&child, 0});
                handler_.OnPlace(child.GetPlace());
                handler_.OnStartElement(child.GetName(), &attributes);
                continue;
            }
            // Fetched before pop_back, which makes the reference to the place invalid.
            const CTemplateNode* node = place.node;
            path_.pop_back();
            // The root is only a container: its start is never announced, so its end isn't either.
            if (!path_.empty()) handler_.OnEndElement(node->GetName());
        }
        return true;
    }

private:
    struct SPlace {
        const CTemplateNode* node;
        std::size_t next; // child to play
    };

    CTemplateRootNode& root_;
    Containers::CNamedAttributes parameters_; // the defaults, overruled by what the user gave
    IParserElementHandler& handler_;
    std::vector<SPlace> path_; // the open nodes, the root first
};

IParsedTemplateInstance* CTemplateRootNode::Instantiate(const Containers::IConstNamedAttributes& parameters,
                                                        IParserElementHandler* handler) {
    auto instance = std::make_unique<CInstance>(*this, parameters, *handler);
    return instance->Continue() ? nullptr : instance.release();
}

} // namespace Korvo::SkinEngine
