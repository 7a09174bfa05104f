// A parameter's description. Never clamps or reorders its numbers: the parameter object does that. The
// info-changed event may be listened to from several threads, since timer proxies hand out their source's
// description.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/DataModel/Objects/Infos/IParamInfo.h"
#include "Korvo/System/CMTEventProvider.h"

#include <memory>

namespace Korvo::DataModel::Objects {

class CParamInfo : public virtual IParamInfo {
public:
    // Empty texts, type float and 0 for all numbers.
    CParamInfo();
    // Texts are copied; a null text stays null. A given formatter is owned; without one, floats print with
    // "%.2f" and everything else with "%.0f".
    CParamInfo(const char* name, EParamType type, float min, float max, float defaultValue, const char* unit,
               const char* comment, IParamValueToText* formatter = nullptr);
    CParamInfo(const CParamInfo& other);
    explicit CParamInfo(const IConstParamInfo& other);
    CParamInfo& operator=(const CParamInfo& other);

    const char* GetName() const override { return name_.get(); }
    const char* GetComment() const override { return comment_.get(); }
    Core::IEventProvider& GetEventProvider() const override { return changed_; }
    EParamType GetType() const override { return type_; }
    const char* GetUnit() const override { return unit_.get(); }
    IParamValueToText* GetValueToText() const override { return formatter_.Get(); }
    float GetMin() const override { return min_; }
    float GetDefault() const override { return default_; }
    float GetMax() const override { return max_; }

    void SetName(const char* name) override;
    void SetComment(const char* comment) override;
    void SetType(EParamType type) override;
    void SetUnit(const char* unit) override;
    void SetMin(float value) override;
    void SetDefault(float value) override;
    void SetMax(float value) override;
    void SetValueToText(IParamValueToText* formatter, bool owned) override;
    void CopyFrom(const IConstParamInfo& other) override;

    // Without an event: for builders, before the object is published.
    void AssignName(const char* name);
    void AssignUnit(const char* unit);
    void AssignComment(const char* comment);

private:
    void Take(const IConstParamInfo& other);

    EParamType type_ = EParamType::Float;
    std::unique_ptr<char[]> name_, unit_, comment_;
    float min_ = 0, max_ = 0, default_ = 0;
    Core::TOwnership<IParamValueToText> formatter_;
    mutable System::CMTEventProvider changed_;
};

} // namespace Korvo::DataModel::Objects
