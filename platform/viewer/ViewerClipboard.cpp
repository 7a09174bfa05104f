#include "ViewerClipboard.h"

#include "codepage.h"
#include "desktop.h"
#include "ViewerInput.h"

#include <memory>
#include <utility>

void ViewerClipboard::TakeOver() {
    Update();
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    // What the desktop itself gave comes back as it was.
    if (text && *text && text.get() != CodePage::ToUtf8(shared_)) {
        shared_ = ViewerInput::GetDesktopText(text.get());
        Desktop::SetClipboard(shared_);
    }
}

void ViewerClipboard::Update() {
    std::string text = Desktop::GetClipboard();
    if (text != shared_) {
        shared_ = std::move(text);
        SDL_SetClipboardText(CodePage::ToUtf8(shared_).c_str());
    }
}
