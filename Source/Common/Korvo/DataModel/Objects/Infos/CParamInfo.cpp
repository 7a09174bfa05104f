#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"

#include "Korvo/Core/CCharString.h"
#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"

namespace Korvo::DataModel::Objects {

namespace {

// All parameters without a formatter of their own share these; nobody changes them.
struct CDefaultFormatters {
    CParamValueToText whole{"%.0f", "{value}"};
    CParamValueToText broken{"%.2f", "{value}"};
};

CDefaultFormatters& GetDefaultFormatters() {
    static CDefaultFormatters formatters;
    return formatters;
}

IParamValueToText& GetDefaultFormatter(EParamType type) {
    const bool isWhole = type < EParamType::Float || type == EParamType::Trigger;
    return isWhole ? GetDefaultFormatters().whole : GetDefaultFormatters().broken;
}

bool IsDefaultFormatter(const IParamValueToText* formatter) {
    return formatter == &GetDefaultFormatters().whole || formatter == &GetDefaultFormatters().broken;
}

} // namespace

CParamInfo::CParamInfo() : CParamInfo("", EParamType::Float, 0, 0, 0, "", "") {}

CParamInfo::CParamInfo(const char* name, EParamType type, float min, float max, float defaultValue,
                       const char* unit, const char* comment, IParamValueToText* formatter)
    : type_(type),
      name_(Core::DuplicateText(name)),
      unit_(Core::DuplicateText(unit)),
      comment_(Core::DuplicateText(comment)),
      min_(min),
      max_(max),
      default_(defaultValue),
      formatter_(formatter ? formatter : &GetDefaultFormatter(type), formatter != nullptr) {}

CParamInfo::CParamInfo(const CParamInfo& other) : CParamInfo(static_cast<const IConstParamInfo&>(other)) {}

CParamInfo::CParamInfo(const IConstParamInfo& other) { Take(other); }

CParamInfo& CParamInfo::operator=(const CParamInfo& other) {
    CopyFrom(other);
    return *this;
}

void CParamInfo::Take(const IConstParamInfo& other) {
    AssignComment(other.GetComment());
    default_ = other.GetDefault();
    max_ = other.GetMax();
    min_ = other.GetMin();
    AssignName(other.GetName());
    type_ = other.GetType();
    AssignUnit(other.GetUnit());
    IParamValueToText* formatter = other.GetValueToText();
    const bool isShared = !formatter || IsDefaultFormatter(formatter);
    formatter_.Reset(isShared ? formatter : formatter->Clone(), !isShared);
}

void CParamInfo::CopyFrom(const IConstParamInfo& other) {
    Take(other);
    changed_.Notify();
}

void CParamInfo::SetName(const char* name) {
    AssignName(name);
    changed_.Notify();
}

void CParamInfo::SetComment(const char* comment) {
    AssignComment(comment);
    changed_.Notify();
}

void CParamInfo::SetUnit(const char* unit) {
    AssignUnit(unit);
    changed_.Notify();
}

void CParamInfo::SetType(EParamType type) {
    if (type == type_) return;
    type_ = type;
    changed_.Notify();
}

void CParamInfo::SetMin(float value) {
    if (value == min_) return;
    min_ = value;
    changed_.Notify();
}

void CParamInfo::SetDefault(float value) {
    if (value == default_) return;
    default_ = value;
    changed_.Notify();
}

void CParamInfo::SetMax(float value) {
    if (value == max_) return;
    max_ = value;
    changed_.Notify();
}

void CParamInfo::SetValueToText(IParamValueToText* formatter, bool owned) {
    formatter_.Reset(formatter, owned);
    changed_.Notify();
}

void CParamInfo::AssignName(const char* name) { name_.reset(Core::DuplicateText(name)); }

void CParamInfo::AssignUnit(const char* unit) { unit_.reset(Core::DuplicateText(unit)); }

void CParamInfo::AssignComment(const char* comment) { comment_.reset(Core::DuplicateText(comment)); }

} // namespace Korvo::DataModel::Objects
