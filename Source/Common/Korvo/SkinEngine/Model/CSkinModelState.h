// The saved values of a skin model's persistent objects, by identifier. Its owner may keep it and apply it to
// the next skin: what both make persistent keeps its value.
//
//     CSkinModel::CState state;
//     model.GetState(state);
//     ...
//     nextModel.SetState(state);
#pragma once

#include "Korvo/Math/IFunction.h"
#include "Korvo/Serialization/TSerializableNamedValue.h"
#include "Korvo/SkinEngine/Model/CSkinModel.h"

#include <list>
#include <set>

namespace Korvo::SkinEngine {

class CSkinModel::CState : public virtual Serialization::ISerializable {
public:
    void Clear();
    // False when anything is missing or damaged; what was read up to there stays.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;
    bool Serialize(Serialization::IWriteDataStream& stream) const override;

    // What the model has no object for: another skin's values, or those of one that was changed meanwhile.
    using TNames = std::set<Core::CCharString>;
    TNames FindOthers(const CSkinModel& model) const;
    // Moves the values of these names here, unless there are newer ones.
    void TakeOver(CState& state, const TNames& names);

private:
    friend class CSkinModel;

    std::list<Serialization::TSerializableNamedValue<float>> params_;
    std::list<Serialization::TSerializableNamedTypedPointer<Math::IFunction>> curves_;
    std::list<Serialization::TSerializableNamedTypedPointer<Math::IBinaryFunction>> surfaces_;
    std::list<Serialization::TSerializableNamedValue<char*>> strings_;
    std::list<Serialization::TSerializableNamedValue<int>> counts_; // named "bands.count"
};

} // namespace Korvo::SkinEngine
