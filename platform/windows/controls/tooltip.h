// "tooltips_class32": a text that appears where the pointer rests on a tool. Whoever has the tools hands over
// the mouse messages that these get.
#pragma once

#include "control.h"

#include "commctrl.h"

#include <vector>

class Tooltip : public Control {
public:
    explicit Tooltip(HWND window) : Control(window) {}

protected:
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam) override;
    void Draw(HDC dc) override;

private:
    struct Tool {
        HWND window;
        UINT_PTR id;
        UINT flags;
        RECT area; // unless the id is a window
        std::string text;
    };
    enum class Phase { Idle, Waiting, Shown, Over };
    // In milliseconds.
    struct Delays {
        int initial, reshow, shown;
    };
    static constexpr Delays USUAL_DELAYS = {500, 100, 5000};

    void BecomePopup();
    bool IsBalloon() const { return (GetStyle() & TTS_BALLOON) != 0; }
    UINT GetTextFormat() const;

    Tool* FindTool(const TOOLINFOA& description);
    int FindToolAt(HWND window, POINT point) const;
    bool IsPointerOnTool() const;
    void SetDelay(UINT kind, int milliseconds);

    void Relay(const MSG& message);
    void OnTimer(UINT_PTR timer);
    void Show();
    void Wait(int milliseconds);
    void End(Phase next);
    void Forget(); // also that the pointer is on a tool
    void Place();
    void SetText(Tool& tool, const char* text);
    void DrawBalloon(HDC dc, const RECT& client) const;

    std::vector<Tool> tools_;
    int current_ = -1; // the tool under the pointer
    bool isActive_ = true;
    Phase phase_ = Phase::Idle; // over: not again for this tool
    POINT pointer_ = {0, 0};
    bool isBelow_ = false; // the balloon under the pointer, with its tip on top

    Delays delays_ = USUAL_DELAYS;
    int widest_ = -1; // then lines break; else there is only one
    COLORREF background_ = GetSysColor(COLOR_INFOBK);
    COLORREF textColour_ = GetSysColor(COLOR_INFOTEXT);
};
