/*
 * Creates the classes in a table by their identifiers and checks that the registry hands back
 * exactly the class expected. One test walks the rows and calls the function that a row holds, an
 * instance of Check for that class and its interface. Check asks the factory twice, once through
 * the interface and once for the class itself, and then probes the three interfaces to see that
 * just one of them can create it. Nothing is registered here: the rows rely on registrations that
 * the classes bring with them.
 */
#include "Korvo/Math/CBinaryFunctionComposition.h"
#include "Korvo/Math/CBinaryFunctionProxy.h"
#include "Korvo/Math/CBinaryFunctionsCombination.h"
#include "Korvo/Math/CConstantBinaryFunction.h"
#include "Korvo/Math/CConstantComposition.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/CConstantsCombination.h"
#include "Korvo/Math/CFunctionProxy.h"
#include "Korvo/Math/CFunctionsCombination.h"
#include "Korvo/Math/CFunctionsComposition.h"
#include "Korvo/Math/CSweptCurvesFunction.h"
#include "Korvo/Math/CSweptValues.h"
#include "Korvo/Math/TCircularLUTFunction.h"
#include "Korvo/Math/TFunctionsOperation.h"
#include "Korvo/Runtime/CObjectsFactory.h"

#include <gtest/gtest.h>

#include <memory>
#include <typeinfo>

using namespace Korvo::Math;
using namespace Korvo::Math::FunctionsLibrary;

