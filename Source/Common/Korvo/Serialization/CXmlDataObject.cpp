/*
 * Creates, loads and saves whole XML documents. Both loaders drop the old document, bring the text
 * to the code page and let CXmlOutline examine it before the parser sees it; TakeRoot then points
 * the base class at the root element. LoadFile refuses a damaged text and tells why, while
 * LoadFromBuffer cuts it and keeps what comes before. The base class holds a bare pointer into the
 * document, so the two must change together.
 */
#include "Korvo/Serialization/CXmlDataObject.h"

#include "Korvo/Core/CCharString.h"
#include "Korvo/Serialization/XmlOutline.h"

#include <codepage.h>
#include <nativefile.h>
#include <newfile.h>
#include <runtime.h>
#include <tinyxml.h>
#include <windows.h>

#include <algorithm>
#include <cstdio>
#include <string>

namespace Korvo::Serialization {

namespace {

// 256 MiB, or 268435456 bytes.
constexpr std::size_t MaxFileSize = 256L << 20;

struct SCloseFile {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using CFile = std::unique_ptr<std::FILE, SCloseFile>;

// Files from Windows end their lines with CR and LF.
void UnifyLineEnds(std::string& text) {
    // Works in place, as length never gets ahead of i. A lone CR becomes LF too: "a\r\nb\rc" turns
    // into "a\nb\nc".
    std::size_t length = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\r' && i + 1 < text.size() && text[i + 1] == '\n') continue;
        text[length++] = text[i] == '\r' ? '\n' : text[i];
    }
    text.resize(length);
}

// Texts are 8-bit and our documents name no encoding. One that was edited elsewhere may have become UTF-8,
// and says so by a mark at its start or in its declaration; but a mark alone proves nothing, since old
// versions kept it over texts of the code page.
void ConvertToCodePage(std::string& text) {
    const bool hasMark = text.compare(0, 3, "\xEF\xBB\xBF") == 0;
    if (hasMark) text.erase(0, 3);
    // The mark has to be gone by now, or the declaration wouldn't be found at position 0.
    const std::string declaration = text.compare(0, 5, "<?xml") == 0 ? text.substr(0, text.find('>')) : "";
    const bool namesUtf8 =
        declaration.find("UTF-8") != std::string::npos || declaration.find("utf-8") != std::string::npos;
    if (!hasMark && !namesUtf8) return;
    // If the conversion gives nothing, the text goes on as it is, only without its mark.
    if (auto converted = CodePage::FromUtf8(text)) text = std::move(*converted);
}

std::string DescribeFault(const CXmlOutline& outline, const char* text) {
    const auto getLine = [text](const char* place) { return std::count(text, place, '\n') + 1; };
    if (!outline.isSafe) return "too many elements inside each other, or too long ones.";
    if (outline.fault)
        return "line " + std::to_string(getLine(outline.fault)) + ": broken reference to a character.";
    TiXmlDocument document; // this time with rows
    document.SetTabSize(1);
    document.Parse(outline.body, nullptr, TIXML_ENCODING_LEGACY);
    if (!document.Error()) return "there are no elements.";
    return "line " + std::to_string(getLine(outline.body) + std::max(document.ErrorRow(), 1) - 1) + ": " +
           document.ErrorDesc();
}

} // namespace

CXmlDataObject::CXmlDataObject(const char* rootName) {
    document_->LinkEndChild(new TiXmlDeclaration("", "", ""));
    document_->LinkEndChild(new TiXmlElement(rootName));
    TakeRoot();
}

void CXmlDataObject::Forget() {
    // The pointer goes first, since the element is deleted with its document.
    SetElement(nullptr);
    ForgetDocument();
}

bool CXmlDataObject::TakeRoot() {
    SetElement(document_->FirstChildElement());
    return document_->FirstChildElement();
}

const char* CXmlDataObject::GetRootName() const {
    const TiXmlElement* root = document_->FirstChildElement();
    return root ? root->Value() : "";
}

bool CXmlDataObject::Parse(const CXmlOutline& outline) {
    // Parse adds to what the document holds, so the two calls build one document. An empty
    // declaration is skipped because the parser reports an empty text as an error.
    if (outline.declaration != outline.body) {
        const std::string declaration(outline.declaration, outline.body);
        document_->Parse(declaration.c_str(), nullptr, TIXML_ENCODING_LEGACY);
        if (document_->Error()) return false;
    }
    // Taken for UTF-8, an accented letter at the end of a text would swallow the tag behind it.
    document_->Parse(outline.body, nullptr, TIXML_ENCODING_LEGACY);
    return !document_->Error();
}

bool CXmlDataObject::LoadFile(const char* path) {
    Forget();
    fileFault_.clear();
    std::optional<std::string> text = NativeFile::ReadText(path, MaxFileSize);
    if (!text) {
        fileFault_ = "the file can't be read.";
        return false;
    }
    UnifyLineEnds(*text);
    ConvertToCodePage(*text);
    // The outline points into the text, so whatever changes its length has to be done before.
    const CXmlOutline outline(text->c_str());
    if (outline.isSafe && !outline.fault && Parse(outline) && TakeRoot()) return true;
    fileFault_ = DescribeFault(outline, text->c_str());
    // A failed parse may have left some elements behind.
    Forget();
    return false;
}

bool CXmlDataObject::LoadFromBuffer(const char* bytes, int length) {
    Forget();
    if (!bytes || length <= 0) return false;
    std::string text(bytes, length);
    ConvertToCodePage(text);
    const CXmlOutline outline(text.c_str());
    if (!outline.isSafe || !outline.rootEnd) return false;
    // Ends the text at the damage or behind the root, whichever comes first: with the root's end
    // at 500 and a fault at 120, it is cut at 120. Overwriting one character doesn't move the
    // text, so the outline's pointers stay valid.
    text[(outline.fault ? std::min(outline.fault, outline.rootEnd) : outline.rootEnd) - text.c_str()] = 0;
    // The result is ignored on purpose: a text that was cut inside the root ends in an error, but
    // the elements before it are in the document.
    Parse(outline);
    return TakeRoot();
}

bool CXmlDataObject::SaveFile(const char* path) const {
    NewFile target(NativeFile::GetNativePath(path));
    CFile file(target.GetError() ? nullptr : std::fopen(target.GetPath().c_str(), "wb"));
    if (!file) return false;
    // The order matters: fflush hands the buffered bytes to the system, and _commit then has them
    // written to the disk.
    const bool isSaved = document_->SaveFile(file.get()) && std::fflush(file.get()) == 0 &&
                         !std::ferror(file.get()) && _commit(_fileno(file.get())) == 0;
    // The file is closed whether or not the writing worked, and before Finish, which runs only if
    // everything succeeded. release keeps CFile from closing it again.
    return std::fclose(file.release()) == 0 && isSaved && target.Finish();
}

bool CXmlDataObject::SaveToString(char*& text) const {
    TiXmlPrinter printer;
    printer.SetStreamPrinting();
    for (const TiXmlNode* node = document_->FirstChild(); node; node = node->NextSibling()) {
        node->Accept(&printer);
        // Nodes behind the root element are left out.
        if (node->ToElement()) break;
    }
    text = Core::DuplicateText(printer.CStr());
    return true;
}

} // namespace Korvo::Serialization
