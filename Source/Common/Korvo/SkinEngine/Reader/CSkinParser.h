// Turns a skin or model file into a stream of elements that others handle by name, and runs the preprocessor
// on the way: includes, variables, definitions, templates and repeats. One call of ParseFile is one pass;
// before each pass its client sets everything up anew:
//
//     parser.ClearElementHandlers();
//     parser.RegisterPreprocessorElements();
//     parser.SetRootElementName("MODEL");
//     parser.RegisterStartHandler("PARAM", new TArgReturnCommand<...>(this, &CFactory::OnParam));
//     parser.GetVariables().SetValue("NAME", "value");
//     parser.ParseFile(path);
//
// Used on one thread, while others may parse other files. Skins come from anybody: what a file can make the
// parser do is limited in depth, number and size, and a file that goes beyond that fails.
#pragma once

#include "Korvo/Core/ICommand.h"
#include "Korvo/SkinEngine/Collections/CItemLimits.h"
#include "Korvo/SkinEngine/Reader/CDefineParser.h"
#include "Korvo/SkinEngine/Reader/CSkinFiles.h"
#include "Korvo/SkinEngine/Reader/CTemplateParser.h"
#include "Korvo/SkinEngine/Reader/XmlFile.h"

#include <cstdint>
#include <set>
#include <string>

namespace Korvo::SkinEngine {

class CSkinParser : private IXmlFileEvents {
public:
    using IStartCommand = Core::TIArgReturnCommand<bool, const Containers::IConstNamedAttributes&>;
    using IEndCommand = Core::TIReturnCommand<bool>;

    explicit CSkinParser(Core::IMessageLog* log); // not owned
    ~CSkinParser() override;
    CSkinParser(const CSkinParser&) = delete;
    CSkinParser& operator=(const CSkinParser&) = delete;

    // The parser owns the commands, also those it refuses (without a name). A new one replaces the old one of
    // that name. A handler that answers false fails the pass, which goes on all the same.
    bool RegisterStartHandler(const char* name, IStartCommand* command);
    bool RegisterEndHandler(const char* name, IEndCommand* command);
    void ClearElementHandlers();
    std::vector<std::string> GetElementNames() const; // of those that have a handler
    void RegisterPreprocessorElements();

    void SetRootElementName(const char* name) { rootElementName_ = name; } // an empty name allows any root
    Containers::INamedAttributes& GetVariables() { return variables_; }
    // Where recorded content came from, for whoever plays it again with another parser.
    Serialization::ISerializable& GetPublicState() { return publicState_; }

    // For handlers, while a pass runs.
    const char* GetCurrentElementName() const {
        return place_ ? static_cast<const char*>(place_->element) : "";
    }
    // Changes with the elements, and is null between passes. Links that wait for the end of the model say
    // where they stand.
    const TSkinPlace& GetPlace() const { return place_; }
    void OnPlace(const TSkinPlace& place) override;
    Core::IMessageLog& GetLog() { return log_; } // says where the element stands
    const char* GetRootFolder() const { return files_.GetRootFolder(); }

    // What may still be played: items of collections share one limit, see CItemLimits.
    CItemLimits::SLimits GetLimits() const { return {elementsLeft_, textLeft_}; }
    void SetLimits(const CItemLimits::SLimits& limits) {
        elementsLeft_ = limits.elements;
        textLeft_ = limits.text;
    }

    // For handlers of elements that are more work than others, in elements that the file could have instead.
    // False when there isn't that much left.
    bool TakeElements(double count) {
        if (count > elementsLeft_) return false;
        elementsLeft_ -= static_cast<int>(count);
        return true;
    }

    // Fails the pass and ignores the rest of it.
    bool Exceed(const char* what);
    bool IsExceeded() const { return isExceeded_; }

    bool ParseFile(const char* path);
    bool ParseXmlFile(const char* path); // inside the pass that runs
    bool FileExists(const char* path) { return files_.Exists(path); }
    void DestroyIncludedFiles() { files_.Forget(); }

    // Takes the content of the element that is being handled away from the handlers, until its own end
    // handler calls EndRecording. The template belongs to the caller. `value` is kept for it.
    void StartRecording(intptr_t value);
    IParsedTemplate* EndRecording(intptr_t* value);

    // Plays elements from elsewhere through the handlers: recorded content of a collection.
    IParserElementHandler& GetElementHandler() { return *this; }
    // The same in the middle of a pass: as if another parser played the content, it neither sees nor changes
    // the variables, definitions and templates around it.
    void PlayContent(IParsedTemplate& content, const Containers::IConstNamedAttributes& parameters);

    // See CSkinFiles.
    char* GetFilePathAttribute(const Containers::IConstNamedAttributes& attributes, const char* name) const {
        return files_.GetPath(attributes, name);
    }
    char* FindFilePathAttributeByParts(const CSkinFiles::TParts& parts,
                                       const Containers::IConstNamedAttributes& attributes) {
        return files_.FindPath(attributes, parts);
    }
    char* FindFilePathAttribute(const Containers::IConstNamedAttributes& attributes,
                                const CSkinFiles::TParts& parts, const CSkinFiles::TParts& suffixes) {
        return files_.FindPath(attributes, parts, suffixes);
    }

    // For files that elements read each time, such as fonts. False when there were too many.
    bool CountFile() { return OnFile(0); }

