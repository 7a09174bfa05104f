// What a font looks like.
#pragma once

namespace Korvo::Graphics {

enum EFontQuality : int {
    FontQualityDefault = 0,
    FontQualityAntiAliased = 1,
    FontQualityClearType = 2,
    FontQualityNotAntiAliased = 3
};

class IFontDescription {
public:
    virtual void SetFaceName(const char* name) = 0;
    virtual const char* GetFaceName() const = 0; // never null
    virtual void SetWidth(int width) = 0;        // of an average character; 0 lets the system choose
    virtual int GetWidth() const = 0;
    virtual void SetHeight(int height) = 0; // above 0 that of a line, below 0 that of the characters
    virtual int GetHeight() const = 0;
    virtual void SetQuality(int quality) = 0; // an EFontQuality
    virtual int GetQuality() const = 0;
    virtual void SetWeight(int weight) = 0; // 0 to 1000: 400 normal, 700 bold
    virtual int GetWeight() const = 0;
    virtual void SetItalic(bool italic) = 0;
    virtual bool IsItalic() const = 0;
    virtual void SetUnderline(bool underline) = 0;
    virtual bool IsUnderline() const = 0;
    virtual void SetStrikeOut(bool strikeOut) = 0;
    virtual bool IsStrikeOut() const = 0;
    virtual void SetAngle(float angle) = 0; // degrees, counter-clockwise
    virtual float GetAngle() const = 0;
    virtual ~IFontDescription() = default;
};

} // namespace Korvo::Graphics
