/*
 * Handles the shared holder behind each reference and asks the system about its bitmap.
 */
#include "Korvo/Graphics/Surfaces/CBitmapReference.h"

namespace Korvo::Graphics {

CBitmapReference& CBitmapReference::operator=(const CBitmapReference& other) {
    CHolder* const old = holder_;
    holder_ = other.holder_;
    // Added before the old holder is released, so that assigning a reference to itself cannot
    // delete the bitmap.
    holder_->AddReference();
    old->Release();
    return *this;
}

HBITMAP CBitmapReference::Detach() {
    const HBITMAP bitmap = holder_->GetValue();
    // The holder stays, but empty, so the last release has no bitmap to delete.
    holder_->SetValue(nullptr);
    return bitmap;
}

BITMAP CBitmapReference::GetDescription() const {
    BITMAP description = {};
    GetObjectA(GetHandle(), sizeof(description), &description);
    return description;
}

Core::C2DPoint CBitmapReference::GetSize() const {
    const BITMAP description = GetDescription();
    return {description.bmWidth, description.bmHeight};
}

} // namespace Korvo::Graphics
