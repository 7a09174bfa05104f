/*
 * Loads an XML file into memory, runs the Xerces SAX2 parser over it and passes elements and
 * parser messages on to an IXmlFileEvents. ReadXmlFile registers one CSaxHandler for content,
 * errors, entities and declarations; the handler converts names and values to the code page and
 * works out the line where a tag starts. When the events are full or an entity is too long, an
 * exception leaves the parser and becomes a result code. The handler only refers to the events,
 * the parser and the bytes, so all three must last through the parse.
 */
#include "Korvo/SkinEngine/Reader/XmlFile.h"

#include "Korvo/Containers/CNamedAttributes.h"

#include <codepage.h>
#include <nativefile.h>

#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/sax/Locator.hpp>
#include <xercesc/sax/SAXParseException.hpp>
#include <xercesc/sax2/Attributes.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/OutOfMemoryException.hpp>
#include <xercesc/util/PlatformUtils.hpp>
#include <xercesc/util/SecurityManager.hpp>
#include <xercesc/util/XMLString.hpp>
#include <xercesc/util/XMLUni.hpp>

#include <algorithm>
#include <memory>
#include <string>

namespace Korvo::SkinEngine {

namespace {

// A skin's text is some hundred kilobytes; the entities of one are a handful.
constexpr std::size_t MaxFileSize = 16 << 20;
constexpr XMLSize_t MaxEntities = 1000; // that are put in
constexpr XMLSize_t MaxEntityLength = 10000;

// The reader's library is up for as long as this one is loaded. Loading and unloading run one at a time in
// the process, which its own count relies on.
struct SXmlLibrary {
    SXmlLibrary() { xercesc::XMLPlatformUtils::Initialize("en_US"); }
    ~SXmlLibrary() { xercesc::XMLPlatformUtils::Terminate(); }
} library;

// With "?" for what the code page lacks.
std::string ToText(const XMLCh* text) {
    std::string result;
    // A null text gives an empty result.
    for (; text && *text; ++text)
        result += CodePage::FromUnicode(*text).value_or('?');
    return result;
}

bool IsInCodePage(const XMLCh* text) {
    // Stops at the first character that the code page lacks; the text is then not at its end and
    // the answer is false. Null isn't allowed here, unlike in ToText.
    while (*text && CodePage::FromUnicode(*text))
        ++text;
    return !*text;
}

// Nobody sees the names that objects have in a skin.
bool NamesObjects(const std::string& attribute) {
    const auto endsWith = [&attribute](const std::string& end) {
        // The length is compared first, because the unsigned subtraction would wrap for an
        // attribute shorter than the ending.
        return attribute.size() >= end.size() &&
               attribute.compare(attribute.size() - end.size(), end.size(), end) == 0;
    };
    return attribute == "id" || attribute == "from" || attribute == "to" || endsWith("_id") ||
           endsWith("_ids");
}

class CXMLNamedAttributes : public Containers::CNamedAttributes {
public:
    using CNamedAttributes::SetValue;
    // This overload would hide the inherited one for char texts, which it calls itself; the using
    // declaration above keeps that one visible.
    void SetValue(const XMLCh* name, const XMLCh* value) {
        SetValue(ToText(name).c_str(), ToText(value).c_str());
    }
};

// Thrown out of the reader when its events are full.
struct SFull {};

class CSaxHandler : public xercesc::DefaultHandler {
public:
    CSaxHandler(IXmlFileEvents& events, const xercesc::SAX2XMLReader& reader, const std::string& bytes)
        : events_(events), reader_(reader), bytes_(bytes) {}

    // The parser calls this before the first element. The locator belongs to the parser and is
    // good only while it parses.
    void setDocumentLocator(const xercesc::Locator* const locator) override { locator_ = locator; }
    void startElement(const XMLCh* const, const XMLCh* const, const XMLCh* const name,
                      const xercesc::Attributes& attributes) override {
        // An exception is the way out of the running parse; ReadXmlFile catches it and answers
        // Read, as for a file read to its end.
        if (events_.IsFull()) throw SFull();
        CXMLNamedAttributes table;
        const std::string text = ToText(name);
        const bool isAboutSkin = text == "SKIN"; // nobody can change the maker's name, and few look at it
        for (XMLSize_t i = 0; i < attributes.getLength(); ++i) {
            table.SetValue(attributes.getQName(i), attributes.getValue(i));
            const std::string attribute = ToText(attributes.getQName(i));
            // The value is in the table already, with "?" for the missing letters; only the
            // warning is skipped.
            if (isAboutSkin || NamesObjects(attribute) || IsInCodePage(attributes.getValue(i))) continue;
            const std::string message = "'" + attribute + "' has letters that skins can't show";
            events_.OnReaderMessage(IXmlFileEvents::Warning, message.c_str(), GetLineOfTag());
        }
        // The line goes out before the attributes. The table is local, so the receiver must not
        // keep the pointer to it.
        events_.OnElement(text.c_str(), GetLineOfTag());
        events_.OnStartElement(text.c_str(), &table);
    }
    void endElement(const XMLCh* const, const XMLCh* const, const XMLCh* const name) override {
        events_.OnEndElement(ToText(name).c_str());
    }

