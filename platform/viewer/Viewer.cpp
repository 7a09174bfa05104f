#include "Viewer.h"

#include "desktop.h"
#include "ViewerInput.h"

#include <SDL.h>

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

class Screen {
public:
    explicit Screen(const char* title) {
        shown_ = Desktop::GetScreen();
        window_.reset(SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, shown_.width,
                                       shown_.height, SDL_WINDOW_RESIZABLE));
        renderer_.reset(window_ ? SDL_CreateRenderer(window_.get(), -1, 0) : nullptr);
    }

    bool IsGood() const { return renderer_ != nullptr; }

    void Update() {
        Picture picture = Desktop::GetScreen();
        const bool isResized = !texture_ || picture.width != shown_.width || picture.height != shown_.height;
        if (isResized) {
            texture_.reset(SDL_CreateTexture(renderer_.get(), SDL_PIXELFORMAT_ARGB8888,
                                             SDL_TEXTUREACCESS_STREAMING, picture.width, picture.height));
        } else if (!isExposed_ && picture.pixels == shown_.pixels) {
            return;
        }
        shown_ = std::move(picture);
        isExposed_ = false;
        SDL_UpdateTexture(texture_.get(), nullptr, shown_.pixels.data(), shown_.width * 4);
        SDL_RenderCopy(renderer_.get(), texture_.get(), nullptr, nullptr);
        SDL_RenderPresent(renderer_.get());
    }

    void Expose() { isExposed_ = true; }

private:
    Window window_;
    Renderer renderer_;
    Texture texture_;
    Picture shown_;
    bool isExposed_ = true;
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

// True when the person closed the viewer, false when it was told to end or there is no display.
bool Run(const std::string& title, const std::atomic<bool>& isEnding) {
    Screen screen(title.c_str());
    PointerShape pointer;
    Desktop::SetAttended(screen.IsGood());
    while (!isEnding && screen.IsGood()) {
        SDL_Event event;
        for (int wait = FRAME_TIME; SDL_WaitEventTimeout(&event, wait); wait = 0) {
            if (event.type == SDL_QUIT) {
                return true;
            }
            if (event.type == SDL_WINDOWEVENT) {
                screen.Expose();
            }
            ViewerInput::PassOn(event);
        }
        screen.Update();
        pointer.Update();
    }
    return false;
}

} // namespace

Viewer::Viewer(const char* title, HWND frame) {
    thread_ = std::thread([this, name = std::string(title), frame] {
        bool isClosed = false;
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
            isClosed = Run(name, isEnding_);
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
        }
        Desktop::SetAttended(false);
        if (isClosed) {
            PostMessageA(frame, WM_CLOSE, 0, 0);
        }
    });
}

Viewer::~Viewer() {
    isEnding_ = true;
    thread_.join();
}
