#include "Viewer.h"

#include "codepage.h"
#include "desktop.h"
#include "ViewerInput.h"

#include <SDL.h>

#include <algorithm>
#include <future>
#include <memory>
#include <string>

namespace {

constexpr int FRAME_TIME = 16; // milliseconds

template <class T, void (*destroy)(T*)>
struct Destroyer {
    void operator()(T* object) const { destroy(object); }
};
using Window = std::unique_ptr<SDL_Window, Destroyer<SDL_Window, SDL_DestroyWindow>>;
using Renderer = std::unique_ptr<SDL_Renderer, Destroyer<SDL_Renderer, SDL_DestroyRenderer>>;
using Texture = std::unique_ptr<SDL_Texture, Destroyer<SDL_Texture, SDL_DestroyTexture>>;
using Surface = std::unique_ptr<SDL_Surface, Destroyer<SDL_Surface, SDL_FreeSurface>>;
using Cursor = std::unique_ptr<SDL_Cursor, Destroyer<SDL_Cursor, SDL_FreeCursor>>;

// Without a display these would show everything to nobody, who never answers a message box.
bool IsSeen() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && std::string(driver) != "offscreen" && std::string(driver) != "dummy";
}

// On dense displays each pixel of the desktop takes a square of them. Wayland sees to that itself.
int FindZoom() {
    constexpr float USUAL_DENSITY = 96;
    float density = 0;
    const bool isKnown = SDL_GetDisplayDPI(0, &density, nullptr, nullptr) == 0 &&
                         std::string(SDL_GetCurrentVideoDriver()) != "wayland";
    return isKnown ? std::clamp(static_cast<int>(density / USUAL_DENSITY), 1, 4) : 1;
}

class Screen {
public:
    explicit Screen(const char* title) : zoom_(FindZoom()) {
        view_.Update();
        const Picture& picture = view_.GetPicture();
        window_.reset(SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                       picture.width * zoom_, picture.height * zoom_, SDL_WINDOW_RESIZABLE));
        renderer_.reset(window_ ? SDL_CreateRenderer(window_.get(), -1, 0) : nullptr);
    }

    bool IsGood() const { return renderer_ != nullptr; }
    int GetZoom() const { return zoom_; }

    void Update() {
        if (!view_.Update() && !isExposed_) {
            return;
        }
        isExposed_ = false;
        const Picture& picture = view_.GetPicture();
        if (picture.width != width_ || picture.height != height_) {
            width_ = picture.width;
            height_ = picture.height;
            texture_.reset(SDL_CreateTexture(renderer_.get(), SDL_PIXELFORMAT_ARGB8888,
                                             SDL_TEXTUREACCESS_STREAMING, width_, height_));
        }
        // Not stretched to a window whose size is no multiple of the zoom.
        const SDL_Rect target = {0, 0, width_ * zoom_, height_ * zoom_};
        SDL_UpdateTexture(texture_.get(), nullptr, picture.pixels.data(), width_ * 4);
        SDL_RenderClear(renderer_.get());
        SDL_RenderCopy(renderer_.get(), texture_.get(), nullptr, &target);
        SDL_RenderPresent(renderer_.get());
    }

    void Expose() { isExposed_ = true; }

private:
    const int zoom_;
    Desktop::ScreenView view_;
    Window window_;
    Renderer renderer_;
    Texture texture_;
    int width_ = 0, height_ = 0; // of the texture
    bool isExposed_ = true;
};

// One text for the desktop and the programs around it: whoever copied last.
class Clipboard {
public:
    Clipboard() { TakeOver(); }

    void TakeOver() {
        const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
        if (text && *text) {
            shared_ = ViewerInput::GetDesktopText(text.get());
            Desktop::SetClipboard(shared_);
        }
    }

    void Update() {
        std::string text = Desktop::GetClipboard();
        if (text != shared_) {
            shared_ = std::move(text);
            SDL_SetClipboardText(CodePage::ToUtf8(shared_).c_str());
        }
    }

private:
    std::string shared_;
};

class PointerShape {
public:
    void Update() {
        Desktop::Pointer pointer = Desktop::GetPointer();
        if (cursor_ && pointer.systemCursor == shown_.systemCursor &&
            pointer.picture.pixels == shown_.picture.pixels) {
            return;
        }
        shown_ = std::move(pointer);
        Picture& picture = shown_.picture;
        const bool hasPicture = !picture.pixels.empty();
        SDL_ShowCursor(hasPicture || shown_.systemCursor ? SDL_ENABLE : SDL_DISABLE);
        Cursor next;
        if (hasPicture) {
            const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(picture.pixels.data(), picture.width,
                                                                     picture.height, 32, picture.width * 4,
                                                                     SDL_PIXELFORMAT_ARGB8888));
            next.reset(SDL_CreateColorCursor(surface.get(), shown_.hotSpot.x, shown_.hotSpot.y));
        } else {
            next.reset(SDL_CreateSystemCursor(ViewerInput::GetSystemCursor(shown_.systemCursor)));
        }
        SDL_SetCursor(next.get());
        cursor_ = std::move(next);
    }

private:
    Desktop::Pointer shown_;
    Cursor cursor_;
};

// True when the person closed the viewer.
bool Run(Screen& screen, const std::atomic<bool>& isEnding) {
    PointerShape pointer;
    Clipboard clipboard;
    while (!isEnding) {
        SDL_Event event;
        for (int wait = FRAME_TIME; SDL_WaitEventTimeout(&event, wait); wait = 0) {
            if (event.type == SDL_QUIT) {
                return true;
            }
            if (event.type == SDL_WINDOWEVENT) {
                screen.Expose();
            } else if (event.type == SDL_CLIPBOARDUPDATE) {
                clipboard.TakeOver();
            }
            ViewerInput::PassOn(event, screen.GetZoom());
        }
        screen.Update();
        pointer.Update();
        clipboard.Update();
    }
    return false;
}

} // namespace

Viewer::Viewer(const char* title, HWND frame) {
    std::promise<void> promise;
    const std::future<void> isTried = promise.get_future();
    thread_ = std::thread([this, title, frame, promise = std::move(promise)]() mutable {
        const bool hasVideo = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
        auto screen = hasVideo && IsSeen() ? std::make_unique<Screen>(title) : nullptr;
        isOpen_ = screen && screen->IsGood();
        Desktop::SetAttended(isOpen_);
        promise.set_value(); // the title may be gone from now on
        const bool isClosed = isOpen_ && Run(*screen, isEnding_);
        isOpen_ = false;
        Desktop::SetAttended(false);
        screen = nullptr;
        if (hasVideo) {
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
        }
        SDL_TLSCleanup(); // SDL didn't start this thread, so it doesn't see its end
        if (isClosed) {
            PostMessageA(frame, WM_CLOSE, 0, 0);
        }
    });
    isTried.wait();
}

Viewer::~Viewer() {
    isEnding_ = true;
    thread_.join();
}
