// A text that follows its source. Its size follows the text, in one or both directions, unless told
// otherwise.
#pragma once

#include "Korvo/Core/IValue.h"
#include "Korvo/Core/TReaction.h"
#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/CTextFormat.h"
#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"
#include "Korvo/Graphics/IFont.h"

#include <memory>

namespace Korvo::Graphics {

class CTextDrawer : public C2DGraphicsBase {
public:
    // The source must outlive the drawer.
    explicit CTextDrawer(Core::TIConstValue<const char*>& text);

    void SetTextColor(const CColor& color);
    const CColor& GetTextColor() const { return textColor_; }
    void SetBackgroundColor(const CColor& color);
    void SetTransparentBackground(bool transparent);
    void SetTextFormat(const CTextFormat& format);
    const CTextFormat& GetTextFormat() const { return format_; }
    void SetFont(const IFont& font); // keeps a copy
    const IFont& GetFont() const { return *font_; }
    void SetAutoSize(bool width, bool height);

    Core::C2DPoint GetTextSize(int widthLimit) const;
    void UpdateSize(); // in the automatic directions

    void Draw(IDrawSurface& surface, const ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return isBackgroundTransparent_; }

private:
    template <class T>
    void Set(T& setting, const T& value);
    void Update();

    Core::TIConstValue<const char*>& text_;
    std::unique_ptr<IFont> font_;
    CTextFormat format_{CTextFormat::SingleLine, Core::Align::VAlignCenter, Core::Align::HAlignCenter};
    CColor textColor_;
    CColor backgroundColor_;
    bool isBackgroundTransparent_ = false;
    bool isAutoWidth_ = true;
    bool isAutoHeight_ = true;
    Core::TReaction<CTextDrawer> followText_{text_.GetValueChangedEventProvider(), this,
                                             &CTextDrawer::Update};
};

} // namespace Korvo::Graphics
