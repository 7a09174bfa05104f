#include "Korvo/Graphics/Drawers/CImageCatalog.h"

#include "Korvo/Graphics/Drawers/CAlphaImageElement.h"
#include "Korvo/Graphics/Drawers/CNormalImageElement.h"

#include <algorithm>

using Korvo::Core::C2DPoint;

namespace Korvo::Graphics {

void CImageCatalog::SetCount(int count) { elements_.resize(static_cast<size_t>(std::max(count, 0))); }

void CImageCatalog::SetImage(int index, const ISharedImage& image, const ISharedBitmap* mask) {
    if (index < 0 || index >= GetCount()) return;
    elements_[static_cast<size_t>(index)] = std::make_unique<CNormalImageElement>(image, mask);
}

void CImageCatalog::SetAlphaImage(int index, const ISharedImage& image, const ISharedBitmap* mask) {
    if (index < 0 || index >= GetCount()) return;
    elements_[static_cast<size_t>(index)] = std::make_unique<CAlphaImageElement>(image, mask);
}

const IImage* CImageCatalog::GetImage(int index) const {
    const CImageElement* element = GetElement(index);
    return element ? &element->GetImage() : nullptr;
}

C2DPoint CImageCatalog::GetImageSize(int index) const {
    const IImage* image = GetImage(index);
    return image ? image->GetSize() : C2DPoint();
}

C2DPoint CImageCatalog::GetMaxImageSize() const {
    C2DPoint largest;
    for (int i = 0; i < GetCount(); ++i) {
        const C2DPoint size = GetImageSize(i);
        largest = {std::max(largest.x, size.x), std::max(largest.y, size.y)};
    }
    return largest;
}

bool CImageCatalog::IsSameImage(int first, int second) const {
    const IImage *a = GetImage(first), *b = GetImage(second);
    return a && b && a->GetHandle() == b->GetHandle();
}

bool CImageCatalog::IsTransparent(int index) const {
    const CImageElement* element = GetElement(index);
    return !element || element->IsTransparent();
}

bool CImageCatalog::IsTransparentIn(const C2DPoint& size, int index) const {
    const C2DPoint image = GetImageSize(index);
    return IsTransparent(index) || image.x < size.x || image.y < size.y;
}

void CImageCatalog::DrawPart(int index, IDrawSurface& surface, const Core::C2DRectangle& part,
                             const C2DPoint& destination) const {
    if (const CImageElement* element = GetElement(index)) element->DrawPart(surface, part, destination);
}

bool CImageCatalog::HitTest(int index, const C2DPoint& point, const C2DPoint& origin) const {
    const CImageElement* element = GetElement(index);
    return element && element->HitTest({point.x - origin.x, point.y - origin.y});
}

const CImageElement* CImageCatalog::GetElement(int index) const {
    return index >= 0 && index < GetCount() ? elements_[static_cast<size_t>(index)].get() : nullptr;
}

} // namespace Korvo::Graphics
