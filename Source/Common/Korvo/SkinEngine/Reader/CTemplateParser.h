// Records elements as templates: between StartTemplate and EndTemplate it gets every element that comes.
#pragma once

#include "Korvo/Containers/TNameMap.h"
#include "Korvo/Core/IMessageLog.h"
#include "Korvo/SkinEngine/Reader/CTemplateNode.h"

namespace Korvo::SkinEngine {

class CTemplateParser {
public:
    // The elements of the recorder's own name are counted, and the one with the placeholder's name stands for
    // the user's content. Null names mean none; the log may be null.
    CTemplateParser(const char* elementName, const char* placeholderName, Core::IMessageLog* log);
    virtual ~CTemplateParser() = default;
    CTemplateParser(const CTemplateParser&) = delete;
    CTemplateParser& operator=(const CTemplateParser&) = delete;

    // The template gets the attribute "id" as its name. After a refusal everything up to EndTemplate is
    // ignored.
    virtual bool StartTemplate(const Containers::IConstNamedAttributes& attributes);
    virtual bool EndTemplate();
    virtual void RecordStart(const char* name, const Containers::IConstNamedAttributes& attributes);
    virtual void RecordEnd(const char* name);
    void SetPlace(const TSkinPlace& place) { // of the element that was recorded last
        if (openNodes_.size() > 1) openNodes_.back()->SetPlace(place);
    }

    void Reset();
    IParsedTemplatesMap& GetTemplatesMap() { return templates_; }
    void SwapTemplates(CTemplateParser& other) { templates_.Swap(other.templates_); }

private:
    class CTemplatesMap : public virtual IParsedTemplatesMap, public virtual Serialization::ISerializable {
    public:
        IParsedTemplate* Find(const char* id) override;
        IParsedTemplate* Detach(const char* id) override;
        CTemplateRootNode* Add(const char* id, const Containers::IConstNamedAttributes& defaults);
        void Clear() { templates_.clear(); }
        void Swap(CTemplatesMap& other) { templates_.swap(other.templates_); }

        bool Serialize(Serialization::IWriteDataStream& stream) const override;
        bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    private:
        Containers::TNameMap<std::unique_ptr<CTemplateRootNode>> templates_;
    };

    void Log(int type, const char* text);

    CTemplatesMap templates_;
    Core::IMessageLog* log_;
    std::vector<CTemplateNode*> openNodes_; // while recording, the template itself first
    Core::CCharString elementName_, placeholderName_;
    bool hasContent_ = false; // the template has its placeholder already
    int nestedCount_ = 0;     // open elements of the recorder's own name inside the template
};

} // namespace Korvo::SkinEngine
