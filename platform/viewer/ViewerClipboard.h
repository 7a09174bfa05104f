// One text for the desktop and the programs around it: whoever copied last. On the viewer's thread.
#pragma once

#include <string>

class ViewerClipboard {
public:
    ViewerClipboard() { TakeOver(); }

    // Nobody says when other programs copy something: to be asked before it may be pasted.
    void TakeOver();
    // Gives them what was copied on the desktop.
    void Update();

private:
    std::string shared_; // as the desktop has it
};