    // A text or constant formula as a whole number; an absent attribute is 0.
    bool EvaluateFormulaAttribute(const Containers::IConstNamedAttributes& attributes, const char* name,
                                  int& value);

private:
    class CPublicState : public virtual Serialization::ISerializable {
    public:
        explicit CPublicState(CSkinParser& parser) : parser_(parser) {}
        bool Serialize(Serialization::IWriteDataStream& stream) const override;
        bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    private:
        CSkinParser& parser_;
    };

    // What the start of an element did, for its end.
    struct SOpenElement {
        enum EKind { Refused, Definition, Recorded, Template, Handled } kind;
        Core::CCharString name;
        TSkinPlace place;
        CTemplateParser* recorder = nullptr;               // of a recorded element
        std::unique_ptr<IParsedTemplateInstance> instance; // of a template that waits for its user's content
    };

    struct SRepeat {
        int count = 0;
        int start = 0;
        Core::CCharString indexList, indexName;
        bool isRecording = false;
    };

    enum class EMode { None, Define, Undefine, Template };

    bool OnStartElement(const char* name, Containers::INamedAttributes* attributes) override;
    bool OnEndElement(const char* name) override;
    void OnReaderMessage(EReaderMessage kind, const char* text, int line) override;
    bool OnFile(long size) override;
    bool OnEntities() override;
    void OnElement(const char* name, int line) override;
    bool IsFull() const override { return isExceeded_; }

    bool StartElement(const char* name, Containers::INamedAttributes& attributes);
    bool StartDefinition(const char* name, Containers::INamedAttributes& attributes);
    bool StartAlias(const char* baseType, const char* name, Containers::INamedAttributes& attributes);
    bool StartTemplateInstance(const char* name, IParsedTemplate& recorded,
                               const Containers::IConstNamedAttributes& attributes);
    void EndRecursion(const char* name); // when the template's outermost instance has ended
    void Record(CTemplateParser& recorder, const char* name,
                const Containers::IConstNamedAttributes& attributes);
    void Push(SOpenElement::EKind kind, const char* name) {
        openElements_.push_back({kind, name, place_, nullptr, nullptr});
    }
    bool IsRootRefused(const char* name);
    bool SubstituteVariables(Containers::INamedAttributes& attributes);

    // A local variable lives as long as the element, template instance or iteration around it.
    void OpenScope() { scopes_.emplace_back(); }
    void CloseScope();

    void StartPass();
    void EndPass();
    void Log(int type, const std::string& text) { log_.Log(type, text.c_str(), 0); }

    // The preprocessor's elements.
    void RegisterOwn(const char* name, bool (CSkinParser::*start)(const Containers::IConstNamedAttributes&),
                     bool (CSkinParser::*end)() = nullptr);
    bool Include(const char* element, const Containers::IConstNamedAttributes& attributes, bool once);
    bool OnInclude(const Containers::IConstNamedAttributes& attributes);
    bool OnIncludeOnce(const Containers::IConstNamedAttributes& attributes);
    bool OnDefine(const Containers::IConstNamedAttributes&) { return SetMode(EMode::Define); }
    bool OnUndefine(const Containers::IConstNamedAttributes&) { return SetMode(EMode::Undefine); }
    bool OnTemplate(const Containers::IConstNamedAttributes& attributes);
    bool OnTemplateEnd();
    bool OnModeEnd() { return SetMode(EMode::None); }
    bool OnVariable(const Containers::IConstNamedAttributes& attributes);
    bool OnLocalVariable(const Containers::IConstNamedAttributes& attributes);
    bool OnRepeat(const Containers::IConstNamedAttributes& attributes);
    bool OnRepeatEnd();
    bool OnScript(const Containers::IConstNamedAttributes& attributes);
    bool SetMode(EMode mode) {
        mode_ = mode;
        return true;
    }

    TSkinPlace place_;
    CPlacedLog log_;
    Containers::TNameMap<std::unique_ptr<IStartCommand>> startHandlers_;
    Containers::TNameMap<std::unique_ptr<IEndCommand>> endHandlers_;
    Core::CCharString rootElementName_;
    Containers::CNamedAttributes variables_;
    CSkinFiles files_;
    Core::CCharString currentFile_;
    std::shared_ptr<const std::string> currentFileName_; // for messages
    CPublicState publicState_{*this};

    // The pass.
    bool result_ = true;
    TSkinPlace templateUser_; // whoever uses the template that is being played
    bool isRootSeen_ = false;
    EMode mode_ = EMode::None;
    CDefineParser definitions_;
    CTemplateParser templates_;
    CTemplateParser repeatRecorder_;
    SRepeat repeat_;
    std::unique_ptr<CTemplateParser> contentRecorder_;
    intptr_t contentValue_ = 0;
    std::set<std::string> includedOnce_;
    std::vector<SOpenElement> openElements_;
    std::vector<std::vector<Core::CCharString>> scopes_; // names of local variables
    std::set<std::string> recursiveTemplates_;           // refused until their outermost instance ends

    // What is left of the limits.
    int elementsLeft_ = 0;
    long long textLeft_ = 0;
    int includeDepth_ = 0;
    int aliasDepth_ = 0;
    int ignoredDepth_ = 0; // open elements below one that was beyond the limits
    bool isExceeded_ = false;
};

} // namespace Korvo::SkinEngine
