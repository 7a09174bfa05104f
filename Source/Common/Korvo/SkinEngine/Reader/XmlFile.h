// Reads one XML file of a skin and hands its elements on. Nothing outside the file is looked at: neither the
// network nor external entities.
#pragma once

#include "Korvo/SkinEngine/Reader/IParsedTemplate.h"

namespace Korvo::SkinEngine {

class IXmlFileEvents : public virtual IParserElementHandler {
public:
    enum EReaderMessage { Warning, Error, FatalError };
    virtual void OnReaderMessage(EReaderMessage kind, const char* text, int line) = 0;
    // Before anything else, and when the file declares entities. False stops the reading.
    virtual bool OnFile(long size) = 0;
    virtual bool OnEntities() = 0;
    virtual void OnElement(const char* name, int line) = 0; // before each start that the file itself has
    virtual bool IsFull() const = 0;                        // the rest of the file isn't wanted any more
};

enum class EXmlFileResult { Read, NoFile, OutOfMemory, Failed }; // a folder, say, is no file

// A Windows path. Files may be read while another one waits in its handler, and on several threads.
EXmlFileResult ReadXmlFile(const char* path, IXmlFileEvents& events);

} // namespace Korvo::SkinEngine
