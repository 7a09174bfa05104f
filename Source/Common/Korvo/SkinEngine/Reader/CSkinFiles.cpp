/*
 * Finds the files that a skin element names in its attributes. Attribute names are built from
 * parts, and when the exact attribute is absent, shorter names are tried and the parts left over
 * go into the file name instead. Paths are returned as char* that the caller takes over, or null.
 */
#include "Korvo/SkinEngine/Reader/CSkinFiles.h"

#include "Korvo/Core/CModuleInfo.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

#include <nativefile.h>

namespace Korvo::SkinEngine {

namespace {

Core::CCharString Concatenate(const CSkinFiles::TParts& parts, int start, int end) {
    Core::CCharString name;
    for (int i = start; i < end; ++i)
        name.Append(parts[i], false);
    return name;
}

// parts[0..count - 1] followed by suffixes[start...].
CSkinFiles::TParts Join(const CSkinFiles::TParts& parts, int count, const CSkinFiles::TParts& suffixes,
                        int start) {
    // For example, parts {a, b} with count 1 and suffixes {x, y} from 1 give {a, y}.
    CSkinFiles::TParts joined(count + suffixes.GetSize() - start);
    for (int i = 0; i < joined.GetSize(); ++i)
        joined[i] = i < count ? parts[i] : suffixes[start + i - count];
    return joined;
}

} // namespace

bool CSkinFiles::Exists(const char* path) {
    if (!path || !*path) return false;
    const auto known = known_.find(path);
    if (known != known_.end()) return known->second;
    // Mode 0 asks only for existence. The answer is remembered, missing files included, so later
    // changes on disk go unnoticed while the entry stays.
    return known_[path] = _access(path, 0) == 0;
}

// Skins and the plug-in may be installed in a hidden folder themselves, with parts that several skins share.
bool CSkinFiles::IsReadable(const char* path) const {
    const std::string root = static_cast<const char*>(rootFolder_);
    const std::string library = Core::CModuleInfo::GetCurrentModule().GetPath();
    return !NativeFile::IsHidden(path, {root, root + "..", library.substr(0, library.rfind('\\') + 1)});
}

char* CSkinFiles::GetPath(const Containers::IConstNamedAttributes& attributes, const char* name) const {
    const char* value = attributes.GetValue(name);
    return value ? JoinPath(rootFolder_, value) : nullptr;
}

char* CSkinFiles::FindByPrefix(const Containers::IConstNamedAttributes& attributes, const TParts& names) {
    const int count = names.GetSize();
    // The longest attribute name wins. For {"image", "_over"}, "image_over" is tried first; then
    // "image" with "knob.png" gives "knob_over.png", which counts only if it exists.
    for (int k = count; k >= 1; --k) {
        Core::CCharString path;
        path.Attach(GetPath(attributes, Concatenate(names, 0, k)));
        if (path == "") continue;
        path.InsertBeforeExtension(Concatenate(names, k, count));
        if (Exists(path)) return path.Detach();
    }
    return nullptr;
}

char* CSkinFiles::FindPath(const Containers::IConstNamedAttributes& attributes, const TParts& parts) {
    return FindPath(attributes, parts, TParts());
}

char* CSkinFiles::FindPath(const Containers::IConstNamedAttributes& attributes, const TParts& parts,
                           const TParts& suffixes) {
    const TParts all = Join(parts, parts.GetSize(), suffixes, 0);
    // An attribute with the full name is taken as it stands, without asking whether its file
    // exists.
    if (char* path = GetPath(attributes, Concatenate(all, 0, all.GetSize()))) return path;
    // Drops parts from the end and, for each length, suffixes from the front: {a, b} and {x, y}
    // give abxy, aby, axy, ay. The test for j == 0 grants one pass when there are no suffixes.
    for (int m = parts.GetSize(); m >= 1; --m)
        for (int j = 0; j == 0 || j < suffixes.GetSize(); ++j)
            if (char* path = FindByPrefix(attributes, Join(parts, m, suffixes, j))) return path;
    return nullptr;
}

} // namespace Korvo::SkinEngine
