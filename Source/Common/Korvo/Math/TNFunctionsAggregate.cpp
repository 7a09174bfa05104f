#include "Korvo/Math/TNFunctionsAggregate.h"

#include "Korvo/Math/StoredFunctions.h"

namespace Korvo::Math {

template <class T>
TNFunctionsAggregate<T>::TNFunctionsAggregate(int count, bool owned) : owned_(owned) {
    SetCount(count);
}

template <class T>
TNFunctionsAggregate<T>::TNFunctionsAggregate(const TNFunctionsAggregate& other)
    : TNFunctionsAggregate(other.GetCount(), true) {
    for (int i = 0; i < GetCount(); ++i)
        if (other.slots_[i]) slots_[i] = other.slots_[i]->Clone();
}

template <class T>
TNFunctionsAggregate<T>& TNFunctionsAggregate<T>::operator=(const TNFunctionsAggregate& other) {
    if (this == &other) return *this;
    SetCount(0);
    owned_ = true;
    SetCount(other.GetCount());
    for (int i = 0; i < GetCount(); ++i)
        if (other.slots_[i]) slots_[i] = other.slots_[i]->Clone();
    return *this;
}

template <class T>
TNFunctionsAggregate<T>::~TNFunctionsAggregate() {
    SetCount(0);
}

template <class T>
void TNFunctionsAggregate<T>::SetCount(int count) {
    const int oldCount = GetCount();
    if (count == oldCount) return;
    for (int i = count; i < oldCount; ++i)
        SetFunction(i, nullptr);
    slots_.SetSize(count, true);
    for (int i = oldCount; i < count; ++i)
        slots_[i] = nullptr;
}

template <class T>
void TNFunctionsAggregate<T>::SetFunction(int index, T* function) {
    if (index < 0 || index >= GetCount()) return;
    T* previous = slots_[index];
    slots_[index] = function;
    if (owned_ && previous != function) delete previous;
}

template <class T>
bool TNFunctionsAggregate<T>::Serialize(Serialization::IWriteDataStream& stream) const {
    return WriteFunctions(stream, "functions", "item", slots_);
}

template <class T>
bool TNFunctionsAggregate<T>::DeSerialize(const Serialization::IReadDataStream& stream) {
    SetCount(0);
    owned_ = true;
    std::vector<std::unique_ptr<T>> functions;
    if (!ReadFunctions(stream, "functions", "item", functions)) return false;
    SetCount(static_cast<int>(functions.size()));
    for (int i = 0; i < GetCount(); ++i)
        slots_[i] = functions[static_cast<std::size_t>(i)].release();
    return true;
}

template class TNFunctionsAggregate<IFunction>;

} // namespace Korvo::Math
