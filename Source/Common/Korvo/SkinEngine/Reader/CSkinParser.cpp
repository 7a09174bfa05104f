/*
 * Decides for each element that arrives, from the XML reader or from a template or repeat being
 * played, whether it is recorded, defined, renamed, expanded or handed to its registered handler.
 * OnStartElement checks the limits and StartElement makes the choice, which goes onto the stack
 * openElements_; OnEndElement pops it and finishes just that. The preprocessor's elements are
 * ordinary handlers that change shared state, such as mode_, repeat_ and variables_, and so decide
 * what happens to the elements after them. Failures gather in result_ while the pass goes on, and
 * StartPass and EndPass reset the state around it.
 */
#include "Korvo/SkinEngine/Reader/CSkinParser.h"

#include "Korvo/Core/CStringTokenIterator.h"
#include "Korvo/Core/TCommand.h"
#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/Serialization/TSerializableNamedValue.h"
#include "Korvo/SkinEngine/Formula/CConstantFormulaBuilder.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

#include <nativefile.h>

#include <utility>

namespace Korvo::SkinEngine {

namespace {

// Large skins have some ten thousand elements, thirty levels deep.
constexpr int MaxElements = 200000;
// Compared with openElements_, so elements that templates and included files have open count as
// well.
constexpr std::size_t MaxDepth = 1000;
// The sizes of opened files are taken from the same budget, in OnFile.
constexpr long long MaxText = 64LL << 20; // of attributes, with what variables put into them
constexpr int MaxIncludeDepth = 64;
// With 200000 elements to spend, 999 empty files pass and the 1000th leaves 0, which fails.
constexpr int ElementsPerFile = 200; // what a file costs besides its content
constexpr int ElementsForEntities = 5000;
constexpr int MaxAliasDepth = 64;
constexpr int MaxTemplateNesting = 256;

// Takes ownership of what the builder returns. Callers treat null as an invalid formula.
std::unique_ptr<Math::IConstant> BuildConstant(const char* formula) {
    CConstantFormulaBuilder builder;
    return std::unique_ptr<Math::IConstant>(builder.BuildFromText(formula));
}

} // namespace

// log_ is declared before definitions_, templates_ and repeatRecorder_, which get its address
// while they are constructed. Keep that order in the class.
CSkinParser::CSkinParser(Core::IMessageLog* log)
    : log_(place_, log),
      definitions_(&log_),
      templates_("TEMPLATE", "TEMPLATE_INNER_CONTENT", &log_),
      repeatRecorder_("REPEAT", nullptr, &log_) {
    // The budgets are 0 until this call, so without it a parser that plays content before its
    // first ParseFile would refuse every element.
    StartPass();
    RegisterPreprocessorElements();
}

CSkinParser::~CSkinParser() = default;

// Replacing a handler deletes the old command, so a handler must not replace itself while it is
// being executed.
bool CSkinParser::RegisterStartHandler(const char* name, IStartCommand* command) {
    std::unique_ptr<IStartCommand> owned(command);
    if (!name) return false;
    startHandlers_[name] = std::move(owned);
    return true;
}

bool CSkinParser::RegisterEndHandler(const char* name, IEndCommand* command) {
    std::unique_ptr<IEndCommand> owned(command);
    if (!name) return false;
    endHandlers_[name] = std::move(owned);
    return true;
}

// This drops the preprocessor's handlers too. Until they are registered again, INCLUDE or TEMPLATE
// would be skipped as unknown tags, and their names would be free for definitions.
void CSkinParser::ClearElementHandlers() {
    startHandlers_.clear();
    endHandlers_.clear();
}

// Names with just an end handler are left out; those of the preprocessor are included while
// registered.
std::vector<std::string> CSkinParser::GetElementNames() const {
    std::vector<std::string> names;
    for (const auto& handler : startHandlers_)
        names.emplace_back(handler.first);
    return names;
}

void CSkinParser::RegisterOwn(const char* name,
                              bool (CSkinParser::*start)(const Containers::IConstNamedAttributes&),
                              bool (CSkinParser::*end)()) {
    RegisterStartHandler(
        name, new Core::TArgReturnCommand<CSkinParser, bool, const Containers::IConstNamedAttributes&>(
                  this, start));
    if (end) RegisterEndHandler(name, new Core::TReturnCommand<CSkinParser, bool>(this, end));
}

void CSkinParser::RegisterPreprocessorElements() {
    RegisterOwn("INCLUDE", &CSkinParser::OnInclude);
    RegisterOwn("INCLUDE_ONCE", &CSkinParser::OnIncludeOnce);
    // The start handler merely sets mode_; the children are then interpreted by StartElement until
    // the end handler sets the mode back.
    RegisterOwn("DEFINE", &CSkinParser::OnDefine, &CSkinParser::OnModeEnd);
    RegisterOwn("UNDEFINE", &CSkinParser::OnUndefine, &CSkinParser::OnModeEnd);
    RegisterOwn("TEMPLATE", &CSkinParser::OnTemplate, &CSkinParser::OnTemplateEnd);
    RegisterOwn("VARIABLE", &CSkinParser::OnVariable);
    RegisterOwn("LOCAL_VARIABLE", &CSkinParser::OnLocalVariable);
    RegisterOwn("REPEAT", &CSkinParser::OnRepeat, &CSkinParser::OnRepeatEnd);
    RegisterOwn("SCRIPT", &CSkinParser::OnScript);
}

// Elements.

bool CSkinParser::Exceed(const char* what) {
    // Later elements run into the same limit again, so just the first one is logged.
    if (!isExceeded_) Log(0, "This file is too large for a skin: " + std::string(what));
    isExceeded_ = true;
    // Assigns and returns false, so that callers can fail the pass and themselves with one return.
    return result_ = false;
}

bool CSkinParser::OnStartElement(const char* name, Containers::INamedAttributes* attributes) {
    bool result = false;
    if (ignoredDepth_ > 0)
        ++ignoredDepth_;
    else if (isExceeded_ || elementsLeft_ <= 0 || openElements_.size() >= MaxDepth) {
        // When another limit was exceeded before, this text is not logged, so it need not fit that
        // case.
        Exceed(elementsLeft_ <= 0 ? "too many elements" : "too many elements inside each other");
        // The element itself counts as 1 and is not pushed. Starts below it add 1 and ends take 1
        // away, so at 0 the ends match openElements_ again.
        ignoredDepth_ = 1;
    } else {
        // An alias comes through here again under its base name, so each step of a chain of
        // definitions costs one more element.
        --elementsLeft_;
        result = StartElement(name, *attributes);
    }
    result_ = result_ && result;
    return result;
}

// Every branch pushes exactly one open element, itself or through a repeated call for the element behind an
// alias.
bool CSkinParser::StartElement(const char* name, Containers::INamedAttributes& attributes) {
    // Recording for a repeat comes first, so definitions, templates and inner repeats in the body
    // are kept as written. Their variables are filled in when the body is played, which lets them
    // use the index of each iteration.
    if (repeat_.isRecording) {
        Record(repeatRecorder_, name, attributes);
        return true;
    }
    if (mode_ == EMode::Define) return StartDefinition(name, attributes);
    if (mode_ == EMode::Template) {
        Record(templates_, name, attributes);
        return true;
    }
    if (mode_ == EMode::Undefine) {
        Push(SOpenElement::Definition, name);
        definitions_.Undefine(name);
        return true;
    }
    if (IsRootRefused(name)) {
        // The children of a refused element are still handled; it takes ignoredDepth_ to skip a
        // whole subtree.
        Push(SOpenElement::Refused, name);
        return false;
    }
    // Resolved before the variables are substituted, so a chain of aliases is substituted and
    // charged once, at its last name.
    if (const char* baseType = definitions_.Resolve(name, attributes))
        return StartAlias(baseType, name, attributes);
    if (!SubstituteVariables(attributes)) {
        Push(SOpenElement::Refused, name);
        return false;
    }
    // Templates are looked up before handlers, so a template takes over an element of the same
    // name.
    if (IParsedTemplate* recorded = templates_.GetTemplatesMap().Find(name))
        return StartTemplateInstance(name, *recorded, attributes);
    // By now aliases, variables and templates have been worked into the element. The recording
    // must not depend on them, because PlayContent hides the surrounding ones. Other preprocessor
    // elements, such as INCLUDE, are recorded and run when the content is played.
    if (contentRecorder_) {
        Record(*contentRecorder_, name, attributes);
        return true;
    }

    // The entry and its scope must exist before the handler runs: an include handler plays further
    // elements on top of them, and OnLocalVariable counts on this scope being the innermost.
    Push(SOpenElement::Handled, name);
    OpenScope();
    const auto handler = startHandlers_.find(name);
    if (handler != startHandlers_.end()) return handler->second->Execute(attributes);
    Log(2, "Skipping '" + std::string(name) + "': unknown tag" + DescribePlace(place_));
    return true;
}

bool CSkinParser::OnEndElement(const char*) {
    if (ignoredDepth_ > 0) {
        --ignoredDepth_;
        return true;
    }
    if (openElements_.empty()) return true;
    // Moved out and popped first, since the code below may play more elements, which push and pop
    // entries of their own.
    SOpenElement element = std::move(openElements_.back());
    openElements_.pop_back();
    // The last child has moved the place; messages from the end handler should name the element
    // itself.
    place_ = element.place;
    bool result = true;
    switch (element.kind) {
    case SOpenElement::Refused:
    case SOpenElement::Definition:
        break;
    case SOpenElement::Recorded:
        element.recorder->RecordEnd(element.name);
        break;
    case SOpenElement::Template:
        // No instance means that the template was refused or had already finished at its start, so
        // there is no scope left to close.
        if (!element.instance) break;
        // The rest of the template is played with its user as the origin of mistakes; the second
        // swap puts the outer user back.
        std::swap(templateUser_, element.place);
        element.instance->Continue();
        std::swap(templateUser_, element.place);
        CloseScope();
        EndRecursion(element.name);
        break;
    case SOpenElement::Handled:
        const auto handler = endHandlers_.find(element.name);
        // Runs before the scope closes, so an end handler still sees the local variables that the
        // element's children declared.
        if (handler != endHandlers_.end()) result = handler->second->Execute();
        CloseScope();
        break;
    }
    result_ = result_ && result;
    return result;
}

void CSkinParser::Record(CTemplateParser& recorder, const char* name,
                         const Containers::IConstNamedAttributes& attributes) {
    Push(SOpenElement::Recorded, name);
    openElements_.back().recorder = &recorder;
    recorder.RecordStart(name, attributes);
    recorder.SetPlace(place_);
}

bool CSkinParser::StartDefinition(const char* name, Containers::INamedAttributes& attributes) {
    Push(SOpenElement::Definition, name);
    // Whatever has a start handler at this moment is reserved, including the preprocessor's
    // elements.
    if (startHandlers_.count(name)) {
        Log(0, std::string(name) +
                   ": you cannot redefine reserved elements. Please choose another name for your definition");
        return false;
    }
    // Substituted when defined, so the definition keeps the values the variables have now, even if
    // they change before it is used.
    if (!SubstituteVariables(attributes)) return false;
    definitions_.Define(name, attributes);
    return true;
}

bool CSkinParser::StartAlias(const char* baseType, const char* name,
                             Containers::INamedAttributes& attributes) {
    // A defined as B and B as A would go round forever; the 65th step is refused. Aliases inside a
    // template that an alias leads to count too, as they are played before the outer call returns.
    if (aliasDepth_ >= MaxAliasDepth) {
        Log(0, std::string(name) + ": this definition is based on itself.");
        Push(SOpenElement::Refused, name);
        return false;
    }
    const Core::CCharString base(baseType); // the definition may change on the way
    ++aliasDepth_;
    // If this call goes beyond a limit, ignoredDepth_ stands in for the open element, so the end
    // tag still finds its match.
    const bool result = OnStartElement(base, &attributes);
    --aliasDepth_;
    return result;
}

bool CSkinParser::StartTemplateInstance(const char* name, IParsedTemplate& recorded,
                                        const Containers::IConstNamedAttributes& attributes) {
    // A template that uses itself twice would otherwise be refused 2^256 times.
    const bool isRecursive = recursiveTemplates_.count(name) != 0;
    if (isRecursive || recorded.GetNestingCount() >= MaxTemplateNesting) {
        if (!isRecursive)
            Log(1, "Recursion detected: '" + std::string(name) +
                       " has been recursively instantiated more than 256 times.");
        recursiveTemplates_.insert(name);
        // Pushed without an instance, so that the end of the element has something to pop but
        // nothing to continue.
        Push(SOpenElement::Template, name);
        return false;
    }
    // Holds the local variables that the template declares. It stays open over the user's children
    // if the template waits for them.
    OpenScope();
    const TSkinPlace user = place_, outerUser = std::exchange(templateUser_, user);
    std::unique_ptr<IParsedTemplateInstance> instance(recorded.Instantiate(attributes, this));
    templateUser_ = outerUser;
    // Playing the template moved place_, and Push below stores it as the user's place.
    place_ = user;
    if (!instance) CloseScope();
    EndRecursion(name);
    // Pushed after the template has played up to its inner content. If it left BOX open there, BOX
    // lies below this entry: the end pops this one first, and then Continue can close BOX.
    Push(SOpenElement::Template, name);
    openElements_.back().instance = std::move(instance);
    return true;
}

void CSkinParser::EndRecursion(const char* name) {
    const IParsedTemplate* recorded = templates_.GetTemplatesMap().Find(name);
    if (!recorded || recorded->GetNestingCount() == 0) recursiveTemplates_.erase(name);
}

bool CSkinParser::IsRootRefused(const char* name) {
    if (rootElementName_ == "") return false;
    if (isRootSeen_ && rootElementName_ == name) {
        Log(0, "Invalid file: '" + std::string(rootElementName_) + "' is reserved for root element");
        return true;
    }
    if (!isRootSeen_ && rootElementName_ != name) {
        // Set even for a wrong root, so that its children are not tested as roots as well. With
        // MODEL expected, SKIN at the top is refused, and a MODEL inside it is then refused as
        // reserved.
        isRootSeen_ = true;
        Log(0, "Invalid file: root element must be '" + std::string(rootElementName_) + "'");
        return true;
    }
    isRootSeen_ = true;
    return false;
}

bool CSkinParser::SubstituteVariables(Containers::INamedAttributes& attributes) {
    // Lengths are taken after the substitution, because variables built from other variables can
    // double at each step: from one byte, about 25 doublings use up the 64 MB.
    SubstituteVariablesInAttributes(variables_, attributes);
    const std::unique_ptr<Containers::IConstValueIterator<const char*>> values(
        attributes.CreateValuesIterator());
    for (values->First(); !values->IsEnd(); values->Next())
        textLeft_ -= static_cast<long long>(std::strlen(values->GetValue()));
    return textLeft_ >= 0 || Exceed("too much text");
}

void CSkinParser::CloseScope() {
    if (scopes_.empty()) return;
    // Names are removed, not restored to earlier values; OnLocalVariable lists just those that did
    // not exist before.
    for (const Core::CCharString& name : scopes_.back())
        variables_.Remove(name);
    scopes_.pop_back();
}

void CSkinParser::StartRecording(intptr_t value) {
    // A recording that already runs goes on with its own value; the second request changes
    // nothing.
    if (contentRecorder_) return;
    contentRecorder_ = std::make_unique<CTemplateParser>(nullptr, nullptr, nullptr);
    contentValue_ = value;
    Containers::CNamedAttributes attributes;
    attributes.SetValue("id", "RecordedContent");
    contentRecorder_->StartTemplate(attributes);
}

IParsedTemplate* CSkinParser::EndRecording(intptr_t* value) {
    if (value) *value = contentRecorder_ ? contentValue_ : 0;
    if (!contentRecorder_) return nullptr;
    contentRecorder_->EndTemplate();
    // Detached before the recorder is deleted, so that the template outlives it and passes to the
    // caller.
    IParsedTemplate* content = contentRecorder_->GetTemplatesMap().Detach("RecordedContent");
    contentRecorder_.reset();
    contentValue_ = 0;
    return content;
}

// Open elements, limits and result_ stay shared, so the content is charged to the running pass and
// can fail it.
void CSkinParser::PlayContent(IParsedTemplate& content, const Containers::IConstNamedAttributes& parameters) {
    const CItemLimits limits;
    // Checked before anything is swapped out, so the early return has nothing to put back.
    if (CItemLimits::GetItemsLeft() == 0) {
        Exceed("too many collections inside each other");
        return;
    }
    const Containers::CNamedAttributes variables = std::exchange(variables_, {});
    const CDefineParser definitions = std::exchange(definitions_, CDefineParser(&log_));
    std::set<std::string> includedOnce = std::exchange(includedOnce_, {});
    CTemplateParser templates("TEMPLATE", "TEMPLATE_INNER_CONTENT", &log_);
    // Swapped rather than copied, because suspended instances point into the templates of the
    // surrounding pass.
    templates_.SwapTemplates(templates);
    const TSkinPlace user = std::exchange(templateUser_, nullptr); // the recorded places have theirs
    OpenScope();
    delete content.Instantiate(parameters, this);
    // Must come before variables_ is restored, or it would remove surrounding variables that share
    // a name with the content's local ones.
    CloseScope();
    templateUser_ = user;
    templates_.SwapTemplates(templates);
    includedOnce_ = std::move(includedOnce);
    definitions_ = definitions;
    variables_ = variables;
}

// Files.

void CSkinParser::StartPass() {
    // Suspended instances point into the templates.
    openElements_.clear();
    scopes_.clear();
    recursiveTemplates_.clear();
    contentRecorder_.reset();
    contentValue_ = 0;
    repeatRecorder_.Reset();
    repeat_ = SRepeat();
    includedOnce_.clear();
    isRootSeen_ = false;
    mode_ = EMode::None;
    templateUser_ = nullptr;
    result_ = true;
    elementsLeft_ = MaxElements;
    textLeft_ = MaxText;
    // includeDepth_ and aliasDepth_ are not reset, as the function that raises each of them also
    // lowers it again.
    ignoredDepth_ = 0;
    isExceeded_ = false;
}

void CSkinParser::EndPass() {
    const bool result = result_;
    // Comes before templates_.Reset, since it drops the suspended instances that point into the
    // templates.
    StartPass();
    result_ = result;
    // These are cleared here and not in StartPass, which would wipe the variables a client sets
    // before ParseFile.
    definitions_.Reset();
    templates_.Reset();
    variables_.Clear();
    files_.SetRootFolder("");
    place_ = nullptr;
}

bool CSkinParser::ParseFile(const char* path) {
    StartPass();
    Core::CCharString normalized(path), folder;
    normalized.NormalizePath();
    folder.Attach(normalized.GetDirectory());
    files_.SetRootFolder(folder);
    const bool result = ParseXmlFile(path);
    EndPass();
    return result;
}

bool CSkinParser::ParseXmlFile(const char* path) {
    const std::string shownPath = NativeFile::GetShownPath(path);
    if (!FileExists(path)) {
        Log(0, shownPath + ": file does not exist");
        return false;
    }
    if (includeDepth_ >= MaxIncludeDepth) {
        Log(0, shownPath + ": too many files include each other");
        return false;
    }
    const Core::CCharString includingFile(currentFile_);
    const auto includingFileName = currentFileName_;
    const TSkinPlace includingElement = place_;
    // This is 0 for the outermost file: what that leaves open is dropped by EndPass, without
    // calling end handlers.
    const std::size_t includingElements = openElements_.size();
    currentFile_ = path;
    currentFile_.NormalizePath();
    Core::CCharString fileName(currentFile_);
    fileName.MakeRelativePath(files_.GetRootFolder());
    // A new string for each file, because places made earlier share the old one and must keep
    // their file's name.
    currentFileName_ = std::make_shared<std::string>(NativeFile::GetShownPath(fileName));
    ++includeDepth_;
    const EXmlFileResult result = ReadXmlFile(path, *this);
    --includeDepth_;
    // What a broken file leaves open would take in the rest of the file that includes it.
    while (includingElements > 0 && openElements_.size() > includingElements)
        OnEndElement("");
    if (result == EXmlFileResult::NoFile) Log(0, shownPath + ": this is no skin file");
    if (result == EXmlFileResult::OutOfMemory) Log(0, "Out of memory");
    if (result == EXmlFileResult::Failed) Log(0, "Internal error");
    currentFile_ = includingFile;
    currentFileName_ = includingFileName;
    place_ = includingElement;
    // result_ belongs to the whole pass, so an include also answers false when something before it
    // has failed.
    return result == EXmlFileResult::Read && result_;
}

// A file that includes itself twice would otherwise be read 2^64 times.
bool CSkinParser::OnFile(long size) {
    elementsLeft_ -= ElementsPerFile;
    textLeft_ -= size;
    if (elementsLeft_ > 0 && textLeft_ >= 0) return true;
    return Exceed("too many files");
}

bool CSkinParser::OnEntities() {
    elementsLeft_ -= ElementsForEntities;
    return elementsLeft_ > 0 || Exceed("too many files with entities");
}

void CSkinParser::OnElement(const char* name, int line) {
    place_ = std::make_shared<SSkinPlace>(SSkinPlace{name, currentFileName_, line, nullptr});
}

// A template may get its mistakes from whoever uses it.
void CSkinParser::OnPlace(const TSkinPlace& place) {
    // The recorded place is shared by all uses of the template, so a copy gets the user instead of
    // the original being changed.
    place_ = place;
    if (!place || !templateUser_) return;
    place_ =
        std::make_shared<SSkinPlace>(SSkinPlace{place->element, place->file, place->line, templateUser_});
}

// Needs currentFileName_, which ParseXmlFile sets before it reads. The kind is the index into
// starts, so a new kind needs an entry there.
void CSkinParser::OnReaderMessage(EReaderMessage kind, const char* text, int line) {
    const std::string number = std::to_string(line) + ": ";
    const TSkinPlace element = std::exchange(place_, nullptr); // the last one; the fault lies elsewhere
    const char* const starts[] = {"", "line ", "Fatal error line "};
    Log(kind == Warning ? 1 : 0, starts[kind] + number + text + " (" + *currentFileName_ + ")");
    place_ = element;
    if (kind != Warning) result_ = false;
}

bool CSkinParser::CPublicState::Serialize(Serialization::IWriteDataStream& stream) const {
    // Written before the && below, so that a failure here does not keep the second string from
    // being written.
    const bool hasFolder = stream.WriteString("rootFilePath", parser_.files_.GetRootFolder());
    return stream.WriteString("currentFile", parser_.currentFile_) && hasFolder;
}

bool CSkinParser::CPublicState::DeSerialize(const Serialization::IReadDataStream& stream) {
    Core::CCharString folder;
    const bool hasFolder = Serialization::ReadText(stream, "rootFilePath", folder);
    if (hasFolder) parser_.files_.SetRootFolder(folder);
    return Serialization::ReadText(stream, "currentFile", parser_.currentFile_) && hasFolder;
}

// The preprocessor's elements.

bool CSkinParser::Include(const char* element, const Containers::IConstNamedAttributes& attributes,
                          bool once) {
    const char* file = attributes.GetValue("file");
    if (!file || !*file) {
        Log(0, std::string(element) + ": missing file attribute.");
        return false;
    }
    // Relative to the folder of the outermost file, also for nested includes: if main.xml includes
    // sub\b.xml, a file="c.xml" in there means the c.xml beside main.xml.
    const std::unique_ptr<char[]> path(JoinPath(GetRootFolder(), file));
    if (!files_.IsReadable(path.get())) {
        Log(0, std::string(file) + ": skins can't read hidden files");
        return false;
    }
    // The path is entered before the file is read, so a file that includes itself this way stops
    // at once. INCLUDE does not enter its paths, so a later INCLUDE_ONCE of the same file still
    // reads it.
    return (once && !includedOnce_.insert(path.get()).second) || ParseXmlFile(path.get());
}

bool CSkinParser::OnInclude(const Containers::IConstNamedAttributes& attributes) {
    return Include("INCLUDE", attributes, false);
}

bool CSkinParser::OnIncludeOnce(const Containers::IConstNamedAttributes& attributes) {
    return Include("INCLUDE_ONCE", attributes, true);
}

bool CSkinParser::OnTemplate(const Containers::IConstNamedAttributes& attributes) {
    // Set even if StartTemplate refuses the attributes; otherwise the template's body would be
    // handled as ordinary elements.
    SetMode(EMode::Template);
    return templates_.StartTemplate(attributes);
}

bool CSkinParser::OnTemplateEnd() {
    templates_.EndTemplate();
    return SetMode(EMode::None);
}

bool CSkinParser::OnVariable(const Containers::IConstNamedAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) {
        Log(0, "mandatory id for VARIABLE attribute empty or missing");
        return false;
    }
    if (!AttributeEquals(attributes, "override", "true") && variables_.GetValue(id))
        Log(1, std::string(id) + " variable already in use. New definition will overwrite previous one.");
    // A formula takes precedence over a value. Variables inside it have been substituted already,
    // and its result is stored as text.
    const char* formula = attributes.GetValue("formula");
    if (!formula) {
        variables_.SetValue(id, attributes.GetValue("value"));
        return true;
    }
    const std::unique_ptr<Math::IConstant> constant = BuildConstant(formula);
    if (!constant) {
        Log(0, std::string(id) + ":'" + formula + "' is an invalid formula.");
        return false;
    }
    Core::CCharString value;
    FormatFormulaValue(constant->GetValue(), value);
    variables_.SetValue(id, value);
    return true;
}

