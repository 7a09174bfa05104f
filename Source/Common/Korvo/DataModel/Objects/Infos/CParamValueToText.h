// A text around a printed number: the template "Gain {value}" with the number format "%.1f". Fires when its
// format changes, so that viewers redraw.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/CEventProvider.h"
#include "Korvo/DataModel/Objects/Infos/IParamValueToText.h"

namespace Korvo::DataModel::Objects {

class CParamValueToText : public virtual IParamValueToText {
public:
    CParamValueToText(const char* numberFormat, const char* textTemplate);
    CParamValueToText(const CParamValueToText& other);
    CParamValueToText& operator=(const CParamValueToText&) = delete;

    void ToText(float value, char*& text) const override;
    IParamValueToText* Clone() const override;

    void SetTextTemplate(const char* textTemplate);
    void SetNumberFormat(const char* numberFormat); // printf's, with one floating-point conversion
    void SetValueSuffix(bool on);                   // 1500 as "1.50k"
    bool HasValueSuffix() const { return valueSuffix_; }
    void SetSignificantDigits(int digits); // -1: no rounding
    Core::IEventProvider& GetFormatChangedEvents() { return formatChanged_; }

    // Appends the number alone.
    void FormatNumber(Core::CCharString& output, float value) const;

    // Reads what the suffix adds to a number: 1000 for a text that begins with "k", otherwise 1. Answers what
    // follows it.
    static const char* ReadUnitPrefix(const char* text, double& factor);

protected:
    // Appends what a token such as "{value}" stands for; false for a name that isn't known.
    virtual bool ExpandToken(const Core::CCharString& token, float value, Core::CCharString& output) const;
    void NotifyFormatChanged() { formatChanged_.Notify(); }

private:
    Core::CCharString textTemplate_;
    Core::CCharString numberFormat_;
    bool valueSuffix_ = false;
    Core::CEventProvider formatChanged_;
    int significantDigits_ = -1;
};

} // namespace Korvo::DataModel::Objects
