#include "Korvo/Audio/DSP/MultibandParams.h"

#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"
#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/RoundToSignificantDigits.h"

namespace Korvo::Audio::DSP {

using namespace DataModel::Objects;

namespace {

constexpr int NameLength = 32; // of "Slope %d-%d" with any numbers

void SetPrefixedName(CParamInfo& info, int band, const char* name) {
    Core::CCharString text;
    text.Reserve(NameLength, false);
    text.Format("B%d ", band + 1);
    text.Append(name, false);
    info.SetName(text);
}

void SetCrossoverName(CParamInfo& info, const char* name, int crossover) {
    Core::CCharString text;
    text.Reserve(NameLength, false);
    text.Format("%s %d-%d", name, crossover + 1, crossover + 2);
    info.SetName(text);
}

void SetRange(CParamInfo& info, EParamType type, float min, float max, float defaultValue) {
    info.SetType(type);
    info.SetMin(min);
    info.SetMax(max);
    info.SetDefault(defaultValue);
}

// 6 dB for each step of the list; the crossovers fall twice as fast, and stored settings count on both.
Core::CCharString GetSlopesList(int count) {
    Core::CCharString list, slope;
    slope.Reserve(NameLength, false);
    for (int i = 1; i <= count; ++i) {
        slope.Format(i == 1 ? "%d dB/oct" : ";%d dB/oct", 6 * i);
        list.Append(slope, false);
    }
    return list;
}

// The point at t on the way from a to b, on a logarithmic axis.
float Between(float a, float b, float t) {
    using Math::FunctionsLibrary::Power;
    return Power(a, 1.0f - t) * Power(b, t);
}

float GetDefaultFrequency(int crossover, int bands, float maxFrequency, int significantDigits) {
    const int half = bands / 2;
    const float count = static_cast<float>(bands);
    float frequency;
    if (crossover < half) {
        frequency = Between(80.0f, 22000.0f, 2.0f * static_cast<float>(crossover) / count);
    } else {
        const float middle = Between(80.0f, maxFrequency, 2.0f * static_cast<float>(half - 1) / count);
        frequency = Between(middle, maxFrequency, 2.0f * static_cast<float>(crossover - half + 1) / count);
    }
    return significantDigits > 0 ? Math::RoundToSignificantDigits(frequency, significantDigits) : frequency;
}

} // namespace

void DeclareCrossoverParams(CParamsInfos& target, const CMultibandDeclaration& declaration,
                            const IParamsInfos& bandParams, int bands) {
    const int switches = declaration.bypassSwitch + declaration.muteSwitch + declaration.soloSwitch;
    int next = target.GetCount();
    target.GetVector().SetSize(next + bands * (bandParams.GetCount() + 2 + switches) - 1, false);
    const auto add = [&]() -> CParamInfo& { return target.GetVector()[next++]; };

    CParamInfo& count = add();
    count.SetName("Bands");
    SetRange(count, EParamType::Integer, 1.0f, static_cast<float>(bands),
             static_cast<float>((bands + 1) / 2));
    count.SetValueToText(new CParamValueToText("%.0f", "{value}"), true);

    const Core::CCharString slopes = GetSlopesList(declaration.slopesCount);
    const auto addSwitch = [&](bool declared, int band, const char* name) {
        if (!declared) return;
        CParamInfo& info = add();
        SetPrefixedName(info, band, name);
        SetRange(info, EParamType::Boolean, 0.0f, 1.0f, 0.0f);
        info.SetValueToText(new CEnumToText("Off;On", 0), true);
    };
    for (int band = 0; band < bands; ++band) {
        addSwitch(declaration.bypassSwitch, band, "Bypass");
        addSwitch(declaration.muteSwitch, band, "Mute");
        addSwitch(declaration.soloSwitch, band, "Solo");
        for (int i = 0; i < bandParams.GetCount(); ++i) {
            CParamInfo& info = add();
            info.CopyFrom(*bandParams.GetAt(i));
            SetPrefixedName(info, band, bandParams.GetAt(i)->GetName());
        }
        if (band == bands - 1) break;

        CParamInfo& frequency = add();
        SetCrossoverName(frequency, "Freq", band);
        SetRange(frequency, EParamType::Float, declaration.minFrequency, declaration.maxFrequency,
                 GetDefaultFrequency(band, bands, declaration.maxFrequency, declaration.significantDigits));
        frequency.SetUnit("Hz");
        frequency.SetValueToText(new CParamValueToText("%.0f", "{value}"), true);

        CParamInfo& slope = add();
        SetCrossoverName(slope, "Slope", band);
        SetRange(slope, EParamType::Integer, 1.0f, static_cast<float>(declaration.slopesCount),
                 static_cast<float>(declaration.defaultSlope));
        slope.SetValueToText(new CEnumToText(slopes, 1), true);
    }
}

void DeclareBandParams(CParamsInfos& target, const IParamsInfos& bandOutputs, int bands) {
    int next = target.GetCount();
    target.GetVector().SetSize(next + bands * bandOutputs.GetCount(), false);
    for (int band = 0; band < bands; ++band)
        for (int i = 0; i < bandOutputs.GetCount(); ++i) {
            CParamInfo& info = target.GetVector()[next++];
            info.CopyFrom(*bandOutputs.GetAt(i));
            SetPrefixedName(info, band, bandOutputs.GetAt(i)->GetName());
        }
}

} // namespace Korvo::Audio::DSP
