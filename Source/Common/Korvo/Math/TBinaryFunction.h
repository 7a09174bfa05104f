// A library function of two variables as an object; see TFunction.
#pragma once

#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

// F is a template argument and not a member, so each library function yields a class of its own,
// with its own shared object and its own identifier. The objects hold no data, and two of the same
// class can't be told apart by their results.
template <float (*F)(float, float)>
class TBinaryFunction : public IBinaryFunction {
public:
    static const char* ClassId();
    static IBinaryFunction& Instance() { // never deleted by its users
        // Built on the first call, which the language guarantees to happen once even when several
        // threads arrive together. It has static storage, so a holder that deletes its functions
        // must be given a Clone.
        static TBinaryFunction instance;
        return instance;
    }

    float Evaluate(float x, float y) const override { return F(x, y); }
    // There is no state to copy, so a default-constructed object is a full clone.
    IBinaryFunction* Clone() const override { return new TBinaryFunction; }
    const char* GetTypeId() const override { return ClassId(); }
    // The identifier already says everything about the object. Answering true matters to holders
    // that combine the results of their parts: false would make the whole write count as failed.
    bool Serialize(Serialization::IWriteDataStream&) const override { return true; }
    bool DeSerialize(const Serialization::IReadDataStream&) override { return true; }
};

// clang-format off
template <> inline const char* TBinaryFunction<FunctionsLibrary::Sum>::ClassId() { return "{A5E6BA89-DBC5-4659-BCAB-6CAD11C0FDB3}"; }
// Stored data refers to a function by this text, so an identifier must stay as it is once data has
// been saved with it, and no two classes may share one. The general ClassId is declared without a
// body: a function that has no line here compiles but fails to link as soon as its object is used.
// These are full specialisations in a header, which need inline to be included from several
// sources.
template <> inline const char* TBinaryFunction<FunctionsLibrary::Difference>::ClassId() { return "{B32E9916-D75D-4a9f-B240-C07B49A87E16}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Product>::ClassId() { return "{6CD1764A-CCA1-4872-B522-E5D286388A08}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Division>::ClassId() { return "{B5669294-5F80-4c67-B405-5D4B61363532}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Power>::ClassId() { return "{F9BD87B6-6B43-4678-BF35-84EB34DC47C2}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Module>::ClassId() { return "{5300A115-1DD0-4694-B21A-6D6E1232AF8A}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Distance>::ClassId() { return "{9704DD1D-629D-45ea-AB62-D54657D47EC9}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Average>::ClassId() { return "{9038848C-7E52-4f6e-AE4A-ED90434DA85A}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Max>::ClassId() { return "{B48E24EF-CB0D-4bc6-B55E-370474A89CE7}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Min>::ClassId() { return "{95C6E20A-3D3C-4087-AE9E-33900A0BE55C}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Equality>::ClassId() { return "{63B8D979-D152-438a-87B6-B48231AA2B6E}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::NotEqual>::ClassId() { return "{BA4B3571-18B4-41af-90BE-C43889CFB186}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::LowerThan>::ClassId() { return "{A8DC6D2E-36B4-4c13-859A-A79594E40ABA}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::LowerThanEqual>::ClassId() { return "{AEE0F237-8EEC-43fc-B440-EFA3DC05AA2E}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::GreaterThan>::ClassId() { return "{7C4EE5B2-03D0-4d5c-A040-35E565535C0A}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::GreaterThanEqual>::ClassId() { return "{1840E00F-B2A7-46e7-B48B-79ECC2E61AEA}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::And>::ClassId() { return "{CB069C1A-0CF5-46e2-B43F-E0DDDCDC739F}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Or>::ClassId() { return "{31547569-62DE-4f2d-817B-E272ACD7E188}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::X>::ClassId() { return "{665E9CCB-3130-40d1-A010-CF45501EF826}"; }
template <> inline const char* TBinaryFunction<FunctionsLibrary::Y>::ClassId() { return "{5B8476AC-CC3B-4cd5-9F3B-3AB71CE7E2D0}"; }
// clang-format on

} // namespace Korvo::Math
