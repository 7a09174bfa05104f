// "ComboBox": drop-down lists without free text. The height given at creation, or later, is that of field and
// list together; the window itself stays as high as the field.
#pragma once

#include "control.h"
#include "popuplist.h"

#include <memory>
#include <vector>

class ComboBox : public Control {
public:
    explicit ComboBox(HWND window) : Control(window) {}

protected:
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam) override;
    void Draw(HDC dc) override;

private:
    enum class Ending { Accepted, Dismissed };

    int GetFieldHeight() const;
    void FitToFont();
    int GetCount() const { return static_cast<int>(items_.size()); }

    // All of them but SetSelected tell the parent.
    void SetSelected(int index);
    void Refill();
    void Select(int index);
    void Open();
    void ShowList();
    void Close(Ending ending);
    void Pick(int index);
    void Toggle();

    void OnPress(POINT point);
    void OnRelease(POINT point);
    void OnMove(POINT point);
    bool OnKey(int key);
    void OnWheel(int delta);
    void OnCharacter(BYTE character);

    std::vector<std::string> items_;
    int selected_ = CB_ERR;
    int wholeHeight_ = 0; // field and list, as asked for
    std::unique_ptr<PopupList> list_;
    bool isHot_ = false;
};
