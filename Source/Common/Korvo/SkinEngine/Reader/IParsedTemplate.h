// Recorded elements that can be played again with parameters: templates, the bodies of repeats, the content
// of collections.
#pragma once

#include "Korvo/Containers/INamedAttributes.h"
#include "Korvo/SkinEngine/Reader/SkinPlace.h"

namespace Korvo::SkinEngine {

// Gets the elements of a file, and those that are played again, in their order. The attributes last only for
// the call; whoever handles the element may change them.
class IParserElementHandler {
public:
    virtual void OnPlace(const TSkinPlace&) {} // of the element that starts next
    virtual bool OnStartElement(const char* name, Containers::INamedAttributes* attributes) = 0;
    virtual bool OnEndElement(const char* name) = 0;
    virtual ~IParserElementHandler() = default;
};

// A template that waits at the place where the content of its user goes.
class IParsedTemplateInstance {
public:
    // Plays the rest; true when all of it has been played.
    virtual bool Continue() = 0;
    virtual ~IParsedTemplateInstance() = default;
};

class IParsedTemplate {
public:
    // Null when everything has been played, otherwise the instance that waits, owned by the caller.
    virtual IParsedTemplateInstance* Instantiate(const Containers::IConstNamedAttributes& parameters,
                                                 IParserElementHandler* handler) = 0;
    virtual int GetNestingCount() const = 0; // how many of its instances are playing at this moment
    virtual ~IParsedTemplate() = default;
};

class IParsedTemplatesMap {
public:
    virtual IParsedTemplate* Find(const char* id) = 0;   // null when there is none
    virtual IParsedTemplate* Detach(const char* id) = 0; // the caller owns it from now on
    virtual ~IParsedTemplatesMap() = default;
};

} // namespace Korvo::SkinEngine
