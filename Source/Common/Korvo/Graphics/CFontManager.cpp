#include "Korvo/Graphics/CFontManager.h"

#include "Korvo/Graphics/CFont.h"

namespace Korvo::Graphics {

CFontManager& CFontManager::GetInstance() {
    static CFontManager manager;
    return manager;
}

HFONT CFontManager::AcquireFont(const IFontDescription& description) {
    const CFontDescription key(description);
    const auto found = fonts_.find(key);
    if (found != fonts_.end()) {
        found->second->AddReference();
        return found->second->GetValue();
    }
    const HFONT font = CFont(key).Detach();
    if (font) fonts_.emplace(key, new CHolder(font));
    return font;
}

void CFontManager::ReleaseFont(const IFontDescription& description) {
    const auto found = fonts_.find(CFontDescription(description));
    if (found == fonts_.end()) return;
    CHolder* const holder = found->second;
    if (holder->GetReferenceCount() == 1) fonts_.erase(found);
    holder->Release();
}

int CFontManager::GetUseCount(const IFontDescription& description) const {
    const auto found = fonts_.find(CFontDescription(description));
    return found == fonts_.end() ? 0 : found->second->GetReferenceCount();
}

} // namespace Korvo::Graphics
