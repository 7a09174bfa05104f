// The process-wide cache of pictures: each file is read once, however many widgets show it. The resources
// manager of the user interface owns it; the skin builder asks it for pictures. Paths are in Windows form.
//
// What it hands out belongs to the caller and shares its pixels with the cache. Files that can't be read give
// null, and aren't tried again until everything is released, or until they have changed and somebody asks for
// that.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Graphics/IBitmap.h"

#include <filesystem>
#include <unordered_map>

namespace Korvo::Graphics {

class CGraphicResourcesManager {
public:
    virtual ~CGraphicResourcesManager() = default;

    // `hasAlpha` tells whether anything behind the picture shows.
    std::unique_ptr<ISharedImage> GetImage(const char* path, bool& hasAlpha);
    // The image as opaque as the mask picture is bright; as it is while the mask is missing.
    std::unique_ptr<ISharedImage> GetComposedImage(const char* path, const char* maskPath, bool& hasAlpha);

    // For hit tests, in 1 bit. Where the image shows; null when it shows everywhere.
    std::unique_ptr<ISharedBitmap> GetAlphaBitmap(const char* path);
    // Where the picture is bright.
    std::unique_ptr<ISharedBitmap> GetMaskBitmap(const char* path);

    // Drops all pictures, or only those that nobody else uses.
    void ReleaseResources(bool all);
    // Files that were written, added or removed since they were read are read again: whoever draws a skin
    // opens it again after each change. Those who show the old pictures keep them.
    void ForgetChangedFiles();

private:
    struct SImage {
        std::unique_ptr<ISharedImage> image; // null when it couldn't be read
        bool hasAlpha;
    };
    template <class T>
    using TMap = std::unordered_map<Core::CCharString, T, Core::CCharStringHash, Core::CCharStringEquals>;

    static std::unique_ptr<ISharedImage> LoadImageFile(const char* path, bool& hasAlpha);
    std::unique_ptr<ISharedImage> ComposeImages(const char* path, const char* maskPath, bool& isMaskMissing,
                                                bool& hasAlpha);
    std::unique_ptr<ISharedImage> StoreImage(const Core::CCharString& key,
                                             std::unique_ptr<ISharedImage> image, bool hasAlpha);
    std::unique_ptr<ISharedBitmap> StoreBitmap(const Core::CCharString& key,
                                               std::unique_ptr<ISharedBitmap> bitmap);

    TMap<SImage> images_;
    TMap<std::filesystem::file_time_type> files_; // those that were read, and when they had been written
    TMap<std::unique_ptr<ISharedBitmap>> bitmaps_;
};

} // namespace Korvo::Graphics