    void warning(const xercesc::SAXParseException& exception) override {
        Tell(IXmlFileEvents::Warning, exception);
    }
    void error(const xercesc::SAXParseException& exception) override {
        Tell(IXmlFileEvents::Error, exception);
    }
    void fatalError(const xercesc::SAXParseException& exception) override {
        // None of these three handlers throws by itself, so ReadXmlFile can answer Read for a
        // malformed document too; the message is what tells of it.
        Tell(IXmlFileEvents::FatalError, exception);
    }

    void internalEntityDecl(const XMLCh* const, const XMLCh* const value) override {
        // Asked only at the first declaration. A refusal ends the reading in the same way as full
        // events.
        if (!hasEntities_ && !events_.OnEntities()) throw SFull();
        hasEntities_ = true;
        // Measures the declared text, before general entities named in it are put in. A length of
        // 10000 passes; 10001 ends with OutOfMemory.
        if (xercesc::XMLString::stringLen(value) > MaxEntityLength) throw std::bad_alloc(); // it would be one
    }
    xercesc::InputSource* resolveEntity(const XMLCh* const, const XMLCh* const systemId) override {
        events_.OnReaderMessage(IXmlFileEvents::Warning,
                                ("'" + ToText(systemId) + "': external entities are not read.").c_str(),
                                locator_ ? static_cast<int>(locator_->getLineNumber()) : 0);
        // Null would make the parser open the system identifier itself, so it gets an empty
        // source, which it then owns and deletes.
        return new xercesc::MemBufInputSource(nullptr, 0, systemId);
    }

private:
    // Where it starts. The reader stands behind it, perhaps some lines further down.
    int GetLineOfTag() const {
        if (!locator_) return 0;
        const auto line = static_cast<int>(locator_->getLineNumber());
        const auto end = static_cast<std::size_t>(reader_.getSrcOffset());
        // Without a usable offset the parser's own line has to do. The check for 0 also keeps end
        // - 1 below from wrapping.
        if (end == 0 || end > bytes_.size()) return line;
        // XML allows no bare '<' in an attribute value, so the nearest one before the end of a tag
        // is where the tag starts.
        const std::size_t start = bytes_.rfind('<', end - 1);
        if (start == std::string::npos) return line;
        const auto lines = std::count(bytes_.begin() + start, bytes_.begin() + end, '\n');
        return std::max(1, line - static_cast<int>(lines));
    }

    void Tell(IXmlFileEvents::EReaderMessage kind, const xercesc::SAXParseException& exception) {
        events_.OnReaderMessage(kind, ToText(exception.getMessage()).c_str(),
                                static_cast<int>(exception.getLineNumber()));
    }

    IXmlFileEvents& events_;
    const xercesc::SAX2XMLReader& reader_;
    const std::string& bytes_;
    const xercesc::Locator* locator_ = nullptr;
    bool hasEntities_ = false;
};

} // namespace

EXmlFileResult ReadXmlFile(const char* path, IXmlFileEvents& events) {
    const std::optional<std::string> bytes = NativeFile::ReadText(path, MaxFileSize);
    if (!bytes) return EXmlFileResult::NoFile;
    // A receiver that declines the file here gets no elements, and the result is still Read.
    if (!events.OnFile(static_cast<long>(bytes->size()))) return EXmlFileResult::Read;
    try {
        // Declared before the reader, so that it is destroyed after it: the reader keeps only the
        // pointer that setProperty gets.
        xercesc::SecurityManager limits;
        limits.setEntityExpansionLimit(MaxEntities);
        const std::unique_ptr<xercesc::SAX2XMLReader> reader(xercesc::XMLReaderFactory::createXMLReader());
        CSaxHandler handler(events, *reader, *bytes);
        reader->setContentHandler(&handler);
        reader->setErrorHandler(&handler);
        reader->setEntityResolver(&handler);
        // Brings the calls of internalEntityDecl, without which neither OnEntities nor the length
        // limit would take effect.
        reader->setDeclarationHandler(&handler);
        reader->setFeature(xercesc::XMLUni::fgXercesLoadExternalDTD, false);
        // GetLineOfTag needs getSrcOffset, which works only with this feature on.
        reader->setFeature(xercesc::XMLUni::fgXercesCalculateSrcOfs, true);
        reader->setProperty(xercesc::XMLUni::fgXercesSecurityManager, &limits);
        // The source reads straight from the loaded bytes and doesn't take them over, so they must
        // stay unchanged until parse returns.
        reader->parse(xercesc::MemBufInputSource(reinterpret_cast<const XMLByte*>(bytes->data()),
                                                 bytes->size(), "skin"));
        return EXmlFileResult::Read;
    } catch (const SFull&) {
        return EXmlFileResult::Read;
    } catch (const xercesc::OutOfMemoryException&) {
        // Xerces reports failed allocations with a class of its own that doesn't derive from
        // std::bad_alloc, so both need a handler.
        return EXmlFileResult::OutOfMemory;
    } catch (const std::bad_alloc&) {
        return EXmlFileResult::OutOfMemory;
    } catch (...) {
        // Takes whatever else gets out of the parse, exceptions from the receiver's callbacks
        // included, so the caller sees a result code instead.
        return EXmlFileResult::Failed;
    }
}

} // namespace Korvo::SkinEngine
