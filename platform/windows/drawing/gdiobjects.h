// What lies behind the handles of drawing: the table that hands them out, and the plain objects. Device
// contexts have a header of their own, devicecontext.h.
#pragma once

#include "pixels.h"
#include "region.h"
#include "wingdi.h"

#include <memory>
#include <mutex>

namespace Gdi {

enum class Kind {
    Pen = 1,
    Brush = 2,
    DeviceContext = 3,
    Font = 6,
    Bitmap = 7,
    Region = 8,
    OpenGLContext = 9
};

// An object with a handle. The table owns it until it is deleted; device contexts that have selected it share
// it, and its handle dies with the last of them.
class Object {
public:
    explicit Object(Kind kind) : kind(kind) {}
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    const Kind kind;
    HANDLE handle = nullptr; // set by Register
};

// Any thread may call these.
HANDLE Register(std::shared_ptr<Object> object);
// An object that neither is counted nor can be deleted.
HANDLE RegisterStock(std::shared_ptr<Object> object);
std::shared_ptr<Object> FindObject(const void* handle);
// Takes the object out of the table's ownership; false for dead handles. Stock objects stay.
bool Delete(const void* handle);

// The object behind a handle; none for dead handles and those of another kind.
template <class T>
std::shared_ptr<T> Find(const void* handle) {
    std::shared_ptr<Object> object = FindObject(handle);
    return object && object->kind == T::KIND ? std::static_pointer_cast<T>(std::move(object)) : nullptr;
}

struct Pen : Object {
    static constexpr Kind KIND = Kind::Pen;
    explicit Pen(const LOGPEN& description) : Object(KIND), description(description) {}
    const LOGPEN description;
};

struct Brush : Object {
    static constexpr Kind KIND = Kind::Brush;
    explicit Brush(const LOGBRUSH& description) : Object(KIND), description(description) {}
    bool IsNull() const { return description.lbStyle == BS_NULL; }
    const LOGBRUSH description;
};

class Typeface;

struct Font : Object {
    static constexpr Kind KIND = Kind::Font;
    explicit Font(const LOGFONTA& description) : Object(KIND), description(description) {}
    const LOGFONTA description;
    // What the description stands for; looked up when the font is first used.
    const Typeface& GetTypeface();

private:
    std::once_flag found_;
    std::shared_ptr<const Typeface> typeface_;
};

struct Bitmap : Object {
    static constexpr Kind KIND = Kind::Bitmap;
    Bitmap() : Object(KIND) {}
    Pixels pixels;
    bool isSection = false;     // its bits are open to the user
    bool isPlaceholder = false; // of a context without a bitmap of its own: nothing can be copied from it
    std::unique_ptr<BYTE, void (*)(void*)> memory{nullptr, std::free};
    std::shared_ptr<void> share; // of what all bitmaps together may take
};

// Zero-filled. None for sizes below 1 and for absurd ones, and when all bitmaps together would take more than
// a program of 32 bits can have; `topDown` is the order of the rows in memory.
std::shared_ptr<Bitmap> MakeBitmap(LONG width, LONG height, int depth, bool topDown);

struct RegionObject : Object {
    static constexpr Kind KIND = Kind::Region;
    explicit RegionObject(Region region) : Object(KIND), region(std::move(region)) {}
    Region region;
};

} // namespace Gdi
