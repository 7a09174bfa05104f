// Everything that leaves the process is stored as XML: the state in the host's projects, preset files and the
// global settings. Whoever saves creates the object with the root's name, writes into it and saves it;
// whoever loads gets the root of what was loaded, whatever its name. Lives on the stack around one save or
// load.
#pragma once

#include "Korvo/Serialization/CXmlBaseDataObject.h"
#include "Korvo/Serialization/CXmlDocHolder.h"

namespace Korvo::Serialization {

struct CXmlOutline;

class CXmlDataObject : public CXmlDocHolder, public CXmlBaseDataObject {
public:
    explicit CXmlDataObject(const char* rootName);

    const char* GetRootName() const; // "" when there is no root

    // After a failure there is no root. A file must be well formed throughout; of a text, only the root
    // element counts, and one that is complete but damaged inside gives what stands before the damage.
    bool LoadFile(const char* path);
    // Why the last file couldn't be loaded: "line 12: Error reading end tag.". Empty when it could.
    const std::string& GetFileFault() const { return fileFault_; }
    bool LoadFromBuffer(const char* bytes, int length);

    // Leaves the previous file as it was unless all of the new one is on the disk.
    bool SaveFile(const char* path) const;
    // Without indentation and line breaks; a new[] text, owned by the caller.
    bool SaveToString(char*& text) const;

private:
    void Forget();
    bool Parse(const CXmlOutline& outline);
    bool TakeRoot();

    std::string fileFault_;
};

} // namespace Korvo::Serialization
