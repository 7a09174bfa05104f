// An edit box bound to a text of the data model: it shows the text and writes what is typed. One gesture
// lasts as long as the box has the focus; Return ends it and begins the next one.
//
//     CTextEditBoxBase box(name); // any writable text
//     box.CreateChild(page);
#pragma once

#include "Korvo/DataModel/ICaptureObject.h"
#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/IFont.h"
#include "Korvo/GUI/Native/CWidget.h"

#include <optional>
#include <string>

namespace Korvo::GUI::Widgets {

class CTextEditBoxBase : public CWidget {
public:
    explicit CTextEditBoxBase(DataModel::TICaptureValue<const char*>& text); // which outlives the box
    ~CTextEditBoxBase() override;

    // Shows the text as it is now, too, unless somebody is typing. What is typed stays until Return, Escape
    // or the loss of the focus, also when the text changes. A box that is hidden or ends writes it first.
    void InvalidateAll() override;

    std::string ReadWindowText() const; // what stands in the box
    void SetWindowText(const char* text);
    void SelectAll();
    void WriteText(); // as when it is done; may end with the box deleted

    void SetTextColor(const Graphics::CColor& color);
    void SetEditBackgroundColor(const Graphics::CColor& color); // behind the characters
    void SetBackgroundColor(const Graphics::CColor& color);     // of the rest of the box
    void SetFont(const Graphics::IFont& font);                  // keeps a copy
    void ShowEdges(bool edges) { hasEdges_ = edges; }           // of the next window
    // Whether the text is written with every key, or else when it is done.
    void SetChangeOnType(bool change) { changesOnType_ = change; }

    Core::IEventProvider& GetReturnEvents() { return returned_; } // Return was pressed, and its text written

protected:
    bool CreateNativeWindow(IWidget* parent) override;
    void HandleMessage(INativeEvent& event) override;

private:
    struct CDeleteBrush {
        void operator()(HBRUSH brush) const { DeleteObject(brush); }
    };

    // All of them may end with the box deleted, as the text's listeners may do anything.
    void HandleReturn();
    LRESULT HandleColorRequest(const INativeEvent& event);
    void ShowValue();   // in place of what somebody is typing
    void FollowText() { // which has changed
        if (!hasTyped_) ShowValue();
    }
    // Each key has written what is typed. When the focus goes, the text may be another preset's already.
    bool IsWritten() const { return hasTyped_ && changesOnType_; }
    // When the mouse comes to widgets that would take it.
    bool KeepsKeyboard() const { return isTyping_.value_or(!GetAutoFocus()); }
    void SetColor(Graphics::CColor& stored, const Graphics::CColor& color);

    DataModel::TICaptureValue<const char*>& text_;
    Core::CEventProvider returned_;
    bool isEditing_ = false; // has the focus, and with it a gesture of the text
    // From the first press or key until Return or Escape. Nothing before: a focus that came with the mouse
    // goes with it.
    std::optional<bool> isTyping_;
    bool isShowingValue_ = false;
    bool hasTyped_ = false; // what stands there isn't done yet
    bool changesOnType_ = true;
    bool hasEdges_ = true;
    Graphics::CColor textColor_, editBackground_, background_;
    // Of the background, while it is needed.
    std::unique_ptr<std::remove_pointer_t<HBRUSH>, CDeleteBrush> brush_;
    std::unique_ptr<Graphics::IFont> font_; // null: the system's
    Core::TReaction<CTextEditBoxBase> followText_{text_.GetValueChangedEventProvider(), this,
                                                  &CTextEditBoxBase::FollowText};
};

} // namespace Korvo::GUI::Widgets
