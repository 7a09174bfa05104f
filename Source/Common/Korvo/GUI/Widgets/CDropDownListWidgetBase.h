// A list that opens to pick one entry from. Its window keeps the entries: they are added once there is one.
#pragma once

#include "Korvo/Graphics/IFont.h"
#include "Korvo/GUI/IDropDownListEventsHandler.h"
#include "Korvo/GUI/Native/CWidget.h"

namespace Korvo::GUI::Widgets {

class CDropDownListWidgetBase : public CWidget {
public:
    int GetCount() const;
    int GetSelection() const;     // -1 for none
    void SetSelection(int index); // tells nobody
    void AddString(const char* text);
    void InitStorage(int bytes); // of all texts that will follow

    void SetFont(const Graphics::IFont& font);                     // of the present window; keeps a copy
    const Graphics::IFont* GetFont() const { return font_.get(); } // null until one was set

protected:
    virtual IDropDownListEventsHandler& GetEventsHandler() = 0;

    bool CreateNativeWindow(IWidget* parent) override;
    void HandleMessage(INativeEvent& event) override;

private:
    void TellHandler(int notification); // may end with the list deleted

    std::unique_ptr<Graphics::IFont> font_;
};

} // namespace Korvo::GUI::Widgets
