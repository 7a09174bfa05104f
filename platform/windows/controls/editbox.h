// "Edit": one line of text.
#pragma once

#include "control.h"

#include <vector>

class EditBox : public Control {
public:
    explicit EditBox(HWND window) : Control(window) {}

protected:
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam) override;
    void Draw(HDC dc) override;

private:
    // Between characters; the caret stands at the end that moves.
    struct Selection {
        int anchor = 0;
        int caret = 0;
        int GetFirst() const { return anchor < caret ? anchor : caret; }
        int GetLast() const { return anchor < caret ? caret : anchor; }
    };
    enum class Change { Typing, Other };

    // Each of them tells the parent.
    void SetText(const std::string& text, int caret);
    void Replace(std::string text, Change change);
    void Erase(int first, int last, Change change);
    void Undo();

    void Copy() const;
    void Cut();
    void Paste();

    void Select(int anchor, int caret);
    void MoveCaret(int position, bool extend);
    void ScrollToCaret();
    void ShowCaret();

    void OnKey(int key);
    void OnCharacter(BYTE character);
    void OnPress(int x, bool isDouble);

    HBRUSH AskBackground(HDC dc) const; // and sets the colours of the text
    // Positions count bytes; there is none within a character.
    std::vector<int> GetEdges() const; // how far the text reaches up to each position
    int FindPosition(int x) const;
    int FindCharacter(int position, int direction) const;
    int FindWord(int position, int direction) const;

    Selection selection_;
    int scroll_ = 0; // how much of the text is out of sight on the left
    bool isDragging_ = false;
    bool isCaretShown_ = false;

    // What Undo goes back to, the text itself when there is nothing; characters typed in a row are undone
    // together.
    std::string earlierText_;
    bool isTyping_ = false;
};
