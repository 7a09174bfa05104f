// Presets that a filter itself may offer; the plug-in's core applies them. Nothing here reads or writes
// files.
#pragma once

#include "Korvo/Audio/DSP/ParamsValues.h"
#include "Korvo/Core/CCharString.h"

#include <memory>
#include <vector>

namespace Korvo::Audio::DSP {

class ILegacyPreset {
public:
    // 0: the values are set as they are; 1: each parameter whose value isn't 0 gets a random one in its
    // range.
    virtual int GetKind() const = 0;
    virtual const char* GetName() const = 0;
    virtual const char* GetSecondText() const = 0;
    virtual const IConstParamsValues& GetValues() const = 0;
    virtual ~ILegacyPreset() = default;
};

class ILegacyPresets {
public:
    virtual int GetCount() const = 0;
    virtual int GetNumber() const = 0; // 0 in every list
    virtual const ILegacyPreset& GetAt(int index) const = 0;
    virtual ~ILegacyPresets() = default;
};

class CLegacyPreset : public virtual ILegacyPreset {
public:
    CLegacyPreset(int kind, const char* name, const char* secondText, const IConstParamsValues& values)
        : kind_(kind), name_(name), secondText_(secondText), values_(values) {}

    int GetKind() const override { return kind_; }
    const char* GetName() const override { return name_; }
    const char* GetSecondText() const override { return secondText_; }
    const IConstParamsValues& GetValues() const override { return values_; }

private:
    int kind_;
    Core::CCharString name_;
    Core::CCharString secondText_;
    CParamsValues values_;
};

class CLegacyPresets : public virtual ILegacyPresets {
public:
    int GetCount() const override { return static_cast<int>(items_.size()); }
    int GetNumber() const override { return 0; }
    const ILegacyPreset& GetAt(int index) const override { return *items_[static_cast<std::size_t>(index)]; }

    void Add(std::unique_ptr<CLegacyPreset> preset) { items_.push_back(std::move(preset)); }

private:
    std::vector<std::unique_ptr<CLegacyPreset>> items_;
};

} // namespace Korvo::Audio::DSP
