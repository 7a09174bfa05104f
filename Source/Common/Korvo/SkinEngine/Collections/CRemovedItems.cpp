#include "Korvo/SkinEngine/Collections/CRemovedItems.h"

namespace Korvo::SkinEngine {

// May run, or be discarded, when the collection has gone with everything in it.
class CRemovedItems::CDelete : public Core::ICommand {
public:
    explicit CDelete(std::weak_ptr<TItems> items) : items_(std::move(items)) {}
    void Execute() override {
        if (const std::shared_ptr<TItems> items = items_.lock()) TItems().swap(*items);
    }

private:
    std::weak_ptr<TItems> items_;
};

CRemovedItems::CRemovedItems(System::IThreadInvoker* invoker)
    : invoker_(invoker), items_(std::make_shared<TItems>()) {}

void CRemovedItems::Add(std::unique_ptr<ISkinCollectionItem> item) {
    items_->push_back(std::move(item));
    if (invoker_ && items_->size() == 1) invoker_->InvokeAsync(new CDelete(items_), true);
}

} // namespace Korvo::SkinEngine
