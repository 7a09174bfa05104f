// A font's settings, which tell when they change. Setters are silent when the value stays.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Graphics/IFontDescription.h"

namespace Korvo::Graphics {

class CFontDescription : public virtual IFontDescription {
public:
    CFontDescription() = default;
    CFontDescription(const CFontDescription& other) = default; // without the listeners
    explicit CFontDescription(const IFontDescription& other);
    CFontDescription& operator=(const CFontDescription& other);

    void Assign(const IFontDescription& other); // one notification for all settings together
    bool Equals(const IFontDescription& other) const;
    Core::IEventProvider& GetChangedEvents() { return changed_; }

    void SetFaceName(const char* name) override;
    const char* GetFaceName() const override { return faceName_; }
    void SetWidth(int width) override { Set(width_, width); }
    int GetWidth() const override { return width_; }
    void SetHeight(int height) override { Set(height_, height); }
    int GetHeight() const override { return height_; }
    void SetQuality(int quality) override { Set(quality_, quality); }
    int GetQuality() const override { return quality_; }
    void SetWeight(int weight) override { Set(weight_, weight); }
    int GetWeight() const override { return weight_; }
    void SetItalic(bool italic) override { Set(isItalic_, italic); }
    bool IsItalic() const override { return isItalic_; }
    void SetUnderline(bool underline) override { Set(isUnderline_, underline); }
    bool IsUnderline() const override { return isUnderline_; }
    void SetStrikeOut(bool strikeOut) override { Set(isStrikeOut_, strikeOut); }
    bool IsStrikeOut() const override { return isStrikeOut_; }
    void SetAngle(float angle) override { Set(angle_, angle); }
    float GetAngle() const override { return angle_; }

private:
    template <class T>
    void Set(T& setting, T value) {
        if (setting == value) return;
        setting = value;
        changed_.Notify();
    }

    Core::CCharString faceName_;
    int width_ = 0;
    int height_ = 0;
    int quality_ = FontQualityAntiAliased;
    int weight_ = 400;
    bool isItalic_ = false;
    bool isUnderline_ = false;
    bool isStrikeOut_ = false;
    float angle_ = 0;
    Core::CEventProvider changed_;
};

} // namespace Korvo::Graphics
