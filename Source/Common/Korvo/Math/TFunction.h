// A library function of one variable as an object that can be stored and created again. It holds nothing:
// users share the one Instance, from any thread, or clone it when they need an object of their own.
#pragma once

#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

// The library function is fixed at compile time, which leaves the object without any data. That is
// what allows one object to serve many holders and threads at once, and it makes each function a
// distinct class that can be registered and stored under its own identifier.
template <float (*F)(float)>
class TFunction : public virtual IFunction {
public:
    // Declared without a body here and defined by the specialisations below. GetTypeId is virtual
    // and calls it, so an object of a function without a specialisation can't be linked.
    static const char* ClassId();
    static IFunction& Instance() { // never deleted by its users
        // Created by the first caller; later calls return the same object, and the language keeps
        // simultaneous first calls apart. GetResponseCurveFunctions hands out pointers to these
        // objects, and deleting one would free memory that never came from new.
        static TFunction instance;
        return instance;
    }

    // Passes x on unchanged: whatever range F expects is up to the caller to respect.
    float Evaluate(float x) const override { return F(x); }
    // Always a new heap object, also when called on Instance, so the result may go to a holder
    // that deletes what it holds.
    IFunction* Clone() const override { return new TFunction; }
    const char* GetTypeId() const override { return ClassId(); }
    // Writes nothing, since the class alone decides what the object does; true keeps it from
    // failing the write of a holder that combines results.
    bool Serialize(Serialization::IWriteDataStream&) const override { return true; }
    // Leaves the stream untouched: the object is complete once it has been created from its
    // identifier.
    bool DeSerialize(const Serialization::IReadDataStream&) override { return true; }
};

// clang-format off
template <> inline const char* TFunction<FunctionsLibrary::Identity>::ClassId() { return "{83A9F6B1-2360-44f2-9EA2-C0A75A47A554}"; }
// Identifiers are part of the stored format. Changing one cuts off the data saved with it, and a
// copied line needs a new one, or two functions would claim the same name.
template <> inline const char* TFunction<FunctionsLibrary::Negate>::ClassId() { return "{69196412-EAD8-45aa-B0F6-BD128B2E5E8E}"; }
// Square and SquareRoot form response curve 4, and swapped they form curve 8. GetFastCurve hands
// them out as inverses of each other, so a change to one of the two library functions has to be
// matched in the other.
template <> inline const char* TFunction<FunctionsLibrary::Square>::ClassId() { return "{F31A0DDB-1670-420a-AA0B-4AED41271DBC}"; }
template <> inline const char* TFunction<FunctionsLibrary::SquareRoot>::ClassId() { return "{9BA5267D-D300-4315-8C25-BDF46423F139}"; }
template <> inline const char* TFunction<FunctionsLibrary::Exp>::ClassId() { return "{40211AEA-B310-4254-BE94-B7E5B99CE707}"; }
template <> inline const char* TFunction<FunctionsLibrary::Log>::ClassId() { return "{7367BBAB-A156-48b9-A512-4F1912C56839}"; }
// The NormExp and NormLog functions are paired by their number in the same way: NormLog2 with
// NormExp2, and the two without a number with each other.
template <> inline const char* TFunction<FunctionsLibrary::NormExp>::ClassId() { return "{FB1F81BF-F8E7-40ba-8EBE-403988A2E994}"; }
template <> inline const char* TFunction<FunctionsLibrary::NormExp1>::ClassId() { return "{8D0E0F88-5C79-4f48-AD24-1C6BE1A8904B}"; }
template <> inline const char* TFunction<FunctionsLibrary::NormExp2>::ClassId() { return "{47C095AC-4502-4b60-97D3-B3D3F3A7A87A}"; }
template <> inline const char* TFunction<FunctionsLibrary::NormExp3>::ClassId() { return "{F9CA1474-22AE-400b-AFC8-D9A077738A81}"; }
template <> inline const char* TFunction<FunctionsLibrary::NormLog>::ClassId() { return "{94E073D9-BACD-49be-B08C-A70980F5E84E}"; }
template <> inline const char* TFunction<FunctionsLibrary::NormLog1>::ClassId() { return "{10DF14BD-357A-4458-905B-369AD2FD8B21}"; }
template <> inline const char* TFunction<FunctionsLibrary::NormLog2>::ClassId() { return "{716AB1B3-FEA8-4dec-B3EA-99B1CCDF852D}"; }
template <> inline const char* TFunction<FunctionsLibrary::NormLog3>::ClassId() { return "{7F4CF089-3DF2-40e4-83F3-736603B40160}"; }
template <> inline const char* TFunction<FunctionsLibrary::TodB>::ClassId() { return "{9C5BC273-DBD2-4900-B2C7-BAA8A4284487}"; }
template <> inline const char* TFunction<FunctionsLibrary::FromdB>::ClassId() { return "{18C4A2D7-BD79-486a-B12E-B21F32FBBF0F}"; }
template <> inline const char* TFunction<FunctionsLibrary::Not>::ClassId() { return "{F6D3F1CB-9FC7-414e-A0EF-A5D60928AC52}"; }
template <> inline const char* TFunction<FunctionsLibrary::Cos>::ClassId() { return "{8D84EA0E-1D78-4169-96A2-A6C37A8ACD46}"; }
template <> inline const char* TFunction<FunctionsLibrary::Sin>::ClassId() { return "{50F1B4E0-13CD-42b1-AD49-4D63F0CF2432}"; }
template <> inline const char* TFunction<FunctionsLibrary::Tan>::ClassId() { return "{4E0F4888-B561-4e5a-9563-315B667D1E18}"; }
template <> inline const char* TFunction<FunctionsLibrary::Cosh>::ClassId() { return "{83C7C189-D7BB-4b92-899F-892D82545E44}"; }
template <> inline const char* TFunction<FunctionsLibrary::Sinh>::ClassId() { return "{07429AE8-D018-4df8-B2F3-C9534773818F}"; }
template <> inline const char* TFunction<FunctionsLibrary::Tanh>::ClassId() { return "{37350F24-0D6A-43ac-BAF2-EC78838DA237}"; }
template <> inline const char* TFunction<FunctionsLibrary::Floor>::ClassId() { return "{D40F8690-718C-4618-8C0F-0557C0DE4093}"; }
template <> inline const char* TFunction<FunctionsLibrary::Ceil>::ClassId() { return "{BC7532AE-67AC-4498-9173-B49FBADBBCD8}"; }
template <> inline const char* TFunction<FunctionsLibrary::Round>::ClassId() { return "{D5FB4F0A-614D-422e-877F-87FB9894ADCB}"; }
template <> inline const char* TFunction<FunctionsLibrary::Abs>::ClassId() { return "{7D162F87-5903-4052-9DE6-1A40211A5812}"; }
// clang-format on

} // namespace Korvo::Math
