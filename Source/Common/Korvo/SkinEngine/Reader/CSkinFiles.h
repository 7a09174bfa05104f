// The files that the attributes of a skin name. All paths are relative to the folder of the skin's own file.
#pragma once

#include "Korvo/Containers/INamedAttributes.h"
#include "Korvo/Containers/TNameMap.h"

namespace Korvo::SkinEngine {

class CSkinFiles {
public:
    using TParts = Core::TDynamicVector<const char*>;

    void SetRootFolder(const char* folder) { rootFolder_ = folder; }
    const Core::CCharString& GetRootFolder() const { return rootFolder_; } // with its last backslash

    // Remembers its answers until Forget.
    bool Exists(const char* path);
    void Forget() { known_.clear(); }

    // Whether a skin may read the file's text. The user's settings and history lie in hidden folders: a
    // template for their elements would put them into presets, or into the address of a web page.
    bool IsReadable(const char* path) const;

    // New[] texts, owned by the caller, or null. An attribute's name is made of parts, such as "image" and
    // "_hover"; when there is no such attribute or file, less specific names are tried, with what is missing
    // put before the file's extension: "knob_hover.png".
    char* GetPath(const Containers::IConstNamedAttributes& attributes, const char* name) const;
    char* FindPath(const Containers::IConstNamedAttributes& attributes, const TParts& parts);
    char* FindPath(const Containers::IConstNamedAttributes& attributes, const TParts& parts,
                   const TParts& suffixes);

private:
    char* FindByPrefix(const Containers::IConstNamedAttributes& attributes, const TParts& names);

    Core::CCharString rootFolder_;
    Containers::TNameMap<bool> known_;
};

} // namespace Korvo::SkinEngine
