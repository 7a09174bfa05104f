#include "host/CEditorWindow.h"

#include "host/CResultFile.h"

#include <png.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <thread>

namespace {

constexpr int UntilShown = 120; // milliseconds; editors refresh at least 20 times a second

SIZE GetEditorSize(const CHostInstance& instance) {
    SHostRect rect = {};
    if (instance.GetEffect().GetViewRect(rect) != HOST_OK || rect.right <= rect.left ||
        rect.bottom <= rect.top)
        throw CHostFailure("The plug-in has no editor");
    return {rect.right - rect.left, rect.bottom - rect.top};
}

// Where a person looks, the screen is theirs.
void FitScreen(const SIZE& size) {
    if (!Desktop::IsAttended()) Desktop::SetScreenSize(size.cx, size.cy);
}

} // namespace

CEditorWindow::CEditorWindow(CHostInstance& instance) : instance_(instance) {
    const SIZE size = GetEditorSize(instance_);
    FitScreen(size);
    // In the middle from the start: what the editor has to say while it opens comes to lie over it.
    const int x = std::max(0, (GetSystemMetrics(SM_CXSCREEN) - size.cx) / 2);
    const int y = std::max(0, (GetSystemMetrics(SM_CYSCREEN) - size.cy) / 2);
    window_ = CreateWindowExA(0, "STATIC", "tessel-host", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, x, y,
                              size.cx, size.cy, nullptr, nullptr, nullptr, nullptr);
    if (!window_) throw CHostFailure("There is no window for the editor");
    instance_.ShowEditor(window_);
    SetFocus(window_);
    Wait(UntilShown);
}

CEditorWindow::~CEditorWindow() {
    instance_.ShowEditor(nullptr);
    DestroyWindow(window_);
}

// The size is followed before anything is painted in it: painting comes last.
void CEditorWindow::Update() {
    FollowSize();
    MSG message = {};
    while (PeekMessageA(&message, nullptr, 0, 0, PM_REMOVE) && message.message != WM_QUIT) {
        TranslateMessage(&message);
        DispatchMessageA(&message);
        FollowSize();
    }
}

void CEditorWindow::FollowSize() {
    if (resizeRequests_ == instance_.GetResizeRequests()) return;
    resizeRequests_ = instance_.GetResizeRequests();
    const SIZE size = GetEditorSize(instance_);
    FitScreen(size);
    SetWindowPos(window_, nullptr, 0, 0, size.cx, size.cy, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// While a skin paints for long, its timers beat only once: that counts for one refresh at most.
void CEditorWindow::Wait(int milliseconds) {
    using CClock = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds Refresh(40);
    for (CClock::duration left = std::chrono::milliseconds(milliseconds); left.count() > 0;) {
        const CClock::time_point start = CClock::now();
        Update();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        left -= std::min<CClock::duration>(CClock::now() - start, Refresh);
    }
}

void CEditorWindow::Act(const SPlayOptions::SGesture& gesture) {
    Wait(UntilShown); // the hand begins with what it sees, however fast the sound is rendered
    constexpr int Moves = 10;
    POINT corner = {0, 0};
    ClientToScreen(window_, &corner);
    const auto move = [&corner](int x, int y) { Desktop::MoveMouse(corner.x + x, corner.y + y); };
    switch (gesture.kind) {
    case SPlayOptions::SGesture::Click:
        move(gesture.x, gesture.y);
        Desktop::PressButton(Desktop::Button::Left);
        Desktop::ReleaseButton(Desktop::Button::Left);
        break;
    case SPlayOptions::SGesture::Drag:
        move(gesture.x, gesture.y);
        Desktop::PressButton(Desktop::Button::Left);
        for (int i = 1; i <= Moves; ++i) {
            move(gesture.x + (gesture.toX - gesture.x) * i / Moves,
                 gesture.y + (gesture.toY - gesture.y) * i / Moves);
            Update();
        }
        Desktop::ReleaseButton(Desktop::Button::Left);
        break;
    case SPlayOptions::SGesture::Key:
        Desktop::PressKey(gesture.key, gesture.character);
        Desktop::ReleaseKey(gesture.key);
        break;
    }
    Update();
}

void CEditorWindow::WritePicture(const std::string& path) {
    // A person may have moved it.
    FitScreen(GetEditorSize(instance_));
    SetWindowPos(window_, nullptr, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    Wait(UntilShown);
    const Picture picture = Desktop::GetScreen();
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.width);
    image.height = static_cast<png_uint_32>(picture.height);
    image.format = PNG_FORMAT_BGR;
    std::vector<png_byte> pixels;
    for (const uint32_t pixel : picture.pixels)
        for (const int shift : {0, 8, 16})
            pixels.push_back(static_cast<png_byte>(pixel >> shift));
    CResultFile target(path);
    // The picture library would remove a device that takes no more.
    std::FILE* file = std::fopen(target.GetTemporaryPath().c_str(), "wb");
    bool isWritten = file && png_image_write_to_stdio(&image, file, 0, pixels.data(), 0, nullptr);
    if (file) isWritten &= std::fclose(file) == 0;
    if (!isWritten || !target.Finish())
        throw CHostFailure("Can't write the picture " + path + ": " + std::strerror(errno));
}
