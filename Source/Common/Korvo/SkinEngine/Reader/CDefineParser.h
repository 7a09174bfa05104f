// Element names that a skin declares by itself, each an alias of another element with default attributes.
#pragma once

#include "Korvo/Containers/CNamedAttributes.h"
#include "Korvo/Core/IMessageLog.h"
#include "Korvo/Serialization/ISerializable.h"

namespace Korvo::SkinEngine {

class CDefineParser : public virtual Serialization::ISerializable {
public:
    explicit CDefineParser(Core::IMessageLog* log) : log_(log) {}

    // The attribute "base_type" names the element that stands behind.
    virtual void Define(const char* name, const Containers::IConstNamedAttributes& attributes);
    void Undefine(const char* name);
    void Reset() { definitions_.clear(); }

    // Adds the defaults that the element lacks and answers what stands behind its name; null when the name
    // has no definition, or one without a base.
    const char* Resolve(const char* name, Containers::INamedAttributes& attributes) const;

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    void Log(int type, const char* name, const char* text);

    Core::IMessageLog* log_; // may be null
    Containers::TNameMap<Containers::CNamedAttributes> definitions_;
};

} // namespace Korvo::SkinEngine
