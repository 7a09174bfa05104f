// A share in a system bitmap: every bitmap, image and offscreen holds one. The system bitmap is deleted with
// the last share. Used on the user interface's thread.
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Core/TSharedData.h"
#include "Korvo/Graphics/CGDIObjectDeleter.h"

namespace Korvo::Graphics {

class CBitmapReference {
public:
    explicit CBitmapReference(HBITMAP bitmap = nullptr) : holder_(new CHolder(bitmap)) {} // takes it over
    CBitmapReference(const CBitmapReference& other) : holder_(other.holder_) { holder_->AddReference(); }
    CBitmapReference& operator=(const CBitmapReference& other);
    ~CBitmapReference() { holder_->Release(); }

    HBITMAP GetHandle() const { return holder_->GetValue(); }
    HBITMAP Detach(); // gives the bitmap to the caller; all who share it are left without one
    int GetShareCount() const { return holder_->GetReferenceCount(); }

    // What the system knows of the bitmap; all 0 without one.
    BITMAP GetDescription() const;
    Core::C2DPoint GetSize() const;

private:
    using CHolder = Core::TSharedData<HBITMAP, CGDIObjectDeleter>;
    CHolder* holder_;
};

} // namespace Korvo::Graphics