bool CSkinParser::OnLocalVariable(const Containers::IConstNamedAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    // Asked before OnVariable sets the value. A name that already exists is overwritten and stays
    // when the scope closes.
    const bool isNew = id && *id && !variables_.GetValue(id);
    const bool result = OnVariable(attributes);
    // The innermost scope is that of this element itself.
    if (isNew && scopes_.size() > 1) scopes_[scopes_.size() - 2].push_back(id);
    return result;
}

bool CSkinParser::EvaluateFormulaAttribute(const Containers::IConstNamedAttributes& attributes,
                                           const char* name, int& value) {
    const char* text = attributes.GetValue(name);
    if (!text) text = "";
    value = 0;
    // A plain number is consumed whole: "12" gives 2 of 2 characters. Of "12*2" just a part is, so
    // it goes to the formula builder.
    if (ParseLongPrefix(text, value) == static_cast<int>(std::strlen(text))) return true;
    const std::unique_ptr<Math::IConstant> constant = BuildConstant(text);
    if (constant) {
        value = Core::TruncateToInt(constant->GetValue());
        return true;
    }
    // The failed attempt to read a number may have left its leading digits here.
    value = 0;
    Log(0, "Line " + std::to_string(place_ ? place_->line : 0) + ":'" + text + "' is an invalid formula.");
    return false;
}

