// PARAM, CURVE and STRING, and the descriptions that other elements have too.
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/Objects/CParamTextEnumValueBuilderString.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/SkinEngine/CSkinModelFactory.h"
#include "Korvo/SkinEngine/Model/ISkinModel.h"
#include "Korvo/SkinEngine/Model/ISkinModelExposure.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"
#include "Korvo/SkinEngine/ValueKeywords.h"

namespace Korvo::SkinEngine {

using namespace DataModel::Objects;

// The prefix goes in front of each attribute name, so "x_" reads x_name and x_comment, and a null
// prefix counts as an empty one.
bool CSkinModelFactory::ReadNameAndComment(const IAttributes& attributes, DataModel::IObjectInfo& info,
                                           const char* prefix) {
    const std::string start(prefix ? prefix : "");
    info.SetName(attributes.GetValue((start + "name").c_str()));
    info.SetComment(attributes.GetValue((start + "comment").c_str()));
    return true;
}

// Fills a parameter's type, range, default, unit and names; OnCurve calls it once for each axis.
// The type comes first because it may set the range that min and max then fall back on. A list of
// names has the last word on the maximum and becomes a string object of its own.
bool CSkinModelFactory::ReadParamAttributes(IParamInfo& info, const IAttributes& attributes,
                                            const char* prefix) {
    const std::string start(prefix ? prefix : "");
    const auto get = [&](const char* name) { return attributes.GetValue((start + name).c_str()); };

    const char* type = get("type");
    info.SetType(type ? ParseParamType(type) : EParamType::Float);
    // A boolean without min and max keeps 0 to 1, since these are the fallbacks for the two
    // attributes below; a range that the element does give replaces them.
    if (info.GetType() == EParamType::Boolean) {
        info.SetMin(0);
        info.SetMax(1);
    }
    info.SetMax(ParseFloatOr(get("max"), info.GetMax()));
    info.SetMin(ParseFloatOr(get("min"), info.GetMin()));
    info.SetDefault(ParseFloatOr(get("default"), info.GetDefault()));
    info.SetUnit(get("unit"));
    ReadNameAndComment(attributes, info, prefix);

    const Core::CCharString texts(get("enum_values"));
    if (!get("enum_values") || !type || std::strcmp(type, "enumeration") != 0) return true;
    // Separators are counted, not names: "Low;Mid;High" has two, so with a minimum of 0 the span
    // is 2 and the maximum becomes 2, one whole step for each name.
    const float span = static_cast<float>(texts.CountOccurrences(";"));
    if (span == 0 && texts.CountOccurrences(",") > 0)
        Warn(start + "enum_values: write ; between the names, no commas.");
    if (get("max") && info.GetMax() - info.GetMin() != span)
        Warn("the number of values in the enumeration list is different from specified min/max range");
    // The list wins over a given max, even after the warning above.
    info.SetMax(info.GetMin() + span);

    auto values = std::make_unique<CParamTextEnumValueBuilderString>(info);
    values->SetValue(texts);
    values->GetInfo().SetName("Enum Values");
    const char* id = attributes.GetValue("id");
    // The list is stored under the id, the prefix and a fixed ending: "mode" without a prefix
    // gives "mode.enum_values". Without an id the corrected range is all that remains of it, which
    // still counts as success.
    if (!id || !*id) return true;
    return model_->AddString((id + start + ".enum_values").c_str(), values.release(), 7, true);
}

bool CSkinModelFactory::ReadValueFormat(CParamValueToText& formatter, const IAttributes& attributes) {
    if (const char* format = attributes.GetValue("value_format")) {
        // Only the middle of a printf conversion is accepted, as the percent sign and the f are
        // added here: ".2" becomes "%.2f". An empty value or any other character, such as a
        // letter, gets the warning and leaves the number format alone.
        if (*format && std::strspn(format, ".+- 0123456789") == std::strlen(format))
            formatter.SetNumberFormat(("%" + std::string(format) + "f").c_str());
        else
            Warn(std::string(parser_->GetCurrentElementName()) + ", '" + format +
                 "' : Invalid value format. Using default.");
    }
    if (const char* content = attributes.GetValue("content")) formatter.SetTextTemplate(content);
    formatter.SetValueSuffix(AttributeEquals(attributes, "value_suffix", "true"));
    formatter.SetSignificantDigits(GetIntAttribute(attributes, "significant_digits", -1));
    return true;
}

bool CSkinModelFactory::OnParam(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create parameter, id field is empty.");
    const int flags = exposure_->GetParamFlags(id);
    // Without flags the id isn't exposed, and leaving it out is no error.
    if (!flags) return true;
    auto param = std::make_unique<CCaptureParam>();
    const bool result = ReadParamAttributes(param->GetInfo(), attributes, "");
    param->SetValue(param->GetInfo().GetDefault());
    if (!model_->AddParam(id, param.release(), flags, true)) return false;
    ReadPersistenceFlags(attributes, id);
    return result;
}

bool CSkinModelFactory::OnCurve(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create curve, id field is empty.");
    const int flags = exposure_->GetCurveFlags(id);
    if (!flags) return true;
    auto curve = std::make_unique<CCaptureCurve>();
    CCurveInfo& info = curve->GetInfo();
    bool result = ReadParamAttributes(*info.GetXInfo(), attributes, "x_");
    // The second axis is read even if the first one failed, because &= doesn't short-circuit.
    result &= ReadParamAttributes(*info.GetYInfo(), attributes, "y_");
    // The curve starts flat: a y_default of 0.5 gives 0.5 at every x.
    curve->SetValue(Math::CConstantFunction(info.GetYInfo()->GetDefault()));
    result &= model_->AddCurve(id, curve.release(), flags, true);
    ReadPersistenceFlags(attributes, id);
    return result;
}

bool CSkinModelFactory::OnString(const IAttributes& attributes) {
    const char* id = attributes.GetValue("id");
    if (!id || !*id) return Fail("Cannot create string, id field is empty.");
    if (!exposure_->IsExposed(id)) return true;
    auto string = std::make_unique<CCaptureString>();
    CStringInfo& info = string->GetInfo();
    info.SetDefault(attributes.GetValue("default"));
    ReadNameAndComment(attributes, info, "");
    string->SetValue(info.GetDefault());
    model_->AddString(id, string.release(), 1, true);
    ReadPersistenceFlags(attributes, id);
    return true;
}

} // namespace Korvo::SkinEngine
