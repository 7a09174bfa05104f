// A function made of a numbered list of other functions. Slots may be empty (null). One flag says whether the
// aggregate owns what its slots hold: it is chosen by whoever builds it, while a copy, an assigned aggregate
// and one that was read always own their slots. So fill the slots of aggregates that lie by value in a
// growing array only after it has its size.
//
// Nothing is locked: nobody may change an aggregate while another thread evaluates it.
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/Core/TDynamicVector.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

template <class T>
class TNFunctionsAggregate : public virtual T, public virtual Containers::ICount {
public:
    TNFunctionsAggregate(int count, bool owned);
    TNFunctionsAggregate(const TNFunctionsAggregate& other);
    TNFunctionsAggregate& operator=(const TNFunctionsAggregate& other);
    ~TNFunctionsAggregate() override;

    TNFunctionsAggregate* Clone() const override = 0;

    int GetCount() const override { return slots_.GetSize(); }
    void SetCount(int count) override; // new slots are empty
    // Replaces what the slot holds; ignored when there is no such slot.
    void SetFunction(int index, T* function);
    const Core::TDynamicVector<T*>& GetSlots() const { return slots_; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    // When anything fails to read, the aggregate is left without slots.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    Core::TDynamicVector<T*> slots_;
    bool owned_;
};

} // namespace Korvo::Math