namespace {

using Korvo::Runtime::CreateObject;

// Creates an object just to learn whether that works. The temporary unique_ptr deletes it at the
// end of the statement, so a probe leaves nothing behind, and a null result means that the
// identifier is not registered for I.
template <class I>
bool IsCreatableAs(const char* classId) {
    return std::unique_ptr<I>(CreateObject<I>(classId)) != nullptr;
}

template <class T, class I>
void Check(const char* classId) {
    const std::unique_ptr<I> object(CreateObject<I>(classId));
    ASSERT_TRUE(object);
    EXPECT_EQ(typeid(*object), typeid(T));
    // This closes the circle: the identifier that an object reports about itself must be the one
    // that creates it, character for character.
    EXPECT_STREQ(object->GetTypeId(), classId);

    // Without an interface identifier the factory looks for a class registered under itself. The
    // result is an untyped pointer, and a cast from that adjusts no address, so the factory must
    // have returned the address of a T and not that of one of its bases. The unique_ptr owns this
    // second object separately from the first.
    const std::unique_ptr<T> alone(
        static_cast<T*>(Korvo::Runtime::CObjectsFactory::GetInstance().CreateObject(classId)));
    ASSERT_TRUE(alone);
    EXPECT_EQ(typeid(*alone), typeid(T));

    // Each probe counts as 0 or 1. The interface checked above already gives 1, so a sum of 1
    // means that the other two gave null. A binary function that was also registered for IFunction
    // would give 2.
    EXPECT_EQ(IsCreatableAs<IFunction>(classId) + IsCreatableAs<IBinaryFunction>(classId) +
                  IsCreatableAs<IConstant>(classId),
              1);
}

// Stored data names classes by these identifiers: they can never change.
const struct {
    // The braces and the mixed case belong to the identifier, since the lookup compares exact
    // characters: with 41CB in place of 41cb the first row would find no class.
    const char* classId;
    void (*check)(const char* classId);
} Classes[] = {
    {"{72E2E475-5248-41cb-BBE2-9E1F1E4BAF30}", Check<CConstantFunction, IFunction>},
    {"{C6B18AB7-10C4-46c3-975E-91255060ECA9}", Check<CFunctionsComposition, IFunction>},
    {"{FA439331-DF20-4e00-8922-1FEEE83F9B39}", Check<CFunctionsCombination, IFunction>},
    {"{709DCE8B-8C2B-44c4-AF00-EF02D7F53121}", Check<CFunctionProxy, IFunction>},
    {"{852FDB81-5DDA-4440-9598-AF98A8CFBC3D}", Check<CSweptValues, IFunction>},
    {"{B8280134-87FF-44ae-809E-1B645160B214}", Check<TFunctionsOperation<Sum>, IFunction>},
    {"{F95377FF-6828-4a2d-8CB9-2A63C47EA65D}", Check<TFunctionsOperation<Difference>, IFunction>},
    {"{3D5E106B-C306-476c-8817-24E755168A5C}", Check<TFunctionsOperation<Product>, IFunction>},
    {"{41B8F3B2-540C-4c85-B874-FFA435C71129}", Check<TFunctionsOperation<Division>, IFunction>},
    {"{231C870E-FE12-41c6-8C0D-922CA68AD4F4}", Check<TLUTFunction<CNearestTable>, IFunction>},
    {"{1AB22102-22F5-45b9-BDAF-54B85C61968F}", Check<TLUTFunction<CLinearTable>, IFunction>},
    {"{CBE364D9-829B-4dd4-91B0-69DE39D28923}", Check<TLUTFunction<CSplineTable>, IFunction>},
    {"{AAC13163-0B6E-4a60-A1BE-257878A0B336}", Check<TCircularLUTFunction<CSplineTable>, IFunction>},
    {"{C2D27847-1FD3-461e-9E92-922EAE3D07E2}",
     Check<TDeprecatedCircularLUTFunction<CSplineTable>, IFunction>},
    {"{83A9F6B1-2360-44f2-9EA2-C0A75A47A554}", Check<TFunction<Identity>, IFunction>},
    {"{69196412-EAD8-45aa-B0F6-BD128B2E5E8E}", Check<TFunction<Negate>, IFunction>},
    {"{F31A0DDB-1670-420a-AA0B-4AED41271DBC}", Check<TFunction<Square>, IFunction>},
    {"{9BA5267D-D300-4315-8C25-BDF46423F139}", Check<TFunction<SquareRoot>, IFunction>},
    {"{40211AEA-B310-4254-BE94-B7E5B99CE707}", Check<TFunction<Exp>, IFunction>},
    {"{7367BBAB-A156-48b9-A512-4F1912C56839}", Check<TFunction<Log>, IFunction>},
    {"{FB1F81BF-F8E7-40ba-8EBE-403988A2E994}", Check<TFunction<NormExp>, IFunction>},
    {"{94E073D9-BACD-49be-B08C-A70980F5E84E}", Check<TFunction<NormLog>, IFunction>},
    {"{8D0E0F88-5C79-4f48-AD24-1C6BE1A8904B}", Check<TFunction<NormExp1>, IFunction>},
    {"{10DF14BD-357A-4458-905B-369AD2FD8B21}", Check<TFunction<NormLog1>, IFunction>},
    {"{47C095AC-4502-4b60-97D3-B3D3F3A7A87A}", Check<TFunction<NormExp2>, IFunction>},
    {"{716AB1B3-FEA8-4dec-B3EA-99B1CCDF852D}", Check<TFunction<NormLog2>, IFunction>},
    {"{F9CA1474-22AE-400b-AFC8-D9A077738A81}", Check<TFunction<NormExp3>, IFunction>},
    {"{7F4CF089-3DF2-40e4-83F3-736603B40160}", Check<TFunction<NormLog3>, IFunction>},
    {"{9C5BC273-DBD2-4900-B2C7-BAA8A4284487}", Check<TFunction<TodB>, IFunction>},
    {"{18C4A2D7-BD79-486a-B12E-B21F32FBBF0F}", Check<TFunction<FromdB>, IFunction>},
    {"{F6D3F1CB-9FC7-414e-A0EF-A5D60928AC52}", Check<TFunction<Not>, IFunction>},
    {"{8D84EA0E-1D78-4169-96A2-A6C37A8ACD46}", Check<TFunction<Cos>, IFunction>},
    {"{50F1B4E0-13CD-42b1-AD49-4D63F0CF2432}", Check<TFunction<Sin>, IFunction>},
    {"{4E0F4888-B561-4e5a-9563-315B667D1E18}", Check<TFunction<Tan>, IFunction>},
    {"{83C7C189-D7BB-4b92-899F-892D82545E44}", Check<TFunction<Cosh>, IFunction>},
    {"{07429AE8-D018-4df8-B2F3-C9534773818F}", Check<TFunction<Sinh>, IFunction>},
    {"{37350F24-0D6A-43ac-BAF2-EC78838DA237}", Check<TFunction<Tanh>, IFunction>},
    {"{D40F8690-718C-4618-8C0F-0557C0DE4093}", Check<TFunction<Floor>, IFunction>},
    {"{BC7532AE-67AC-4498-9173-B49FBADBBCD8}", Check<TFunction<Ceil>, IFunction>},
    {"{D5FB4F0A-614D-422e-877F-87FB9894ADCB}", Check<TFunction<Round>, IFunction>},
    {"{7D162F87-5903-4052-9DE6-1A40211A5812}", Check<TFunction<Abs>, IFunction>},
    {"{D9BEEC6F-C530-46c7-A19C-FF009E5E2C26}", Check<CBinaryFunctionComposition, IBinaryFunction>},
    {"{3F409A8F-20F5-4531-80DA-99441215C125}", Check<CBinaryFunctionProxy, IBinaryFunction>},
    {"{A8FBFEF4-0FFE-41a6-83AC-D8B94B84AABF}", Check<CBinaryFunctionsCombination, IBinaryFunction>},
    {"{D21815E0-885C-4996-B493-90E08E953055}", Check<CConstantBinaryFunction, IBinaryFunction>},
    {"{D4E5AB2C-72BD-446e-BC18-BA7745DCA94A}", Check<CSweptCurvesFunction, IBinaryFunction>},
    {"{9038848C-7E52-4f6e-AE4A-ED90434DA85A}", Check<TBinaryFunction<Average>, IBinaryFunction>},
    {"{B48E24EF-CB0D-4bc6-B55E-370474A89CE7}", Check<TBinaryFunction<Max>, IBinaryFunction>},
    {"{95C6E20A-3D3C-4087-AE9E-33900A0BE55C}", Check<TBinaryFunction<Min>, IBinaryFunction>},
    {"{A5E6BA89-DBC5-4659-BCAB-6CAD11C0FDB3}", Check<TBinaryFunction<Sum>, IBinaryFunction>},
    {"{B32E9916-D75D-4a9f-B240-C07B49A87E16}", Check<TBinaryFunction<Difference>, IBinaryFunction>},
    {"{6CD1764A-CCA1-4872-B522-E5D286388A08}", Check<TBinaryFunction<Product>, IBinaryFunction>},
    {"{F9BD87B6-6B43-4678-BF35-84EB34DC47C2}", Check<TBinaryFunction<Power>, IBinaryFunction>},
    {"{B5669294-5F80-4c67-B405-5D4B61363532}", Check<TBinaryFunction<Division>, IBinaryFunction>},
    {"{5300A115-1DD0-4694-B21A-6D6E1232AF8A}", Check<TBinaryFunction<Module>, IBinaryFunction>},
    {"{9704DD1D-629D-45ea-AB62-D54657D47EC9}", Check<TBinaryFunction<Distance>, IBinaryFunction>},
    {"{63B8D979-D152-438a-87B6-B48231AA2B6E}", Check<TBinaryFunction<Equality>, IBinaryFunction>},
    {"{BA4B3571-18B4-41af-90BE-C43889CFB186}", Check<TBinaryFunction<NotEqual>, IBinaryFunction>},
    {"{A8DC6D2E-36B4-4c13-859A-A79594E40ABA}", Check<TBinaryFunction<LowerThan>, IBinaryFunction>},
    {"{AEE0F237-8EEC-43fc-B440-EFA3DC05AA2E}", Check<TBinaryFunction<LowerThanEqual>, IBinaryFunction>},
    {"{7C4EE5B2-03D0-4d5c-A040-35E565535C0A}", Check<TBinaryFunction<GreaterThan>, IBinaryFunction>},
    {"{1840E00F-B2A7-46e7-B48B-79ECC2E61AEA}", Check<TBinaryFunction<GreaterThanEqual>, IBinaryFunction>},
    {"{CB069C1A-0CF5-46e2-B43F-E0DDDCDC739F}", Check<TBinaryFunction<And>, IBinaryFunction>},
    {"{31547569-62DE-4f2d-817B-E272ACD7E188}", Check<TBinaryFunction<Or>, IBinaryFunction>},
    {"{665E9CCB-3130-40d1-A010-CF45501EF826}", Check<TBinaryFunction<X>, IBinaryFunction>},
    {"{5B8476AC-CC3B-4cd5-9F3B-3AB71CE7E2D0}", Check<TBinaryFunction<Y>, IBinaryFunction>},
    {"{8794ACBA-1CC8-4ab8-902F-3A2C352E66CE}", Check<CConstant, IConstant>},
    {"{5145420A-1DCF-449e-8AC4-0006CF96D0F2}", Check<CConstantsCombination, IConstant>},
    {"{83F37E7C-0ABF-4083-9F35-DD6310CC0951}", Check<CConstantComposition, IConstant>},
};

TEST(Registration, EachIdentifierCreatesItsClassAsItselfAndAsItsInterface) {
    for (const auto& test : Classes) {
        // The checks fail at lines inside Check, which the rows share. The trace adds the
        // identifier and so tells which row was at fault.
        SCOPED_TRACE(test.classId);
        test.check(test.classId);
    }
}

} // namespace
