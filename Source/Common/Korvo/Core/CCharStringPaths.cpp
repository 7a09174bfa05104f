// The path operations of CCharString. Only the backslash separates, but for NormalizePath, which brings every
// path into that form.
#include "Korvo/Core/CCharString.h"

#include <string>

namespace Korvo::Core {

namespace {

constexpr char Separator = '\\';

std::string ToStdString(const CCharString& text) { return std::string(static_cast<const char*>(text)); }

char* ToNewText(const std::string& text) { return DuplicateText(text.c_str()); }

// Behind the last separator.
std::string FileNameOf(const CCharString& path) {
    const std::string text = ToStdString(path);
    return text.substr(text.rfind(Separator) + 1); // npos + 1 is 0
}

} // namespace

bool CCharString::IsAbsolutePath() const {
    const char* text = *this;
    if (GetLength() > 2 && text[0] == Separator && text[1] == Separator) return true;
    return GetLength() > 3 && text[1] == ':' && (text[2] == Separator || text[2] == '/');
}

void CCharString::AppendPathComponent(const char* component) {
    const std::string copy(component ? component : "");
    if (GetLength() > 0 && GetData()[GetLength() - 1] != Separator) Append("\\", false);
    Append(copy.c_str(), false);
}

char* CCharString::GetFileName() const { return ToNewText(FileNameOf(*this)); }

char* CCharString::GetDirectory() const {
    const std::string text = ToStdString(*this);
    return ToNewText(text.substr(0, text.rfind(Separator) + 1));
}

char* CCharString::GetExtension() const {
    const std::string text = ToStdString(*this);
    const std::size_t dot = text.rfind('.');
    return ToNewText(dot == std::string::npos ? "" : text.substr(dot));
}

char* CCharString::GetFileTitle() const {
    const std::string name = FileNameOf(*this);
    return ToNewText(name.substr(0, name.rfind('.')));
}

void CCharString::InsertBeforeExtension(const char* text) {
    const int dot = ReverseFind('.', -1);
    if (dot >= 0) Insert(text, dot);
}

void CCharString::NormalizePath() {
    Replace("/", "\\");
    const std::string text = ToStdString(*this);
    std::size_t separator = text.find(Separator);
    if (separator == std::string::npos) return;
    if (separator == 0 && text.size() > 1 && text[1] == Separator) separator = 1; // a network path keeps both
    std::string result = text.substr(0, separator + 1);
    for (std::size_t next; (next = text.find(Separator, separator + 1)) != std::string::npos;
         separator = next)
        if (next > separator + 1) result.append(text, separator + 1, next - separator);
    result.append(text, separator + 1, std::string::npos);
    Assign(result.c_str(), true);
}

bool CCharString::MakeRelativePath(const char* baseFolder) {
    CCharString base(baseFolder);
    base.Append("\\", false);
    base.MakeLower();
    base.NormalizePath();
    NormalizePath();
    CCharString lower(*this);
    lower.MakeLower();
    if (std::strncmp(lower, base, base.GetLength()) != 0) return false;
    Assign(GetTextAt(base.GetLength()), true);
    return true;
}

bool CCharString::MakeAbsolutePath(const char* baseFolder) {
    if (IsAbsolutePath()) return false;
    CCharString path(baseFolder);
    path.NormalizePath();
    path.AppendPathComponent(*this);
    *this = path;
    return true;
}

} // namespace Korvo::Core
