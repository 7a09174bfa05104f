/*
 * Checks the cache that hands out images and hit-test bitmaps by path. The tests change files
 * behind the manager's back and then look at sizes, handles and share counts: equal handles mean a
 * cached answer, a new size means the file was read again. Failures are cached as well.
 * ReleaseResources(false) drops what nobody else uses, ReleaseResources(true) drops everything,
 * and ForgetChangedFiles drops what no longer matches the disk.
 */
#include "GraphicsTesting.h"
#include "PictureFile.h"

#include "Korvo/Graphics/Surfaces/BitmapDrawing.h"
#include "Korvo/Graphics/Surfaces/CGraphicResourcesManager.h"

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

// The manager belongs to the derived class, so it is destroyed, with the handles it caches, before
// the base class counts what is left.
class ResourcesManager : public GraphicsTest {
protected:
    std::unique_ptr<ISharedImage> Get(const char* path) { return manager.GetImage(path, hasAlpha); }
    std::unique_ptr<ISharedImage> Get(const char* path, const char* mask) {
        return manager.GetComposedImage(path, mask, hasAlpha);
    }

    CGraphicResourcesManager manager;
    bool hasAlpha = false;
};

} // namespace

TEST_F(ResourcesManager, ReadsEachFileOnceUntilItIsReleased) {
    const PictureFile file(".png", MakePlainPNG(3, 2, {255, 0, 0}, 255));
    std::unique_ptr<ISharedImage> image = Get(file);
    ASSERT_TRUE(image);
    EXPECT_FALSE(hasAlpha);
    EXPECT_EQ(image->GetShareCount(), 2) << "with the cache";
    // The new content must stay unnoticed as long as the image is cached.
    file.Write(MakePlainPNG(5, 5, {255, 0, 0}, 100));
    EXPECT_EQ(Get(file)->GetHandle(), image->GetHandle());
    manager.ReleaseResources(false);
    EXPECT_EQ(Get(file)->GetHandle(), image->GetHandle()) << "still in use";
    // Gives up the last share outside the cache, so the next release really drops the image.
    image.reset();
    manager.ReleaseResources(false);
    EXPECT_EQ(Get(file)->GetSize(), C2DPoint(5, 5)) << "read again";
    EXPECT_TRUE(hasAlpha);
}

TEST_F(ResourcesManager, FailuresLastUntilEverythingIsReleased) {
    // An empty file exists but is no picture, so reading it fails.
    const PictureFile file(".png", {});
    EXPECT_FALSE(Get(file));
    EXPECT_FALSE(Get(nullptr));
    EXPECT_FALSE(Get("", file));
    EXPECT_FALSE(Get(file, file)) << "a failure of its own";
    file.Write(MakePlainPNG(1, 1, {1, 2, 3}, 255));
    // A remembered failure outlasts this, although the file is good by now; the hit-test bitmaps
    // fail with it.
    manager.ReleaseResources(false);
    EXPECT_FALSE(Get(file));
    EXPECT_FALSE(Get(file, file));
    EXPECT_FALSE(manager.GetAlphaBitmap(file));
    EXPECT_FALSE(manager.GetMaskBitmap(file));
    manager.ReleaseResources(true);
    EXPECT_TRUE(Get(file));
    EXPECT_TRUE(Get(file, file));
    // GetAlphaBitmap is not asked again, since it gives nothing for an opaque picture like this
    // one.
    EXPECT_TRUE(manager.GetMaskBitmap(file));
}

TEST_F(ResourcesManager, ReadsChangedFilesAgainWhenAsked) {
    const PictureFile file(".png", MakePlainPNG(3, 2, {0, 0, 0}, 100)),
        other("other.png", MakePlainPNG(1, 1, {}, 100));
    const std::unique_ptr<ISharedImage> kept = Get(other);
    // Asks for the file in each role, as a mask, as an alpha bitmap and as an image, so that a
    // stale entry in one of them is noticed. The composed image keeps the 1 x 1 size of its base.
    const auto read = [&] {
        EXPECT_EQ(Get(other, file)->GetSize(), C2DPoint(1, 1));
        EXPECT_EQ(manager.GetAlphaBitmap(file)->GetSize(), Get(file)->GetSize());
        return Get(file)->GetSize();
    };
    EXPECT_EQ(read(), C2DPoint(3, 2));
    const std::filesystem::path path = NativeFile::GetNativePath(file);
    const auto written = std::filesystem::last_write_time(path);
    file.Write(MakePlainPNG(5, 5, {0, 0, 0}, 100));
    std::filesystem::last_write_time(path,
                                     written + std::chrono::seconds(1)); // however coarse the disk's clock is
    // A newer time on disk alone changes nothing; the files are compared only in
    // ForgetChangedFiles.
    EXPECT_EQ(read(), C2DPoint(3, 2));
    manager.ForgetChangedFiles();
    EXPECT_EQ(read(), C2DPoint(5, 5));
    EXPECT_EQ(Get(other)->GetHandle(), kept->GetHandle()) << "not changed";

    // A file that vanishes counts as changed, and so does one that comes back after its failure
    // was remembered.
    std::filesystem::remove(path);
    manager.ForgetChangedFiles();
    EXPECT_FALSE(Get(file));
    file.Write(MakePlainPNG(4, 4, {0, 0, 0}, 100));
    manager.ForgetChangedFiles();
    EXPECT_EQ(read(), C2DPoint(4, 4));
}

