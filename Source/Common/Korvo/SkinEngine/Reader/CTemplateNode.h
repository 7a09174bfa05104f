// A recorded element with everything inside it.
#pragma once

#include "Korvo/Containers/CNamedAttributes.h"
#include "Korvo/Serialization/ISerializable.h"
#include "Korvo/SkinEngine/Reader/IParsedTemplate.h"

#include <memory>
#include <vector>

namespace Korvo::SkinEngine {

class CTemplateNode : public virtual Serialization::ISerializable {
public:
    CTemplateNode() = default;
    CTemplateNode(const char* name, const Containers::IConstNamedAttributes& attributes,
                  bool isContent = false)
        : name_(name), attributes_(attributes), isContent_(isContent) {}
    CTemplateNode(const CTemplateNode&) = delete;
    CTemplateNode& operator=(const CTemplateNode&) = delete;

    const char* GetName() const { return name_; }
    const Containers::CNamedAttributes& GetAttributes() const { return attributes_; }
    const TSkinPlace& GetPlace() const { return place_; }
    void SetPlace(const TSkinPlace& place) { place_ = place; } // isn't stored
    // Stands for the content of whoever uses the template; neither it nor what is in it is played.
    bool IsContent() const { return isContent_; }
    const std::vector<std::unique_ptr<CTemplateNode>>& GetChildren() const { return children_; }
    CTemplateNode& AddChild(std::unique_ptr<CTemplateNode> child);

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    Core::CCharString name_;
    Containers::CNamedAttributes attributes_;
    TSkinPlace place_;
    bool isContent_ = false;
    std::vector<std::unique_ptr<CTemplateNode>> children_;
};

// The template itself: its name is the identifier, its attributes are the defaults of its parameters.
class CTemplateRootNode : public CTemplateNode, public virtual IParsedTemplate {
public:
    using CTemplateNode::CTemplateNode;

    IParsedTemplateInstance* Instantiate(const Containers::IConstNamedAttributes& parameters,
                                         IParserElementHandler* handler) override;
    int GetNestingCount() const override { return nestingCount_; }

private:
    class CInstance;
    int nestingCount_ = 0;
};

} // namespace Korvo::SkinEngine
