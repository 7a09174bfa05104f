#include "Korvo/GUI/Native/CWidgetAdapter.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/CWin32WindowClassManager.h"

#include <algorithm>
#include <vector>

namespace Korvo::GUI {

// All adapters of this library, which let go of their windows when it is unloaded.
class CWidgetAdapter::CRegistry {
public:
    static CRegistry& Instance() {
        static CRegistry registry;
        return registry;
    }

    void Add(CWidgetAdapter& adapter) {
        const Core::CAutoLock lock(lock_);
        adapters_.push_back(&adapter);
    }
    void Remove(CWidgetAdapter& adapter) {
        const Core::CAutoLock lock(lock_);
        adapters_.erase(std::remove(adapters_.begin(), adapters_.end(), &adapter), adapters_.end());
    }
    void ReleaseAll() {
        std::vector<CWidgetAdapter*> adapters;
        {
            const Core::CAutoLock lock(lock_);
            adapters.swap(adapters_);
        }
        for (CWidgetAdapter* adapter : adapters)
            delete adapter;
    }

private:
    // The window classes have to outlive the adapters, whose hidden windows are of one of them.
    CRegistry() { CWin32WindowClassManager::Instance(); }
    ~CRegistry() { ReleaseAll(); }

    std::vector<CWidgetAdapter*> adapters_;
    System::CCriticalSection lock_;
};

IWidget* CWidgetAdapter::FromHandle(HWND window) {
    if (!IsWindow(window)) return nullptr;
    if (CWidgetBase* const widget = FromProperty(window)) return widget;
    return new CWidgetAdapter(window);
}

void CWidgetAdapter::ReleaseAll() { CRegistry::Instance().ReleaseAll(); }

CWidgetAdapter::CWidgetAdapter(HWND window) : invoker_(window) {
    CRegistry::Instance().Add(*this);
    Attach(window);
}

CWidgetAdapter::~CWidgetAdapter() {
    Release();
    CRegistry::Instance().Remove(*this);
}

void CWidgetAdapter::Release() {
    Detach();
    invoker_.DestroyHiddenWindow();
}

void CWidgetAdapter::ProcessMessage(INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    ++dispatchDepth_;
    CWidgetBase::ProcessMessage(event);
    if (!watch.IsAlive()) return;
    --dispatchDepth_;
    windowDestroyed_ |= event.GetMessageNumber() == WM_NCDESTROY;
    if (windowDestroyed_ && dispatchDepth_ == 0) delete this;
}

} // namespace Korvo::GUI