TEST_F(ResourcesManager, ComposesImagesWithTheirMasks) {
    const PictureFile base("base.png", MakePlainPNG(2, 2, {200, 100, 0}, 255));
    // One row shorter than the base: where the mask ends, the composed image is fully transparent.
    const PictureFile mask("mask.png", MakePlainPNG(2, 1, {128, 128, 128}, 255));
    const std::unique_ptr<ISharedImage> composed = Get(base, mask);
    EXPECT_TRUE(hasAlpha);
    const CCanvas canvas({2, 2});
    canvas->DrawWholeImage(*composed, {0, 0});
    // The mask's grey 128 becomes alpha 0x80, and the colours are multiplied by it: 200 gives 0x64
    // and 100 gives 0x32.
    EXPECT_EQ(canvas.At(1, 0), 0x80643200u);
    EXPECT_EQ(canvas.At(1, 1), 0u);
    // Reset so that the next check proves that a cached answer reports its alpha too.
    hasAlpha = false;
    EXPECT_EQ(Get(base, mask)->GetHandle(), composed->GetHandle());
    EXPECT_TRUE(hasAlpha);
    EXPECT_EQ(Get(base, "")->GetHandle(), Get(base)->GetHandle());

    // Without its mask the image is shown as it is, and the mask is looked for again.
    const PictureFile late("late.png", {});
    // The object was needed only for its path, which must lead nowhere.
    late.Remove();
    EXPECT_EQ(Get(base, late)->GetHandle(), Get(base)->GetHandle());
    EXPECT_FALSE(hasAlpha);
}

TEST_F(ResourcesManager, MakesBitmapsForHitTests) {
    PNGForm rgba;
    rgba.colorType = PNG_COLOR_TYPE_RGBA;
    // Black at full alpha beside white at alpha 20: colour and alpha point in opposite directions,
    // so the results tell which one each bitmap follows.
    const PictureFile file("half.png", MakePNG(2, 1, rgba, {0, 0, 0, 255, 255, 255, 255, 20}));
    const PictureFile opaque("opaque.png", MakePlainPNG(2, 1, {255, 255, 255}, 255));
    const std::unique_ptr<ISharedBitmap> alpha = manager.GetAlphaBitmap(file),
                                         mask = manager.GetMaskBitmap(file);
    EXPECT_EQ(ReadBitmapPixel(*alpha, {0, 0}), CColor(255, 255, 255));
    EXPECT_EQ(ReadBitmapPixel(*alpha, {1, 0}), CColor());
    EXPECT_EQ(ReadBitmapPixel(*mask, {0, 0}), CColor()) << "black, however opaque";
    EXPECT_EQ(manager.GetAlphaBitmap(file)->GetHandle(), alpha->GetHandle());
    EXPECT_EQ(manager.GetMaskBitmap(file)->GetHandle(), mask->GetHandle());
    // A picture without alpha has no alpha bitmap, while its mask is still made from the colours.
    EXPECT_FALSE(manager.GetAlphaBitmap(opaque));
    EXPECT_EQ(ReadBitmapPixel(*manager.GetMaskBitmap(opaque), {1, 0}), CColor(255, 255, 255));
    manager.ReleaseResources(false);
    // One share here and one in the cache: a bitmap in use survives the mild release.
    EXPECT_EQ(alpha->GetShareCount(), 2);
    manager.ReleaseResources(true);
    // The full release drops the cache's share even while the bitmap is in use; the one held here
    // stays valid.
    EXPECT_EQ(alpha->GetShareCount(), 1);
}