bool CSkinParser::OnRepeat(const Containers::IConstNamedAttributes& attributes) {
    SRepeat repeat;
    const bool hasCount = EvaluateFormulaAttribute(attributes, "count", repeat.count);
    const bool hasStart = EvaluateFormulaAttribute(attributes, "start", repeat.start);
    const char* indexList = attributes.GetValue("index_list");
    if (indexList && attributes.GetValue("count"))
        Log(1, "REPEAT: index_list attribute overrides count attribute");
    const char* indexName = attributes.GetValue("index_name");
    repeat.indexList = indexList;
    repeat.indexName = indexName ? indexName : "index";
    // Recording starts even after a bad count or start, so that the body is not handled as if
    // there were no REPEAT.
    repeat.isRecording = true;
    repeat_ = repeat;
    Containers::CNamedAttributes id;
    id.SetValue("id", "RepeatTemplate");
    repeatRecorder_.StartTemplate(id);
    return hasCount && hasStart;
}

bool CSkinParser::OnRepeatEnd() {
    // Repeats inside the body use the same state while it is played.
    repeatRecorder_.EndTemplate();
    const std::unique_ptr<IParsedTemplate> body(repeatRecorder_.GetTemplatesMap().Detach("RepeatTemplate"));
    const SRepeat repeat = repeat_;
    repeatRecorder_.Reset();
    // Ends the recording; otherwise the elements played below would be recorded again instead of
    // handled.
    repeat_ = SRepeat();
    const auto* nodes = dynamic_cast<const CTemplateNode*>(body.get());
    if (!nodes || nodes->GetChildren().empty()) return true;

    const auto play = [&](const char* index) {
        Containers::CNamedAttributes parameters;
        parameters.SetValue(repeat.indexName, index);
        // Each iteration gets a scope of its own, so a local variable of one does not reach the
        // next.
        OpenScope();
        const std::unique_ptr<IParsedTemplateInstance> complete(body->Instantiate(parameters, this));
        CloseScope();
    };
    if (repeat.indexList == "") {
        // A start of 5 and a count of 3 play 5, 6 and 7; a count of 0 or less plays nothing. The
        // sum is a long long, so it can pass the range of int, and an exceeded limit ends a huge
        // count early.
        for (long long i = 0; i < repeat.count && !isExceeded_; ++i)
            play(std::to_string(repeat.start + i).c_str());
    } else {
        Core::CStringTokenIterator index(repeat.indexList, ';');
        for (index.First(); !index.IsEnd() && !isExceeded_; index.Next())
            play(index);
    }
    return true;
}

bool CSkinParser::OnScript(const Containers::IConstNamedAttributes& attributes) {
    // Whether src is present decides, even if it is empty: with it the script is skipped with a
    // warning, without it the pass fails.
    const bool hasSource = attributes.GetValue("src");
    if (hasSource)
        Log(1, "SCRIPT: current engine does not supports scripts.");
    else
        Log(0, "SCRIPT: missing mandatory src attribute.");
    return hasSource;
}

} // namespace Korvo::SkinEngine
