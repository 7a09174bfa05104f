/*
 * Caches pictures by path and hands out copies that share their pixels with the cached ones. A
 * request looks in a map first, then reads or builds the picture, stores a shared copy and returns
 * the original. Masked images and 1-bit bitmaps are made from images that GetImage supplies, so
 * their source files get recorded too. Their keys contain the source paths, which is how
 * ForgetChangedFiles finds what a changed file went into.
 */
#include "Korvo/Graphics/Surfaces/CGraphicResourcesManager.h"

#include "Korvo/Graphics/Surfaces/BitmapDrawing.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"
#include "Korvo/Graphics/Surfaces/CSharedImage.h"
#include "Korvo/Graphics/Surfaces/ImageFiles.h"
#include "Korvo/Graphics/Surfaces/ImageMasks.h"

#include <nativefile.h>

#include <cstring>

namespace Korvo::Graphics {

namespace {

bool IsEmpty(const char* path) { return !path || !*path; }

// The earliest time of all while there is no such file.
std::filesystem::file_time_type GetWriteTime(const char* path) {
    // The error code keeps a missing file from throwing. Two missing results compare equal, so a
    // failed read isn't repeated until the file appears.
    std::error_code error;
    return std::filesystem::last_write_time(NativeFile::GetNativePath(path), error);
}

template <class T>
std::unique_ptr<T> Share(const std::unique_ptr<T>& object) {
    return object ? object->CreateSharedCopy() : nullptr;
}

} // namespace

std::unique_ptr<ISharedImage> CGraphicResourcesManager::GetImage(const char* path, bool& hasAlpha) {
    hasAlpha = false;
    if (IsEmpty(path)) return nullptr;
    const auto found = images_.find(path);
    if (found != images_.end()) {
        hasAlpha = found->second.hasAlpha;
        return Share(found->second.image);
    }
    // The time is taken before the read: if the file is written meanwhile, the recorded time is
    // the older one and ForgetChangedFiles drops the picture. Taken afterwards, it would make a
    // stale picture pass as current.
    files_[path] = GetWriteTime(path);
    std::unique_ptr<ISharedImage> image = LoadImageFile(path, hasAlpha);
    return StoreImage(path, std::move(image), hasAlpha);
}

std::unique_ptr<ISharedImage>
CGraphicResourcesManager::GetComposedImage(const char* path, const char* maskPath, bool& hasAlpha) {
    if (IsEmpty(maskPath)) return GetImage(path, hasAlpha);
    hasAlpha = false;
    if (IsEmpty(path)) return nullptr;
    // For a.bmp with the mask m.bmp the key is a.bmp<+>m.bmp, apart from the plain image under
    // a.bmp.
    Core::CCharString key(path);
    key.Append("<+>", false);
    key.Append(maskPath, false);
    const auto found = images_.find(key);
    if (found != images_.end()) {
        hasAlpha = found->second.hasAlpha;
        return Share(found->second.image);
    }
    bool isMaskMissing = false;
    std::unique_ptr<ISharedImage> image = ComposeImages(path, maskPath, isMaskMissing, hasAlpha);
    // Without the mask the result is the base image, already cached under its own path. A second
    // entry would share its pixels and hold the count above 1, so that ReleaseResources(false)
    // could drop neither. A missing base is stored, as null.
    return isMaskMissing ? std::move(image) : StoreImage(key, std::move(image), hasAlpha);
}

std::unique_ptr<ISharedImage> CGraphicResourcesManager::ComposeImages(const char* path, const char* maskPath,
                                                                      bool& isMaskMissing, bool& hasAlpha) {
    std::unique_ptr<ISharedImage> base = GetImage(path, hasAlpha);
    if (!base) return nullptr;
    bool hasMaskAlpha = false;
    const std::unique_ptr<ISharedImage> mask = GetImage(maskPath, hasMaskAlpha);
    isMaskMissing = !mask;
    if (isMaskMissing) return base;
    hasAlpha = true;
    return CreateMaskedImage(*base, *mask);
}

std::unique_ptr<ISharedBitmap> CGraphicResourcesManager::GetAlphaBitmap(const char* path) {
    if (IsEmpty(path)) return nullptr;
    Core::CCharString key(path);
    // The suffix separates this from the bitmap that GetMaskBitmap keeps in the same map under the
    // bare path.
    key.Append(":alpha", false);
    const auto found = bitmaps_.find(key);
    if (found != bitmaps_.end()) return Share(found->second);
    bool hasAlpha = false;
    const std::unique_ptr<ISharedImage> image = GetImage(path, hasAlpha);
    // An opaque image gives null without an entry here; the image itself stays cached for the next
    // request.
    return image && hasAlpha ? StoreBitmap(key, CreateAlphaMaskBitmap(*image)) : nullptr;
}

std::unique_ptr<ISharedBitmap> CGraphicResourcesManager::GetMaskBitmap(const char* path) {
    if (IsEmpty(path)) return nullptr;
    const auto found = bitmaps_.find(path);
    if (found != bitmaps_.end()) return Share(found->second);
    bool hasAlpha = false;
    const std::unique_ptr<ISharedImage> image = GetImage(path, hasAlpha);
    if (!image) return nullptr;
    auto mask = std::make_unique<CDIBBitmap>(1, image->GetSize());
    DrawImageOnto(*mask, *image, {});
    return StoreBitmap(path, std::move(mask));
}

void CGraphicResourcesManager::ReleaseResources(bool all) {
    if (all) {
        images_.clear();
        bitmaps_.clear();
        files_.clear();
        return;
    }
    for (auto entry = images_.begin(); entry != images_.end();) {
        const auto& image = entry->second.image;
        // A count of 1 means that the cache holds the last copy. Null images stay, so failed reads
        // aren't tried again.
        entry = image && image->GetShareCount() == 1 ? images_.erase(entry) : std::next(entry);
    }
    for (auto entry = bitmaps_.begin(); entry != bitmaps_.end();)
        entry = entry->second->GetShareCount() == 1 ? bitmaps_.erase(entry) : std::next(entry);
}

void CGraphicResourcesManager::ForgetChangedFiles() {
    // The keys of what was made of a file contain its path.
    const auto forget = [](auto& entries, const char* path) {
        // The match is by substring: a.bmp hits a.bmp:alpha, but also data.bmp. A needless hit
        // costs another read, no more.
        for (auto entry = entries.begin(); entry != entries.end();)
            entry = std::strstr(entry->first, path) ? entries.erase(entry) : std::next(entry);
    };
    for (auto file = files_.begin(); file != files_.end();) {
        if (GetWriteTime(file->first) == file->second) {
            ++file;
            continue;
        }
        forget(images_, file->first);
        forget(bitmaps_, file->first);
        // Erased last, because both calls above use the path that this entry holds.
        file = files_.erase(file);
    }
}

std::unique_ptr<ISharedImage> CGraphicResourcesManager::LoadImageFile(const char* path, bool& hasAlpha) {
    const HBITMAP bitmap = LoadImageByPath(path, hasAlpha);
    return bitmap ? std::make_unique<CSharedImage>(bitmap) : nullptr;
}

std::unique_ptr<ISharedImage> CGraphicResourcesManager::StoreImage(const Core::CCharString& key,
                                                                   std::unique_ptr<ISharedImage> image,
                                                                   bool hasAlpha) {
    // A null image is stored too, which marks the failed read.
    images_[key] = {Share(image), hasAlpha};
    return image;
}

std::unique_ptr<ISharedBitmap> CGraphicResourcesManager::StoreBitmap(const Core::CCharString& key,
                                                                     std::unique_ptr<ISharedBitmap> bitmap) {
    bitmaps_[key] = Share(bitmap);
    return bitmap;
}

} // namespace Korvo::Graphics
