/*
 * Checks both directions between a parameter's number and its text. CParamValueToText prints by a
 * number format and a template, CParamDataToText adds the fields of a description, and CEnumToText
 * picks one text of a list. ReadParamText goes the other way with the help of the description's
 * texts, unit and range; it returns whether it understood and leaves the value alone if not.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/DataModel/Objects/Infos/CParamDataToText.h"
#include "Korvo/DataModel/Objects/Infos/ParamText.h"
#include "tests/Support/CommaLocale.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <memory>

using namespace Korvo::DataModel::Objects;

namespace {

std::string Show(const IParamValueToText& formatter, float value) {
    char* text = nullptr;
    // ToText hands back a new array; owned frees it with delete[] after the returned string has
    // been built from it.
    formatter.ToText(value, text);
    const std::unique_ptr<char[]> owned(text);
    return text;
}

} // namespace

TEST(ParamValueToText, PrintsNumbers) {
    const float infinity = std::numeric_limits<float>::infinity();
    const struct {
        const char* format;
        // Two opening braces stand for one, and a name that is unknown, differs in case or isn't
        // closed stays as written.
        const char* textTemplate;
        // The prefix is chosen before rounding, so 999.9 gets none. Small values are shown as a
        // fraction of theirs: 0.0005 is 0.50m and 5e-10 is 0.50n, but 2e-9, above 1e-9, already
        // takes the micro prefix and shows as 0.00. Negative numbers and 2e15 get none.
        bool suffix;
        // -1 leaves the number as it is; 2 rounds 123.4 to 120 before the format adds its
        // decimals.
        int digits;
        float value;
        const char* text;
    } cases[] = {
        {"%.2f", "{value}", false, -1, 1.5f, "1.50"},
        {"%.2f", "{value}", true, -1, 1500, "1.50k"},
        {"%.2f", "{value}", true, -1, 1000, "1.00k"},
        {"%.2f", "{value}", true, -1, 999.9f, "999.90"},
        {"%.2f", "{value}", true, -1, 0.0005f, "0.50m"},
        {"%.2f", "{value}", true, -1, 5e-10f, "0.50n"},
        {"%.2f", "{value}", true, -1, 2e-9f, "0.00\xB5"},
        {"%.2f", "{value}", true, -1, 2e15f, "1999999973982208.00"},
        {"%.2f", "{value}", true, -1, 0, "0.00"},
        {"%.2f", "{value}", true, -1, -1500, "-1500.00"},
        {"%.2f", "{value}", true, -1, infinity, "inf"},
        {"%.3f", "{value}", false, 2, 123.4f, "120.000"},
        {"%.3f", "{value}", false, 2, 0, "0.000"},
        {"%+.1f%%", "{value}", false, -1, 3, "+3.0%"},
        // What looks like 0 has no minus.
        {"%.1f", "{value}", false, -1, -0.04f, "0.0"},
        {"%+.1f dB 1", "{value}", false, -1, -0.04f, "+0.0 dB 1"},
        {"%+.1f", "{value}", false, -1, -0.06f, "-0.1"},
        {"%.0f", "{value}", false, -1, -0.0f, "0"},
        {"%.2f", "Gain {{x} {value}", false, -1, 3, "Gain {x} 3.00"},
        {"%.2f", "a{b", false, -1, 3, "a{b"},
        {"%.2f", "{foo}{Value}", false, -1, 3, "{foo}{Value}"},
        // Formats that would read what isn't there, or print what doesn't fit.
        {"", "[{value}]", false, -1, 3, "[]"},
        {"%s", "[{value}]", false, -1, 3, "[]"},
        {"%n", "[{value}]", false, -1, 3, "[]"},
        {"%f %f", "[{value}]", false, -1, 3, "[]"},
        {"%*f", "[{value}]", false, -1, 3, "[]"},
        {"%Lf", "[{value}]", false, -1, 3, "[]"},
        {"%9999f", "[{value}]", false, -1, 3, "[]"},
        {"%.2147483648f", "[{value}]", false, -1, 3, "[]"},
        {"%", "[{value}]", false, -1, 3, "[]"},
    };
    for (const auto& c : cases) {
        CParamValueToText formatter(c.format, c.textTemplate);
        formatter.SetValueSuffix(c.suffix);
        formatter.SetSignificantDigits(c.digits);
        EXPECT_EQ(Show(formatter, c.value), c.text) << c.format << " " << c.value;
        const std::unique_ptr<IParamValueToText> clone(formatter.Clone());
        EXPECT_EQ(Show(*clone, c.value), c.text) << "clone of " << c.format << " " << c.value;
    }
}

TEST(ParamValueToText, WritesAPointInEveryLocale) {
    for (const char* name : {"de_DE.UTF-8", "ps_AF.UTF-8"}) {
        const CommaLocale locale(name);
        EXPECT_EQ(Show(CParamValueToText("%.2f dB", "{value}"), 1.5f), "1.50 dB") << name;
    }
}

TEST(ParamValueToText, CutsNumbersThatAreTooLong) {
    const CParamValueToText formatter("%.500f", "{value}");
    // The largest float has 39 digits, which with the point and 500 decimals would make 540
    // characters.
    EXPECT_EQ(Show(formatter, std::numeric_limits<float>::max()).size(), 511u);
}

TEST(ParamValueToText, TellsOfRealChangesOfTheFormat) {
    CEventLog log;
    CParamValueToText formatter("%.2f", "{value}");
    log.Watch(formatter.GetFormatChangedEvents(), "format");
    formatter.SetNumberFormat("%.2f");
    formatter.SetTextTemplate("{value}");
    formatter.SetValueSuffix(false);
    formatter.SetSignificantDigits(-1);
    EXPECT_EQ(log.Take(), "");
    formatter.SetNumberFormat("%.1f");
    formatter.SetTextTemplate("<{value}>");
    formatter.SetValueSuffix(true);
    formatter.SetSignificantDigits(3);
    EXPECT_EQ(log.Take(), "format format format format");
}

TEST(ParamDataToText, ShowsWhatTheDescriptionSays) {
    CParamDataToText formatter;
    // The description is a temporary, gone after this statement, so what is shown later has to
    // come from a copy.
    formatter.SetInfo(CParamInfo("Gain", EParamType::Float, -60, 12, 0, "dB", "Output",
                                 new CParamValueToText("%+.1f", "{value}")));
    EXPECT_EQ(Show(formatter, 3), "+3.0 dB");
    formatter.SetTextTemplate("{name}|{comment}|{value}|{min}|{max}|{default}|{unit}|{text_value}|{none}");
    // {value}, {min}, {max} and {default} print with one decimal in the formatter's own way,
    // {text_value} by the description's format with its plus sign.
    EXPECT_EQ(Show(formatter, 3), "Gain|Output|3.0|-60.0|12.0|0.0|dB|+3.0|{none}");
    const std::unique_ptr<IParamValueToText> clone(formatter.Clone()); // knows no parameter yet
    EXPECT_EQ(Show(*clone, 3), "||3.0|0.0|0.0|0.0||3.00|{none}");
}

TEST(EnumToText, ShowsTheTextOfTheNearestValue) {
    const struct {
        const char* texts;
        // The rows fit adding a half and dropping the fraction: -1.2 becomes -0.7 and so 0, -1.6
        // becomes -1.1 and so -1, which has no text. With the smallest int as first value, the
        // difference to 1 doesn't fit an int and must still end up out of bounds.
        int firstValue;
        float value;
        const char* text;
    } cases[] = {
        {"Off;On", 0, 0.4f, "Off"},
        {"Off;On", 0, 0.5f, "On"},
        {"Off;On", 0, 1.6f, "Out Of Bounds"},
        {"Off;On", 0, -1.2f, "Off"},
        {"Off;On", 0, -1.6f, "Out Of Bounds"},
        {"Off;On", 0, std::nanf(""), "Out Of Bounds"},
        {"Off;On", 0, 1e30f, "Out Of Bounds"},
        {"a;;c", 3, 4, ""},
        {"a;;c", 3, 5, "c"},
        {"a;;c", std::numeric_limits<int>::min(), 1, "Out Of Bounds"},
        {"", 0, 0, "Out Of Bounds"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Show(CEnumToText(c.texts, c.firstValue), c.value), c.text) << c.texts << " " << c.value;
}

TEST(ReadParamText, UnderstandsWhatUsersType) {
    // A text is found in spite of case and spaces, or by its number if the unit fits. "2" is just
    // a part of 12 and 24, so it is refused and not taken for step 2.
    const CParamInfo slope("Slope", EParamType::Integer, 0, 3, 0, "dB/oct", "",
                           new CEnumToText("6 dB/oct;12 dB/oct;24 dB/oct;Brickwall", 0));
    const CParamInfo onOff("Bypass", EParamType::Boolean, 0, 1, 0, "", "", new CEnumToText("Off;On", 0));
    const CParamInfo beat("Beat", EParamType::Integer, 0, 1, 0, "", "", new CEnumToText("1/4;1/8", 0));
    // Numbers are held within the range but not rounded: 90 gives 8, and 2.7 stays 2.7.
    const CParamInfo count("Voices", EParamType::Integer, 1, 8, 1, "", "");
    // -1e300 is still a finite double and is held at -60, while 1e999 is beyond double and is
    // refused.
    const CParamInfo gain("Gain", EParamType::Float, -60, 100, 0, "dB", "");
    // Marks the rows that must fail. No row has -1 as a real result, so it also shows that a
    // failed call left the value untouched.
    const float nothing = -1;
    const struct {
        const CParamInfo& info;
        const char* text;
        float value;
    } cases[] = {
        {slope, "12 dB/oct", 1},
        {slope, " brick wall ", 3},
        {slope, "24", 2},
        {slope, "12DB", 1},
        {slope, "6.0 dB/octave", 0},
        {slope, "2", nothing}, // 2 what? It isn't the third step
        {slope, "96", nothing},
        {slope, "12 Hz", nothing},
        {beat, "1/8", 1},
        {beat, "1", nothing},
        {onOff, "oN", 1},
        {onOff, "1", 1},
        {onOff, "Off", 0},
        {onOff, "Maybe", nothing},
        {count, "4", 4},
        {count, "2.7", 2.7f},
        {count, "90", 8},
        {gain, "12.5 dB", 12.5f},
        {gain, " -3e1x", -30},
        {gain, "1e9", 100},
        {gain, "-1e300", -60},
        {gain, "Nano", nothing},
        {gain, "inf", nothing},
        {gain, "-Infinity", nothing},
        {gain, "1e999", nothing},
        {gain, "0x20", 0}, // no hexadecimal numbers
        {gain, "dB", nothing},
        {gain, "", nothing},
        {gain, nullptr, nothing},
        {gain, "-2,5 dB", -2.5f},
        {gain, " \u22122.5 dB", -2.5f}, // the minus of well-set texts
        {gain, "1,250", 1.25f},
        {gain, ",5", nothing},
    };
    for (const auto& c : cases) {
        float value = nothing;
        EXPECT_EQ(ReadParamText(c.info, c.text, value), c.value != nothing) << (c.text ? c.text : "null");
        EXPECT_EQ(value, c.value) << (c.text ? c.text : "null");
    }

    // Where a parameter is shown as "1.50kHz", so it may be typed.
    const struct {
        const char* unit;
        // Even without prefixes in the display, "1k" in Hz is 1000, but "30k" in dB stays 30. With
        // them, "30 knots" is still 30 and "50m" in metres is 50, not a thousandth of it.
        bool hasPrefixes;
        // The literal with \xA0 is split because a hex escape takes in the hex digits that follow,
        // here 500.
        const char* text;
        // A comma may group thousands, as in "12,000", or start the decimals, as in "62,5". After
        // a space a group has three digits, so "30 16000" ends at 30.
        float value;
    } prefixCases[] = {
        {"Hz", true, "1.60kHz", 1600},
        {"Hz", true, "1.6 k", 1600},
        {"Hz", true, "1.6e3 Hz", 1600},
        {"Hz", true, "440", 440},
        {"Hz", true, "30 knots", 30},
        {"Hz", false, "1k", 1000},
        {"Hz", false, "1.5 kHz", 1500},
        {"Hz", false, "2Khz", 2000},
        {"dB", false, "30k", 30},
        {"m", true, "50m", 50},
        {"m", true, "5e4mm", 50},
        {"ms", true, "50 ms", 50},
        {"s", true, "50000 ms", 50},
        {"", true, "+1.5k", 1500},
        {"Hz", false, "2,5 kHz", 2500},
        {"Hz", false, "12,000", 12000},
        {"Hz", false, "62,5", 62.5f},
        {"Hz", false, "1 000", 1000},
        {"Hz", true,
         "12\xA0"
         "500 Hz",
         12500},
        {"Hz", false, "30 16000", 30},
        {"Hz", false, "1 250,5", 1250.5f},
    };
    for (const auto& c : prefixCases) {
        auto* formatter = new CParamValueToText("%.2f", "{value}");
        formatter->SetValueSuffix(c.hasPrefixes);
        // The range makes a missed prefix show: 50000 ms taken as 50000 would be held at 20000
        // instead of giving 50.
        const CParamInfo info("", EParamType::Float, 20, 20000, 20, c.unit, "", formatter);
        float value = nothing;
        EXPECT_TRUE(ReadParamText(info, c.text, value)) << c.text;
        EXPECT_FLOAT_EQ(value, c.value) << c.text << " in " << c.unit;
    }

    // A field that shows the unit behind the parameter's own text.
    const CParamInfo steps("Slope", EParamType::Integer, 0, 2, 0, "dB", "", new CEnumToText("6;12;24", 0));
    CParamDataToText field;
    field.SetInfo(steps);
    float value = nothing;
    EXPECT_TRUE(ReadParamText(steps, "12 dB", value, &field));
    // The step whose text is 12; the number 12 itself would be held at 2.
    EXPECT_EQ(value, 1);
}
